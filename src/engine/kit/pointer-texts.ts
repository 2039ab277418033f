// Tells players with a gamepad that something needs a finger or a mouse.
import type { TextEntries } from "../texts/text-table";
import type { Hint } from "./hint-line";

export const NEEDS_POINTER: readonly Hint[] = [{ press: [], text: "Aqui se joga com o mouse ou com o dedo" }];

/** The texts of this notice, for each mode that shows it. */
export const POINTER_TEXTS: TextEntries = {
  "Aqui se joga com o mouse ou com o dedo": {
    en: "This part needs a mouse or a finger",
    es: "Esta parte se juega con el ratón o con el dedo",
    fr: "Ici, on joue à la souris ou au doigt",
    zh: "这里需要用鼠标或手指操作",
  },
};
