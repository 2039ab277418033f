// The process that plays the games which `Crew` sends it.
import { serve } from "../crew";
import { play, playTwo } from "./play";

const TASKS = { play, playTwo };
export type SportsTasks = typeof TASKS;

serve(TASKS);
