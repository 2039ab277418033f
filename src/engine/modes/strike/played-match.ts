// One match from its first round to its result. It steps the rules and shows what happens in them.
import type { ModeHost } from "../../contracts/mode";
import { FixedStep } from "../../kit/fixed-step";
import type { ComponentOf } from "../../level/components";
import { makeFx } from "./effects";
import { lineUp } from "./line-up";
import type { AimPointer } from "./pointer";
import { emptyCommand, type StrikeAgent, type StrikeCommand } from "./rules/agent";
import type { StrikeArena } from "./rules/arena";
import { StrikeBot } from "./rules/bots";
import { spreadOf } from "./rules/firing";
import { StrikeMatch } from "./rules/match";
import { STRIKE_MODES } from "./rules/match-record";
import { Shopping } from "./shopping";
import { STRIKE_PREFS } from "./strike-prefs";
import { hintFor, needsKeys } from "./ui/hints";
import type { StrikeHud, StrikeHudFrame } from "./ui/hud";
import { IsoView } from "./view/iso-view";
import { followed, isRevealed, type MatchView } from "./view/match-view";
import type { StrikeScene } from "./view/strike-scene";
import { ThirdView } from "./view/third-view";

const STEP = 1 / 60;
const SEEDS = 1e5;

export interface MatchRoom {
  readonly cfg: ComponentOf<"strike">;
  readonly host: Pick<
    ModeHost,
    "achieve" | "markDone" | "burst" | "cam" | "device" | "keys" | "menuKeys" | "sfx" | "shake" | "toast"
  >;
  readonly arena: StrikeArena;
  readonly scene: StrikeScene;
  readonly hud: StrikeHud;
  readonly pointer: AimPointer;
  readonly ended: () => void;
}

export class PlayedMatch {
  readonly match: StrikeMatch;
  readonly human: StrikeAgent;
  readonly shop: Shopping;
  private readonly bots: StrikeBot;
  private readonly view: MatchView;
  private readonly iso: boolean;
  private readonly steps = new FixedStep(STEP);
  /** Whether the key for jumping is held since a press in the match. One in a menu before doesn't count. */
  private jumps = false;
  private readonly commands = new Map<StrikeAgent, StrikeCommand>();
  private readonly command = emptyCommand();
  private readonly frame: { -readonly [K in keyof StrikeHudFrame]: StrikeHudFrame[K] } = {
    spread: 0,
    scoped: false,
    blocked: false,
    showCross: false,
    hint: "",
  };

  constructor(private readonly room: MatchRoom) {
    const { arena, cfg, host, hud, pointer, scene } = room;
    const { difficulty, mode, sheet, side } = STRIKE_PREFS.get();
    const agents = lineUp(STRIKE_MODES[mode].size, sheet);
    this.iso = cfg.view === "iso";
    this.human = agents[0];
    const fx = makeFx(this.human, {
      host,
      hud,
      scene,
      match: () => this.match,
      ear: () => (this.iso ? scene.focus.toArray() : followed(this).pos),
      heard: (at, shooter) => this.bots.hear(at, shooter),
      ended: room.ended,
    });
    this.match = new StrikeMatch({ ...cfg, mode }, arena, fx, Math.floor(SEEDS * Math.random()));
    this.match.agents.push(...agents);
    const attacks = side === "rnd" ? Math.random() < 0.5 : side === "atk";
    this.match.sides = attacks ? ["atk", "def"] : ["def", "atk"];
    this.bots = new StrikeBot(this.match, difficulty, (agent) => this.view.shows?.(agent) ?? true);
    this.shop = new Shopping(this.match, this.human, hud.cards, host, (open) => {
      if (open) pointer.free();
      else pointer.catch();
    });
    const sight = {
      cfg,
      cam3d: scene.cam3d,
      focus: scene.focus,
      places: scene.places,
      habits: scene.habits,
      pointer,
      sensitivity: () => STRIKE_PREFS.get().sens,
      match: this.match,
      human: this.human,
    };
    this.view = this.iso ? new IsoView(sight) : new ThirdView(sight);
    hud.clear();
    scene.start(this);
    this.match.start();
    this.view.start(this.human);
  }

