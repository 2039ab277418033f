// The list of who has beaten whom, with the latest on top.
import { html, type Markup } from "../../../core/markup";
import { icon } from "../../../kit/cards/pieces";
import { translate } from "../../../texts/translate";
import { STRIKE_TEAM_COLOURS } from "../roster";
import type { StrikeAgent } from "../rules/agent";
import { STRIKE_WEAPONS } from "../rules/weapons";
import "./kill-feed.css";

const SECONDS = 5;
const FADE = 0.5;
const MOST = 6;

/** The names of what beats agents without being a gun. */
const OTHERS: Readonly<Record<string, string>> = { granada: "Granada", cheesebomb: "Cheesebomb" };

function weaponName(id: string): string {
  const gun = Object.hasOwn(STRIKE_WEAPONS, id) && STRIKE_WEAPONS[id as keyof typeof STRIKE_WEAPONS];
  return gun ? translate(gun.name) : Object.hasOwn(OTHERS, id) ? translate(OTHERS[id]) : id;
}

interface Line {
  readonly el: HTMLElement;
  left: number;
}

export class KillFeed {
  private readonly lines: Line[] = [];

  constructor(private readonly el: HTMLElement) {}

  add(
    killer: StrikeAgent | null,
    victim: StrikeAgent,
    weaponId: string,
    head: boolean,
    human: StrikeAgent,
  ): void {
    const name = (agent: StrikeAgent): Markup =>
      html`<b style="color:${STRIKE_TEAM_COLOURS[agent.team === human.team ? 0 : 1]}">${agent.name}</b>`;
    const el = document.createElement("p");
    el.classList.toggle("mine", killer === human || victim === human);
    el.innerHTML =
      html`${killer && name(killer)}<span>${weaponName(weaponId)}${head && icon("◎")}</span>${name(victim)}`.text;
    this.el.prepend(el);
    this.lines.unshift({ el, left: SECONDS });
    if (this.lines.length > MOST) this.lines.pop()!.el.remove();
  }

  update(dt: number): void {
    const { lines } = this;
    for (let i = lines.length - 1; i >= 0; i--) {
      const line = lines[i];
      line.left -= dt;
      if (line.left <= 0) {
        line.el.remove();
        lines.splice(i, 1);
      } else if (line.left < FADE) line.el.style.opacity = (line.left / FADE).toFixed(2);
    }
  }

  clear(): void {
    this.lines.length = 0;
    this.el.replaceChildren();
  }
}
