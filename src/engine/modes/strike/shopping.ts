// The shop that opens over a match. Players buy by key or button. In Mayhem it offers the weapon for the next life.
import type { ActionInput, CodeInput, ModeHost } from "../../contracts/mode";
import type { CardLayer } from "../../kit/cards/card-layer";
import { translate } from "../../texts/translate";
import type { StrikeAgent } from "./rules/agent";
import type { StrikeMatch } from "./rules/match";
import { buy } from "./rules/shop";
import { STRIKE_SHOP, STRIKE_WEAPONS } from "./rules/weapons";
import { MAYHEM_PICKS, pickCard, shopCard } from "./ui/shop";

type MayhemPick = (typeof MAYHEM_PICKS)[number];

export class Shopping {
  open = false;

  constructor(
    private readonly match: StrikeMatch,
    private readonly human: StrikeAgent,
    private readonly cards: CardLayer,
    private readonly host: Pick<ModeHost, "keys" | "menuKeys" | "sfx" | "toast">,
    /** Called when the shop opens or closes. While it is open, the mouse is free. */
    private readonly onToggle: (open: boolean) => void,
  ) {}

  /** The input for the shop's card. The player still runs and jumps, so the key for jumping doesn't buy. */
  readonly input: ActionInput = {
    held: () => false,
    hit: (action) => {
      const { hit } = this.host.keys;
      return action === "confirm" ? hit("Enter") || hit("Pad0") : this.host.menuKeys.hit(action);
    },
  };

  /** The keys for the view. While the shop is open, the arrow keys choose in it, so holding them doesn't turn the view. */
  readonly viewKeys: CodeInput = {
    held: (code) => !this.open && this.host.keys.held(code),
    hit: (code) => this.host.keys.hit(code),
  };

  readKeys(): void {
    const { hit } = this.host.keys;
    if (hit("KeyB")) this.toggle();
    else if (this.open && hit("Escape")) this.close();
    if (!this.open) return;
    const goods = this.goods;
    const asked = goods.findIndex((_, i) => hit(`Digit${i + 1}`));
    if (asked >= 0) this.take(goods[asked]);
    if (this.match.bombMode && this.match.phase !== "buy") this.close();
  }

  close(): void {
    if (!this.open) return;
    this.open = false;
    this.cards.hide();
    this.onToggle(false);
  }

  private get goods(): readonly string[] {
    return this.match.bombMode ? STRIKE_SHOP.map(({ id }) => id) : MAYHEM_PICKS;
  }

  private toggle(): void {
    if (this.open) {
      this.close();
      return;
    }
    const { cards, human, match } = this;
    // To open and close it at once would free the mouse in the middle of a fight.
    if (match.bombMode && match.phase !== "buy") return;
    this.open = true;
    this.onToggle(true);
    const acts = Object.fromEntries(this.goods.map((id) => [id, () => this.take(id)]));
    cards.show(() => (match.bombMode ? shopCard(match, human) : pickCard(match)), acts, "rf-overlay buy");
  }

  private take(id: string): void {
    const { cards, host, human, match } = this;
    if (match.bombMode) {
      if (!buy(match, human, id)) host.sfx("rf_deny", { vol: 0.5 }, "land");
    } else {
      match.mayhemPick = id as MayhemPick;
      const weapon = translate(STRIKE_WEAPONS[id as MayhemPick].name);
      host.toast(translate("Ao renascer: {w}", { w: weapon }), "#ffe27a");
    }
    cards.redraw();
  }
}
