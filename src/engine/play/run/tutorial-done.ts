// Stores whether the player has finished the tutorial: 1 if so, else 0.
import { amount } from "../../core/checks";
import { storageKey } from "../../platform/config";
import { StoredRecord } from "../../platform/stored-record";

export const TUTORIAL_DONE = new StoredRecord(storageKey("tutorialDone"), "earned", amount(0));
