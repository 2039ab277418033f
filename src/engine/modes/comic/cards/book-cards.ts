// The cards of the book: its menu, its lists, the choice between two endings, and the cards at the end.
import { html, type Markup, raw } from "../../../core/markup";
import { colon, translate } from "../../../texts/translate";
import { menuName } from "../../../ui/menu-name";
import { starText } from "../../../ui/pieces";
import { BOOK, SAVE } from "../content";
import { MINIGAMES } from "../mini-games";
import { type AlbumEntry, type AltEndingScene, type ComicChapter, LAST_CHAPTER } from "../rules/book";
import type { Ending } from "../rules/save";
import { firstPage, lastPage } from "../rules/story";
import { COMIC_BACKGROUNDS, COMIC_SPRITES, OWN_PICTURES, PAGE_IMAGES, pictureUrl } from "../view/pictures";
import { gameScene } from "./game-scene";
import "./book-cards.css";
import "./lists.css";

const STAR_PLACES = 3;

export function starsHtml(count: number): Markup {
  const faint = STAR_PLACES - count;
  return html`<span class="wg-st">${starText(count, count)}${faint > 0 && html`<i>${starText(faint, faint)}</i>`}</span>`;
}

/** A small picture that stands before a word. */
export function sign(name: string): Markup {
  return html`<img class="wg-sign" src="${OWN_PICTURES.url(`sign_${name}`)}" alt="" draggable="false">`;
}

/** A button that runs the action `act` with `argument`. */
export function button(act: string, label: string, classes = "", argument = ""): Markup {
  return html`<button type="button" data-act="${act}" data-arg="${argument}" class="${classes}">${label}</button>`;
}

function coverPicture(): string {
  return pictureUrl(COMIC_BACKGROUNDS, "capa") || pictureUrl(PAGE_IMAGES, "p00");
}

/** A picture that fills the window behind a card. Without an address it is nothing. */
export function behind(url: string, classes = ""): Markup {
  return url ? html`<img class="wg-cover ${classes}" src="${url}" alt="" draggable="false">` : raw("");
}

export function gameBackground(id: string): string {
  return pictureUrl(COMIC_BACKGROUNDS, MINIGAMES[id]?.background ?? "");
}

/** The picture behind the menu. A wide window has a picture of its own, in which there is room for the menu beside the
 * figures. */
const coverBehindCard = (): Markup => html`
  <picture>
    <source media="(min-aspect-ratio: 1)" srcset="${pictureUrl(COMIC_BACKGROUNDS, "capa_larga") || coverPicture()}">
    ${behind(coverPicture())}
  </picture>`;

export const cover = (): Markup => html`${behind(coverPicture())}<div class="wg-shade"></div>`;

/** The book's title in letters that crawl along like a worm. */
function lettering(title: string): Markup {
  const letter = (sign: string, i: number) => html`<i style="--i:${i}">${sign}</i>`;
  const words = title.split(" ").map((word, i) => html`${i > 0 && " "}<span>${[...word].map(letter)}</span>`);
  return html`<h1 class="wg-title" style="--letters:${title.length}">${words}</h1>`;
}

export function homeCard(): Markup {
  const { title, author } = BOOK.meta;
  const { seen, mode, textScale } = SAVE.get();
  const started = seen > 0;
  return html`
    ${coverBehindCard()}<div class="wg-vignette"></div>
    <div class="wg-card wg-low">
      ${lettering(translate(title))}
      <p>${translate("Uma história de {a}", { a: author })}</p>
      ${button("read", translate(started ? "Continuar lendo" : "Abrir o livro"), "main")}
      ${started && button("restart", translate("Ler do começo"))}
      <div class="row">${button("chapters", translate("Capítulos"))}${button("games", translate("Minijogos"))}</div>
      ${button("album", translate("Álbum de personagens"))}
      <div class="row">
        ${button("mode", translate(mode === "panel" ? "Leitura: quadro a quadro" : "Leitura: página inteira"))}
        ${button("size", `${translate("Letra")} ${Math.round(textScale * 100)}%`)}
      </div>
      ${button("menu", translate(menuName()), "faint")}
    </div>`;
}

const chapterSeen = (chapter: ComicChapter) => SAVE.get().seen >= firstPage(chapter);
const chapterDone = (chapter: ComicChapter) => SAVE.get().seen >= lastPage(chapter);

function list(title: string, count: string, cards: readonly Markup[], classes = "", foot = raw("")): Markup {
  // Stickers are no buttons, so keys scroll them only if their list can have the focus.
  const focus = classes === "wg-album" && html`tabindex="0"`;
  return html`
    <header class="wg-head"><h1>${title}${count && html` <small>${count}</small>`}</h1>${button("home", translate("Voltar"))}</header>
    <div class="wg-grid ${classes}" ${focus}>${cards}${foot}</div>`;
}

/** A tile of a list. A locked one is grey and can't be pressed. */
function tile(open: boolean, act: string, argument: string, content: Markup): Markup {
  return open
    ? html`<button type="button" class="wg-tile" data-act="${act}" data-arg="${argument}">${content}</button>`
    : html`<div class="wg-tile locked">${content}</div>`;
}

const thumb = (url: string) => (url ? html`<img src="${url}" alt="" draggable="false">` : html`<i></i>`);

/** Whether an ending was chosen before. The list of chapters then offers both endings. */
const choseEnding = () => SAVE.get().endings.length > 0;

