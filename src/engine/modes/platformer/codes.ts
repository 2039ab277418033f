// The keys and pad buttons of the platformer. The first of each is the one that the player is told.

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
