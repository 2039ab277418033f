// npm run balance: plays the real rules some thousand times with simple players, and says whether the numbers that
// make the games fun still hold. Each folder here belongs to one game. Names choose among them: npm run balance --
// pirate match3
import { readdirSync } from "node:fs";

const all = readdirSync(new URL(".", import.meta.url), { withFileTypes: true }).flatMap((entry) =>
  entry.isDirectory() ? entry.name : [],
);
// The words after the games' names are options for the game's own balance.
const words = process.argv.slice(2);
const firstOption = words.findIndex((word) => word.startsWith("--"));
const asked = firstOption < 0 ? words : words.slice(0, firstOption);
const unknown = asked.filter((name) => !all.includes(name));
if (unknown.length > 0) {
  console.error(`Unknown: ${unknown.join(", ")}. There are ${all.join(", ")}.`);
  process.exit(2);
}

let good = true;
for (const name of asked.length > 0 ? asked : all) {
  console.log(`\n== ${name}`);
  const { balance } = (await import(`./${name}/balance.ts`)) as { balance: () => Promise<boolean> };
  good = (await balance()) && good;
}
process.exitCode = good ? 0 : 1;
