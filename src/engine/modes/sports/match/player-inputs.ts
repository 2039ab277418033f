// Reads what one or two players want to do from keys, gamepads and touch controls, and turns it into the court's
// axes. A press is kept until a step of the match has used it, so that none is lost between two frames.
import type { ModeHost } from "../../../contracts/mode";
import type { Action } from "../../../input/bindings";
import { padAt } from "../../../input/gamepad";
import { type Hint, pressNames } from "../../../kit/hint-line";
import { OwnKeys } from "../../../kit/own-keys";
import type { ModeSettings } from "../../../ui/settings-hook";
import { type AthleteInput, makeInput } from "../rules/athlete";
import type { SportDef } from "../rules/catalogue";
import type { TouchControls } from "../screens/touch-controls";
import { wordOf } from "./button-words";
import { toCourt } from "./court-fit";

/** The keys of two players who share a keyboard. If a list has several codes, each of them works. */
export const TWO_PLAYER_KEYS = [
  new OwnKeys(
    {
      up: ["KeyW"],
      down: ["KeyS"],
      left: ["KeyA"],
      right: ["KeyD"],
      jump: ["Space"],
      hit: ["KeyF"],
      dive: ["ShiftLeft"],
      special: ["KeyG"],
    },
    ["KeyR", "KeyT", "KeyV", "KeyC"],
  ),
  new OwnKeys(
    {
      up: ["ArrowUp"],
      down: ["ArrowDown"],
      left: ["ArrowLeft"],
      right: ["ArrowRight"],
      jump: ["Enter", "Numpad0"],
      hit: ["ShiftRight", "Numpad1", "Slash"],
      // Laptops often have neither a right Ctrl nor a number pad.
      dive: ["ControlRight", "Comma", "Numpad2"],
      special: ["Period", "Numpad3"],
    },
    ["KeyL", "KeyK", "KeyO", "KeyI"],
  ),
] as const;
/** The buttons of each gamepad when two people play. */
const PAD = new OwnKeys(
  {
    jump: ["Pad0"],
    dive: ["Pad1"],
    hit: ["Pad2"],
    special: ["Pad3"],
    up: ["Pad12"],
    down: ["Pad13"],
    left: ["Pad14"],
    right: ["Pad15"],
  },
  ["Pad7", "Pad6", "Pad11", "Pad10"],
);
type PadButton = keyof typeof PAD.codes;
/** The buttons that act once for each press. */
const PRESSED = ["jump", "hit", "dive"] as const satisfies readonly PadButton[];
const DEAD_ZONE = 0.25;

/** The action of a single player for each button. The names are those of the touch buttons. */
const ALONE = {
  hit: "attack",
  jump: "ascend",
  dive: "descend",
  special: "special",
} as const satisfies Record<string, Action>;
type Press = keyof typeof ALONE;
const PRESSES = Object.keys(ALONE) as Press[];

/** These strike, too, where nobody jumps. */
export const STRIKING = ["Space", "Pad0"];

/** Gives the control hints for the first seconds of a match. Only players with keys or a gamepad need them, since
 * touch buttons have labels. `alone` is true for a player without mates, and `two` when two people play. */
export function hintsOf(info: SportDef, alone: boolean, two: boolean): readonly Hint[] {
  return PRESSES.flatMap((name) => {
    const text = wordOf(info, name, alone);
    return text ? { press: two ? PAD.codes[name] : [ALONE[name]], text } : [];
  });
}

const CAMERA = { rotateLeft: null, rotateRight: null };

/** Gives the actions of a match, each with the sport's own word for it. Two players have keys of their own instead. */
export function listenedIn(info: SportDef, two: boolean): Pick<ModeSettings, "actions" | "keys"> {
  if (two) return { actions: CAMERA };
  return { actions: actionsOf(info), keys: { descend: ["ShiftLeft", "KeyC", "ControlLeft", "ShiftRight"] } };
}

function actionsOf(info: SportDef): Partial<Record<Action, string | null>> {
  const ways: Partial<Record<Action, null>> = {
    left: null,
    right: null,
    forward: null,
    back: null,
    ...CAMERA,
  };
  const named = PRESSES.flatMap((name) => {
    const text = wordOf(info, name);
    return text ? [[ALONE[name], text]] : [];
  });
  return { ...ways, ...Object.fromEntries(named) };
}

/** Gives the name of the key or button that strikes. `player` is null for a player who is alone. */
export function hitName(player: number | null, device: "keys" | "pad"): string {
  const two = player === null ? null : TWO_PLAYER_KEYS[player === 1 ? 1 : 0].codes;
  return pressNames(two ? [two.hit[0], PAD.codes.hit[0]] : [ALONE.hit], device)[0] ?? "";
}

/** Keys with which browsers scroll, search or press buttons. */
const TAKEN = /^(Arrow|Space|Enter|Numpad|Slash)/;

export type InputHost = Pick<ModeHost, "keys" | "input">;

export class PlayerInputs {
  readonly players: readonly [AthleteInput, AthleteInput] = [makeInput(), makeInput()];
  /** True if the court was clicked. */
  clicked = false;
  touch: TouchControls | null = null;
  /** What the buttons of each gamepad did in the last frame. */
  private readonly padBefore = [new Set<PadButton>(), new Set<PadButton>()] as const;
  /** The browser's numbers of the players' gamepads. The first player's counts until the second one has his. */
  private firstPad = -1;
  private secondPad = -1;

