// The scripture reader's entry in the table of game modes.
import { defineMode } from "../../contracts/mode";
import { BibleReader } from "./bible-reader";
import { READER_HOST } from "./ui/desk";

export const mode = defineMode({
  type: "bible",
  upright: true,
  host: READER_HOST,
  sounds: "none",
  startsAtOnce: true,
  build: (component, host) => new BibleReader(component, host),
});
