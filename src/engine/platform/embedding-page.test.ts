import { expect, test, vi } from "vitest";
import { fromEmbeddingPage } from "./embedding-page";

const parent = {};
const page = { parent, location: { origin: "https://game.example" } };

test.each([
  {
    what: "the embedding page at the game's own origin",
    source: parent,
    origin: page.location.origin,
    counts: true,
  },
  { what: "the embedding page elsewhere", source: parent, origin: "https://other.example", counts: false },
  { what: "a sandboxed embedding page", source: parent, origin: "null", counts: false },
  { what: "another window", source: {}, origin: page.location.origin, counts: false },
])("a message from $what: $counts", ({ source, origin, counts }) => {
  vi.stubGlobal("window", page);
  expect(fromEmbeddingPage({ source, origin } as MessageEvent)).toBe(counts);
});

test("a page that isn't embedded ignores all messages", () => {
  const top = { location: page.location, parent: {} };
  top.parent = top;
  vi.stubGlobal("window", top);
  expect(fromEmbeddingPage({ source: top, origin: top.location.origin } as unknown as MessageEvent)).toBe(
    false,
  );
});
