// What the hero does in one step: the player's commands, the order that he carries out, and his way there.
import { lengthOf } from "../../../core/maths";
import { translate } from "../../../texts/translate";
import { aimPoint, nearestEnemy } from "./aim";
import { hasRoomFor } from "./bag";
import { drinkPotion, openTownPortal, usePortal } from "./consumables";
import { useProp } from "./dungeons";
import { refreshStats, skillBar } from "./heroes";
import { gather, pickUp } from "./loot";
import { questEvent, talkTo } from "./quests";
import { charge } from "./skill-kinds";
import { castSkill, spin, whirlOn } from "./skills";
import { heroClass, teleport } from "./state";
import { dist, face, halfWidth, halt, playAnim } from "./units";
import type { Valley } from "./valley-record";
import { followPath, step } from "./walk";
import type { Order, RpgUnit, Waypoint } from "./world";

const RUN_SPEED = 4.4;
/** How many cells a search for the hero's path may visit. */
const PATH_BUDGET = 2500;
/** Seconds after which the hero looks for a new way to a unit that may have moved. */
const LOOK_AGAIN = 0.4;
/** A dodge takes `steps` steps of this length. Nothing hurts the hero for `safe` seconds, and he can't dodge again
 * for `pause` seconds. */
const DODGE = { key: "_dodge", pause: 1.2, safe: 0.25, steps: 10, length: 0.32 };
/** After a kill, a chain of attacks goes on with a monster within this distance. */
const CHAIN_REACH = 7;
/** The hero discovers a waypoint from this distance. */
const DISCOVERY_RANGE = 2.5;
/** How near something has to be for the hero to use it. */
export const IN_REACH = 2.2;

/** Gives the hero an order. `fresh` marks a new click; a held button repeats the last order. */
export function giveOrder(v: Valley, order: Order, fresh: boolean): void {
  const { grid, heroUnit: hero } = v;
  if (!hero || hero.dead || v.phase !== "play") return;
  if (!fresh && v.order?.type === "attack" && !v.order.unit.dead) return;
  v.order = order;
  hero.path = [];
  hero.repath = 0;
  if (order.type === "attack") select(v, order.unit);
  if (order.type !== "move") return;
  // Towards a point without room for him, he would run on the spot for long.
  [order.x, order.z] = grid.roomNear(order.x, order.z, halfWidth(hero));
  hero.path = grid.path(hero.x, hero.z, order.x, order.z, PATH_BUDGET) ?? [];
  if (!fresh) return;
  v.selected = null;
  v.stage.ring(order.x, order.z, 0.5, "#ffffff", 0.35);
}

/** Selects a monster, whose life then shows. */
export function select(v: Valley, monster: RpgUnit): void {
  v.selected = monster;
}

/** Carries out the player's commands, except walking. */
export function updateHeroInput(v: Valley): void {
  const { commands, data, hero, heroUnit } = v;
  if (!hero || !heroUnit || heroUnit.dead || v.phase !== "play") return;
  if (commands.lifePotion) drinkPotion(v, "hp");
  if (commands.resourcePotion) drinkPotion(v, "mp");
  if (commands.skills.includes(true)) {
    const bar = skillBar(data, hero);
    commands.skills.forEach((held, i) => {
      if (held && bar[i]) castSkill(v, bar[i]);
    });
  }
  const { range, skills } = heroClass(v);
  if (commands.attack) castSkill(v, skills[0], aimPoint(v, range));
  if (commands.interact) interactNear(v);
  if (commands.dodge) dodge(v, heroUnit);
  if (commands.right && hero.rmb) castSkill(v, hero.rmb);
}

function dodge(v: Valley, hero: RpgUnit): void {
  if ((v.cds.get(DODGE.key) ?? 0) > 0 || hero.stun > 0) return;
  const { moveX, moveZ } = v.commands;
  const { facingX, facingZ } = hero.pose;
  const length = lengthOf(moveX, moveZ);
  const [dirX, dirZ] = length > 0 ? [moveX / length, moveZ / length] : [facingX, facingZ];
  v.cds.set(DODGE.key, DODGE.pause);
  v.order = null;
  hero.path = [];
  v.dodgeT = Math.max(v.dodgeT, DODGE.safe);
  charge(v, hero, dirX * DODGE.length, dirZ * DODGE.length, DODGE.steps, {
    each: () => v.stage.burst(hero.x, 0.2, hero.z, { count: 1, colour: "#cfc2a0", rise: 0.6, life: 0.4 }),
  });
  v.stage.sound("rpg_swing", "dash", { pitch: 1.4, volume: 0.5 });
}