/** The small picture of a scene: its first actor before its background. */
function sceneThumb({ actors, bg }: AltEndingScene): Markup {
  const front = pictureUrl(COMIC_SPRITES, actors[0]?.sprite ?? "");
  const back = pictureUrl(COMIC_BACKGROUNDS, bg);
  return html`<i class="wg-stand" style="background-image: url(${front}), url(${back})"></i>`;
}

export function chapterList(): Markup {
  const { altEnding, chapters, games } = BOOK.meta;
  const cards = chapters.map((chapter, i) => {
    const game = games[chapter.game];
    const extra = game
      ? html`<span>${sign("game")} ${translate(game.name)} ${starsHtml(SAVE.get().stars[chapter.game] ?? 0)}</span>`
      : chapter.choice && html`<span>${sign("choice")} ${translate("Escolha o final")}</span>`;
    return tile(
      i === 0 || chapterSeen(chapter) || (chapter.id === LAST_CHAPTER && choseEnding()),
      "chapter",
      String(i),
      html`${thumb(pictureUrl(PAGE_IMAGES, BOOK.pages[firstPage(chapter)].img))}
        <b>${i + 1}. ${translate(chapter.name)}</b>${extra}`,
    );
  });
  const last = altEnding.at(-1);
  if (choseEnding() && last) {
    const label = html`<b>${translate("Final alternativo")}</b>`;
    cards.push(tile(true, "ending", "alt", html`${sceneThumb(last)}${label}`));
  }
  const erase = SAVE.get().seen > 0 ? button("reset", translate("Apagar progresso"), "faint") : raw("");
  return list(translate("Capítulos"), "", cards, "wg-chapters", erase);
}

export const eraseCard = (): Markup => html`
  <div class="wg-card wg-middle">
    <h1>${translate("Apagar o progresso do livro?")}</h1>
    ${button("chapters", translate("Voltar"), "main")}
    ${button("erase", translate("Apagar progresso"))}
  </div>`;

export function gameList(): Markup {
  const { chapters, games } = BOOK.meta;
  const cards = chapters.flatMap((chapter) => {
    const game = games[chapter.game];
    if (!game) return [];
    const open = chapterDone(chapter);
    const { stars, best } = SAVE.get();
    const record = best[game.id];
    const line = open
      ? html`${starsHtml(stars[game.id] ?? 0)}${record !== undefined && ` · ${translate("Recorde")}${colon()}${record}`}`
      : translate('Leia até o capítulo "{c}"', { c: translate(chapter.name) });
    return tile(
      open,
      "playmini",
      chapter.game,
      html`${gameScene(chapter.game)}<b>${translate(game.name)}</b><span>${line}</span>`,
    );
  });
  return list(translate("Minijogos"), "", cards, "wg-games");
}

function stickerOpen({ chapter }: AlbumEntry): boolean {
  const unlocking = BOOK.meta.chapters.find(({ id }) => id === chapter);
  return !chapter || !unlocking || chapterSeen(unlocking);
}

export function album(): Markup {
  const { album: entries } = BOOK.meta;
  const stickers = entries.map((entry) => {
    const picture = thumb(pictureUrl(COMIC_SPRITES, entry.sprite));
    if (!stickerOpen(entry)) return html`<div class="wg-tile sticker locked">${picture}<b>???</b></div>`;
    const about = translate(entry.desc);
    return html`<div class="wg-tile sticker" title="${about}">${picture}<b>${translate(entry.name)}</b><span>${about}</span></div>`;
  });
  const count = `${entries.filter(stickerOpen).length}/${entries.length}`;
  return list(translate("Álbum de personagens"), count, stickers, "wg-album");
}

export function choiceCard(): Markup {
  const { pages } = BOOK;
  const page = pages.at(-2) ?? pages.at(-1);
  const choice = (ending: Ending, label: string, about: string) => html`
    <button type="button" class="wg-choice" data-act="ending" data-arg="${ending}"><b>${label}</b><small>${about}</small></button>`;
  return html`
    ${behind(page ? pictureUrl(PAGE_IMAGES, page.img) : "", "soft")}
    <div class="wg-card wg-middle">
      <h1>${translate("O João esqueceu de tudo...")}</h1>
      <p>${translate('"Mas o que é isso?" — o Bruno está bem na frente dele. E agora?')}</p>
      ${choice("book", translate("Seguir o livro"), translate("O final original da história"))}
      ${choice("alt", translate("Lembrar da lição"), translate("Um final diferente, só no jogo"))}
    </div>`;
}

const FAREWELL: Readonly<Record<Ending, string>> = {
  book: "Parece que o Bruno se deu mal, e o João esqueceu de tudo... Até a próxima!",
  alt: "E o Pinto João virou o cantor da turma: desafinado, mas de barriga cheia de salada. Até a próxima!",
};

export function endCard(kind: Ending): Markup {
  const { endings } = SAVE.get();
  const other = kind === "book" ? "alt" : "book";
  const label = translate(other === "alt" ? "Ver o final alternativo" : "Ver o final do livro");
  return html`
    ${coverBehindCard()}
    <div class="wg-card wg-low">
      <h1>${translate("FIM")}</h1>
      <p>${translate(FAREWELL[kind])}</p>
      <p class="wg-note">${translate("Finais vistos: {n} de 2", { n: endings.length })}</p>
      ${!endings.includes(other) && button("ending", label, "main", other)}
      <div class="row">${button("games", translate("Minijogos"))}${button("home", translate("Menu do livro"))}</div>
    </div>`;
}
