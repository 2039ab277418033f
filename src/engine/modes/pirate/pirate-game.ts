// The pirate game's controller. It steps the run, stores what it earns, and tells picture, sound and cards what has
// happened in it.
import type { ModeController } from "../../contracts/mode";
import { makeRng } from "../../core/random";
import { HintLine } from "../../kit/hint-line";
import type { ComponentOf } from "../../level/components";
import { storageKey } from "../../platform/config";
import { StoredRecord } from "../../platform/stored-record";
import { CardFlow } from "./card-flow";
import type { PirateCards } from "./cards/pirate-cards";
import { PirateControls } from "./pirate-controls";
import type { PirateHost } from "./pirate-host";
import {
  isSurvivor,
  PIRATE_DEFAULTS,
  type PirateConfig,
  pirateSaveCheck,
  pirateSaveKey,
  showsWin,
} from "./rules/config";
import { payDelayed, settleDelayed } from "./rules/delayed";
import type { PirateEvent } from "./rules/events";
import { countVoyage, createRun, driftRun, finishRun, keepRecord, resetRun, stepRun } from "./rules/run";
import type { PiratePhase, PirateRun } from "./rules/state";
import { crewScale, readSwitches } from "./switches";
import { Vault } from "./vault";
import { PirateView } from "./view/pirate-view";

const LONGEST_STEP = 0.05;
/** Seconds of play between two looks at whether something has to be stored. A device that fails tells nobody before, so
 * this is all that the player can lose. */
const STORE_EVERY = 4;

const save = (survivor: boolean) =>
  new StoredRecord(storageKey(pirateSaveKey(survivor)), "earned", pirateSaveCheck);
/** The saves of both variants. They are made when the file loads, so that erasing the progress also reaches the
 * variant that isn't being played. */
const SAVES = { run: save(false), survivor: save(true) };

export function hasWon(component: ComponentOf<"pirate">): boolean {
  const config = { ...PIRATE_DEFAULTS, ...component };
  const survivor = isSurvivor(config, readSwitches());
  return showsWin(SAVES[survivor ? "survivor" : "run"].get(), config, survivor);
}

export class PirateGame implements ModeController {
  readonly viewH = 20;
  readonly directRender = true;
  readonly settings = { actions: { left: null, right: null, forward: null, back: null, confirm: null } };
  /** True while a boss goes down, and until the banners about that are read. */
  celebrates = false;

  private readonly cfg: PirateConfig;
  private readonly vault: Vault;
  private readonly run: PirateRun;
  private readonly view: PirateView;
  private readonly flow: CardFlow;
  private readonly cards: PirateCards;
  private readonly controls: PirateControls;
  private readonly hints: HintLine;
  private readonly listeners = new AbortController();

  private menuOpen = false;
  private storeT = STORE_EVERY;
  private readonly gainPlace = { x: 0, y: 0 };
  private readonly showEvent = (event: PirateEvent) => {
    this.view.show(event);
    this.answer(event);
  };

  constructor(
    component: ComponentOf<"pirate">,
    private readonly host: PirateHost,
  ) {
    this.cfg = { ...PIRATE_DEFAULTS, ...component };
    const switches = readSwitches();
    const survivor = isSurvivor(this.cfg, switches);
    this.vault = new Vault(SAVES[survivor ? "survivor" : "run"]);
    this.run = createRun(this.cfg, this.vault.save, switches, makeRng(Date.now()));

    this.flow = new CardFlow(this.run, this.vault, host, () => this.reset());
    this.cards = this.flow.cards;
    this.view = new PirateView(this.run, crewScale(this.cfg), {
      canvas: host.renderer.domElement,
      overlay: host.uiEl,
      labelLayer: this.cards.flyLayer,
    });
    this.hints = new HintLine(host.uiEl, "bw-hints", Number.POSITIVE_INFINITY);
    this.controls = new PirateControls(this.run, host, () => this.isOpen("play"));
    const { signal } = this.listeners;
    const turn = () => (document.hidden ? this.keepAll() : this.store());
    document.addEventListener("visibilitychange", turn, { signal });
    window.addEventListener("focus", () => this.store(), { signal });
    window.addEventListener("pagehide", () => this.keepAll(), { signal });
  }

  get root() {
    return this.view.root;
  }

