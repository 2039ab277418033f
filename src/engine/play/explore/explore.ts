// The map of levels that are seen from above. It shows where the player has been, and takes the player to wells and
// flags that were reached.
import { Vector3 } from "three";
import type { Attempt } from "../../contracts/attempt";
import type { PlayHost } from "../../contracts/play";
import { isModeType } from "../../level/components";
import type { Vec3 } from "../../level/level-def";
import { regionAt } from "../../level/regions";
import { translate } from "../../texts/translate";
import { freshView } from "../../ui/fresh-view";
import { fixedGlyph, glyphChanges } from "../../ui/glyphs";
import { picture } from "../../ui/pieces";
import { Door } from "../../world/entities/door";
import type { Entity } from "../../world/entities/entity";
import { Checkpoint } from "../../world/entities/fixtures";
import { Npc } from "../../world/entities/npc";
import { Well } from "../../world/entities/well";
import { hitsFixed, MAP_KEYS } from "../fixed-keys";
import { frontOf } from "../hub/doors";
import type { Hub } from "../hub/hub";
import type { PlayerRig } from "../player-rig";
import { Fog } from "./fog";
import { drawLand } from "./land-picture";
import { type MapMarker, MapView } from "./map-view";

const REVEALS_EVERY = 0.25;
const ARRIVES_AFTER_MS = 380;
const STEPS = [
  ["left", -1, 0],
  ["right", 1, 0],
  ["forward", 0, -1],
  ["back", 0, 1],
] as const;

interface ExplorePlay {
  readonly host: PlayHost;
  readonly attempt: Attempt;
  readonly rig: PlayerRig;
  readonly hub: Hub;
  readonly dialogOpen: boolean;
}

export class Explore {
  private fog: Fog | null = null;
  private view: MapView | null = null;
  private button: HTMLElement | null = null;
  /** The value of `glyphChanges` when the button was named last. */
  private namedAt = -1;
  private nextReveal = 0;
  private t = 0;
  private readonly spot = new Vector3();

  constructor(private readonly play: ExplorePlay) {}

  get open(): boolean {
    return this.view !== null;
  }

  load(): void {
    const { host, rig } = this.play;
    this.close();
    this.nextReveal = 0;
    const { comps, world } = host.level;
    const seenFromAbove = host.level.has("cameraIso") && rig.ctrl === "grid";
    // In the level of a game mode nobody walks about.
    const explored = seenFromAbove && !comps.some(({ type }) => isModeType(type)) && world.blocks.length > 0;
    this.fog = explored ? new Fog(world.bounds) : null;
  }

  save(): string {
    return this.fog?.save() ?? "";
  }

  restore(seen: string): void {
    this.fog?.load(seen);
  }

  /** Must be called once a frame of play. */
  walk(dt: number): void {
    const { host, rig } = this.play;
    if (!this.fog) return;
    this.nextReveal -= dt;
    if (this.nextReveal <= 0) {
      this.nextReveal = REVEALS_EVERY;
      this.fog.reveal(rig.player.x, rig.player.z);
    }
    if (hitsFixed(host.input, MAP_KEYS)) this.show();
  }

  /** Must be called once a frame while the map is open. */
  update(dt: number): void {
    const { input } = this.play.host;
    const { menuKeys } = input;
    this.t += dt;
    this.view?.draw(this.t);
    if (menuKeys.hit("cancel") || hitsFixed(input, MAP_KEYS)) this.close();
    else if (menuKeys.hit("confirm")) this.travel();
    else for (const [action, dx, dz] of STEPS) if (menuKeys.hit(action)) this.view?.step(dx, dz);
  }

  updateVisual(): void {
    const { clock, ui } = this.play.host;
    const shown =
      this.fog !== null && clock.state === "playing" && ui.current === null && !this.play.dialogOpen;
    if (!shown && !this.button) return;
    this.button ??= this.makeButton();
    this.button.classList.toggle("hidden", !shown);
    if (this.namedAt === glyphChanges()) return;
    this.namedAt = glyphChanges();
    const key = fixedGlyph(MAP_KEYS);
    this.button.title = translate("Mapa") + (key ? ` (${key})` : "");
  }

