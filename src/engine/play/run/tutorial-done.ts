// Whether the player has been through the tutorial: 1 once he has.
import { amount } from "../../core/checks";
import { storageKey } from "../../platform/config";
import { StoredRecord } from "../../platform/stored-record";

export const TUTORIAL_DONE = new StoredRecord(storageKey("tutorialDone"), "earned", amount(0));