  get look() {
    return this.view.look;
  }

  get focus() {
    return this.view.camera.focus;
  }

  get cam3d() {
    return this.view.camera.cam3d;
  }

  begin(): void {
    this.controls.letGo();
    this.flow.begin();
  }

  leave(): void {
    const { run } = this;
    if (this.unfinished) finishRun(run);
    else settleDelayed(run);
    this.showEvents();
    this.keepAll();
  }

  idle(): void {
    this.flow.idle();
    this.view.hideSpeech();
  }

  update(dt: number): void {
    const { flow } = this;
    if (!flow.started) this.begin();
    if (!flow.underWay) {
      flow.navigate();
      return;
    }
    this.controls.read();
    stepRun(this.run, Math.min(LONGEST_STEP, dt));
    this.storeT -= dt;
    if (this.storeT > 0) return;
    this.storeT = STORE_EVERY;
    keepRecord(this.run);
    if (this.vault.isBehind) this.store();
  }

  updateVisual(dt: number, active: boolean, menuOpen: boolean): void {
    const { flow } = this;
    const step = Math.min(LONGEST_STEP, dt);
    if (menuOpen !== this.menuOpen) this.onMenu(menuOpen);
    this.showEvents();
    if (!active || !flow.underWay) driftRun(this.run, step);
    this.view.update(step, !flow.started);
    const bossSinks = flow.underWay && this.run.bossState === "dying";
    this.cards.update(flow.started && active, flow.underWay, !bossSinks);
    this.celebrates = bossSinks || (this.celebrates && this.cards.announcing);
    this.hints.update(step, this.host.device(), this.isOpen("ready") ? this.controls.hint : null);
  }

  dispose(): void {
    this.listeners.abort();
    this.controls.dispose();
    this.hints.dispose();
    this.view.dispose();
    this.flow.dispose();
  }

  /** Whether this phase shows, with neither the title nor another of the host's screens over it. */
  private isOpen(phase: PiratePhase): boolean {
    return this.flow.started && !this.menuOpen && this.run.phase === phase;
  }

  /** Whether the run could still go on, even if only by a life buoy. */
  private get unfinished(): boolean {
    return this.flow.underWay || this.run.phase === "offer";
  }

  /** Called when one of the host's screens opens or closes. */
  private onMenu(open: boolean): void {
    this.menuOpen = open;
    // Phones may close a paused game without notice.
    this.store();
    if (!open) this.cards.redraw();
  }

  /** Stores what the player has earned and spent, and takes over what other windows have stored. */
  private store(): void {
    if (this.unfinished) keepRecord(this.run);
    // The open card must show the new prices.
    if (this.vault.store()) this.cards.redraw();
  }

  /** Stores everything, since the page may be closed in a moment. */
  private keepAll(): void {
    payDelayed(this.run);
    if (this.unfinished) countVoyage(this.run);
    this.showEvents();
    this.store();
  }

  private reset(): void {
    resetRun(this.run);
    this.view.reset();
    this.cards.reset();
  }

  /** Shows the events of this frame. Answers can add further events, which show in the same frame. */
  private showEvents(): void {
    this.run.events.handOut(this.showEvent);
  }

  /** What an event changes besides the picture. */
  private answer(event: PirateEvent): void {
    const { host } = this;
    switch (event.type) {
      case "sound":
        host.sfx(event.name, { pitch: event.pitch, vol: event.volume }, event.fallback || undefined);
        break;
      case "gain":
        this.view.placeOnScreen(event.x, event.z, this.gainPlace);
        this.cards.gain(event.amount, this.gainPlace.x, this.gainPlace.y);
        break;
      case "achieve":
        // The run along the lane has no end, so its first sunk boss counts as completing the level.
        if (event.counter === "bw_boss" && !this.run.survivor && this.run.bossesRun === 1) host.markDone();
        host.achieve(event.counter, event.amount, event.how);
        break;
      case "banner":
        this.cards.banner(event.text, event.name, event.count);
        break;
      case "save":
        this.store();
        break;
      case "sunk":
        this.flow.afterSink();
        break;
      case "won":
        host.markDone();
        this.flow.showResults();
        // The sound comes last, so that nothing above is lost if it fails.
        host.sfx("bw_win");
        break;
    }
  }
}
