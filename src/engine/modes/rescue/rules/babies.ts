// The babies: they wait, run about, hop along in the chain, and jump into the burrow.
import { fall, move, RESCUE_PHYSICS, touching } from "./body";
import { pick } from "./chain";
import { type RescueBaby, type RescueState, randomSide, sendHome, tell } from "./state";
import { TILE } from "./tile-grid";
import { CHAIN_SPACING } from "./trail";

const ENTER_SECONDS = 0.25;
const ENTER_HEIGHT = 0.6;
const place = { x: 0, y: 0 };

export function stepBabies(state: RescueState, dt: number): void {
  for (const baby of state.babies) {
    baby.t += dt;
    baby.cool = Math.max(0, baby.cool - dt);
    if (baby.state === "follow") follow(state, baby, dt);
    else if (baby.state === "enter") enter(state, baby, dt);
    else if (baby.state !== "saved") roam(state, baby, dt);
  }
}

function follow({ chain, hero, trail }: RescueState, baby: RescueBaby, dt: number): void {
  const { body } = baby;
  trail.at((chain.indexOf(baby) + 1) * CHAIN_SPACING, hero, place);
  const dx = place.x - body.x;
  const dy = place.y - body.y;
  if (Math.abs(dx) > 0.002) baby.face = Math.sign(dx);
  baby.hop = Math.abs(dx) > 0.004 || Math.abs(dy) > 0.004 ? baby.hop + dt : 0;
  body.x = place.x;
  body.y = place.y;
}

function enter(state: RescueState, baby: RescueBaby, dt: number): void {
  const { door, grid } = state;
  const { body, from } = baby;
  baby.delay -= dt;
  if (baby.delay > 0 || !door) return;
  const share = Math.min(1, -baby.delay / ENTER_SECONDS);
  body.x = from.x + grid.distance(from.x, door.x) * share;
  body.y = from.y + (door.y - from.y) * share + ENTER_HEIGHT * Math.sin(share * Math.PI);
  if (share < 1) return;
  baby.state = "saved";
  tell(state, "inside");
}

function roam(state: RescueState, baby: RescueBaby, dt: number): void {
  const { dead, grid, hero } = state;
  const { body } = baby;
  if (baby.state === "wait") body.vx = 0;
  if (baby.t > 0 && body.grounded) {
    if (baby.state === "wait") fidget(state, baby);
    else runOn(state, baby);
  }
  fall(body, RESCUE_PHYSICS.gDown, dt);
  if (move(grid, body, dt)) body.vx = -body.vx;
  if (body.vx !== 0) baby.face = Math.sign(body.vx);
  if (body.y < grid.abyss || isAmongSpikes(state, baby)) sendHome(baby);
  if (dead === 0 && baby.cool === 0 && touching(grid, hero, body, -0.1)) pick(state, baby);
}

/** Whether the baby is among spikes. They don't harm it, but nobody could reach it there. */
function isAmongSpikes({ grid }: RescueState, { body }: RescueBaby): boolean {
  return body.grounded && grid.cell(Math.round(body.x), Math.round(body.y + 0.3)) === TILE.hazard;
}

function fidget({ random }: RescueState, baby: RescueBaby): void {
  baby.t = -(1.2 + 2.2 * random());
  if (random() < 0.6) baby.body.vy = 3.5;
  if (random() < 0.4) baby.face = -baby.face;
}

function runOn({ random }: RescueState, baby: RescueBaby): void {
  baby.t = -(0.35 + 0.7 * random());
  baby.body.vx = (1.6 + 1.6 * random()) * randomSide(random);
  if (random() < 0.6) baby.body.vy = 6 + 3 * random();
}
