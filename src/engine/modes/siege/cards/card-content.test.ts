import { expect, test, vi } from "vitest";
import { DominoSiegeBattle } from "../rules/battle";
import { genLevel, type SiegeMode } from "../rules/levels";
import type { DominoSiegeSave } from "../rules/save";
import { afterWinCard, introCard, lostCard } from "./card-content";

// No picture ever loads here.
vi.stubGlobal("Image", class {});

const SAVE: DominoSiegeSave = {
  unlocked: 9,
  stars: { 1: 3, 2: 2, 8: 1, 9: 3, 16: 2 },
  gold: 0,
  owned: {},
  duels: 4,
  endOwed: 0,
  offers: [],
};

test.each<{ siege: number; mode: SiegeMode; says: string; hides: string }>([
  { siege: 7, mode: "cerco", says: "O próximo chefe espera no mapa.", hides: "livre" },
  { siege: 8, mode: "cerco", says: "Os 8 castelos caíram", hides: "O próximo chefe" },
  // The card counts only the stars of the last eight castles.
  { siege: 8, mode: "cerco", says: "6/24", hides: "11/24" },
  { siege: 16, mode: "cerco", says: "<b>5</b>", hides: "/24" },
  { siege: 3, mode: "ponte", says: "Duelo vencido!", hides: "Cerco" },
])("after siege $siege ($mode) the card says: $says", ({ siege, mode, says, hides }) => {
  const { text } = afterWinCard(siege, mode, SAVE);
  expect(text).toContain(says);
  expect(text).not.toContain(hides);
});

test.each<{ siege: number; mode: SiegeMode; power: string }>([
  { siege: 1, mode: "cerco", power: "Sem poder: aprenda a cercar!" },
  { siege: 9, mode: "cerco", power: "Sem poder, mas já conhece seus truques" },
  { siege: 5, mode: "ponte", power: "Sem poder na ponte" },
  { siege: 2, mode: "ponte", power: "Sombra: a cada 5 turnos joga duas vezes" },
])("before siege $siege ($mode) the boss's power is: $power", ({ siege, mode, power }) => {
  expect(introCard(genLevel(siege, mode), SAVE, []).text).toContain(power);
});

test("a duel is lost on the bridge, not at a camp", () => {
  const battle = new DominoSiegeBattle(genLevel(1, "ponte"));
  battle.roundOver = { reason: "camp", winner: 1 };
  const { text } = lostCard(battle);
  expect(text).toContain("Duelo perdido");
  expect(text).toContain("atravessou a ponte");
});
