// Joins keys, gamepad and thumbs into one input. A press stays until a step has used it.
import type { ModeHost } from "../../contracts/mode";
import { stickTilt } from "../../input/gamepad";
import { KEYS, PAD } from "./own-keys";
import type { Plat3dInput } from "./rules/run";
import type { ThumbControls } from "./ui/thumb-controls";

/** How far a stick must move to count, since worn ones never come back to the middle. */
const DEAD_ZONE = 0.18;
/** How far a thumb must push its stick for running, as a share of the whole way. */
const RUN_SHARE = 0.92;

export class Plat3dControls {
  readonly input: Plat3dInput = {
    x: 0,
    y: 0,
    jump: false,
    jumpHit: false,
    pound: false,
    poundHit: false,
    run: false,
  };
  /** Whether the player crouches by a key or a thumb. The figure shows it. */
  ducks = false;

  constructor(
    private readonly host: Pick<ModeHost, "device" | "keys" | "input">,
    private readonly thumbs: ThumbControls,
  ) {}

  /** Reads the devices. Call it once a frame. */
  readInput(): void {
    const { host, input } = this;
    const { keys } = host;
    this.steer();
    this.ducks = KEYS.codes.pound.some(keys.held) || host.input.held("thumbPound");
    input.jump = this.held("jump") || host.input.held("thumbJump");
    input.pound = this.ducks || PAD.codes.pound.some(keys.held);
    input.run = this.held("run") || this.thumbs.push > RUN_SHARE;
    input.jumpHit ||= this.hit("jump") || host.input.hit("thumbJump");
    input.poundHit ||= this.hit("pound") || host.input.hit("thumbPound");
  }

  /** How many steps the camera shall turn to the right. */
  get turns(): number {
    const { host } = this;
    const right = this.hit("turnRight") || host.input.hit("thumbRight");
    const left = this.hit("turnLeft") || host.input.hit("thumbLeft");
    return Number(right) - Number(left);
  }

  /** Call it after each step, which has used the presses. */
  used(): void {
    this.input.jumpHit = false;
    this.input.poundHit = false;
  }

  private steer(): void {
    const { input, thumbs } = this;
    const { held } = this.host.keys;
    input.x = Number(KEYS.codes.right.some(held)) - Number(KEYS.codes.left.some(held));
    input.y = Number(KEYS.codes.forward.some(held)) - Number(KEYS.codes.back.some(held));
    const [x = 0, y = 0] = stickTilt(this.host.device());
    if (Math.hypot(x, y) > DEAD_ZONE) {
      input.x = x;
      input.y = -y;
    }
    const across = Number(PAD.codes.right.some(held)) - Number(PAD.codes.left.some(held));
    const deep = Number(PAD.codes.forward.some(held)) - Number(PAD.codes.back.some(held));
    if (across !== 0) input.x = across;
    if (deep !== 0) input.y = deep;
    if (thumbs.push > 0) {
      input.x = thumbs.x;
      input.y = thumbs.y;
    }
    const length = Math.hypot(input.x, input.y);
    if (length <= 1) return;
    input.x /= length;
    input.y /= length;
  }

  private held(what: keyof typeof KEYS.codes): boolean {
    const { held } = this.host.keys;
    return KEYS.codes[what].some(held) || PAD.codes[what].some(held);
  }

  private hit(what: keyof typeof KEYS.codes): boolean {
    const { hit } = this.host.keys;
    return KEYS.codes[what].some(hit) || PAD.codes[what].some(hit);
  }
}
