// The cards about the player's results: game over, achievements, and the online leaderboard.
import { html, type Markup } from "../../core/markup";
import { translate } from "../../texts/translate";
import { artUrl, iconHtml, setMarkup } from "../pieces";
import { type ElementBoxes, setText } from "./element-boxes";
import type { AchievementProgress, ElementUiHost } from "./element-host";

const NAME_LENGTH = 16;
const NAMELESS = "Fish";

interface GameOverValues {
  lights: number;
  seconds: number;
  record: boolean;
  /** An extra line, already translated. */
  extra: string;
}

function achievementRow(item: AchievementProgress): Markup {
  const secret = item.hidden && !item.unlocked;
  const icon = item.unlocked ? iconHtml(item.icon) : iconHtml("🔒");
  const counted = !item.unlocked && item.have !== null && item.need > 1;
  const have = Math.min(item.have ?? 0, item.need);
  const bar = html`
    <span class="bar"><i style="width:${Math.round((have / item.need) * 100)}%"></i></span>
    <small>${have} / ${item.need}</small>`;
  return html`
    <div class="ach${item.unlocked ? " on" : ""}" tabindex="0">
      ${icon}
      <div><b>${secret ? "???" : translate(item.name)}</b><p>${secret ? "" : translate(item.description)}</p>${counted ? bar : ""}</div>
    </div>`;
}

export class ScoreCards {
  private last: GameOverValues = { lights: 0, seconds: 0, record: false, extra: "" };
  /** The day whose scores show, or an empty text for all time. */
  private boardDay = "";
  /** Counts the requests to the leaderboard, so that only the answer to the latest is shown. */
  private asked = 0;

  constructor(
    private readonly boxes: ElementBoxes,
    private readonly host: ElementUiHost,
    private readonly editing: boolean,
  ) {}

  setGameOver(values: GameOverValues): void {
    this.last = values;
    this.fillGameOver();
  }

  fillGameOver(): void {
    const { lights, seconds, record, extra } = this.last;
    const { bestLights, bestTime } = this.host.records();
    const best = (n: string | number) => html`<small>${translate("BEST {n}", { n })}</small>`;
    const card = html`
      <p>${translate("LIGHTS: {n}", { n: lights })} ${best(bestLights)}</p>
      <p>${translate("LIFE TIME: {n}s", { n: seconds })} ${best(`${bestTime}s`)}</p>
      ${extra ? html`<p class="record" style="color:#ffd34d">${extra}</p>` : ""}
      ${record ? html`<p class="record">${translate("NEW RECORD!")}</p>` : ""}`;
    const canSend = this.host.leaderboard.enabled && lights > 0 && !this.editing;
    for (const box of this.boxes.of("stats")) {
      box.innerHTML = card.text;
      if (canSend) box.append(this.nameRow());
    }
  }

  private nameRow(): HTMLElement {
    const { leaderboard, sound } = this.host;
    const row = document.createElement("form");
    row.className = "row";
    row.innerHTML = html`
      <input type="text" maxlength="${NAME_LENGTH}" placeholder="${translate("Your name")}" aria-label="${translate("Your name")}" value="${leaderboard.playerName()}">
      <button type="submit">${translate("SEND")}</button>`.text;
    const button = row.querySelector("button")!;
    // The card fills again whenever the player comes back to it, but a run is sent only once.
    if (leaderboard.sent()) {
      button.disabled = true;
      setText(button, "✓");
    }
    row.addEventListener("submit", (event) => {
      event.preventDefault();
      if (button.disabled) return;
      sound("click");
      button.disabled = true;
      const name = row.querySelector("input")!.value.trim() || NAMELESS;
      leaderboard.submit(name).then(
        (sent) => setText(button, sent ? "✓" : "✗"),
        () => setText(button, "✗"),
      );
    });
    return row;
  }

  fillAchievements(): void {
    const list = this.host.achievements();
    const records = this.host.records();
    const unlocked = list.filter((item) => item.unlocked).length;
    const stats: [value: string | number, label: string][] = [
      [`${unlocked}/${list.length}`, "UNLOCKED"],
      [records.bestLights, "BEST LIGHTS"],
      [`${records.bestTime}s`, "BEST TIME"],
      [records.totalLights, "TOTAL LIGHTS"],
      [records.deaths, "DEATHS"],
    ];
    const blocks = stats.map(
      ([value, label]) => html`<div><b>${value}</b><small>${translate(label)}</small></div>`,
    );
    for (const box of this.boxes.of("achStats")) setMarkup(box, html`${blocks}`);
    for (const box of this.boxes.of("achList")) setMarkup(box, html`${list.map(achievementRow)}`);
  }

  /** Shows the scores of a day, or of all time when the day is empty. */
  async openBoard(day = this.boardDay): Promise<void> {
    const { leaderboard } = this.host;
    this.boardDay = day;
    this.asked++;
    const question = this.asked;
    this.fillBoards(html`…`);
    if (!leaderboard.enabled) {
      this.fillBoards(html`${translate("Online ranking not configured yet")}`);
      return;
    }
    const rows = await leaderboard.top(day || undefined).catch(() => []);
    if (question !== this.asked) return;
    const tab = (name: string, on: boolean, tabDay: "" | "today") =>
      html`<button type="button" class="${on ? "on" : ""}" aria-pressed="${String(on)}" data-day="${tabDay}">${translate(name)}</button>`;
    const lines = rows.map(
      ({ name, lights, time }, i) =>
        html`<p><span>${i + 1}. ${name}</span><span>✦ ${lights} · ${time}s</span></p>`,
    );
    this.fillBoards(html`
      <div class="board-tabs">${tab("ALL TIME", day === "", "")}${tab("TODAY", day !== "", "today")}</div>
      ${lines.length > 0 ? lines : html`<p>${translate("No scores yet")}</p>`}`);
  }

  private fillBoards(markup: Markup): void {
    for (const box of this.boxes.of("board")) {
      box.innerHTML = markup.text;
      for (const tab of box.querySelectorAll<HTMLElement>("[data-day]")) {
        tab.addEventListener("click", () => {
          this.host.sound("click");
          void this.openBoard(tab.dataset.day === "today" ? this.host.leaderboard.todayKey() : "");
        });
      }
    }
  }
}

/** Builds the notice about an achievement that was just unlocked. */
export function achievementNews(item: { name: string; icon: string; description?: string }): Markup {
  return html`
    <span class="${artUrl(item.icon) ? "toast-icon" : ""}">${iconHtml(item.icon)}</span>
    <span>${translate("Achievement unlocked")}<b>${translate(item.name)}</b>${item.description ? html`<small>${translate(item.description)}</small>` : ""}</span>`;
}
