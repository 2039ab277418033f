import { expect, test, vi } from "vitest";
import { BreakablesView } from "./breakables-view";

test("an arena without crates is no error", () => {
  const error = vi.spyOn(console, "error").mockImplementation(() => {});
  new BreakablesView({ breakables: [] });
  expect(error).not.toHaveBeenCalled();
});