  update(dt: number): void {
    const { host, hud, scene } = this.room;
    this.shop.readKeys();
    this.jumps = host.keys.held("Space") && (this.jumps || host.keys.hit("Space"));
    hud.setBoard(this.match, this.human, host.keys.held("Tab"));
    this.view.turn(dt, this.shop.viewKeys);
    this.steps.run(dt, this.step);
    scene.places.share = this.steps.share;
  }

  /** Draws this moment of the match. `plays` is false once the result shows. */
  show(dt: number, plays: boolean, active: boolean): void {
    const { host, hud, pointer, scene } = this.room;
    const { frame, human, match, view } = this;
    scene.showMatch(dt, this, view);
    host.cam.yaw = view.yaw;
    if (!plays) return;
    const caught = this.iso || pointer.caught || this.shop.open || !active;
    frame.spread = spreadOf(human);
    frame.scoped = view.scoped;
    frame.blocked = view.blocked;
    frame.showCross = !this.shop.open;
    frame.hint = host.device() === "keys" ? hintFor(match, human, caught) : needsKeys();
    if (this.iso) hud.aimAt(pointer.x / pointer.width, pointer.y / pointer.height);
    hud.update(match, human, dt, frame);
    hud.map.draw(match, followed(this), view.yaw, this.reveals);
    scene.agents.labels.draw(match, human, hud.labels);
  }

  private readonly reveals = (agent: StrikeAgent) => isRevealed(this.match, this.human, agent);

  private readonly step = (): boolean => {
    const { bots, commands, human, match } = this;
    const { pointer, scene } = this.room;
    scene.places.remember(match.agents);
    for (const agent of match.agents)
      commands.set(agent, agent === human ? this.humanCommand() : bots.think(agent, STEP));
    const { alive } = human;
    const { round } = match;
    match.step(STEP, commands);
    pointer.used();
    if (match.round !== round || (human.alive && !alive)) this.view.faceAs(human);
    return match.phase !== "end";
  };

  private humanCommand(): StrikeCommand {
    const { command, iso, shop, view } = this;
    const { host, pointer } = this.room;
    const { held } = host.keys;
    const busy = shop.open;
    view.steer(
      command,
      busy ? 0 : Number(held("KeyD")) - Number(held("KeyA")),
      busy ? 0 : Number(held("KeyW")) - Number(held("KeyS")),
    );
    command.fire = !busy && (pointer.left || pointer.leftHit);
    command.firePress = !busy && pointer.leftHit;
    command.aim = !busy && pointer.right;
    command.jump = this.jumps;
    command.walk = held("ShiftLeft") || held("ShiftRight");
    command.crouch = held("ControlLeft") || held("KeyC");
    command.reload = held("KeyR");
    command.use = held("KeyF") || (!iso && held("KeyE"));
    command.slot = busy ? 0 : this.askedSlot();
    return command;
  }

  private askedSlot(): StrikeCommand["slot"] {
    const { host, pointer } = this.room;
    const { held } = host.keys;
    if (held("Digit1")) return 1;
    if (held("Digit2")) return 2;
    if (held("Digit3") || held("Digit4") || held("KeyG")) return 3;
    return pointer.wheel === 0 ? 0 : nextSlot(this.human, Math.sign(pointer.wheel));
  }
}

/** The next slot in this direction that isn't empty. */
function nextSlot({ nades, primary, slot }: StrikeAgent, way: number): 1 | 2 | 3 {
  const slots = ([1, 2, 3] as const).filter((each) => each === 2 || (each === 1 ? primary : nades > 0));
  const place = slots.indexOf(slot) + way + slots.length;
  return slots[place % slots.length];
}
