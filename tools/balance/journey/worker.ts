// A child process that plays what it is sent.
import { serve } from "../crew";
import { tell } from "./play";

const TASKS = { tell };
export type JourneyTasks = typeof TASKS;

serve(TASKS);
