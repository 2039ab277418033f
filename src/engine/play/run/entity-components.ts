// What the components of entities do: they turn an entity, make it hurt or give something, or end the level.
import { Vector3 } from "three";
import type { Attempt } from "../../contracts/attempt";
import type { PlayHost } from "../../contracts/play";
import { TAU } from "../../core/maths";
import { type ComponentOf, findComponent } from "../../level/components";
import type { Entity } from "../../world/entities/entity";
import type { Goal } from "../goal";
import type { Hardships } from "../hardships";
import type { PlayHud } from "../play-hud";
import type { PlayerRig } from "../player-rig";
import type { Rules } from "../rules/rules";
import type { Touches } from "../touches";
import { addMana, type Run } from "./arcade-state";

const MARGIN = 0.05;
const GOLD = "#ffd21f";

interface ComponentsPlay {
  readonly host: PlayHost;
  readonly attempt: Attempt;
  readonly rig: PlayerRig;
  readonly hud: PlayHud;
  readonly goal: Goal;
  readonly hardships: Hardships;
  readonly touches: Touches;
  readonly run: Run;
  readonly rules: Pick<Rules, "add" | "feel" | "fire">;
}

/** An entity and what its components make it do. */
interface Components {
  readonly entity: Entity;
  readonly spin: ComponentOf<"spin"> | null;
  readonly hurt: ComponentOf<"hurt"> | null;
  readonly collect: ComponentOf<"collect"> | null;
  readonly wins: boolean;
  /** Seconds until the entity is back. */
  respawnT: number;
}

export class EntityComponents {
  private list: readonly Components[] = [];
  private readonly spot = new Vector3();
  private t = 0;

  constructor(private readonly play: ComponentsPlay) {}

  load(): void {
    this.t = 0;
    this.list = this.play.host.level.entities.flatMap((entity) => {
      const { components = [] } = entity.def;
      if (components.length === 0) return [];
      return {
        entity,
        spin: findComponent(components, "spin"),
        hurt: findComponent(components, "hurt"),
        collect: findComponent(components, "collect"),
        wins: findComponent(components, "win") !== null,
        respawnT: 0,
      };
    });
  }

  update(dt: number): void {
    const { clock } = this.play.host;
    this.t += dt;
    for (const components of this.list) {
      if (!components.entity.alive) {
        returnInTime(components, dt);
        continue;
      }
      if (components.spin) this.spin(components.entity, components.spin, dt);
      if (this.play.touches.touching(components.entity, MARGIN)) this.meet(components);
      if (clock.state !== "playing") return;
    }
  }

  private spin(entity: Entity, { bob, speed }: ComponentOf<"spin">, dt: number): void {
    entity.obj.rotation.y += speed * TAU * dt;
    entity.obj.position.y = entity.pos[1] - 0.5 + Math.sin(2.5 * this.t) * bob;
  }

  private meet(components: Components): void {
    const { goal, hardships, host, rig } = this.play;
    const { collect, entity, hurt, wins } = components;
    if (hurt) hardships.damage(hurt.damage, Math.sign(rig.player.x - entity.pos[0]) || 1);
    if (host.clock.state !== "playing") return;
    if (collect) this.take(components, collect);
    if (wins) goal.completeLevel(this.spot.fromArray(entity.pos));
  }

  private take(
    components: Components,
    { hp, item, itemN, mana, respawn, score, time }: ComponentOf<"collect">,
  ): void {
    const { attempt, host, hud, rules, run } = this.play;
    const { entity } = components;
    // What lay hidden may be taken in the frame in which it appears, after the rules have looked for touches.
    rules.feel(entity.def.tag);
    entity.alive = entity.obj.visible = false;
    components.respawnT = respawn;
    run.eng.score += score;
    run.eng.time += time;
    if (run.comps.spells) addMana(run.eng, mana, run.comps.spells.mana);
    attempt.hp = Math.min(attempt.maxHp, attempt.hp + Math.max(0, hp));
    host.sfx.play("crystal", { pitch: 1.3 });
    host.burst(this.spot.fromArray(entity.pos), GOLD, 24, 4);
    hud.refresh();
    if (item) rules.add(item, itemN);
    else rules.fire("change");
  }
}

function returnInTime(components: Components, dt: number): void {
  if (!components.collect || components.respawnT <= 0 || components.entity.hiddenByRule) return;
  components.respawnT -= dt;
  if (components.respawnT <= 0) components.entity.alive = components.entity.obj.visible = true;
}