/** Plays one step of the hero: he recovers, reads, walks or follows his order. */
export function updateHero(v: Valley, dt: number): void {
  const { commands, heroUnit: hero } = v;
  if (!hero || hero.dead) return;
  recover(v, hero, dt);
  if (hero.windup > 0) {
    hero.windup -= dt;
    return;
  }
  const steered = commands.moveX !== 0 || commands.moveZ !== 0;
  if (v.portalCast > 0) {
    if (steered || v.order) v.portalCast = 0;
    else {
      readScroll(v, hero, dt);
      return;
    }
  }
  whirlOn(v, hero, dt);
  if (hero.stun > 0) {
    halt(hero);
    return;
  }
  const speed = RUN_SPEED * (1 + v.st.ms) * (hero.slow > 0 ? 0.6 : 1);
  const moved = steered ? walk(v, hero, speed * dt) : follow(v, hero, speed, dt);
  hero.pose.runRate = speed / RUN_SPEED;
  if (v.whirl.t > 0) spin(v, hero);
  else if (!moved && !hero.charging) halt(hero);
  else if (hero.pose.aimT <= 0) playAnim(hero, "run");
  discover(v, hero);
}

function recover(v: Valley, hero: RpgUnit, dt: number): void {
  const { buff, cds, potHeal, st } = v;
  const { regen } = heroClass(v).resource;
  const gain = regen * dt * (regen > 0 ? 1 + st.ene / 80 : 1);
  v.res = Math.max(0, Math.min(st.maxRes, v.res + gain));
  v.hp = Math.min(st.maxHp, v.hp + st.regen * dt);
  if (potHeal.t > 0) {
    potHeal.t -= dt;
    v.hp = Math.min(st.maxHp, v.hp + potHeal.rate * dt);
  }
  if (buff.t > 0) {
    buff.t -= dt;
    if (buff.t <= 0) refreshStats(v);
  }
  // A pause that has just ended stays below zero for one step, and tells how late that step comes. The next pause is
  // shorter by that much.
  for (const [id, left] of cds) if (left !== 0) cds.set(id, left > 0 ? left - dt : 0);
  v.dodgeT = Math.max(0, v.dodgeT - dt);
  hero.pose.aimT -= dt;
  hero.stun = Math.max(0, hero.stun - dt);
  hero.slow = Math.max(0, hero.slow - dt);
}

function readScroll(v: Valley, hero: RpgUnit, dt: number): void {
  v.portalCast -= dt;
  halt(hero);
  if (v.random() < 0.5) v.stage.burst(hero.x, 0.1, hero.z, SCROLL_SPARK);
  if (v.portalCast > 0) return;
  v.portalCast = 0;
  openTownPortal(v);
}

const SCROLL_SPARK = { count: 1, colour: "#7ab4ff", rise: 1.6, life: 0.8, around: 0.6 };

function walk(v: Valley, hero: RpgUnit, length: number): boolean {
  const { moveX, moveZ } = v.commands;
  v.order = null;
  hero.path.length = 0;
  face(hero, hero.x + moveX, hero.z + moveZ);
  return step(v, hero, moveX * length, moveZ * length);
}

/** Carries out the hero's order. Answers whether he moved. */
function follow(v: Valley, hero: RpgUnit, speed: number, dt: number): boolean {
  let { order } = v;
  if (!order) return false;
  if (order.type === "attack" && (order.unit.dead || !v.units.includes(order.unit))) {
    order = nextTarget(v, hero);
    if (!order) return false;
  }
  if ("unit" in order) {
    order.x = order.unit.x;
    order.z = order.unit.z;
  }
  if (arrived(v, hero, order)) {
    hero.path = [];
    arrive(v, hero, order);
    return false;
  }
  hero.repath -= dt;
  const lost = hero.path.length === 0;
  if (lost || ("unit" in order && hero.repath <= 0)) {
    hero.repath = LOOK_AGAIN;
    const straight = v.grid.clearWay(hero.x, hero.z, order.x, order.z);
    hero.path = straight
      ? [[order.x, order.z]]
      : (v.grid.path(hero.x, hero.z, order.x, order.z, PATH_BUDGET) ?? []);
  }
  const moved = followPath(v, hero, speed, dt);
  // The hero can't get any nearer, for example to a wall that was clicked.
  if (lost && !moved && order.type === "move") v.order = null;
  return moved;
}

