import { expect, test } from "vitest";
import { reference } from "./reference";

test("games/reference.md tells what the engine's types and tables say; -u writes it anew", async () => {
  await expect(reference()).toMatchFileSnapshot("../../games/reference.md");
});
