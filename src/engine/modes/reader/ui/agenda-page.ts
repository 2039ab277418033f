// The agenda page: today's goal, the days in a row, the week, the month and the reading plan.
import { html, type Markup } from "../../../core/markup";
import { getLocale, translate } from "../../../texts/translate";
import type { Chapter } from "../rules/chapters";
import { localDay, localDayDate, weekdayOf } from "../rules/days";
import { clampPlanDay, planChapters, planDay, READING_PLANS } from "../rules/plans";
import { isRead } from "../rules/reading";
import { LARGEST_GOAL } from "../rules/state";
import { refKey } from "../rules/verses";
import { monthName, weekdayLetter } from "./dates";
import type { Actions, Desk } from "./desk";
import { lineIcon } from "./icons";
import { bar, plural } from "./pieces";
import { pixelIcon } from "./pixel-icons";
import "./agenda-page.css";

export class AgendaPage {
  constructor(private readonly desk: Desk) {}

  readonly actions: Actions = {
    goal: (step) => {
      const { render, store } = this.desk;
      const goal = Math.min(LARGEST_GOAL, Math.max(1, store.goal + Number(step)));
      store.change((state) => {
        state.goal = goal;
      });
      render();
    },
    plans: () => this.desk.trail.openSheet({ kind: "plans" }),
    plan: (id) => {
      const { render, store, trail } = this.desk;
      store.change((state) => {
        state.plan = id ? { id, start: localDay(new Date()) } : null;
      });
      trail.closeSheet();
      render();
    },
  };

  draw(top: number): void {
    const { frame, member } = this.desk;
    const today = localDay(new Date());
    frame.draw(
      "agenda",
      html`<h1>${translate("Agenda")}</h1>
      ${
        !member &&
        html`<button class="bf-box bf-row" data-loginsheet
          >🔒 ${translate("Entre com Google para marcar leituras e contar seus dias seguidos.")}</button>`
      }
      ${this.summary()}
      ${this.week(today)}
      ${this.plan(today)}
      ${this.month(today)}`,
      top,
    );
  }

  plansSheet(): Markup {
    const current = this.desk.store.state.plan?.id;
    return html`<h2>${translate("Plano de leitura")}</h2>
      ${READING_PLANS.map(({ id, name }) => planRow(id, translate(name), id === current ? "✓" : "›"))}
      ${planRow("", translate("Sem plano"), "")}`;
  }

  private summary(): Markup {
    const { store } = this.desk;
    const share = 100 * Math.min(1, store.today / store.goal);
    return html`<div class="bf-box">
      <div class="bf-sum">
        <div class="bf-ring" style="--p:${share.toFixed(1)}%">${store.today}/${store.goal}</div>
        <div class="bf-streak"><b>${pixelIcon("🔥")} ${store.streak}</b>${plural(store.streak, "dia seguido", "dias seguidos")}</div>
      </div>
      <div class="bf-step">${translate("Meta de hoje")}<div>
        <button data-goal="-1" aria-label="${translate("Meta menor")}">−</button>${store.goal}
        <button data-goal="1" aria-label="${translate("Meta maior")}">＋</button>
      </div></div>
    </div>`;
  }

  private count(day: number): number {
    return this.desk.store.state.days[day] ?? 0;
  }

  private week(today: number): Markup {
    const { goal } = this.desk.store;
    const days = weekDays(today).map((day) => {
      const count = this.count(day);
      const level = count >= goal ? "full" : count > 0 && "some";
      const content = count >= goal ? lineIcon("check") : localDayDate(day).getDate();
      return html`<div class="${[level, day === today && "now"].filter(Boolean).join(" ")}"
        >${weekdayLetter(day, getLocale())}<i>${content}</i></div>`;
    });
    return html`<div class="bf-week">${days}</div>`;
  }

  private month(today: number): Markup {
    const { goal } = this.desk.store;
    const now = localDayDate(today);
    const first = today - now.getDate() + 1;
    const length = new Date(now.getFullYear(), now.getMonth() + 1, 0).getDate();
    const days = Array.from({ length }, (_, i) => {
      const count = this.count(first + i);
      const level = count === 0 ? 0 : 1 + Math.min(2, Math.floor(count / goal));
      return html`<b class="l${level}${first + i === today && " now"}">${i + 1}</b>`;
    });
    return html`<div class="bf-box"><b>${monthName(today, getLocale())}</b>
      <div class="bf-month">
        ${weekDays(today).map((day) => html`<span>${weekdayLetter(day, getLocale())}</span>`)}
        ${Array.from({ length: weekdayOf(first) }, () => html`<span></span>`)}
        ${days}
      </div>
    </div>`;
  }

  private plan(today: number): Markup {
    const { store, text } = this.desk;
    const chosen = store.state.plan;
    const plan = READING_PLANS.find(({ id }) => id === chosen?.id);
    if (!chosen || !plan) {
      return html`<div class="bf-box"><b>${translate("Plano de leitura")}</b>
        ${READING_PLANS.map(({ id, name }) => planRow(id, translate(name), "›"))}</div>`;
    }
    const day = clampPlanDay(plan, today - chosen.start);
    const chapters = planChapters(plan, text);
    const read = chapters.filter((chapter) => isRead(store.state, chapter)).length;
    return html`<div class="bf-box">
      <div class="bf-row"><b>${translate(plan.name)}</b>
        <button class="bf-link" data-plans>${translate("Escolher plano")}</button></div>
      <p class="bf-soft">${translate("Dia {n}", { n: day + 1 })} / ${plan.days} · ${read}/${chapters.length}
        ${translate("capítulos")}</p>
      ${bar(chapters.length && read / chapters.length)}
      ${planDay(plan, day, text).map((chapter) => this.task(chapter))}
    </div>`;
  }

  private task(chapter: Chapter): Markup {
    const { lang, library, store } = this.desk;
    const [b, c] = chapter;
    const isDone = isRead(store.state, chapter);
    return html`<button class="bf-task ${isDone && "ok"}" data-open="${refKey({ b, c, v: 1 })}"
      ><i>${isDone && lineIcon("check")}</i>${library.bookName(b, lang)} ${c}</button>`;
  }
}

function planRow(id: string, name: string, sign: string): Markup {
  return html`<button class="bf-task" data-plan="${id}"><span>${name}</span><b>${sign}</b></button>`;
}

/** The seven days of this week, from Monday on. */
function weekDays(today: number): number[] {
  const monday = today - weekdayOf(today);
  return Array.from({ length: 7 }, (_, i) => monday + i);
}
