// What happens when the hero touches things: the ground, crates over his head, pickups, springs, spikes, cats and the
// mast.
import type { Vec3 } from "../../../level/level-def";
import { cellOf } from "../../../world/views";
import { hurt } from "./fate";
import { FOE_HEIGHT, killFoe } from "./foes";
import { type Plat3dBox, type Plat3dCrate, startBump } from "./level-objects";
import { PLAT3D_PHYSICS } from "./physics";
import { feetOf, type Plat3dHero, type Plat3dRun, setVec, standAt, tell } from "./run";

const COINS_FOR_A_LIFE = 100;
const MAST = 7;
const CHECK_REACH = 0.8;
const HIGHEST_JUMP = 4;
/** Share of the mast's height above which touching it counts as its top. */
const TOP_SHARE = 0.85;
const SPRING_TOP = 0.2;

export function hitHead(run: Plat3dRun, contact: Plat3dBox | "world"): void {
  if (contact !== "world" && contact.kind === "caixa") bumpCrate(run, contact);
  else tell(run, "head", run.hero.pos);
}

export function land(run: Plat3dRun, impact: number): void {
  const { hero } = run;
  // A lift may come up to him before he falls.
  if (hero.pound !== "none") poundGround(run);
  else {
    tell(run, "land", hero.pos, impact);
    hero.chainT = hero.longJump ? 0 : PLAT3D_PHYSICS.chain;
  }
  hero.longJump = false;
  hero.flip = 0;
  hero.squash = Math.min(1, impact / 18);
}

function poundGround(run: Plat3dRun): void {
  const { hero, objects } = run;
  const [x, , z] = hero.pos;
  const feet = feetOf(hero);
  hero.pound = "none";
  hero.chainT = 0;
  tell(run, "pound", [x, feet, z]);
  if (hero.groundRef?.kind === "caixa") bumpCrate(run, hero.groundRef);
  for (const foe of objects.foes) {
    const far = Math.hypot(foe.pos[0] - x, foe.pos[1] - feet, foe.pos[2] - z);
    if (foe.dead === 0 && far < PLAT3D_PHYSICS.poundReach) killFoe(run, foe);
  }
}

function bumpCrate(run: Plat3dRun, crate: Plat3dCrate): void {
  const { coins, foes, hearts } = run.objects;
  const [x, y, z] = crate.cell;
  if (crate.left <= 0) {
    tell(run, "head", run.hero.pos);
    return;
  }
  startBump(crate);
  crate.left--;
  if (crate.life) {
    hearts.push({ pos: [x, y + 1.2, z], taken: false });
    tell(run, "heartOut", crate.cell);
  } else {
    const pos: Vec3 = [x, y + 0.9, z];
    coins.push({ pos, taken: false, pop: 0 });
    gainCoin(run, pos);
  }
  for (const foe of foes) {
    const above = Math.abs(foe.pos[0] - x) < 0.8 && Math.abs(foe.pos[2] - z) < 0.8;
    if (foe.dead === 0 && above && Math.abs(foe.pos[1] - crate.max[1]) < 0.3) killFoe(run, foe);
  }
}

function gainCoin(run: Plat3dRun, pos: Readonly<Vec3>): void {
  const { session } = run;
  session.coins++;
  run.levelCoins++;
  tell(run, "coin", pos, session.coins);
  if (session.coins % COINS_FOR_A_LIFE === 0) oneUp(run);
}

function oneUp(run: Plat3dRun): void {
  run.session.lives++;
  tell(run, "life", run.hero.pos);
}

export function touchObjects(run: Plat3dRun): void {
  takePickups(run);
  touchSprings(run);
  touchChecks(run);
  if (touchHazard(run)) return;
  touchFoes(run);
  touchFlag(run);
}

function near({ pos }: Plat3dHero, at: Readonly<Vec3>, reach: number): boolean {
  return (
    Math.abs(pos[0] - at[0]) < reach &&
    Math.abs(pos[2] - at[2]) < reach &&
    Math.abs(pos[1] - at[1]) < reach + 0.3
  );
}

function takePickups(run: Plat3dRun): void {
  const { hero, objects, settings } = run;
  for (const coin of objects.coins) {
    if (coin.taken || coin.pop !== undefined || !near(hero, coin.pos, 0.6)) continue;
    coin.taken = true;
    gainCoin(run, coin.pos);
  }
  for (const heart of objects.hearts) {
    if (heart.taken || !near(hero, heart.pos, 0.6)) continue;
    heart.taken = true;
    hero.hearts = Math.min(settings.hearts, hero.hearts + 1);
    tell(run, "heart", heart.pos);
  }
  for (const cheese of objects.cheeses) {
    if (cheese.taken || !near(hero, cheese.pos, 0.75)) continue;
    cheese.taken = true;
    tell(run, "cheese", cheese.pos);
  }
}

