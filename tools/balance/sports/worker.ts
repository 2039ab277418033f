// The process that plays the games which `Workers` sends it.
import { serve } from "../workers";
import { play, playTwo } from "./play";

const TASKS = { play, playTwo };
export type SportsTasks = typeof TASKS;

serve(TASKS);
