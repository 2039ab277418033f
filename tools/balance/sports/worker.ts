// A child process that plays what it is sent.
import { serve } from "../crew";
import { play, playTwo } from "./play";

const TASKS = { play, playTwo };
export type SportsTasks = typeof TASKS;

serve(TASKS);
