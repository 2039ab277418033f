// The controller of a level with one sport, or of the square that leads to all nine. It shows the cards, runs the
// match and moves the camera.
import { type Object3D, Vector3 } from "three";
import type { ModeController, ModeHost, PauseWay } from "../../contracts/mode";
import { damp } from "../../core/maths";
import { bindings, listenFor } from "../../input/bindings";
import { firstPad } from "../../input/gamepad";
import { degrees } from "../../kit/board/board-camera";
import { type BoardCards, type CardHandlers, wayTo } from "../../kit/board/board-cards";
import { BOARD_HOST, BoardScene } from "../../kit/board/board-scene";
import { guardCtrl } from "../../kit/guard-ctrl";
import { type Hint, HintLine } from "../../kit/hint-line";
import type { ComponentOf } from "../../level/components";
import { colon, translate } from "../../texts/translate";
import { type ModeSettings, modeKeys } from "../../ui/settings-hook";
import { LOW_WINDOW } from "../../ui/window-box";
import { cupWith, freeChars, rosterChar, SPORTS_ROSTER } from "./athletes";
import {
  heightFor,
  heightToSee,
  SPORTS_SIDE_YAW,
  SPORTS_UPRIGHT_YAW,
  wayFromThumbs,
  yawOf,
} from "./match/court-fit";
import { DemoMatch } from "./match/demo-match";
import { keyHelp } from "./match/key-help";
import { type Announcer, GOLD, type Ground, LiveMatch } from "./match/live-match";
import { hintsOf, hitName, keepFromBrowser, listenedIn, PlayerInputs } from "./match/player-inputs";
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
import { Crowd } from "./view/crowd";
import { lookOf } from "./view/looks";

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
const CLOSEST = 1.03;
/** When athletes leave the view, it widens by this many times the missing height in a second. */
const FOLLOWING = 5;
/** A camera behind a player looks down more steeply, by this many degrees. In a low window, it doesn't: there, a court
 * seen flatly can be shown nearer. */
const BACK_PITCH = { pingpong: 6, other: 12 };
/** How fast the camera moves aside when the player's athlete gets under a thumb. */
const MAKING_WAY = 6;
/** Some courts leave much of a low window empty, so they are shown nearer there. `share` is what remains of the view's
 * height, and `up` makes room for high balls. Seen from the side, the court moves away from the thumb buttons by
 * `left`. Seen from behind, it moves away from the stick by `right`. */
const LOW_VIEWS: Partial<
  Readonly<Record<SportId, { share: number; up?: number; left?: number; right?: number }>>
> = {
  badminton: { share: 0.83, up: 0.75 },
  basket: { share: 0.88, left: 1.2 },
  bowling: { share: 1.05, up: 0.4, right: 1.5 },
  dodgeball: { share: 0.88, left: 1.2 },
  tennis: { share: 0.88 },
  volley: { share: 0.88, left: 0.6 },
};
type WindowShape = "upright" | "low" | "wide";
/** In an upright window: the share of its height that score and thumbs leave to the court, how far the middle of that
 * part is above the window's, and the share that the thumbs have. */
const UPRIGHT = {
  bowling: { share: 0.65, above: 0.01, thumbs: 0.18 },
  other: { share: 0.7, above: 0.05, thumbs: 0.2 },
};
/** Half of the length and width that an upright window shows, where the sport's usual area is much wider than its
 * court. */
