// Cats that hunt the hero over the shelves, and crocodiles that patrol and spit bubbles.
import { dropThrough, fall, move, onShelf, RESCUE_PHYSICS, touching } from "./body";
import { breakChain } from "./chain";
import { die } from "./death";
import { type RescueBubble, type RescueFoe, type RescueState, sendHome, tell } from "./state";
import { TILE } from "./tile-grid";

const STUN_SECONDS = 1.3;
const BACK_SPAWN = 1;
const AIM_SECONDS = 0.45;
const BUBBLE_SECONDS = 2.6;
const BUBBLE_SPEED = 4.2;

export function stepFoes(state: RescueState, dt: number): void {
  for (const foe of state.foes) {
    foe.t += dt;
    foe.anim += dt;
    if (foe.state === "gone") comeBack(state, foe);
    else if (foe.state === "stun") tumble(foe, dt);
    else hunt(state, foe, dt);
  }
}

function comeBack(state: RescueState, foe: RescueFoe): void {
  if (foe.t <= state.settings.catRespawn) return;
  foe.state = "walk";
  foe.t = 0;
  foe.spawn = BACK_SPAWN;
  foe.body.vx = 0;
  sendHome(foe);
  tell(state, "foeBack");
}

function tumble(foe: RescueFoe, dt: number): void {
  const { body } = foe;
  body.vy -= 0.7 * RESCUE_PHYSICS.gDown * dt;
  body.x += body.vx * dt;
  body.y += body.vy * dt;
  if (foe.t <= STUN_SECONDS) return;
  foe.state = "gone";
  foe.t = 0;
}

function hunt(state: RescueState, foe: RescueFoe, dt: number): void {
  const { chain, dead, grid, hero } = state;
  foe.spawn = Math.max(0, foe.spawn - dt);
  foe.cd -= dt;
  if (foe.kind === "cat") stepCat(state, foe, dt);
  else stepCroc(state, foe);
  fall(foe.body, RESCUE_PHYSICS.gDown, dt);
  if (move(grid, foe.body, dt)) foe.dir = -foe.dir;
  // A cat that falls out of the level comes back; a crocodile doesn't.
  if (foe.kind === "cat" && foe.body.y < grid.abyss) {
    sendHome(foe);
    foe.spawn = BACK_SPAWN;
  }
  if (foe.spawn > 0) return;
  if (dead === 0 && touching(grid, hero, foe.body, 0.08)) die(state);
  for (let i = 0; i < chain.length; i++) {
    if (touching(grid, chain[i].body, foe.body, 0.02)) breakChain(state, i);
  }
}

function stepCat(state: RescueState, cat: RescueFoe, dt: number): void {
  const { dead, grid, hero, random } = state;
  const { body } = cat;
  const dx = grid.distance(body.x, hero.x);
  const dy = hero.y - body.y;
  const away = dead > 0 ? Infinity : Math.abs(dx);
  cat.jumpCd -= dt;
  if (cat.cd <= 0) {
    cat.cd = 0.8 + 1.6 * random();
    if (away < 14 && random() < 0.7) cat.dir = Math.sign(dx) || cat.dir;
    else if (random() < 0.5) cat.dir = -cat.dir;
    if (dy < -1.5 && away < 6 && onShelf(grid, body) && random() < 0.5) dropThrough(body);
  }
  if (body.grounded && cat.jumpCd <= 0 && dy > 1.5 && away < 5 && random() < 0.02) {
    body.vy = 15.5;
    cat.jumpCd = 1.4;
  }
  const seesHero = away < 4 && Math.abs(dy) < 1;
  body.vx = cat.spawn > 0 ? 0 : cat.dir * (seesHero ? 4.4 : 3.3);
}

function stepCroc(state: RescueState, croc: RescueFoe): void {
  const { dead, grid, hero } = state;
  const { body, home } = croc;
  if (croc.state === "aim") {
    body.vx = 0;
    if (croc.t <= AIM_SECONDS) return;
    croc.state = "walk";
    croc.t = 0;
    croc.cd = 2.4;
    spit(state, croc);
    return;
  }
  const dx = grid.distance(body.x, hero.x);
  const seesHero = Math.sign(dx) === croc.dir && Math.abs(dx) < 7 && Math.abs(hero.y - body.y) < 0.9;
  if (seesHero && dead === 0 && croc.cd <= 0) {
    croc.state = "aim";
    croc.t = 0;
    tell(state, "aim");
  }
  body.vx = 1.6 * croc.dir;
  const off = grid.distance(home.x, body.x);
  const strays = Math.abs(off) > croc.range && Math.sign(off) === croc.dir;
  const ahead = Math.floor(body.x + croc.dir * (body.hw + 0.1) + 0.5);
  const atEdge = body.grounded && grid.cell(ahead, Math.round(body.y - 0.5)) === TILE.empty;
  if (strays || atEdge) croc.dir = -croc.dir;
}

function spit(state: RescueState, { body, dir }: RescueFoe): void {
  const y = body.y + 0.2;
  state.bubbles.push({ x: body.x + 0.6 * dir, y, y0: y, vx: BUBBLE_SPEED * dir, t: 0, hw: 0.18, h: 0.36 });
  tell(state, "spit");
}

export function stepBubbles(state: RescueState, dt: number): void {
  const { bubbles } = state;
  for (let i = bubbles.length - 1; i >= 0; i--) {
    const bubble = bubbles[i];
    bubble.t += dt;
    bubble.x += bubble.vx * dt;
    bubble.y = bubble.y0 + 0.12 * Math.sin(7 * bubble.t);
    if (!bursts(state, bubble)) continue;
    bubbles.splice(i, 1);
    tell(state, "pop");
  }
}

function bursts(state: RescueState, bubble: RescueBubble): boolean {
  const { chain, dead, grid, hero, invuln } = state;
  const front = Math.floor(bubble.x + 0.2 * Math.sign(bubble.vx) + 0.5);
  if (bubble.t > BUBBLE_SECONDS) return true;
  if (grid.cell(front, Math.round(bubble.y + 0.18)) === TILE.solid) return true;
  if (dead === 0 && invuln === 0 && touching(grid, hero, bubble)) {
    die(state);
    return true;
  }
  const caught = chain.findIndex(({ body }) => touching(grid, body, bubble));
  breakChain(state, caught);
  return caught >= 0;
}
