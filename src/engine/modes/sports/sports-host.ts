// The controller of a level with one sport, or of the square that leads to all nine. It shows the cards and runs the
// match.
import { type Object3D, Vector3 } from "three";
import type { ModeController, ModeHost, PauseWay } from "../../contracts/mode";
import { bindings, listenFor } from "../../input/bindings";
import { firstPad } from "../../input/gamepad";
import { type BoardCards, type CardHandlers, wayTo } from "../../kit/board/board-cards";
import { BOARD_HOST, BoardScene } from "../../kit/board/board-scene";
import { guardCtrl } from "../../kit/guard-ctrl";
import type { ComponentOf } from "../../level/components";
import { colon, translate } from "../../texts/translate";
import { type ModeSettings, modeKeys } from "../../ui/settings-hook";
import { cupWith, freeChars, rosterChar, SPORTS_ROSTER } from "./athletes";
import { Bystanders } from "./match/bystanders";
import { controlsHelp } from "./match/controls-help";
import { CourtCamera } from "./match/court-camera";
import { type Announcer, GOLD, type Ground, LiveMatch } from "./match/live-match";
import { keepFromBrowser, listenedIn, PlayerInputs } from "./match/player-inputs";
import { Prompter } from "./match/prompter";
import { type CupNews, settleResult } from "./match/results";
import { type CupRival, makeSides } from "./match/sides";
import { loadCup, sportsPrefs } from "./records";
import { SPORT_IDS, SPORTS_CATALOGUE, type SportDef, type SportId } from "./rules/catalogue";
import { otherTeam, type Pair, type SoundOptions, type Team } from "./rules/match-host";
import { teamSkills } from "./rules/skill";
import { homeCard, hubCard, ladderCard, NEEDS_PAD, resultCard } from "./screens/cards";
import { MatchHud } from "./screens/hud";
import { PickScreen } from "./screens/pick-screen";
import { wirePick } from "./screens/pick-wiring";
import { dressFaces } from "./screens/pieces";
import { TouchControls } from "./screens/touch-controls";
import { loadSetup, type PlayMode, type SportsSetup, saveSetup } from "./setup";
import { SPORTS_SETTINGS } from "./sports-settings";

export const SPORTS_HOST = [
  ...BOARD_HOST,
  "achieve",
  "adBreak",
  "entities",
  "goto",
  "hasLevel",
  "keys",
  "markDone",
  "pause",
  "settings",
  "shake",
  "toMenu",
] as const satisfies readonly (keyof ModeHost)[];

type Services = Pick<ModeHost, (typeof SPORTS_HOST)[number]>;
type SportsConfig = ComponentOf<"sports">;

const HUB_LEVEL = "esportes";
const FIRST_ZOOM = 10;

export class SportsHost implements ModeController, Announcer {
  readonly settings: ModeSettings;
  readonly sport: SportId;
  readonly info: SportDef;
  /** The match that is played or was just finished. */
  live: LiveMatch | null = null;

  private readonly scene: BoardScene;
  private readonly cards: BoardCards;
  private readonly hub: boolean;
  private readonly origin: Vector3;
  /** The setup that the player has chosen. */
  private readonly set: SportsSetup;
  private readonly courtCamera: CourtCamera;
  /** Where matches are played. */
  private readonly place: Omit<Ground, "spectators">;
  private readonly bystanders: Bystanders;
  private readonly panel: MatchHud;
  private readonly prompter: Prompter;
  /** The card that names the player's keys, with those that it names. */
  private keyCard: { card: HTMLElement; keys: unknown; rewrite(): void } | null = null;
  /** Whether the level's actions are those of a match of two people. */
  private listensToTwo = false;
  private inputs: PlayerInputs | null = null;
  private rival: CupRival | null = null;
  /** The player's settings as the match last read them. */
  private obeyed = sportsPrefs();
  /** What the last match has changed in the cup. */
  private news: CupNews | null = null;
  private readonly undressFaces = dressFaces();
  private readonly endGuard = guardCtrl(() => this.shared);