const UPRIGHT_AREAS: Partial<Readonly<Record<SportId, SportDef["area"]>>> = { badminton: [6.2, 3.4] };
/** How many pixels the thumb buttons reach up in an upright window. A third button stands above the other two. */
const BUTTONS = { two: 150, three: 190 };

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
  private readonly spot = { x: 0, z: 0 };
  private readonly set: SportsSetup;
  private readonly crowd: Crowd;
  private readonly panel: MatchHud;
  private readonly hintLine: HintLine;
  /** The hints about keys, as they were true for `hintedKeys`. */
  private hints: readonly Hint[] = [];
  private hintedKeys: typeof bindings.keys | null = null;
  /** Whether somebody has used a gamepad in this match. */
  private padPlays = false;
  /** The card that names the player's keys, with those that it names. */
  private keyCard: { card: HTMLElement; keys: unknown; rewrite(): void } | null = null;
  /** Whether the level's actions are those of a match of two people. */
  private listensToTwo = false;
  private demo: DemoMatch | null = null;
  private inputs: PlayerInputs | null = null;
  private touch: TouchControls | null = null;
  private rival: CupRival | null = null;
  /** The player's settings as the match last read them. */
  private obeyed = sportsPrefs();
  /** What the last match has changed in the cup. */
  private news: CupNews | null = null;
  /** The height of the view in which every athlete can be seen. It follows them smoothly. */
  private sightH = 0;
  /** How far the camera has moved to the right, so that no thumb covers the player's athlete. */
  private aside = 0;
  /** The shape of the window for which the camera is set. */
  private shape: WindowShape = "wide";
  private readonly undressFaces = dressFaces();
  private readonly endGuard = guardCtrl(() => this.shared);

  constructor(
    private readonly cfg: SportsConfig,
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
    this.crowd = new Crowd(host.entities);
    this.lookOver(0, 1);
    this.panel = new MatchHud(
      this.scene.hud,
      () => {
        this.scene.snd("ui_select");
        host.pause();
      },
      {
        device: () => host.device(),
        keys: () =>
          this.shared && !this.padPlays && host.device() === "keys"
            ? keyHelp(this.info, true, this.alone)
            : "",
        hit: (player) => this.hitName(player),
      },
    );
    this.hintLine = new HintLine(host.uiEl, "k-beside");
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
    this.dropDemo();
    this.lookOver(0, 1);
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
      if (!this.touch && this.takesThumbs) this.showThumbs(inputs);
      inputs.read(this.host.cam.yaw);
    }
    live.tick(dt, inputs);
  }

  updateVisual(dt: number, active: boolean, uiOpen: boolean): void {
    this.listen();
    this.scene.updateVisual(dt, active, uiOpen);
    this.draw(dt);
    if (this.live) this.scene.settleOn(this.focus);
    this.tellKeys(dt, uiOpen);
    if (uiOpen) this.inputs?.rest();
    else this.renameKeys();
  }

  dispose(): void {
    this.scene.dispose();
    this.dropMatch();
    this.dropDemo();
    this.hintLine.dispose();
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
    const { live, demo } = this;
    const camera = this.host.camera();
    const { yaw } = this.host.cam;
    if (this.scene.phase === "setup") demo?.draw(dt, camera, yaw);
    if (live) {
      live.draw(dt, camera, yaw);
      this.touch?.tell(live.match.carries(0), live.match.awaitsHit(0));
      this.panel.update(live);
    }
    if (live || demo) this.fitView(this.scene.glide);
    if (!this.hub) this.crowd.face(this.scene.camera.yawWant);
  }

  /** The name of the key or button with which a player hits. Null if he uses a thumb button, which shows it itself. A
   * key pressed on a phone doesn't change that, since the thumb buttons stay. */
  private hitName(player: number): string | null {
    const device = this.host.device();
    if (!this.shared)
      return device === "touch" || (this.touch && device === "keys") ? null : hitName(null, device);
    if (this.touch && player !== 1) return null;
    return hitName(player, this.inputs?.padOf(player) ? "pad" : "keys");
  }

  /** Shows the hints about keys. Two players at one keyboard don't need them, since the HUD names their keys. Thumb
   * buttons tell what they do, and a card of keys would lie over them. */
  private tellKeys(dt: number, uiOpen: boolean): void {
    this.padPlays ||= this.host.device() === "pad";
    const device = this.shared && this.padPlays ? "pad" : this.host.device();
    const playing = this.scene.phase === "play" && !uiOpen && this.live !== null && !this.live.versus;
    const told = playing && !this.touch && (!this.shared || device === "pad");
    const { keys } = bindings;
    if (told && keys !== this.hintedKeys) {
      this.hintedKeys = keys;
      this.hints = hintsOf(this.info, this.alone, this.shared);
    }
    this.hintLine.update(dt, device, told ? this.hints : null);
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
    this.scene.camera.yawWant = SPORTS_SIDE_YAW;
    this.scene.camera.pitchWant = degrees(this.cfg.elevation);
    this.lookOver(0, 1);
    this.set.mode = "quick";
    this.showDemo();
    const card = this.cards.open("", homeCard(this.sport, this.set.points, this.lone));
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
    if (this.lone) this.toast(translate(NEEDS_PAD), GOLD);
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
      return pick.markup(pressesKeys ? keyHelp(this.info, two, alone) : "");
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
    this.dropDemo();
    this.dropMatch();
    this.rival = rival;
    this.obeyed = sportsPrefs();
    this.scene.phase = "play";
    this.setCamera();
    this.hintedKeys = null;
    this.padPlays = false;
    this.inputs = new PlayerInputs(host, info, this.shared, inputs);
    if (this.thumbs) this.showThumbs(this.inputs);
    const setup = { ...set, points: rival?.def.points || set.points };
    this.live = new LiveMatch(
      { sport, setup, sides: makeSides(sport, set, rival), skills: this.skills, first },
      this.ground,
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
    this.touch = inputs.touch = new TouchControls(this.scene.hud, this.info, this.alone);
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

  private get ground(): Ground {
    const athleteH = this.cfg.athleteHeight * this.info.scale;
    const pixels = () => this.host.dom.clientHeight / this.viewH;
    const spectators = this.crowd.places(this.origin);
    return { root: this.root, origin: this.origin, athleteH, spectators, pixels };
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
  private get lone(): boolean {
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

  private showDemo(): void {
    const { set, info, sport } = this;
    if (this.scene.phase !== "setup") return;
    const size = set.mode === "cup" ? info.cupSize : set.size;
    const chars = [set.team1.slice(0, size), set.team2.slice(0, size)] as const;
    if (this.demo && String(this.demo.chars) === String(chars)) return;
    this.dropDemo();
    this.demo = new DemoMatch(sport, [...chars], this.ground);
  }

  private dropDemo(): void {
    this.demo?.dispose();
    this.demo = null;
  }

  private dropMatch(): void {
    this.live?.dispose();
    this.live = null;
    this.inputs = null;
    this.touch?.dispose();
    this.touch = null;
  }

  // Camera.

  private setCamera(): void {
    const { views } = this.info;
    const view = this.set.mode === "2p" && views.includes("side") ? "side" : this.set.view;
    const pingpong = this.sport === "pingpong";
    this.shape = this.windowShape;
    const upright = this.shape === "upright";
    const back = view === "back" || upright;
    const higher = back && this.shape !== "low" ? BACK_PITCH[pingpong ? "pingpong" : "other"] : 0;
    this.scene.camera.yawWant = upright ? SPORTS_UPRIGHT_YAW : yawOf(view);
    this.scene.camera.pitchWant = degrees(this.cfg.elevation + higher);
    const { left = 0, right = 0, up = 0 } = this.lowView ?? {};
    const aside = back ? -right : left;
    const ahead = back ? (pingpong ? -0.2 : -0.5) : 0;
    const { yawWant } = this.scene.camera;
    this.lookOver(ahead + aside * Math.cos(yawWant), (pingpong ? 0.7 : 1) + up, -aside * Math.sin(yawWant));
  }

  private lookOver(x: number, up: number, z = 0): void {
    const { lookAt } = this.scene.camera;
    lookAt.copy(this.origin);
    lookAt.x += x;
    lookAt.y += up;
    lookAt.z += z;
    this.aside = 0;
  }

  private get aspect(): number {
    const { clientWidth, clientHeight } = this.host.dom;
    return clientWidth / Math.max(1, clientHeight);
  }

  private get windowShape(): WindowShape {
    if (this.aspect < 1) return "upright";
    return this.host.dom.clientHeight <= LOW_WINDOW ? "low" : "wide";
  }

  /** How the court is shown nearer, if this is a low window. */
  private get lowView() {
    return this.scene.phase !== "setup" && this.shape === "low" ? LOW_VIEWS[this.sport] : undefined;
  }

  private fitView(dt = 0): void {
    if (this.hub) return;
    this.fitCourt();
    if (!this.live || this.sport === "bowling") return;
    const { camera } = this.scene;
    camera.viewH = Math.max(camera.viewH, this.followAthletes(this.live, dt));
    if (this.touch && this.shape === "low") this.makeWay(this.live, this.touch, dt);
  }

  /** Moves the camera aside while the player's athlete would be under the stick or the buttons. */
  private makeWay({ match }: LiveMatch, { room }: TouchControls, dt: number): void {
    const { camera } = this.scene;
    const { lookAt, yawWant } = camera;
    const { origin, spot } = this;
    const cos = Math.cos(yawWant);
    const sin = Math.sin(yawWant);
    let wanted = 0;
    for (const { human, x, z } of match.athletes) {
      if (human !== 0) continue;
      spot.x = origin.x + x - lookAt.x + this.aside * cos;
      spot.z = origin.z + z - lookAt.z - this.aside * sin;
      wanted = wayFromThumbs(spot, lookAt.y - origin.y, camera, this.host.dom, room);
    }
    const step = damp(this.aside, wanted, MAKING_WAY, dt) - this.aside;
    this.aside += step;
    lookAt.x += step * cos;
    lookAt.z -= step * sin;
  }

  /** The height of the view in which every athlete can be seen, also one who runs far behind the table or court. */
  private followAthletes({ match }: LiveMatch, dt: number): number {
    const { lookAt, pitchWant, yawWant } = this.scene.camera;
    const { origin, spot } = this;
    let needed = 0;
    for (const { x, z } of match.athletes) {
      spot.x = origin.x + x - lookAt.x;
      spot.z = origin.z + z - lookAt.z;
      needed = Math.max(needed, heightToSee(spot, lookAt.y - origin.y, yawWant, pitchWant, this.aspect));
    }
    this.sightH += (needed - this.sightH) * Math.min(1, FOLLOWING * dt);
    return this.sightH;
  }

  private fitCourt(): void {
    const { camera } = this.scene;
    const { aspect } = this;
    if (this.live && this.shape !== this.windowShape) {
      this.setCamera();
      // The controls have moved away from under the thumbs.
      this.touch?.letGo();
    }
    const highest = this.sport === "pingpong" ? 2.4 : 3.2;
    const upright = this.live !== null && this.shape === "upright";
    const area = (upright && UPRIGHT_AREAS[this.sport]) || this.info.area;
    const height = heightFor(area, camera.yawWant, camera.pitchWant, aspect, highest);
    const zoom = this.lowView?.share ?? 1;
    // However near the court is shown, both ends must stay in the picture.
    const wide = heightFor(area, camera.yawWant, 0, aspect, 0);
    camera.viewH = Math.max(0.8 * lookOf(this.sport).viewH * zoom, height * zoom, wide) * CLOSEST;
    if (!upright) return;
    const { above, share, thumbs } = UPRIGHT[this.sport === "bowling" ? "bowling" : "other"];
    const buttons = BUTTONS[this.info.touch.dive ? "three" : "two"];
    const less = Math.max(0, buttons / this.host.dom.clientHeight - thumbs);
    const depth = heightFor(area, camera.yawWant, camera.pitchWant, Number.POSITIVE_INFINITY, 1.5);
    camera.viewH = Math.max(camera.viewH, depth / (share - less));
    const nearer = ((above + less / 2) * camera.viewH) / Math.sin(camera.pitchWant);
    const { yaw } = this.host.cam;
    this.lookOver(nearer * Math.sin(yaw), 1, nearer * Math.cos(yaw));
  }
}