  show(): void {
    const { host, rig } = this.play;
    const { fog } = this;
    if (!fog || this.open || host.clock.state !== "playing") return;
    const { def, entities, world } = host.level;
    // Bridges and gates may have come or gone since the map was last open.
    const land = drawLand(world, fog);
    host.sfx.play("ui_select");
    host.ui.setPrompt(null);
    const markers = entities.flatMap((entity) => this.markerOf(entity) ?? []);
    const { x, z } = rig.player;
    freshView();
    this.view = new MapView(
      host.ui.el,
      { title: translate(def.name ?? ""), land, fog, markers, player: { x, z } },
      () => this.travel(),
      () => this.close(),
    );
  }

  close(): void {
    if (this.open) freshView();
    this.view?.remove();
    this.view = null;
  }

  private markerOf(entity: Entity): MapMarker | null {
    const { host, hub } = this.play;
    const [x, , z] = entity.pos;
    if (!entity.alive) return null;
    if (entity instanceof Door) {
      const { done } = host.progress.level(entity.level);
      return { kind: entity.def.boss ? "boss" : "door", x, z, label: hub.doors.nameOf(entity), done };
    }
    if (entity instanceof Well) {
      const used = hub.wasUsed(entity);
      return { kind: "well", x, z, label: this.wellName(entity), done: used, travel: used };
    }
    if (entity instanceof Checkpoint && entity.activated) {
      return { kind: "checkpoint", x, z, label: translate("Checkpoint"), done: true, travel: true };
    }
    if (!(entity instanceof Npc)) return null;
    const { shop, trade } = entity.def;
    const quest = Boolean(trade?.need || trade?.give) && !entity.traded;
    return { kind: shop?.length ? "shop" : "npc", x, z, label: translate(entity.name), quest };
  }

  private wellName({ def, pos: [x, y, z] }: Well): string {
    const { regions } = this.play.host.level.def;
    const region = regions?.[regionAt(regions, x, y, z)]?.name;
    const name = translate(def.kind === "fonte" ? "Fonte" : "Poço");
    return region ? `${translate(region)} · ${name}` : name;
  }

  private travel(): void {
    const { host } = this.play;
    const target = this.view?.target;
    if (!target) return;
    this.close();
    const { entities, world } = host.level;
    const goal = entities.find(
      (entity) =>
        (entity instanceof Well || entity instanceof Checkpoint) &&
        entity.pos[0] === target.x &&
        entity.pos[2] === target.z,
    );
    if (!goal) return;
    const place = (goal instanceof Well && frontOf(goal.pos, world)) || goal.pos;
    host.sfx.play("portal");
    // The pause keeps the player safe and menus closed while the picture is dark.
    host.clock.setState("paused");
    host.ui.fade(true);
    host.later(ARRIVES_AFTER_MS, () => this.arrive(place));
  }

  private arrive(place: Vec3): void {
    const { attempt, host, hub, rig } = this.play;
    rig.spawn(place);
    host.showPlayer();
    attempt.checkpoint = { pos: place, view: host.view };
    host.burst(this.spot.copy(rig.player).setY(rig.player.y + 0.5), "#8fd0ff", 30, 4);
    host.ui.fade(false);
    host.clock.setState("playing");
    hub.save(place);
  }

  private makeButton(): HTMLElement {
    const button = document.createElement("button");
    button.type = "button";
    button.tabIndex = -1;
    button.className = "emap-button";
    button.innerHTML = picture("icon_map").text;
    button.addEventListener("pointerdown", (event) => {
      event.preventDefault();
      event.stopPropagation();
      this.show();
    });
    this.play.host.ui.el.append(button);
    return button;
  }
}
