// The process that plays the games which `Workers` sends it.
import { serve } from "../workers";
import { tell } from "./play";

const TASKS = { tell };
export type JourneyTasks = typeof TASKS;

serve(TASKS);
