// The button that ends a story early.
import { RIGHT } from "../../core/signs";
import { translate } from "../../texts/translate";
import "./stories.css";

/** The button acts on the pointer's press and then goes, so that the click which follows can't act again. */
export function makeSkipButton(skip: () => void): HTMLButtonElement {
  const button = document.createElement("button");
  button.className = "skip-story";
  button.textContent = `${translate("Pular")} ${RIGHT}${RIGHT}`;
  for (const type of ["pointerdown", "click"] as const) {
    button.addEventListener(type, (event) => {
      event.preventDefault();
      event.stopPropagation();
      skip();
    });
  }
  return button;
}
