// The five little games, each with its rules, its picture and its background.
import type { MiniGameDef } from "./rules/book";
import { BurrowGame } from "./rules/games/burrow-game";
import { DietGame } from "./rules/games/diet-game";
import { EscapeGame } from "./rules/games/escape-game";
import { HookGame } from "./rules/games/hook-game";
import { SingGame } from "./rules/games/sing-game";
import type { MiniGame, MiniHost } from "./rules/mini-game";
import type { Brush } from "./view/brush";
import { drawBurrow } from "./view/games/burrow-picture";
import { drawDiet } from "./view/games/diet-picture";
import { drawEscape } from "./view/games/escape-picture";
import { drawHook } from "./view/games/hook-picture";
import { drawSing } from "./view/games/sing-picture";

export interface OpenGame {
  readonly game: MiniGame;
  draw(brush: Brush): void;
}

interface MiniGameKind {
  readonly background: string;
  open(def: MiniGameDef, host: MiniHost): OpenGame;
}

function miniGame<G extends MiniGame>(
  background: string,
  Rules: new (def: MiniGameDef, host: MiniHost) => G,
  draw: (brush: Brush, game: G) => void,
): MiniGameKind {
  const open = (def: MiniGameDef, host: MiniHost) => {
    const game = new Rules(def, host);
    return { game, draw: (brush: Brush) => draw(brush, game) };
  };
  return { background, open };
}

export const MINIGAMES: Readonly<Record<string, MiniGameKind>> = {
  anzol: miniGame("mar", HookGame, drawHook),
  canto: miniGame("mato", SingGame, drawSing),
  dieta: miniGame("floresta", DietGame, drawDiet),
  fuga: miniGame("floresta", EscapeGame, drawEscape),
  toca: miniGame("campo", BurrowGame, drawBurrow),
};