  constructor(
    cfg: SportsConfig,
    private readonly host: Services,
  ) {
    const { ambience, ambienceVolume, courtX, courtZ, elevation, groundY, sport } = cfg;
    this.scene = new BoardScene(
      { zoom: FIRST_ZOOM, elevation, idleSpin: 0, ambience, ambienceVolume },
      host,
      { fitView: () => this.fitView(), press: () => this.press() },
    );
    this.cards = this.scene.cards;
    this.hub = sport === "hub";
    this.sport = SPORT_IDS.find((id) => id === sport) ?? "volley";
    this.info = SPORTS_CATALOGUE[this.sport];
    this.origin = new Vector3(courtX, groundY, courtZ);
    this.settings = {
      page: SPORTS_SETTINGS,
      ...(this.hub ? { actions: { confirm: null } } : listenedIn(this.info, false)),
    };
    this.set = loadSetup(this.sport);
    const court = { sport: this.sport, origin: this.origin, elevation };
    this.courtCamera = new CourtCamera(this.scene, court, this.set);
    const athleteH = cfg.athleteHeight * this.info.scale;
    const pixels = () => host.dom.clientHeight / this.viewH;
    this.place = { root: this.root, origin: this.origin, athleteH, pixels };
    this.bystanders = new Bystanders(this.sport, this.place, host.entities);
    this.prompter = new Prompter(host, this.info);
    const pause = () => {
      this.scene.snd("ui_select");
      host.pause();
    };
    this.panel = new MatchHud(this.scene.hud, pause, this.prompter);
    this.scene.on<KeyboardEvent>(window, "keydown", (event) => {
      if (this.shared) keepFromBrowser(event);
    });
  }

  // Called by the host.

  get root(): Object3D {
    return this.scene.root;
  }

  get focus(): Vector3 {
    return this.scene.camera.lookAt;
  }

  get viewH(): number {
    return this.scene.camera.viewH;
  }

  get pauseWay(): PauseWay | null {
    // A match that is decided can't be taken back, and its result is about to show.
    if (this.scene.phase !== "play" || this.celebrates) return null;
    return { label: "Recomeçar partida", run: () => this.startMatch(this.rival, this.live?.plan.first) };
  }

  get celebrates(): boolean {
    return this.live?.ending === true;
  }

  begin(): void {
    this.scene.begin();
    if (this.hub) this.showHub();
    else this.showHome();
  }

  idle(): void {
    this.scene.idle();
    this.dropMatch();
    this.bystanders.dropDemo();
    this.courtCamera.lookOver();
  }

  leave(): void {
    this.scene.leave();
  }

  update(dt: number): void {
    this.scene.update();
    const { live, inputs } = this;
    if (!live || !inputs) return;
    if (this.obeyed !== sportsPrefs()) {
      this.obeyed = sportsPrefs();
      live.obey(makeSides(this.sport, live.plan.setup, this.rival), this.skills);
    }
    if (this.scene.phase === "play") {
      if (!inputs.touch && this.takesThumbs) this.showThumbs(inputs);
      inputs.read(this.host.cam.yaw);
    }
    live.tick(dt, inputs);
  }

  updateVisual(dt: number, active: boolean, uiOpen: boolean): void {
    this.listen();
    // What follows measures the window, and browsers lay out the page for that. So the score must be written before.
    if (this.live) this.panel.update(this.live, this.scene.banner.shown);
    this.scene.updateVisual(dt, active, uiOpen);
    this.draw(dt);
    if (this.live) this.scene.settleOn(this.focus);
    this.prompter.update(dt, this.scene.phase === "play" && !uiOpen && this.live?.versus === false);
    if (uiOpen) this.inputs?.rest();
    else this.renameKeys();
  }

  dispose(): void {
    this.scene.dispose();
    this.dropMatch();
    this.bystanders.dropDemo();
    this.prompter.dispose();
    this.undressFaces();
    this.endGuard();
  }

  /** Two players have keys of their own, so what one player has bound must not take any from them. */
  private listen(): void {
    const { two } = this;
    if (two === this.listensToTwo) return;
    this.listensToTwo = two;
    Object.assign(this.settings, { keys: undefined, ...listenedIn(this.info, two) });
    listenFor(modeKeys(this.settings));
  }

  /** Writes the card that names keys again when the player has bound others. */
  private renameKeys(): void {
    const { keyCard } = this;
    if (!keyCard || keyCard.keys === bindings.keys) return;
    keyCard.keys = bindings.keys;
    if (this.cards.overlay === keyCard.card) keyCard.rewrite();
  }

  private draw(dt: number): void {
    const { bystanders, live } = this;
    const camera = this.host.camera();
    const { yaw } = this.host.cam;
    if (this.scene.phase === "setup") bystanders.drawDemo(dt, camera, yaw);
    if (live) {
      live.draw(dt, camera, yaw);
      this.inputs?.touch?.tell(live.match.carries(0), live.match.awaitsHit(0));
    }
    if (live || bystanders.hasDemo) this.fitView(this.scene.glide);
    if (!this.hub) bystanders.turnCrowd(this.scene.camera.yawWant);
  }

