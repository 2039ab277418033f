// The shoot-out's controller: it leads from the lobby through a match to its result, with the cards and keys of each.
import type { ModeController, ModeHost, PauseWay } from "../../contracts/mode";
import { addIcons } from "../../kit/cards/dress";
import { guardCtrl } from "../../kit/guard-ctrl";
import { ScreenPlaces } from "../../kit/screen-places";
import { type ComponentOf, componentDefaults } from "../../level/components";
import { getLanguage } from "../../texts/translate";
import { glyphChanges } from "../../ui/glyphs";
import type { ModeSettings } from "../../ui/settings-hook";
import { PlayedMatch } from "./played-match";
import { AimPointer } from "./pointer";
import { StrikeArena } from "./rules/arena";
import { isArenaMark } from "./rules/arena-things";
import { STRIKE_PREFS, type StrikePrefs } from "./strike-prefs";
import { needsKeys } from "./ui/hints";
import { StrikeHud } from "./ui/hud";
import { lobbyCard, lobbyChoices, sensitivitySlide } from "./ui/lobby";
import { resultCard } from "./ui/result";
import { STRIKE_EMOJI, STRIKE_ICONS } from "./ui/strike-icons";
import { closeStrikeVisualPanel, openStrikeVisualPanel, steerStrikeVisualPanel } from "./ui/visual-panel";
import { patchSceneTone } from "./view/scene-tone";
import { StrikeScene } from "./view/strike-scene";
import { STRIKE_VISUAL } from "./visual-prefs";

export const STRIKE_HOST = [
  "dom",
  "uiEl",
  "cam",
  "menuKeys",
  "keys",
  "device",
  "sfx",
  "burst",
  "toast",
  "achieve",
  "markDone",
  "shake",
  "pause",
  "toMenu",
  "worldRoot",
  "world",
  "entities",
] as const satisfies readonly (keyof ModeHost)[];

type Host = Pick<ModeHost, (typeof STRIKE_HOST)[number]>;

const PAGE_CLASS = "rf-game";
const ISO_CLASS = "rf-iso";
const MATCH_KEYS = ["Tab", "Space", "KeyB", "ControlLeft"];
/** The class that the canvas has while the mouse aims. */
const AIM_CLASS = "rf-aims";

export class StrikeGame implements ModeController {
  readonly viewH = 10;
  /** The keys that the match needs. In the lobby the list is empty, so that Tab moves from button to button. */
  readonly takenKeys: string[] = [];
  stage: "lobby" | "match" | "result" = "lobby";
  played: PlayedMatch | null = null;

  private readonly cfg: ComponentOf<"strike">;
  private readonly arena: StrikeArena;
  private readonly scene: StrikeScene;
  private readonly hud: StrikeHud;
  private readonly pointer: AimPointer;
  private readonly places: ScreenPlaces;
  private readonly removeIcons = addIcons(STRIKE_ICONS, STRIKE_EMOJI);
  private readonly endGuard: () => void;
  private readonly iso: boolean;
  /** The match's keys are fixed, so the settings list them without a choice. */
  readonly settings: ModeSettings = {
    actions: { confirm: null },
    render: (block) => {
      // From above, the crosshair lies where the mouse points, so there is no speed to set.
      if (this.iso) return block.remove();
      block.innerHTML = sensitivitySlide(STRIKE_PREFS.get().sens).text;
      block.addEventListener("input", setSensitivity);
    },
  };
  private started = false;
  /** Whether the player can only watch, since a phone has no keys. He sees the market until a key is pressed. */
  private looksOn: boolean;
  /** Whether one of the host's screens covers the match. */
  private covered = false;
  private language = getLanguage();
  private glyphs = glyphChanges();

  constructor(
    stored: ComponentOf<"strike">,
    private readonly host: Host,
  ) {
    const { dom, entities, uiEl, world, worldRoot } = host;
    const cfg = playable(stored);
    this.cfg = cfg;
    this.looksOn = host.device() === "touch";
    this.iso = cfg.view === "iso";
    this.arena = new StrikeArena(
      world,
      entities.map(({ def }) => def),
    );
    for (const { def, obj } of entities) if (isArenaMark(def)) obj.removeFromParent();
    this.scene = new StrikeScene(cfg, this.arena, worldRoot);
    this.places = new ScreenPlaces(dom, uiEl, () => this.scene.cam3d);
    this.hud = new StrikeHud(uiEl, this.places, (name) => host.sfx(name), host.pause);
    this.hud.cards.el.addEventListener("input", setSensitivity);
    this.pointer = new AimPointer(dom, {
      catches: !this.iso,
      aims: () => this.aims,
      lost: () => {
        if (this.plays && !this.covered) host.pause();
      },
    });
    this.endGuard = guardCtrl(() => this.plays);
    document.documentElement.classList.add(PAGE_CLASS);
    document.documentElement.classList.toggle(ISO_CLASS, this.iso);
    this.applyVisual();
  }

  get root() {
    return this.scene.root;
  }

  get focus() {
    return this.scene.focus;
  }

  get cam3d() {
    return this.scene.cam3d;
  }

  get pauseWay(): PauseWay | null {
    return this.stage === "lobby" ? null : { label: "Recomeçar fase", run: () => this.startMatch() };
  }

  /** The result shows some seconds after the last round. */
  get celebrates(): boolean {
    return this.stage === "match" && typeof this.played?.match.winner === "number";
  }

  begin(): void {
    this.started = true;
    this.pointer.letGo();
    if (this.stage === "lobby") this.openLobby();
    this.hud.setPlaying(this.stage === "match");
  }

  idle(): void {
    this.started = false;
    this.hud.setPlaying(false);
    this.hud.cards.hide();
    this.pointer.free();
  }

