// Turns keys, gamepad and thumbs into commands for the hero. The rules read them in their next step.
import type { ActionInput, ModeHost } from "../../contracts/mode";
import { bindings } from "../../input/bindings";
import { stickTilt } from "../../input/gamepad";
import { pressesOwn } from "./own-keys";
import type { RpgPointer } from "./pointer";
import { nearestEnemy } from "./rules/aim";
import { inSafe } from "./rules/state";
import type { Valley } from "./rules/valley-record";
import type { StickState } from "./ui/joystick";
import { windowKeys } from "./ui/window-keys";

const WAYS = ["forward", "back", "left", "right"] as const;
const BAR_ACTIONS = ["green", "blue", "red", "yellow"] as const;
/** A worn stick rests a little off its middle, so small movements don't count. */
const DEAD_ZONE = 0.2;
/** The gamepad's attack button talks, takes and opens when no monster is this near. */
const FIGHT_RANGE = 7;

export class HeroInput {
  private across = 0;
  private up = 0;
  private readonly overWindows: ActionInput;

  constructor(
    private readonly host: Pick<ModeHost, "input" | "menuKeys" | "keys" | "device" | "cam">,
    private readonly valley: Valley,
    private readonly pointer: Pick<RpgPointer, "pressed" | "takeRight">,
    private readonly stick: Readonly<StickState>,
  ) {
    this.overWindows = windowKeys(host);
  }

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
    const taken = windows && (device() === "pad" || WAYS.some(this.overWindows.held));
    if (!taken) this.readActions();
    this.steer();
  }

  private readActions(): void {
    const { device, input, keys } = this.host;
    const { held, hit } = input;
    const { commands, heroUnit } = this.valley;
    this.readWay();
    BAR_ACTIONS.forEach((action, i) => {
      commands.skills[i] = held(action);
    });
    commands.attack = held("attack");
    commands.right ||= held("rpgRight") || pressesOwn("rpgRight", keys.held);
    commands.lifePotion = hit("rotateLeft");
    commands.resourcePotion = hit("rotateRight");
    commands.interact = hit("special") || keys.hit("KeyF");
    commands.dodge = hit("dash");
    if (!heroUnit || device() !== "pad" || !hit("attack")) return;
    const { x, z } = heroUnit;
    // In a town nobody fights, however near the monsters outside are.
    commands.interact ||= inSafe(this.valley, x, z) || !nearestEnemy(this.valley, x, z, FIGHT_RANGE);
  }

  private readWay(): void {
    const [x = 0, y = 0] = stickTilt(this.host.device());
    const tilted = Math.hypot(x, y) > DEAD_ZONE;
    this.across = this.way("right", "PadRight", tilted && x) - this.way("left", "PadLeft", tilted && -x);
    this.up = this.way("forward", "PadUp", tilted && -y) - this.way("back", "PadDown", tilted && y);
  }

  /** How much the player steers this way. A stick can be tilted a little, while keys and buttons are held or not. */
  private way(action: string, stick: string, tilt: number | false): number {
    return tilt && bindings.pad[action].includes(stick)
      ? Math.max(0, tilt)
      : Number(this.host.input.held(action));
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
