// Everything in the arena besides its blocks, and the camera that shows it.
import type { Object3D } from "three";
import { Group, PerspectiveCamera, Vector3 } from "three";
import { type ComponentOf, findComponent, levelComponents } from "../../../level/components";
import type { StrikeArena } from "../rules/arena";
import type { StrikeVisualPrefs } from "../visual-prefs";
import { AgentPlaces } from "./agent-places";
import { AgentsView } from "./agents-view";
import { BombView } from "./bomb-view";
import { BreakablesView } from "./breakables-view";
import { LobbyView } from "./lobby-view";
import { MarketDressing } from "./market-dressing";
import { MarketSky } from "./market-sky";
import type { MatchSight, MatchView } from "./match-view";
import { colourOutlines } from "./outlines";
import { aboveUniform, calmUniform, patchSceneTone, toneUniform } from "./scene-tone";
import { ShotLights } from "./shot-lights";
import { StreetMarket } from "./street-market";
import { stretchBelow } from "./stretch";
import { disposeTombstone, makeTombstoneSprite } from "./tombstone";

const NEAR = 0.05;
const FAR = 400;
const BELOW_FLOOR = -0.5;
/** Sizes in world units. Seen from above, shots must be visible from farther away. */
const SHOTS = { third: { beam: 0.025, flash: 0.1 }, iso: { beam: 0.07, flash: 0.18 } } as const;

export class StrikeScene {
  readonly root = new Group();
  readonly focus = new Vector3();
  readonly cam3d: PerspectiveCamera;
  readonly places = new AgentPlaces();
  readonly habits: MatchSight["habits"] = { firstPerson: false };
  readonly agents: AgentsView;
  readonly bomb = new BombView();
  readonly lights: ShotLights;
  private readonly breakables: BreakablesView;
  private readonly dressing: MarketDressing;
  /** A level whose sky is one colour gets this one in its place. */
  private readonly sky: MarketSky | null;
  /** Stands in the level's place while a player looks on who would fight from above. */
  private street: StreetMarket | null = null;
  private readonly badge = makeTombstoneSprite("#000000", "#000000");
  private readonly lobby: LobbyView;

  constructor(
    private readonly cfg: ComponentOf<"strike">,
    private readonly arena: StrikeArena,
    private readonly worldRoot: Object3D,
  ) {
    const third = cfg.view !== "iso";
    const { beam, flash } = SHOTS[third ? "third" : "iso"];
    this.cam3d = new PerspectiveCamera(cfg.camFov, 1, NEAR, FAR);
    this.agents = new AgentsView(
      this.cam3d,
      this.places,
      cfg.charHeight,
      third ? null : stretchBelow(cfg.isoElevation),
    );
    this.lights = new ShotLights(beam, flash);
    this.breakables = new BreakablesView(arena);
    this.dressing = new MarketDressing(arena);
    const environment = findComponent(levelComponents(arena.world.def), "environment");
    this.sky =
      environment?.sky === "color" ? new MarketSky(environment.skyColor, environment.fogColor) : null;
    this.lobby = new LobbyView(this.root, this.cam3d, this.focus, arena, cfg.charHeight);
    this.root.add(this.cam3d, this.agents.root, this.bomb.root, this.lights.root);
    this.root.add(this.breakables.root, this.dressing.root);
    if (this.sky) this.root.add(this.sky.root);
  }

  applyVisual(prefs: Readonly<StrikeVisualPrefs>): void {
    // The level adds more objects after it has loaded, so the scene is patched again.
    patchSceneTone(this.worldRoot);
    patchSceneTone(this.breakables.root);
    patchSceneTone(this.dressing.root);
    toneUniform.value = prefs.tone;
    calmUniform.value = 1;
    colourOutlines(prefs, this.cfg.view === "iso");
  }

  start(sight: Pick<MatchSight, "match" | "human">): void {
    this.clear();
    this.badge.visible = false;
    this.agents.start(sight);
    aboveUniform.value = this.cfg.view === "iso" ? 1 : 0;
  }

  showLobby(dt: number, sheet: string): void {
    this.lights.update(dt);
    this.breakables.update();
    this.lobby.update(dt, sheet);
    if (!this.badge.parent) this.rehearse();
  }

  /** Shows a group of animals before a stall of the market to players who can only watch. */
  showMarket(dt: number): void {
    if (this.cfg.view === "iso" && !this.street) {
      this.street = new StreetMarket(this.arena.world, [this.worldRoot, this.dressing.root]);
      patchSceneTone(this.street.root);
      this.root.add(this.street.root);
    }
    this.breakables.update();
    this.lobby.update(dt, null);
  }

  showMatch(dt: number, sight: Pick<MatchSight, "match" | "human">, view: MatchView): void {
    this.lights.update(dt);
    this.breakables.update();
    this.bomb.update(dt, sight.match);
    view.place(dt);
    // Names are pinned before the picture is drawn. Without this call they would lag behind it.
    this.cam3d.updateMatrixWorld();
    this.agents.update(dt, sight, view);
  }

  /** Draws a fight below the lobby's floor, so that the graphics card is prepared. Otherwise the first shot, explosion
   * and defeat would each delay the picture. */
  private rehearse(): void {
    const { badge, focus, lights } = this;
    badge.position.copy(focus).setY(BELOW_FLOOR);
    this.root.add(badge);
    lights.addTracer(badge.position, badge.position, "#ffffff", 0.1);
    lights.addFlash(badge.position);
    lights.addBlast(badge.position, 0);
  }

  /** Removes the figures of the last match or of the market, and brings the level's low houses back. */
  clear(): void {
    aboveUniform.value = 0;
    this.street?.dispose();
    this.street = null;
    this.lobby.clear();
    this.agents.clear();
    this.bomb.clear();
    this.lights.clear();
    this.places.clear();
  }

  dispose(): void {
    this.clear();
    this.agents.dispose();
    disposeTombstone(this.badge);
    this.bomb.dispose();
    this.lights.dispose();
    this.breakables.dispose();
    this.dressing.dispose();
    this.sky?.dispose();
    // Other levels share the materials, so they get their usual look back.
    toneUniform.value = calmUniform.value = 0;
    this.root.removeFromParent();
  }
}
