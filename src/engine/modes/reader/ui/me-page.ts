// The person's own page: her avatar, name, figures and medals, the ranking, and the reader's settings.
import { html, type Markup } from "../../../core/markup";
import { GAME_CONFIG } from "../../../platform/config";
import { getLanguage, setLanguage, TEXT_TABLE, translate } from "../../../texts/translate";
import { medals } from "../rules/medals";
import { AVATAR_EMOJI, cutName, LARGEST_FONT, LONGEST_NAME, SMALLEST_FONT } from "../rules/state";
import { TEXT_LANGUAGES } from "../scripture";
import type { Account } from "./account";
import type { Actions, Desk } from "./desk";
import { plural } from "./pieces";
import { pixelIcon } from "./pixel-icons";
import "./me-page.css";

export class MePage {
  constructor(
    private readonly desk: Desk,
    private readonly account: Account,
  ) {}

  readonly actions: Actions = {
    font: (step) => {
      const { frame, store } = this.desk;
      const font = Math.min(LARGEST_FONT, Math.max(SMALLEST_FONT, store.state.font + Number(step)));
      store.change((state) => {
        state.font = font;
      });
      frame.applyTheme(store.state);
      const figure = frame.main.querySelector(".bf-font");
      if (figure) figure.textContent = String(font);
    },
    avatar: (_, button) => {
      const { store } = this.desk;
      const at = (AVATAR_EMOJI as readonly string[]).indexOf(store.avatar);
      store.present({ avatar: AVATAR_EMOJI[(at + 1) % AVATAR_EMOJI.length]! });
      button.textContent = store.avatar;
      this.account.pushScore();
    },
    pause: () => this.desk.host.pause(),
    theme: (theme) => {
      const { frame, render, store } = this.desk;
      store.change((state) => {
        state.theme = theme === "light" ? "light" : "dark";
      });
      frame.applyTheme(store.state);
      render();
    },
  };

  /** Called when the person types into any field. */
  typed(field: HTMLElement): void {
    if (!(field instanceof HTMLInputElement) || field.dataset.name === undefined) return;
    this.desk.store.present({ name: cutName(field.value) });
    this.account.pushScore();
  }

  /** Called when the person chooses something in any list. */
  chosen(selector: HTMLElement): void {
    if (selector instanceof HTMLSelectElement && selector.dataset.lang !== undefined) {
      setLanguage(selector.value);
    }
  }

  draw(top: number): void {
    const { frame, member } = this.desk;
    frame.draw("me", html`${member ? this.profile() : this.visitor()}${this.settings()}${this.foot()}`, top);
  }

  /** The list of languages. It also stands on the page for a text that couldn't be loaded, since another language may
   * work. */
  languageRow(): Markup {
    const language = getLanguage();
    const option = (code: string, shown: boolean) =>
      html`<option value="${code}" ${code === language && html`selected`} ${!shown && html`hidden`}
        >${TEXT_TABLE.languages[code]}</option>`;
    const offered = Object.keys(TEXT_TABLE.languages).filter((code) => TEXT_LANGUAGES.includes(code));
    return html`<label class="bf-step">${translate("Idioma")}<select data-lang>
      ${!offered.includes(language) && option(language, false)}
      ${offered.map((code) => option(code, true))}
    </select></label>`;
  }

  private visitor(): Markup {
    return html`<div class="bf-me"><span class="av">👤</span><h1>${translate("Visitante")}</h1></div>
      <div class="bf-box">${this.account.loginBox()}</div>`;
  }

  private profile(): Markup {
    const { library, store, text } = this.desk;
    const { state } = store;
    const medal = ([sign, isWon]: readonly [string, boolean]) =>
      html`<span class="${isWon ? "" : "no"}">${sign}</span>`;
    const share = library.totalChapters && (100 * store.totalRead) / library.totalChapters;
    const figures: [Markup | string | number, string][] = [
      [html`${store.streak} ${pixelIcon("🔥")}`, plural(store.streak, "dia seguido", "dias seguidos")],
      [store.totalRead, plural(store.totalRead, "capítulo", "capítulos")],
      [`${share.toFixed(0)}%`, translate("da Bíblia")],
      [state.xp, "XP"],
    ];
    return html`<div class="bf-me">
        <button class="av" data-avatar aria-label="${translate("Trocar avatar")}">${store.avatar}</button>
        <input data-name maxlength="${LONGEST_NAME}" placeholder="${this.account.defaultName}"
          aria-label="${translate("Nome")}" value="${state.name}">
      </div>
      <div class="bf-box bf-figs">${figures.map(([figure, label]) => html`<span><b>${figure}</b>${label}</span>`)}</div>
      <div class="bf-box bf-medals">${medals(state, library, text).map(medal)}</div>
      ${this.account.rankBox()}`;
  }

  private settings(): Markup {
    const { theme, font } = this.desk.store.state;
    const choice = (value: string, label: string) =>
      html`<button data-theme="${value}" class="${theme === value ? "on" : ""}">${label}</button>`;
    return html`<div class="bf-box">
      ${this.languageRow()}
      <div class="bf-step">${translate("Tema")}<div class="bf-choice"
        >${choice("dark", translate("Escuro"))}${choice("light", translate("Claro"))}</div></div>
      <div class="bf-step">${translate("Tamanho da letra")}<div>
        <button data-font="-1" aria-label="${translate("Letra menor")}">A−</button><span class="bf-font">${font}</span>
        <button data-font="1" aria-label="${translate("Letra maior")}">A+</button></div></div>
    </div>`;
  }

  private foot(): Markup {
    const { cloud, inGame, lang, member } = this.desk;
    const { name, privacyUrl, termsUrl, version } = GAME_CONFIG;
    const link = (url: string | undefined, label: string) =>
      url && html`<a href="${url}" target="_blank" rel="noopener">${label}</a>`;
    return html`<footer class="bf-foot">
      ${inGame && html`<p><button data-pause>${translate("Menu do jogo")}</button></p>`}
      ${member && cloud.user && html`<p>☁️ ${cloud.user.email}</p>`}
      <p>${link(privacyUrl, translate("Privacidade"))}${link(termsUrl, translate("Termos"))}
        ${
          member &&
          html`<button data-logout>${translate("Sair")}</button>
          <button data-delacc>${translate("Excluir minha conta")}</button>`
        }</p>
      <p>${name} v${version}${lang !== "pt" && ` · ${translate("Tradução automática do português (pode ter erros).")}`}</p>
    </footer>`;
  }
}
