// What the player wants, from keys, gamepad or thumbs.
import type { ModeHost } from "../../contracts/mode";
import type { Hint } from "../../kit/hint-line";
import { OwnKeys } from "../../kit/own-keys";
import type { RescueInput } from "./rules/state";

// Thumb buttons send actions of their own, which are listed below.
const KEYS = new OwnKeys(
  {
    left: ["ArrowLeft", "KeyA"],
    right: ["ArrowRight", "KeyD"],
    jump: ["Space", "ArrowUp", "KeyW", "KeyZ"],
    down: ["ArrowDown", "KeyS"],
    throw: ["KeyX", "KeyJ", "KeyK", "Enter", "KeyC"],
  },
  ["KeyQ", "KeyE"],
);
const PAD = new OwnKeys(
  {
    left: ["PadLeft", "Pad14"],
    right: ["PadRight", "Pad15"],
    jump: ["Pad0"],
    down: ["Pad13"],
    throw: ["Pad2", "Pad1"],
  },
  ["Pad3", "Pad5"],
);

type Wish = keyof typeof KEYS.codes;

export function rescueHints(): readonly Hint[] {
  const press = (wish: Wish) => [KEYS.codes[wish][0], PAD.codes[wish][0]];
  return [
    { press: press("jump"), text: "Pular (salto)" },
    { press: press("throw"), text: "Arremessar" },
    { press: press("down"), text: "Descer da prateleira" },
  ];
}

/** The actions that the thumb buttons send. */
export const THUMB_ACTIONS = {
  left: "rescue:left",
  right: "rescue:right",
  jump: "rescue:jump",
  down: "rescue:down",
  throw: "rescue:throw",
} as const satisfies Record<Wish, string>;

export class RescueControls {
  readonly input: RescueInput = { x: 0, jump: false, jumpHit: false, downHit: false, throwHit: false };

  constructor(private readonly host: Pick<ModeHost, "keys" | "input">) {}

  /** Reads the devices. Call it once in every frame of play. A press stays until a step has used it. */
  read(): void {
    const { input } = this;
    input.x = Number(this.held("right")) - Number(this.held("left"));
    input.jump = this.held("jump");
    input.jumpHit ||= this.hit("jump");
    input.downHit ||= this.hit("down");
    input.throwHit ||= this.hit("throw");
  }

  forgetPresses(): void {
    const { input } = this;
    input.jumpHit = input.downHit = input.throwHit = false;
  }

  private held(wish: Wish): boolean {
    const { input, keys } = this.host;
    return (
      KEYS.codes[wish].some(keys.held) || PAD.codes[wish].some(keys.held) || input.held(THUMB_ACTIONS[wish])
    );
  }

  private hit(wish: Wish): boolean {
    const { input, keys } = this.host;
    return (
      KEYS.codes[wish].some(keys.hit) || PAD.codes[wish].some(keys.hit) || input.hit(THUMB_ACTIONS[wish])
    );
  }
}
