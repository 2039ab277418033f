// The process that plays the games which `Crew` sends it.
import { serve } from "../crew";
import { tell } from "./play";

const TASKS = { tell };
export type JourneyTasks = typeof TASKS;

serve(TASKS);
