import { execFileSync } from "node:child_process";
import { readdirSync } from "node:fs";
import { expect, test } from "vitest";

// The bundler that runs these tests can load more than npm run balance can, so that is asked.
test("npm run balance can load what every mode needs", () => {
  const folders = readdirSync(import.meta.dirname, { withFileTypes: true }).filter((one) =>
    one.isDirectory(),
  );
  const loading = folders.map(({ name }) => `await import("./${name}/balance.ts");`);
  const all = ["--import", "tsx", "--input-type=module", "--eval", loading.join("")];
  expect(() =>
    execFileSync(process.execPath, all, { cwd: import.meta.dirname, stdio: "pipe" }),
  ).not.toThrow();
}, 60_000);