  private fitView(dt = 0): void {
    if (this.hub) return;
    const { touch } = this.inputs ?? {};
    const reshaped = this.courtCamera.fit(this.live?.match ?? null, touch?.room, dt);
    // The controls have moved away from under the thumbs.
    if (reshaped) touch?.letGo();
  }

  private press(): void {
    if (this.scene.phase === "play" && !this.cards.overlay && this.inputs) this.inputs.clicked = true;
  }

  // Called by the match.

  sound(name: string, fallback: string, options?: SoundOptions): void {
    this.scene.snd(name, fallback, options);
  }

  burst(position: Vector3, colour: string, count: number): void {
    this.host.burst(position, colour, count);
  }

  shake(amount: number): void {
    this.host.shake(amount);
  }

  banner(title: string, sub?: string, colour?: string): void {
    this.scene.banner.show(title, sub, colour);
  }

  toast(text: string, colour?: string): void {
    this.host.toast(text, colour);
  }

  decided(winner: Team): void {
    this.news = settleResult(this.live!, winner, this.rival, this.host.achieve);
    if (this.news?.champion) this.host.markDone();
  }

  finished(): void {
    this.scene.phase = "over";
  }

  // Screens.

  private showHub(): void {
    this.scene.phase = "setup";
    this.scene.hud.classList.add("hidden");
    const card = this.cards.open("", hubCard());
    this.cards.bind(card, { ...this.ways(), menu: () => this.host.toMenu() });
  }

  private showHome(): void {
    this.scene.phase = "setup";
    this.dropMatch();
    this.scene.hud.classList.add("hidden");
    this.courtCamera.showSide();
    this.set.mode = "quick";
    this.showDemo();
    const card = this.cards.open("", homeCard(this.sport, this.set.points, this.lacksPad));
    this.cards.bind(card, {
      ...this.ways(),
      cup: () => this.showCup(),
      quick: () => this.showPick("quick"),
      "2p": () => this.showShared("2p"),
      coop: () => this.showShared("coop"),
      hub: wayTo(this.host, HUB_LEVEL),
      menu: () => this.host.toMenu(),
    });
  }

  private showShared(mode: "2p" | "coop"): void {
    if (this.lacksPad) this.toast(translate(NEEDS_PAD), GOLD);
    else this.showPick(mode);
  }

  private showCup(): void {
    const { set, info } = this;
    set.mode = "cup";
    this.fillTeam(info.cupSize);
    this.showDemo();
    const card = this.cards.open("", ladderCard(this.sport, set.team1.slice(0, info.cupSize)));
    this.cards.bind(card, {
      change: () => this.showPick("cup"),
      back: () => this.showHome(),
      play: () => {
        const place = loadCup(this.sport).beaten;
        const def = SPORTS_ROSTER.cups[this.sport].rivals[place];
        saveSetup(this.sport, set);
        this.startMatch(def ? { def, place } : null);
      },
    });
  }

  private showPick(mode: PlayMode): void {
    const { set, sport } = this;
    const pick = new PickScreen(sport, set, mode);
    const { two } = this;
    this.listen();
    const markup = () => {
      const alone = (mode === "cup" ? this.info.cupSize : set.size) === 1;
      const pressesKeys = !this.thumbs && (two || this.host.device() !== "pad");
      return pick.markup(pressesKeys ? controlsHelp(this.info, two, alone) : "");
    };
    const card = this.cards.open("", markup());
    const wire = () => {
      this.showDemo();
      wirePick(this.scene, card, pick, {
        go: () => {
          saveSetup(sport, set);
          if (mode === "cup") this.showCup();
          else this.startMatch(null);
        },
        back: () => (mode === "cup" ? this.showCup() : this.showHome()),
        changed: (chosen) => {
          if (chosen) saveSetup(sport, set);
          rewrite();
        },
        refused: (id) => {
          const nome = translate(rosterChar(id).name);
          const way = translate("Vença {nome} na Copa para liberar!", { nome });
          const cup = cupWith(id, sport);
          const where = cup === sport ? "" : translate(SPORTS_CATALOGUE[cup].name) + colon();
          this.toast(where + way, GOLD);
        },
      });
    };
    const rewrite = () => {
      this.cards.redraw(markup());
      wire();
    };
    wire();
    this.keyCard = { card, keys: bindings.keys, rewrite };
  }

