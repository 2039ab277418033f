// The keys and gamepad buttons of the 3D platformer. The hints name the first code of each list.
import type { Hint } from "../../kit/hint-line";
import { OwnKeys } from "../../kit/own-keys";

export const KEYS = new OwnKeys(
  {
    left: ["KeyA", "ArrowLeft"],
    right: ["KeyD", "ArrowRight"],
    forward: ["KeyW", "ArrowUp"],
    back: ["KeyS", "ArrowDown"],
    jump: ["Space", "KeyJ"],
    pound: ["KeyC", "ControlLeft", "KeyK"],
    run: ["ShiftLeft", "ShiftRight"],
    turnLeft: ["KeyQ"],
    turnRight: ["KeyE"],
  },
  ["KeyZ", "KeyX"],
);

export const PAD = new OwnKeys(
  {
    left: ["Pad14"],
    right: ["Pad15"],
    forward: ["Pad12"],
    back: ["Pad13"],
    jump: ["Pad0"],
    pound: ["Pad1", "Pad6", "Pad7"],
    run: ["Pad2", "Pad3"],
    turnLeft: ["Pad4"],
    turnRight: ["Pad5"],
  },
  ["Pad10", "Pad11"],
);

/** `turns` is false in a level whose camera the player can't turn. */
export function hintsOf(turns: boolean): readonly Hint[] {
  const press = (...names: readonly (keyof typeof KEYS.codes)[]) =>
    [KEYS, PAD].flatMap(({ codes }) => names.flatMap((name) => codes[name].slice(0, 1)));
  const hints: Hint[] = [
    { press: press("run"), text: "Correr" },
    { press: press("jump"), text: "Pular (salto)" },
    { press: press("pound"), text: "Pisão" },
  ];
  if (turns) hints.push({ press: press("turnLeft", "turnRight"), text: "Câmera" });
  return hints;
}
