// The text on buttons that leave a game mode. They lead to the title, or back to the square if the player came from
// there.

export const menuHook = { leadsToSquare: () => false };

/** Gives the source text, which must still be translated. */
export function menuName(): string {
  return menuHook.leadsToSquare() ? "Voltar à praça" : "Menu inicial";
}
