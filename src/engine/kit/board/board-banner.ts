// A few large words over the board, which vanish after a while. A new message replaces the old one.
import { makeDiv } from "../../ui/pieces";

const STAY = 1600;
const GONE = 2100;

/** Its elements stay in the page, and only their texts change. For new elements, browsers calculate the styles of the
 * whole page again, which players would feel in the middle of a match. */
export class BoardBanner {
  private readonly el = makeDiv("bg-banner gone");
  private readonly title = document.createElement("b");
  private readonly sub = document.createElement("small");
  private timers: readonly number[] = [];

  constructor(parent: HTMLElement) {
    for (const line of [this.title, this.sub]) line.append("");
    this.el.append(this.title, this.sub);
    parent.append(this.el);
  }

  get shown(): boolean {
    return this.timers.length > 0;
  }

  show(title: string, sub = "", colour = ""): void {
    this.drop();
    write(this.title, title);
    write(this.sub, sub);
    this.title.style.color = colour;
    this.el.className = "bg-banner said";
    this.timers = [
      window.setTimeout(() => {
        this.el.className = "bg-banner out";
      }, STAY),
      window.setTimeout(() => this.drop(), GONE),
    ];
  }

  drop(): void {
    for (const timer of this.timers) clearTimeout(timer);
    this.timers = [];
    this.el.className = "bg-banner gone";
  }

  dispose(): void {
    this.drop();
    this.el.remove();
  }
}

function write(line: HTMLElement, text: string): void {
  line.firstChild!.textContent = text;
  line.style.display = text ? "" : "none";
}