  showResult(winner: Team): void {
    const live = this.live!;
    const rays = live.plan.sides[winner].humans.length > 0 ? "k-rays" : "k-lost";
    const card = this.cards.open(rays, resultCard(live, winner, this.rival, this.news));
    /** The card closes before the ad, so that a second press on its buttons does nothing. */
    const afterAd = (then: () => void) => () => {
      this.cards.close();
      void this.scene.current.wait(this.host.adBreak(), then);
    };
    const ways = Object.entries(this.ways()).map(([level, go]) => [level, go && afterAd(go)]);
    this.cards.bind(card, {
      ...Object.fromEntries(ways),
      cup: afterAd(() => this.showCup()),
      rematch: afterAd(() => this.startMatch(null, this.nextToBegin())),
      change: () => this.showPick(this.set.mode),
      settings: () => this.host.settings(),
      home: () => this.showHome(),
      menu: () => this.host.toMenu(),
    });
  }

  /** The buttons that lead to the other sports, by the ids of their levels. */
  private ways(): CardHandlers {
    return Object.fromEntries(
      SPORT_IDS.map((id) => SPORTS_CATALOGUE[id].level).map((level) => [level, wayTo(this.host, level)]),
    );
  }

  // Matches.

  startMatch(rival: CupRival | null, first: Team = 0): void {
    const { sport, info, inputs, set, host } = this;
    this.scene.current.renew();
    this.cards.close();
    this.bystanders.dropDemo();
    this.dropMatch();
    this.rival = rival;
    this.obeyed = sportsPrefs();
    this.scene.phase = "play";
    this.courtCamera.setCamera();
    this.inputs = new PlayerInputs(host, info, this.shared, inputs);
    this.prompter.begin(this.inputs, this.alone);
    if (this.thumbs) this.showThumbs(this.inputs);
    const setup = { ...set, points: rival?.def.points || set.points };
    this.live = new LiveMatch(
      { sport, setup, sides: makeSides(sport, set, rival), skills: this.skills, first },
      { ...this.place, spectators: this.bystanders.spectators },
      this,
    );
    this.scene.hud.classList.remove("hidden");
  }

  /** Whether the player has changed from keys to fingers. When two people play, the first one may have a gamepad, which
   * thumb buttons would give to the other. */
  private get takesThumbs(): boolean {
    return this.host.device() === "touch" && !(this.shared && firstPad());
  }

  private showThumbs(inputs: PlayerInputs): void {
    inputs.touch = new TouchControls(this.scene.hud, this.info, this.alone);
  }

  /** The team that begins has an advantage. So two people who play against each other take turns at beginning. */
  private nextToBegin(): Team {
    return this.live && this.set.mode === "2p" ? otherTeam(this.live.plan.first) : 0;
  }

  private get skills(): Pair {
    const machine = this.alone && this.info.sizes.length > 1 ? "lone machine" : "machine";
    const opponent = this.rival?.def.level ?? (this.set.mode === "2p" ? "person" : machine);
    return teamSkills(sportsPrefs().level, opponent);
  }

  /** Whether two people play, with one keyboard or two gamepads. */
  private get shared(): boolean {
    return this.scene.phase === "play" && this.two;
  }

  /** Whether the player has chosen a match of two people. */
  private get two(): boolean {
    const { mode } = this.set;
    return !this.hub && this.scene.phase !== "idle" && (mode === "2p" || mode === "coop");
  }

  /** Whether the athletes have no mates in this match. */
  private get alone(): boolean {
    return (this.rival ? this.info.cupSize : this.set.size) === 1;
  }

  private get thumbs(): boolean {
    return this.host.device() === "touch" || matchMedia("(pointer: coarse)").matches;
  }

  /** Whether this is a phone without a gamepad, on which a second player has no controls. */
  private get lacksPad(): boolean {
    return this.host.device() === "touch" && !firstPad();
  }

  /** Replaces athletes of the first slots who are still locked or chosen twice. */
  private fillTeam(size: number): void {
    const free = freeChars();
    const { team1 } = this.set;
    for (let slot = 0; slot < size; slot++) {
      const before = team1.slice(0, slot);
      const id = team1[slot];
      if (free.includes(id) && !before.includes(id)) continue;
      team1[slot] = free.find((each) => !before.includes(each)) ?? free[0];
    }
  }

  /** Shows the chosen athletes on the court behind the cards. */
  private showDemo(): void {
    const { set, info } = this;
    if (this.scene.phase !== "setup") return;
    const size = set.mode === "cup" ? info.cupSize : set.size;
    this.bystanders.showDemo([set.team1.slice(0, size), set.team2.slice(0, size)]);
  }

  private dropMatch(): void {
    this.live?.dispose();
    this.live = null;
    this.inputs?.touch?.dispose();
    this.inputs = null;
  }
}
