// The shop where the hero trades: its goods, and the presses that buy and sell. Some of them only show or warn first.
import { translate } from "../../../texts/translate";
import { GOLD } from "../rules/colours";
import { itemName, type RpgItem } from "../rules/items";
import { buyItem, newStock, type ShopKind, sell } from "../rules/trade";
import type { Valley } from "../rules/valley-record";

/** The kinds of cells that buy or sell at a press. A finger's first tap on them only shows the item. */
const TRADES = ["shelf", "stock", "bag"];
/** Items of this rarity or better are sold only at the second click. */
const PRECIOUS = 2;

export class Shop {
  kind: ShopKind = "shop";
  /** The equipment for sale. What the hero has bought leaves its place empty. */
  stock: (RpgItem | null)[] = [];
  /** The trader, and the hero for whom he has chosen his goods. */
  private key = "";
  /** The id of the precious item that the next click sells. */
  private armed = "";
  /** The item that a finger's last tap has shown. */
  private looked = "";

  constructor(private readonly v: Valley) {}

  /** Opens a trader's shop. The one where the hero was last still has the same goods, unless he has grown since. */
  enter(npcId: string, kind: ShopKind): void {
    const { hero } = this.v;
    const key = `${npcId}:${hero?.level}:${hero?.diff}`;
    if (key !== this.key) this.stock = newStock(this.v, kind);
    this.kind = kind;
    this.key = key;
  }

  /** Another window shows, so every item has to be shown or confirmed again. */
  forget(): void {
    this.looked = this.armed = "";
  }

  /** Answers whether this tap only shows what it would buy or sell. The next tap on the same item does it. */
  looksFirst(act: string): boolean {
    const [what = "", place = ""] = act.split(":");
    if (!TRADES.includes(what)) return false;
    const item = { stock: this.stock, bag: this.v.hero?.inv }[what]?.[Number(place)];
    const thing = `${act} ${item?.uid}`;
    const seen = thing === this.looked;
    // The player has now seen the item, so the next tap may sell it even if it is precious.
    if (what === "bag" && item) this.armed = item.uid;
    this.looked = thing;
    return !seen;
  }

  buy(place: number): void {
    buyItem(this.v, this.stock, place);
  }

  sell(cell: number, item: RpgItem): void {
    if (item.kind !== "quest" && item.rarity >= PRECIOUS && this.armed !== item.uid) {
      this.armed = item.uid;
      const text = translate("Clique de novo para vender {i}", { i: itemName(this.v.data, item) });
      this.v.stage.toast(text, GOLD);
    } else sell(this.v, cell);
  }
}
