// The boats that escort the ship: how they arrive, help, are damaged and leave.
import { clamp, damp } from "../../../core/maths";
import { anyOf } from "../../../core/random";
import { ESCORT_KEYS, ESCORT_KINDS, ESCORT_SLOTS, type EscortKind, GUARD_SLOT } from "./catalogue";
import { hitFoe, SINKING_DAMAGE } from "./foes";
import {
  ballDamage,
  escortOf,
  fleetMax,
  isActive,
  maxHearts,
  powerStretch,
  shotsPerSecond,
} from "./formulas";
import { aimAt, explode, fire, nearestFoe, reload } from "./gunnery";
import { pastShores } from "./sea-room";
import { type EscortBoat, type PirateRun, SHIP_Z } from "./state";

const STATION_HALF_WIDTH = 9.7;
const SIDE_SLOTS = [0, 1, 3, 4];
/** The value at which sinking or leaving begins. Any value above 0 ends a boat's help. */
const LEAVING = 0.01;

export function addEscort(run: PirateRun, wanted?: EscortKind): void {
  const kind = wanted ?? drawKind(run);
  const seconds = ESCORT_KINDS[kind].seconds * powerStretch(run);
  const present = escortOf(run, kind);
  if (present) {
    present.time = seconds;
    present.maxTime = seconds;
    present.hp = Math.min(present.maxHp, present.hp + 1);
    return;
  }
  let active = run.escorts.filter(isActive);
  if (active.length >= fleetMax(run)) {
    active.reduce((a, b) => (b.time < a.time ? b : a)).leave = LEAVING;
    active = active.filter(isActive);
  }
  const free = SIDE_SLOTS.find((slot) => !active.some((escort) => escort.slot === slot)) ?? 0;
  const slot = kind === "guard" ? GUARD_SLOT : free;
  const escort: EscortBoat = {
    id: run.nextId++,
    kind,
    slot,
    x: run.x + ESCORT_SLOTS[slot].x * 2,
    hp: ESCORT_KINDS[kind].hearts,
    maxHp: ESCORT_KINDS[kind].hearts,
    time: seconds,
    maxTime: seconds,
    fireT: 0.5,
    skillT: 4,
    inv: 0,
    sink: 0,
    leave: 0,
    gone: false,
  };
  run.escorts.push(escort);
  // When several boats arrive at once, their banners follow one another.
  run.delayed.push({ at: run.time + 1.1 * active.length, act: "escortBanner", kind });
  run.events.say("escortArrive", escort.id);
}

function drawKind(run: PirateRun): EscortKind {
  const missing = ESCORT_KEYS.filter((kind) => !escortOf(run, kind));
  const kinds = missing.length > 0 ? missing : ESCORT_KEYS;
  return anyOf(kinds, run.random);
}

/** Adds the escorts that a run starts with: those named in the page address, otherwise random ones. */
export function addStartingEscorts(run: PirateRun): void {
  const { fleet } = run.switches;
  if (fleet === null) {
    const count = Math.min(fleetMax(run), run.config.startFleet);
    for (let i = 0; i < count; i++) addEscort(run);
    return;
  }
  const kinds = fleet === "all" ? ESCORT_KEYS : fleet.split(",").filter(isKind);
  run.testFleet = kinds.length;
  for (const kind of kinds.length > 0 ? kinds : (["gunner", "guard"] as const)) addEscort(run, kind);
}

function isKind(name: string): name is EscortKind {
  return Object.hasOwn(ESCORT_KINDS, name);
}

export function escortStep(run: PirateRun, dt: number): void {
  for (const escort of run.escorts) {
    if (escort.sink > 0) escort.sink += dt;
    else if (escort.leave > 0) escort.leave += dt;
    else serve(run, escort, dt);
    escort.gone = escort.sink > 1.8 || escort.leave > 1.6;
  }
  if (run.escorts.some(isGone)) run.escorts = run.escorts.filter((escort) => !escort.gone);
}

function isGone(escort: EscortBoat): boolean {
  return escort.gone;
}

/** Where an escort sails, from stern to bow. */
function lineOf({ slot }: EscortBoat): number {
  return SHIP_Z + ESCORT_SLOTS[slot].z;
}

