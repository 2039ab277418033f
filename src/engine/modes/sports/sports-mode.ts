// The definition by which the host finds the sports.
import "./sports.css";
import { defineMode } from "../../contracts/mode";
import { hasCup } from "./records";
import { SPORTS_HOST, SportsHost } from "./sports-host";

export const mode = defineMode({
  type: "sports",
  host: SPORTS_HOST,
  sounds: "same-name",
  upright: true,
  forTwo: true,
  hasWon: ({ sport }) => hasCup(sport),
  build: (component, host) => new SportsHost(component, host),
});
