// The keys and gamepad buttons of the 3D platformer. The hints name the first code of each list.
import type { Hint } from "../../kit/hint-line";

export const KEYS = {
  left: ["KeyA", "ArrowLeft"],
  right: ["KeyD", "ArrowRight"],
  forward: ["KeyW", "ArrowUp"],
  back: ["KeyS", "ArrowDown"],
  jump: ["Space", "KeyJ"],
  pound: ["KeyC", "ControlLeft", "KeyK"],
  run: ["ShiftLeft", "ShiftRight"],
  turnLeft: ["KeyQ"],
  turnRight: ["KeyE"],
} as const;

export const PAD = {
  left: ["Pad14"],
  right: ["Pad15"],
  forward: ["Pad12"],
  back: ["Pad13"],
  jump: ["Pad0"],
  pound: ["Pad1", "Pad6", "Pad7"],
  run: ["Pad2", "Pad3"],
  turnLeft: ["Pad4"],
  turnRight: ["Pad5"],
} as const;

export const HINTS_STILL_CAMERA: readonly Hint[] = [
  { press: [KEYS.run[0], PAD.run[0]], text: "Correr" },
  { press: [KEYS.jump[0], PAD.jump[0]], text: "Pular (salto)" },
  { press: [KEYS.pound[0], PAD.pound[0]], text: "Pisão" },
];

export const HINTS: readonly Hint[] = [
  ...HINTS_STILL_CAMERA,
  { press: [KEYS.turnLeft[0], KEYS.turnRight[0], PAD.turnLeft[0], PAD.turnRight[0]], text: "Câmera" },
];
