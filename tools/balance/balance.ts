// npm run balance: plays the real rules some thousand times with simple pilots and says whether the numbers behind the
// fun still hold. One folder here a mode; names choose: npm run balance -- pirate match3
import { readdirSync } from "node:fs";

const all = readdirSync(new URL(".", import.meta.url), { withFileTypes: true }).flatMap((entry) =>
  entry.isDirectory() ? entry.name : [],
);
// What comes after the names belongs to the mode's own balance.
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
