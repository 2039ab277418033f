// What a button says that leaves a mode: it leads to the title, or to the square whose door the player came by.

export const menuHook = { leadsToSquare: () => false };

/** The source text. */
export function menuName(): string {
  return menuHook.leadsToSquare() ? "Voltar à praça" : "Menu inicial";
}
