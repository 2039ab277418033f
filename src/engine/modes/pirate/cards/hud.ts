// What shows over a run: coins, hearts, the boss or the way to the goal, and the active powers.
import { html } from "../../../core/markup";
import { clamp } from "../../../core/maths";
import { formatMinSec } from "../../../core/time-text";
import { grouped, icon } from "../../../kit/cards/pieces";
import { translate } from "../../../texts/translate";
import { restartAnimation } from "../../../ui/pieces";
import { PIRATE_POWERS, TIMED_POWERS, type TimedPower } from "../rules/catalogue";
import { bossProgress, maxHearts, metres, secondsAfloat } from "../rules/formulas";
import type { PirateRun } from "../rules/state";
import { Shown } from "./shown";

export class Hud {
  readonly el = document.createElement("div");
  private parts: HudPart[] = [];
  private coins = new Shown();

  constructor(private readonly run: PirateRun) {
    this.el.className = "k-hud bw-hud";
    this.el.hidden = true;
    this.build();
  }

  /** Builds the HUD. Call it again after a change of language. */
  build(): void {
    const { el, run } = this;
    el.innerHTML = html`
      <div class="bw-top">
        <div class="bw-left">
          <button type="button" class="k-pause bw-pause" data-act="pause" aria-label="${translate("Pausa")}">${icon("❚❚")}</button>
          <div class="bw-coins"><i class="k-coin"></i><b></b></div>
        </div>
        <div class="bw-hearts"></div>
      </div>
      <div class="bw-bossname">${icon("☠")}<span></span></div>
      <div class="bw-bossbar"><i></i><b></b></div>
      <div class="bw-dist"><i></i>${icon(run.survivor ? "⏱" : "🏴‍☠️")}<b></b></div>
      <div class="bw-powers">${TIMED_POWERS.map(powerChip)}</div>`.text;
    this.parts = [
      heartsPart(el),
      bossPart(el),
      run.survivor ? timePart(el) : distancePart(el),
      ...TIMED_POWERS.map((power) => powerPart(el, power)),
    ];
    this.coins = new Shown();
  }

  update(coins: number): void {
    for (const part of this.parts) part(this.run);
    if (this.coins.changesTo(coins)) find(this.el, ".bw-coins b").textContent = grouped(coins);
  }

  /** Whether no run is in progress, so that only the pause button shows. */
  get resting(): boolean {
    return this.el.classList.contains("resting");
  }

  set resting(on: boolean) {
    this.el.classList.toggle("resting", on);
  }

  /** The icon to which coins fly. */
  get coinIcon(): HTMLElement {
    return find(this.el, ".bw-coins .k-coin");
  }

  bumpCoins(): void {
    restartAnimation(find(this.el, ".bw-coins"), "bump");
  }
}

/** Reads the run in every frame, and writes what has changed. */
type HudPart = (run: PirateRun) => void;

function find(root: HTMLElement, selector: string): HTMLElement {
  return root.querySelector<HTMLElement>(selector)!;
}

function heartsPart(root: HTMLElement): HudPart {
  const row = find(root, ".bw-hearts");
  const hearts = new Shown();
  const most = new Shown();
  return (run) => {
    const all = maxHearts(run);
    const changed = hearts.changesTo(run.hearts);
    if (!most.changesTo(all) && !changed) return;
    // A row beside many coins has room for six hearts, and beside a million for four. More are split into two rows of
    // about the same length.
    const room = run.save.coins < 1_000_000 ? 6 : 4;
    row.style.setProperty("--row", String(all <= room ? all : Math.ceil(all / 2)));
    row.innerHTML = html`${Array.from(
      { length: all },
      (_, i) => html`<span class="${i < run.hearts ? "" : "off"}">${icon("❤️")}</span>`,
    )}`.text;
  };
}

/** Shows the boss in place of the goal, from his arrival to the end of his fight. */
function bossPart(root: HTMLElement): HudPart {
  const name = find(root, ".bw-bossname");
  const bar = find(root, ".bw-bossbar");
  const goal = find(root, ".bw-dist");
  const fill = find(bar, "i");
  const hp = new Shown();
  return ({ boss, bossName, bossState }) => {
    const fights = boss !== null && (bossState === "fight" || bossState === "intro");
    if (!hp.changesTo(fights ? Math.max(0, Math.ceil(boss.hp)) : -1)) return;
    name.hidden = bar.hidden = !fights;
    goal.hidden = fights;
    if (!fights) return;
    find(name, "span").textContent = translate(bossName);
    fill.style.width = `${clamp((100 * boss.hp) / boss.maxHp, 0, 100)}%`;
  };
}

/** Shows the time and the way to the goal. During a boss's fight his bar takes that place, so it shows the time, too. */
function timePart(root: HTMLElement): HudPart {
  const fill = find(root, ".bw-dist > i");
  const text = find(root, ".bw-dist b");
  const clock = find(root, ".bw-bossbar b");
  const seconds = new Shown();
  return (run) => {
    const time = secondsAfloat(run);
    if (!seconds.changesTo(time)) return;
    const { survivalGoal } = run.config;
    clock.textContent = formatMinSec(time);
    text.textContent = `${clock.textContent} / ${formatMinSec(survivalGoal)}`;
    fill.style.width = `${(100 * time) / survivalGoal}%`;
  };
}

function distancePart(root: HTMLElement): HudPart {
  const fill = find(root, ".bw-dist > i");
  const text = find(root, ".bw-dist b");
  const shown = new Shown();
  const percent = new Shown();
  return (run) => {
    const sailed = Math.floor(metres(run));
    if (shown.changesTo(sailed)) text.textContent = `${grouped(sailed)} m`;
    const near = Math.round(100 * bossProgress(run));
    if (percent.changesTo(near)) fill.style.width = `${near}%`;
  };
}

function powerChip(power: TimedPower) {
  const { icon: emoji, colour, name } = PIRATE_POWERS[power];
  return html`
    <div class="bw-pw" data-power="${power}" style="--c:${colour}">
      ${icon(emoji)}<span>${translate(name)}</span><b></b>
    </div>`;
}

function powerPart(root: HTMLElement, power: TimedPower): HudPart {
  const chip = find(root, `[data-power="${power}"]`);
  const text = find(chip, "b");
  const seconds = new Shown();
  return ({ powers }) => {
    const left = Math.ceil(powers[power]);
    if (!seconds.changesTo(left)) return;
    chip.classList.toggle("on", left > 0);
    text.textContent = `${left}s`;
  };
}
