// Turns keys, gamepad and thumbs into commands for the hero. The rules read them in their next step.
import type { ModeHost } from "../../contracts/mode";
import { firstPad } from "../../input/gamepad";
import { PAD } from "./pad-layout";
import type { RpgPointer } from "./pointer";
import { nearestEnemy } from "./rules/aim";
import type { Valley } from "./rules/valley-record";

const ARROWS = ["ArrowUp", "ArrowDown", "ArrowLeft", "ArrowRight"] as const;
const BAR_ACTIONS = ["green", "blue", "red", "yellow"] as const;
/** A worn stick rests a little off its middle, so small movements don't count. */
const DEAD_ZONE = 0.2;
/** The gamepad's attack button talks, takes and opens when no monster is this near. */
const FIGHT_RANGE = 7;

/** The stick under the thumb: `x` points to the right, `y` up. */
export interface Stick {
  readonly x: number;
  readonly y: number;
}

export class HeroInput {
  private across = 0;
  private up = 0;

  constructor(
    private readonly host: Pick<ModeHost, "input" | "keys" | "device" | "cam">,
    private readonly valley: Valley,
    private readonly pointer: RpgPointer,
    private readonly stick: Stick,
  ) {}

  /** Runs once a frame. With `windows`, a window is open and takes the gamepad and the arrow keys. */
  read(windows: boolean): void {
    const { commands } = this.valley;
    const { device } = this.host;
    commands.right = this.pointer.takeRight();
    commands.holding = this.pointer.pressed;
    commands.attack = false;
    commands.lifePotion = false;
    commands.resourcePotion = false;
    commands.interact = false;
    commands.dodge = false;
    commands.skills.fill(false);
    this.across = 0;
    this.up = 0;
    if (device() !== "pad") this.readKeys(windows);
    else if (!windows) this.readPad();
    this.steer();
  }

  private readKeys(windows: boolean): void {
    const { input, keys } = this.host;
    const { held, hit } = input;
    const { commands } = this.valley;
    if (!windows || !ARROWS.some(keys.held)) {
      this.across = Number(held("right")) - Number(held("left"));
      this.up = Number(held("forward")) - Number(held("back"));
    }
    BAR_ACTIONS.forEach((action, i) => {
      commands.skills[i] = held(action);
    });
    commands.attack = held("attack");
    commands.right ||= held("rpgRight");
    commands.lifePotion = hit("rotateLeft");
    commands.resourcePotion = hit("rotateRight");
    commands.interact = hit("special") || keys.hit("KeyF");
    commands.dodge = hit("dash");
  }

  private readPad(): void {
    const { keys } = this.host;
    const { commands, heroUnit } = this.valley;
    const [x = 0, y = 0] = firstPad()?.axes ?? [];
    if (Math.hypot(x, y) > DEAD_ZONE) {
      this.across = x;
      this.up = -y;
    }
    PAD.skills.forEach((code, i) => {
      commands.skills[i] = keys.held(code);
    });
    commands.right ||= keys.held(PAD.right);
    commands.attack = keys.held(PAD.attack);
    commands.lifePotion = keys.hit(PAD.lifePotion);
    commands.resourcePotion = keys.hit(PAD.resourcePotion);
    commands.dodge = keys.hit(PAD.dodge);
    commands.interact = keys.hit(PAD.interact);
    if (!heroUnit || !keys.hit(PAD.attack)) return;
    commands.interact ||= !nearestEnemy(this.valley, heroUnit.x, heroUnit.z, FIGHT_RANGE);
  }

  private steer(): void {
    const { cam } = this.host;
    const { commands } = this.valley;
    const { stick } = this;
    let { across, up } = this;
    if (stick.x ** 2 + stick.y ** 2 > 0.04) {
      across = stick.x;
      up = stick.y;
    }
    const length = Math.max(1, Math.hypot(across, up));
    const sin = Math.sin(cam.yaw);
    const cos = Math.cos(cam.yaw);
    commands.moveX = (-up * sin + across * cos) / length;
    commands.moveZ = (-up * cos - across * sin) / length;
  }
}
