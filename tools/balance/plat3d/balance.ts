// Compares the hero's jumps with the measures for which the levels are built, and plays both levels to the end.
import { JUMPS, measureJump } from "./jumps";
import { loadLevel, playLevel } from "./play-level";
import { ROUTES } from "./routes";

const CLOSE = 0.1;

function jumpsHold(): boolean {
  console.log(`${"jump".padEnd(20)} ${"top".padStart(6)} ${"reach".padStart(6)}`);
  let good = true;
  for (const jump of JUMPS) {
    const { reach, top } = measureJump(jump);
    const fits = Math.abs(top - jump.top) < CLOSE && Math.abs(reach - jump.reach) < CLOSE;
    good &&= fits;
    const wanted = fits ? "" : `  wanted ${jump.top} and ${jump.reach}`;
    console.log(
      `${jump.name.padEnd(20)} ${top.toFixed(2).padStart(6)} ${reach.toFixed(1).padStart(6)}${wanted}`,
    );
  }
  return good;
}

function levelsEnd(): boolean {
  console.log(`\n${"level, way".padEnd(24)} seconds  cheeses  coins`);
  let good = true;
  for (const [id, routes] of Object.entries(ROUTES)) {
    for (const [way, legs] of Object.entries(routes)) {
      const { leg, run } = playLevel(loadLevel(id), legs);
      const { cheeses } = run.objects;
      const taken = cheeses.filter((cheese) => cheese.taken).length;
      const done = leg === legs.length && (way === "main" || taken === cheeses.length);
      good &&= done;
      const figures = `${run.time.toFixed(1).padStart(7)} ${taken.toString().padStart(5)}/${cheeses.length} ${run.levelCoins.toString().padStart(6)}`;
      console.log(`${`${id}, ${way}`.padEnd(24)} ${figures}${done ? "" : `  stuck on leg ${leg}`}`);
    }
  }
  return good;
}

export async function balance(): Promise<boolean> {
  const jumps = jumpsHold();
  return levelsEnd() && jumps;
}