  leave(): void {
    this.started = false;
    this.pointer.free();
  }

  update(dt: number): void {
    if (!this.started) this.begin();
    const { cards } = this.hud;
    const { played } = this;
    const shop = played?.shop;
    if (steerStrikeVisualPanel(this.host.menuKeys)) return;
    if (cards.open) cards.navigate(shop?.open ? shop.input : this.host.menuKeys);
    // The press that has just started a match does nothing in it.
    if (this.stage === "match" && played === this.played) played?.update(dt);
  }

  updateVisual(dt: number, active: boolean, menuOpen: boolean): void {
    const { host } = this;
    if (menuOpen !== this.covered) {
      this.covered = menuOpen;
      if (menuOpen) this.pointer.free();
      else {
        this.pointer.catch();
        // The lobby shows the mouse's sensitivity, which may have changed in the settings.
        this.hud.cards.redraw();
      }
    }
    // Escape pauses the match and also closes the shop.
    if (menuOpen && host.keys.hit("Escape")) this.played?.shop.close();
    const glyphs = glyphChanges();
    if (this.language !== getLanguage() || this.glyphs !== glyphs) {
      this.language = getLanguage();
      this.glyphs = glyphs;
      this.hud.cards.redraw();
      if (this.looksOn) this.hud.lookOn(needsKeys());
    }
    if (this.looksOn && host.device() === "keys") {
      this.looksOn = false;
      if (this.started) this.openLobby();
    }
    host.dom.classList.toggle(AIM_CLASS, this.aims);
    const shown = menuOpen && active ? 0 : dt;
    this.places.update(dt);
    if (this.looksOn) this.scene.showMarket(shown);
    else if (this.played && this.stage !== "lobby") this.played.show(shown, this.plays, active);
    else this.scene.showLobby(shown, STRIKE_PREFS.get().sheet);
  }

  onAction(name: string): void {
    if (name === "visual") this.openVisual();
  }

  dispose(): void {
    this.endGuard();
    this.removeIcons();
    this.pointer.dispose();
    this.hud.dispose();
    closeStrikeVisualPanel();
    this.host.dom.classList.remove(AIM_CLASS);
    this.scene.dispose();
    document.documentElement.classList.remove(PAGE_CLASS, ISO_CLASS);
  }

  private get plays(): boolean {
    return this.started && this.stage === "match";
  }

  /** Whether a press on the picture is a shot. A finger can't aim, and would find no button while the mouse is
   * captured. */
  private get aims(): boolean {
    return this.plays && !this.covered && !this.hud.cards.open && this.host.device() !== "touch";
  }

  private enter(stage: StrikeGame["stage"]): void {
    const plays = stage === "match";
    this.stage = stage;
    this.takenKeys.splice(0, MATCH_KEYS.length, ...(plays ? MATCH_KEYS : []));
    this.hud.setPlaying(plays);
    if (!plays) this.pointer.free();
  }

  // The lobby.

  private openLobby(): void {
    const { hud, scene } = this;
    this.enter("lobby");
    hud.lookOn(this.looksOn ? needsKeys() : "");
    if (this.looksOn) return;
    scene.clear();
    const acts = {
      ...lobbyChoices((change) => this.choose(change)),
      start: () => this.startMatch(),
      visual: () => this.openVisual(),
    };
    const card = () => lobbyCard(STRIKE_PREFS.get(), this.iso ? "iso" : "third", this.cfg.roundsToWin);
    hud.cards.show(card, acts, "rf-overlay lobby");
    this.applyVisual();
  }

  private choose(change: Partial<StrikePrefs>): void {
    STRIKE_PREFS.change((prefs) => ({ ...prefs, ...change }));
    this.hud.cards.redraw();
  }

  private openVisual(): void {
    this.pointer.free();
    openStrikeVisualPanel(STRIKE_VISUAL.get(), (prefs) => {
      STRIKE_VISUAL.change((stored) => ({ ...stored, ...prefs }));
      this.applyVisual();
    });
  }

  private applyVisual(): void {
    const prefs = STRIKE_VISUAL.get();
    this.scene.applyVisual(prefs);
    // Palms and other models are no part of the level's blocks.
    for (const { obj } of this.host.entities) patchSceneTone(obj);
    this.hud.setCrossColour(prefs.cross);
  }

  // The match.

  private startMatch(): void {
    const { arena, cfg, host, hud, pointer, scene } = this;
    hud.cards.hide();
    arena.resetBreakables();
    this.applyVisual();
    this.enter("match");
    this.played = new PlayedMatch({ cfg, host, arena, scene, hud, pointer, ended: () => this.showResult() });
    pointer.measure();
    pointer.catch();
  }

  private showResult(): void {
    const { host, hud, played } = this;
    if (!played) return;
    const { human, match, shop } = played;
    this.enter("result");
    // Escape closes an open shop, and would take the result with it.
    shop.close();
    const acts = {
      again: () => this.startMatch(),
      lobby: () => this.openLobby(),
      menu: () => host.toMenu(),
    };
    const won = match.winner === human.team && !match.tied;
    hud.cards.show(() => resultCard(match, human), acts, `rf-overlay result ${won ? "k-rays" : ""}`);
  }
}

/** The level's settings without those that are 0, which counts as missing here. */
function playable(stored: ComponentOf<"strike">): ComponentOf<"strike"> {
  const given = Object.entries(stored).filter(([, value]) => value !== 0);
  return { ...componentDefaults("strike"), ...Object.fromEntries(given) };
}

function setSensitivity({ target }: Event): void {
  const slide = target as HTMLInputElement;
  const sens = Number(slide.value);
  STRIKE_PREFS.change((prefs) => ({ ...prefs, sens }));
  slide.parentElement!.querySelector("output")!.textContent = sens.toFixed(2);
}