function nextTarget(v: Valley, hero: RpgUnit): Order | null {
  const unit = v.prefs.auto === "chain" ? nearestEnemy(v, hero.x, hero.z, CHAIN_REACH, true) : null;
  v.order = unit && { type: "attack", x: unit.x, z: unit.z, unit };
  v.selected = unit;
  hero.path = [];
  return v.order;
}

function arrived(v: Valley, hero: RpgUnit, order: Order): boolean {
  const distance = dist(hero, order);
  if (order.type !== "attack")
    return distance <= (order.type === "move" ? 0.15 : order.type === "wp" ? 1.6 : 1.4);
  const { range } = heroClass(v);
  const reach = (range >= 3 ? 0.9 * range : range) + order.unit.r;
  return distance <= reach && v.grid.los(hero.x, hero.z, order.x, order.z, true);
}

function arrive(v: Valley, hero: RpgUnit, order: Order): void {
  if (order.type === "attack") {
    const { unit, x, z } = order;
    face(hero, x, z);
    castSkill(v, heroClass(v).skills[0], { x, z, unit });
    if (!v.commands.holding && v.prefs.auto === "off") v.order = null;
    return;
  }
  v.order = null;
  use(v, hero, order);
}

function use(v: Valley, hero: RpgUnit, order: Order): void {
  switch (order.type) {
    case "talk":
      face(hero, order.unit.x, order.unit.z);
      face(order.unit, hero.x, hero.z);
      talkTo(v, order.unit);
      break;
    case "pick":
      if (v.loot.includes(order.loot)) pickUp(v, order.loot);
      break;
    case "wp":
      v.stage.open("waypoints");
      break;
    case "gather":
      gather(v, order.node);
      break;
    case "prop":
      useProp(v, order.prop);
      break;
    case "portal":
      usePortal(v, order.which);
      break;
    case "stash":
      v.stage.open("stash");
      break;
  }
}

function discover(v: Valley, hero: RpgUnit): void {
  for (const waypoint of v.places.waypoints) {
    if (dist(hero, waypoint) > DISCOVERY_RANGE || v.hero!.wps.includes(waypoint.name)) continue;
    v.hero!.wps.push(waypoint.name);
    v.stage.sound("rpg_waypoint", "checkpoint");
    v.stage.banner(translate("Ponto de viagem descoberto"), translate(waypoint.name), "#9ac4ff");
    questEvent(v, "reach", waypoint.name);
  }
}

/** Uses the nearest thing in reach, as a click on it would. Loot for which the bag has no room comes last. */
export function interactNear(v: Valley): void {
  const { heroUnit: hero, places, portals } = v;
  if (!hero || v.phase !== "play") return;
  let nearest: Order | null = null;
  let best = IN_REACH;
  const offer = (order: Order, closer = 0) => {
    const distance = dist(hero, order) - closer;
    if (distance >= best) return;
    nearest = order;
    best = distance;
  };
  for (const unit of v.npcs) if (!unit.hidden) offer({ type: "talk", x: unit.x, z: unit.z, unit });
  const offerLoot = (fits: boolean) => {
    for (const loot of v.loot) {
      if (hasRoomFor(v, loot) === fits) offer({ type: "pick", x: loot.x, z: loot.z, loot });
    }
  };
  offerLoot(true);
  for (const wp of places.waypoints) offer({ type: "wp", x: wp.x, z: wp.z, wp }, 0.5);
  if (places.stash) offer({ type: "stash", x: places.stash[0], z: places.stash[1] });
  for (const node of places.nodes) if (node.ready) offer({ type: "gather", x: node.x, z: node.z, node });
  for (const prop of places.props) if (!prop.hidden) offer({ type: "prop", x: prop.x, z: prop.z, prop }, 0.4);
  if (portals) {
    for (const which of ["field", "town"] as const) {
      const [x, z] = portals[which];
      offer({ type: "portal", x, z, which });
    }
  }
  if (!nearest) offerLoot(false);
  if (nearest) use(v, hero, nearest);
}

/** Takes the hero to a waypoint. */
export function travel(v: Valley, { x, z }: Waypoint): void {
  v.stage.sound("rpg_waypoint", "portal");
  v.stage.fade(() => teleport(v, x + 1.5, z + 1.5));
}