  /** In the next match, two players keep their gamepads, even if the first one's has fallen asleep. `before` are the
   * inputs of the last match. */
  constructor(
    private readonly host: InputHost,
    private readonly info: SportDef,
    readonly two: boolean,
    before: PlayerInputs | null = null,
  ) {
    if (!before) return;
    this.firstPad = before.firstPad;
    const isThere = [0, 1].some((place) => padAt(place)?.index === before.secondPad);
    if (isThere && (padAt(1) || !before.touch)) this.secondPad = before.secondPad;
  }

  /** Must be called in every frame of play. `yaw` is that of the camera. */
  read(yaw: number): void {
    const [first, second] = this.players;
    if (this.two) {
      this.readShared(first, 0);
      this.readShared(second, 1);
    } else {
      this.readAlone(first);
    }
    this.addTouch(first);
    if (this.clicked) first.hit = true;
    this.clicked = false;
    for (const input of this.players) toCourt(input, yaw);
  }

  /** Forgets all presses, since a step has used them. */
  spend(): void {
    for (const input of this.players) input.hit = input.jump = input.dive = false;
    this.touch?.spend();
  }

  /** Must be called while a menu is open. The button that closes it then does nothing in the match. */
  rest(): void {
    this.touch?.letGo();
    for (const before of this.padBefore) for (const name of PRESSED) before.add(name);
  }

  private readAlone(input: AthleteInput): void {
    const { host, info } = this;
    const held = (action: string) => (host.input.held(action) ? 1 : 0);
    input.x = held("right") - held("left");
    input.z = held("forward") - held("back");
    input.hit ||= host.input.hit("attack") || (info.spaceHits && this.anyPressed(STRIKING));
    input.jump ||= !info.spaceHits && host.input.hit("ascend");
    input.hitHeld = host.input.held("attack") || (info.spaceHits && this.anyHeld(STRIKING));
    input.dive ||= info.dive && host.input.hit("descend");
    input.special = host.input.held("special");
  }

  private readShared(input: AthleteInput, player: 0 | 1): void {
    const { info } = this;
    const keys = TWO_PLAYER_KEYS[player].codes;
    const pad = this.gamepadOf(player);
    const before = this.padBefore[player];
    const down = (button: PadButton) => padHolds(pad, PAD.codes[button]);
    const held = (name: PadButton) => this.anyHeld(keys[name]);
    const pressed = (name: PadButton) => this.anyPressed(keys[name]) || (down(name) && !before.has(name));

    input.x = Number(held("right")) - Number(held("left"));
    input.z = Number(held("up")) - Number(held("down"));
    if (pad) steerByPad(input, pad, down);
    const jump = pressed("jump");
    input.jump ||= !info.spaceHits && jump;
    input.hit ||= pressed("hit") || (info.spaceHits && jump);
    input.hitHeld = held("hit") || down("hit");
    input.dive ||= info.dive && pressed("dive");
    input.special = held("special") || down("special");

    for (const name of PRESSED) {
      if (down(name)) before.add(name);
      else before.delete(name);
    }
  }

  /** Gives the gamepad of a player. A single one belongs to the second player if the first one uses touch controls. When
   * another one comes or leaves, each player keeps his own. */
  gamepadOf(player: number): Gamepad | null {
    const first = padAt(0);
    const second = padAt(1);
    if (this.secondPad < 0) {
      const added = second?.index === this.firstPad ? first : second;
      this.secondPad = (added ?? (this.touch && first))?.index ?? -1;
      this.firstPad = first?.index ?? -1;
    }
    const isFirst = first?.index === this.secondPad;
    return isFirst === (player === 1) ? first : second;
  }

  private addTouch(input: AthleteInput): void {
    const { touch, info } = this;
    if (!touch) return;
    if (touch.stick.held) {
      input.x = touch.stick.x;
      input.z = -touch.stick.y;
    }
    input.hit ||= touch.pressed("hit");
    input.jump ||= !info.spaceHits && touch.pressed("jump");
    input.dive ||= info.dive && touch.pressed("dive");
    input.hitHeld ||= touch.held("hit");
    input.special ||= touch.held("special");
  }

  private anyHeld(codes: readonly string[]): boolean {
    return codes.some((code) => this.host.keys.held(code));
  }

  private anyPressed(codes: readonly string[]): boolean {
    return codes.some((code) => this.host.keys.hit(code));
  }
}

/** Keeps the browser from using a key that belongs to one of two players. Ctrl is a key for dives, so that the browser
 * would also react to it together with the other player's letters. */
export function keepFromBrowser(event: KeyboardEvent): void {
  const isLetter = Object.values(TWO_PLAYER_KEYS[0].codes).some((codes) => codes.includes(event.code));
  if (TAKEN.test(event.code) || (event.ctrlKey && isLetter)) event.preventDefault();
}

function padHolds(pad: Gamepad | null, codes: readonly string[]): boolean {
  return codes.some((code) => {
    const button = pad?.buttons[Number(code.slice("Pad".length))];
    return button !== undefined && (button.pressed || button.value > 0.5);
  });
}

function steerByPad(input: AthleteInput, pad: Gamepad, down: (button: PadButton) => boolean): void {
  const [x = 0, y = 0] = pad.axes;
  if (Math.hypot(x, y) > DEAD_ZONE) {
    input.x = x;
    input.z = -y;
  }
  if (down("right")) input.x = 1;
  if (down("left")) input.x = -1;
  if (down("up")) input.z = 1;
  if (down("down")) input.z = -1;
}