function touchSprings(run: Plat3dRun): void {
  const { hero, objects } = run;
  const { pos, vel } = hero;
  for (const spring of objects.springs) {
    const [x, y, z] = spring.pos;
    const above = feetOf(hero) - (y + SPRING_TOP);
    const meets = Math.abs(pos[0] - x) < 0.65 && Math.abs(pos[2] - z) < 0.65 && above > -0.45 && above < 0.15;
    if (!meets || vel[1] > 0) continue;
    vel[1] = PLAT3D_PHYSICS.spring;
    pos[1] = y + SPRING_TOP + 0.02 + PLAT3D_PHYSICS.hh;
    hero.boost = true;
    hero.pound = "none";
    hero.grounded = false;
    hero.groundRef = null;
    // A late jump off the ground would only slow the hero down now.
    hero.coyote = 0;
    hero.flip = 1;
    spring.squash = 1;
    tell(run, "spring", spring.pos);
  }
}

function touchChecks(run: Plat3dRun): void {
  const { hero, objects } = run;
  for (const check of objects.checks) {
    if (check.on || !(near(hero, check.pos, CHECK_REACH) || passes(run, check.pos))) continue;
    check.on = true;
    standAt(hero.checkpoint, check.pos);
    tell(run, "check", check.pos);
  }
}

/** Whether the hero goes past a checkpoint beside it. The line from his last checkpoint to this one gives the direction
 * of the way. The checkpoint counts over the whole width of its ledge, across that direction. */
function passes({ hero, world }: Plat3dRun, check: Readonly<Vec3>): boolean {
  const { checkpoint, pos } = hero;
  const across = Math.abs(check[0] - checkpoint[0]) < Math.abs(check[2] - checkpoint[2]) ? 0 : 2;
  const along = 2 - across;
  const height = pos[1] - check[1];
  if (Math.abs(pos[along] - check[along]) >= CHECK_REACH || height < -1 || height > HIGHEST_JUMP)
    return false;
  const y = cellOf(check[1]);
  const other = cellOf(check[along]);
  const from = Math.min(pos[across], check[across]);
  const to = Math.max(pos[across], check[across]);
  for (let cell = cellOf(from); cell <= cellOf(to); cell++) {
    const cx = across === 0 ? cell : other;
    const cz = across === 0 ? other : cell;
    if (world.solid3(cx, y, cz) || !world.solid3(cx, y - 1, cz)) return false;
  }
  return true;
}

/** Whether the hero touches spikes or fire. Only his lower body counts, and a slight touch doesn't hurt. */
function touchHazard(run: Plat3dRun): boolean {
  const { hero, world } = run;
  if (hero.invuln > 0) return false;
  const [x, y, z] = hero.pos;
  const { hh, hw } = PLAT3D_PHYSICS;
  const aside = hw - 0.1;
  for (let cx = cellOf(x - aside); cx <= cellOf(x + aside); cx++) {
    for (let cy = cellOf(y - hh + 0.05); cy <= cellOf(y + hh - 0.3); cy++) {
      for (let cz = cellOf(z - aside); cz <= cellOf(z + aside); cz++) {
        if (!world.hazard3(cx, cy, cz)) continue;
        hurt(run, [cx, cy, cz]);
        hero.vel[1] = 9;
        return true;
      }
    }
  }
  return false;
}

function touchFoes(run: Plat3dRun): void {
  const { hero, objects } = run;
  const { pos, vel } = hero;
  const feet = feetOf(hero);
  // This is stored before the loop: the jump off the first cat must not make a second one beside it hurt him.
  const falling = vel[1] < 0;
  for (const foe of objects.foes) {
    const [x, y, z] = foe.pos;
    if (foe.dead > 0 || Math.hypot(x - pos[0], z - pos[2]) > 0.7) continue;
    if (feet > y + FOE_HEIGHT || pos[1] + PLAT3D_PHYSICS.hh < y) continue;
    if (falling && feet > y + 0.45 * FOE_HEIGHT) {
      killFoe(run, foe);
      vel[1] = hero.jumpHeld ? PLAT3D_PHYSICS.stompHeld : PLAT3D_PHYSICS.stomp;
      hero.pound = "none";
      hero.chain = 0;
    } else hurt(run, foe.pos);
  }
}

function touchFlag(run: Plat3dRun): void {
  const { hero, objects } = run;
  const flag = objects.flags.at(-1);
  if (!flag || hero.dead > 0) return;
  const [x, y, z] = hero.pos;
  const height = y - flag[1];
  if (Math.abs(x - flag[0]) >= 0.5 || Math.abs(z - flag[2]) >= 0.5 || height < -1 || height > MAST) return;
  hero.goal = Number.MIN_VALUE;
  // The hero's lowest place at the mast is on the stone at its foot.
  hero.goalBottom = flag[1] + PLAT3D_PHYSICS.hh;
  hero.pound = "none";
  hero.longJump = false;
  // The timer stands still from here on. With time left, the hero would blink through his celebration.
  hero.invuln = 0;
  hero.hurtT = 0;
  setVec(hero.vel, 0, 0, 0);
  const top = height / (MAST - 1) > TOP_SHARE;
  if (top) oneUp(run);
  tell(run, top ? "flagTop" : "flag", flag);
  const { cheeses } = objects;
  if (cheeses.length > 0 && cheeses.every(({ taken }) => taken)) tell(run, "allCheese", flag);
}
