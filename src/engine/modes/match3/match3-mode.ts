// The definition by which the host finds match-3.
import { defineMode } from "../../contracts/mode";
import { Match3Game } from "./match3-game";
import { MATCH3_HOST } from "./match3-host";

export const mode = defineMode({
  type: "match3",
  upright: true,
  host: MATCH3_HOST,
  sounds: "crystal",
  build: (component, host) => new Match3Game(component, host),
});
