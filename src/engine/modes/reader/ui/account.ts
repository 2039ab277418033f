// Signing in and out, deleting the account, and the person's place in the weekly ranking.
import { html, type Markup, raw } from "../../../core/markup";
import { translate } from "../../../texts/translate";
import type { WeeklyRankRow } from "../cloud/ranking";
import { cutName } from "../rules/state";
import type { Actions, Desk } from "./desk";
import { lineIcon } from "./icons";
import { plural } from "./pieces";
import { pixelIcon } from "./pixel-icons";
import "./account.css";

const SHOWN_ROWS = 20;
/** Errors of sign-in services that mean the person has closed the sign-in herself. Then no message is shown. */
const CANCELLED = /cancel|closed-by-user|popup-closed/i;

export class Account {
  private signingIn = false;
  /** Null when it isn't loaded, or can't be. */
  private rank: readonly WeeklyRankRow[] | "loading" | null = null;

  constructor(private readonly desk: Desk) {}

  readonly actions: Actions = {
    login: () => this.signIn(),
    loginsheet: () => this.desk.trail.openSheet({ kind: "login" }),
    logout: (_, button) => this.signOut(button as HTMLButtonElement),
    delacc: () => this.desk.trail.openSheet({ kind: "deleteAccount" }),
    delok: (_, button) => this.deleteAccount(button as HTMLButtonElement),
  };

  get defaultName(): string {
    const { uid, user } = this.desk.cloud;
    return cutName(user?.name.split(" ")[0] ?? "") || `Leitor ${uid.slice(-4).toUpperCase() || "XXXX"}`;
  }

  /** Sends the person's figures to the ranking. Called after each change of her figures, name or avatar. */
  readonly pushScore = (): void => {
    const { cloud, member, store } = this.desk;
    if (!member) return;
    const { id, ch } = store.week;
    cloud.push(id, {
      name: store.state.name || this.defaultName,
      avatar: store.avatar,
      ch,
      streak: store.streak,
      total: store.totalRead,
    });
    this.rank = null;
  };

  forgetRank(): void {
    this.rank = null;
  }

  loginBox(): Markup {
    const benefits = [
      [lineIcon("saved"), translate("Salvar versículos em tópicos e escrever notas")],
      [lineIcon("check"), translate("Marcar capítulos como lidos e contar dias seguidos")],
      [lineIcon("cup"), translate("Aparecer no ranking da semana")],
      [lineIcon("cloud"), translate("Seu progresso salvo na nuvem")],
    ];
    const google = translate("Entrar com Google");
    return html`<div class="bf-notice bf-login"><span class="big">✨</span>
      <h2>${translate("Entre com Google para salvar versículos, marcar leituras e entrar no ranking.")}</h2>
      <ul>${benefits.map(([sign, text]) => html`<li><span>${sign}</span>${text}</li>`)}</ul>
      ${
        this.desk.cloud.canSignIn
          ? html`<button class="bf-plain bf-google" data-login ${raw(this.signingIn ? "disabled" : "")}
            ><i>G</i><span>${this.signingIn ? translate("Entrando…") : google}</span></button>`
          : html`<p class="bf-soft">${google} · ${translate("Em breve")}</p>`
      }</div>`;
  }

  loginSheet(): Markup {
    return html`${this.loginBox()}<button class="bf-plain" data-close>${translate("Agora não")}</button>`;
  }

  deleteSheet(): Markup {
    return html`<h2>${translate("Excluir minha conta")}</h2>
      <p>${translate("Excluir sua conta? Leituras, tópicos, notas e ranking serão apagados para sempre.")}</p>
      <div class="bf-pair">
        <button class="bf-plain" data-close>${translate("Cancelar")}</button>
        <button class="bf-danger" data-delok>${translate("Excluir")}</button>
      </div>`;
  }

  /** The box with the weekly ranking, which is loaded first if necessary. */
  rankBox(): Markup {
    const { store } = this.desk;
    if (this.rank === null) this.loadRank();
    return html`<div class="bf-box">
      <div class="bf-row"><b>🏆 ${translate("Ranking da semana")}</b>
        <span class="bf-soft">${store.week.ch} ${plural(store.week.ch, "capítulo", "capítulos")}</span></div>
      <div class="bf-rank">${this.rankList()}</div>
    </div>`;
  }

  private rankList(rank = this.rank): Markup {
    if (rank === "loading") return html`<div class="bf-spin"></div>`;
    if (rank === null) return html`<p class="bf-soft">${translate("Sem conexão com o ranking agora.")}</p>`;
    if (rank.length === 0) return html`<p class="bf-soft">—</p>`;
    const { uid } = this.desk.cloud;
    const rows = rank.slice(0, SHOWN_ROWS).map(
      (
        row,
        i,
      ) => html`<li class="${row.uid === uid ? "me" : ""}"><em>${i + 1}</em><span class="av">${row.avatar}</span>
        <span>${row.name || "Leitor"}</span><b>${row.ch}</b><em>${pixelIcon("🔥")} ${row.streak}</em></li>`,
    );
    return html`<ol>${rows}</ol>`;
  }

  private async loadRank(): Promise<void> {
    const { cloud, frame, store } = this.desk;
    this.rank = "loading";
    const rows = await cloud.top(store.week.id);
    // If the person's own figures have changed meanwhile, the ranking is loaded again when the page is drawn next.
    if (this.rank === "loading") this.rank = rows;
    const list = frame.main.querySelector(".bf-rank");
    if (list) list.innerHTML = this.rankList(rows).text;
  }

  private async signIn(): Promise<void> {
    if (this.signingIn) return;
    const { cloud, frame, trail } = this.desk;
    this.showSigningIn(true);
    try {
      const user = await cloud.signIn();
      this.showSigningIn(false);
      if (trail.place.sheet?.kind === "login") trail.closeSheet();
      frame.toast(translate("Bem-vindo(a), {n}!", { n: user.name.split(" ")[0] ?? "" }), true);
    } catch (error) {
      this.showSigningIn(false);
      console.warn("[bible] login", error);
      const { code, message } = error as { code?: string; message?: string };
      if (!CANCELLED.test(code || message || "")) {
        frame.toast(translate("Não foi possível entrar. Verifique a internet."));
      }
    }
  }

  private showSigningIn(on: boolean): void {
    this.signingIn = on;
    for (const button of this.desk.frame.el.querySelectorAll<HTMLButtonElement>("[data-login]")) {
      button.disabled = on;
      button.querySelector("span")!.textContent = translate(on ? "Entrando…" : "Entrar com Google");
    }
  }

  private async signOut(button: HTMLButtonElement): Promise<void> {
    button.disabled = true;
    try {
      await this.desk.cloud.signOut();
    } catch (error) {
      console.warn("[bible] sair", error);
      if (this.desk.cloud.user) {
        this.desk.frame.toast(
          translate("Suas notas ainda não chegaram à nuvem. Verifique a internet para sair."),
        );
      }
    }
    button.disabled = false;
  }

  private async deleteAccount(button: HTMLButtonElement): Promise<void> {
    const { cloud, frame, trail } = this.desk;
    button.disabled = true;
    try {
      await cloud.deleteAccount();
      trail.closeSheet();
      frame.toast(translate("Conta excluída."));
    } catch (error) {
      console.warn("[bible] excluir", error);
      button.disabled = false;
      frame.toast(translate("A conta não foi excluída. Verifique a internet."));
    }
  }
}
