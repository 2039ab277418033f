import { expect, test, vi } from "vitest";
import { listenFor, rebind } from "../../../input/bindings";
import { learnKeyNames } from "../../../input/key-names";
import { STRIKE_PREFS } from "../strike-prefs";
import { keyText } from "./key-text";
import { lobbyCard } from "./lobby";

test("the lobby names keys by what is printed on them, and the rounds of this level", async () => {
  const french = new Map(Object.entries({ KeyQ: "a", KeyA: "q", KeyW: "z" }));
  vi.stubGlobal("navigator", { keyboard: { getLayoutMap: async () => french } });
  await learnKeyNames();
  listenFor({ actions: ["pause", "mute"] });
  const { text } = lobbyCard(STRIKE_PREFS.get(), "iso", 7);
  expect(text.match(/A\/E|Q\/E|ZQSD|WASD|2\.5D/g)).toEqual(["2.5D", "A/E", "ZQSD", "A/E"]);
  expect(text).toContain("Primeiro a 7 rodadas");

  expect(keyText("Fase de compra: B abre a loja")).toContain(": B ");
  rebind("keys", "pause", "KeyB");
  expect(keyText("Fase de compra: B abre a loja"), "a key that pauses opens no shop").toContain(": T ");
});