function serve(run: PirateRun, escort: EscortBoat, dt: number): void {
  const playing = run.phase === "play";
  escort.inv -= dt;
  if (playing) escort.time -= dt;
  if (escort.time <= 0) {
    escort.leave = LEAVING;
    run.events.splash(escort.x, lineOf(escort), ESCORT_KINDS[escort.kind].colour, 8);
    run.events.say("escortLeave", escort.id);
    return;
  }
  const z = lineOf(escort);
  // On the open sea, a ship that sails sideways would lie across the boats beside it.
  const room = run.survivor ? 1 + 0.3 * Math.abs(Math.sin(run.heading)) : 1;
  const wanted = run.x + ESCORT_SLOTS[escort.slot].x * room;
  let station = clamp(wanted, -STATION_HALF_WIDTH, STATION_HALF_WIDTH);
  // The ship stays clear of islands by enough room for the boats at its sides. The boat ahead must avoid them itself.
  if (run.survivor && escort.slot === GUARD_SLOT) station = pastShores(run, station, z, escort.x);
  escort.x = damp(escort.x, station, 5, dt);
  if (!playing) return;
  if (escort.kind === "gunner") shootAlong(run, escort, z, dt);
  if (escort.kind === "guard") blockBalls(run, escort, z);
  if (escort.kind === "medic") heal(run, escort, dt);
  touch(run, escort, z);
}

function shootAlong(run: PirateRun, escort: EscortBoat, z: number, dt: number): void {
  escort.fireT -= dt;
  if (escort.fireT > 0) return;
  escort.fireT = reload(escort.fireT, 0.9 / shotsPerSecond(run), dt);
  const damage = 0.7 * ballDamage(run);
  if (!run.survivor) {
    fire(run, escort.x, z - 1.6, damage, true);
    return;
  }
  const target = nearestFoe(run, escort.x, z, 30);
  const angle = target ? aimAt(run, target, escort.x, z) : -run.heading;
  fire(run, escort.x + 1.6 * Math.sin(angle), z - 1.6 * Math.cos(angle), damage, true, angle);
}

function blockBalls(run: PirateRun, escort: EscortBoat, z: number): void {
  for (const ball of run.things) {
    if (ball.kind !== "eshot" || ball.dead) continue;
    if (Math.abs(ball.x - escort.x) >= 2.9 || ball.z <= z - 3 || ball.z >= z + 1.8) continue;
    ball.dead = true;
    run.events.splash(ball.x, ball.z, ESCORT_KINDS.guard.colour, 6);
    hurtEscort(run, escort);
    run.events.say("guard", escort.id);
  }
}

/** Gives a heart back from time to time. The timer also runs while no heart is missing, so that the first lost heart
 * is healed at once. */
function heal(run: PirateRun, escort: EscortBoat, dt: number): void {
  escort.skillT -= dt;
  if (escort.skillT > 0 || run.hearts >= maxHearts(run)) return;
  escort.skillT = 11;
  run.hearts++;
  run.events.splash(run.x, SHIP_Z, ESCORT_KINDS.medic.colour, 12);
  run.events.sound("bw_power");
  run.events.banner("medicHeart");
  run.events.say("medic", escort.id);
}

function touch(run: PirateRun, escort: EscortBoat, z: number): void {
  for (const thing of run.things) {
    if (thing.dead || !isActive(escort)) continue;
    const dx = Math.abs(thing.x - escort.x);
    const dz = Math.abs(thing.z - z);
    if (thing.kind === "eshot" && dx < 1.9 && dz < 3) {
      thing.dead = true;
      hurtEscort(run, escort);
    } else if (thing.kind === "foe" && thing.fleeing === 0 && dx < thing.r + 1.2 && dz < thing.r + 2.6) {
      hitFoe(run, thing, thing.tier < 2 ? SINKING_DAMAGE : 10);
      hurtEscort(run, escort);
    } else if (thing.kind === "rock" && dx < thing.r + 1.2 && dz < thing.r + 2.2) {
      hurtEscort(run, escort);
    }
  }
}

function hurtEscort(run: PirateRun, escort: EscortBoat): void {
  if (escort.inv > 0 || !isActive(escort)) return;
  if (run.powers.shield > 0) {
    escort.inv = 0.6;
    return;
  }
  escort.inv = 1.2;
  escort.hp--;
  run.events.splash(escort.x, lineOf(escort), "#ffd34a", 6);
  run.events.sound("bw_hurt", 1.2, 0.5);
  if (escort.hp > 0) {
    run.events.say("escortHurt", escort.id);
    return;
  }
  escort.sink = LEAVING;
  explode(run, escort.x, lineOf(escort), 0.8);
  run.events.say("escortSink", escort.id);
}
