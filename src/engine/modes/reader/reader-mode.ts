// The scripture reader's entry in the table of game modes.
import { defineMode } from "../../contracts/mode";
import { BibleReader } from "./bible-reader";
import { LIBRARY } from "./scripture";
import { ReaderStore } from "./store";
import { READER_HOST } from "./ui/desk";
import { hasFinishedBook } from "./ui/finished";

export const mode = defineMode({
  type: "bible",
  upright: true,
  host: READER_HOST,
  sounds: "none",
  startsAtOnce: true,
  build: (component, host) => new BibleReader(component, host),
  hasWon: () => hasFinishedBook({ library: LIBRARY, store: new ReaderStore() }),
});
