// What the player wants, from keys, gamepad or thumbs.
import type { ModeHost } from "../../contracts/mode";
import type { Hint } from "../../kit/hint-line";
import type { RescueInput } from "./rules/state";

/** The codes of keys and gamepad. Thumb buttons send actions of their own, which are listed below. */
const CODES = {
  left: ["ArrowLeft", "KeyA", "PadLeft", "Pad14"],
  right: ["ArrowRight", "KeyD", "PadRight", "Pad15"],
  jump: ["Space", "ArrowUp", "KeyW", "KeyZ", "Pad0"],
  down: ["ArrowDown", "KeyS", "Pad13"],
  throw: ["KeyX", "KeyJ", "KeyK", "Enter", "KeyC", "Pad2", "Pad1"],
} as const;

type Wish = keyof typeof CODES;

export const HINTS: readonly Hint[] = [
  { press: [CODES.jump[0], "Pad0"], text: "Pular (salto)" },
  { press: [CODES.throw[0], "Pad2"], text: "Arremessar" },
  { press: [CODES.down[0], "Pad13"], text: "Descer da prateleira" },
];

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
    for (const code of CODES[wish]) if (this.host.keys.held(code)) return true;
    return this.host.input.held(THUMB_ACTIONS[wish]);
  }

  private hit(wish: Wish): boolean {
    for (const code of CODES[wish]) if (this.host.keys.hit(code)) return true;
    return this.host.input.hit(THUMB_ACTIONS[wish]);
  }
}
