// A child process that plays what it is sent.
import { serve } from "../crew";
import { play } from "./play";

const TASKS = { play };
export type SportsTasks = typeof TASKS;

serve(TASKS);
