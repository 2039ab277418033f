// The book as the game's folder brings it: pages with panels and balloons, chapters, games, the alternative ending
// and the album. Each entry is read by itself, so that a wrong one leaves the rest readable.
import {
  amount,
  type Check,
  fields,
  like,
  listOf,
  type Report,
  readWith,
  tableOf,
} from "../../../core/checks";
import { isRecord } from "../../../core/plain-record";

/** Left edge, top, width and height, as shares of the page or panel around the box. */
export type Box = readonly [x: number, y: number, width: number, height: number];

export interface PageBalloon {
  readonly panel: number;
  readonly box: Box;
  /** The Portuguese text, which is also the key of its translations. */
  readonly text: string;
  /** The height of the letters, as a share of the page's height. */
  readonly size: number;
}

export interface ComicPage {
  readonly img: string;
  /** The page's height divided by its width. */
  readonly aspect: number;
  readonly panels: readonly Box[];
  readonly balloons: readonly PageBalloon[];
}

export interface ComicChapter {
  readonly id: string;
  readonly name: string;
  readonly pages: readonly number[];
  /** The game after the chapter, or an empty text. */
  readonly game: string;
  /** True when the reader chooses an ending after this chapter. */
  readonly choice: boolean;
}

export interface MiniGameDef {
  readonly id: string;
  readonly name: string;
  readonly intro: string;
  readonly help: string;
  readonly helpTouch: string;
  readonly helpPad: string;
  /** The length of the game in seconds. */
  readonly time: number;
  /** The points that each star needs, in rising order. */
  readonly stars: readonly number[];
}

/** An actor in a scene. Places and sizes are in percent of the scene. */
export interface SceneActor {
  readonly sprite: string;
  readonly x: number;
  readonly y: number;
  readonly h: number;
  readonly flip: boolean;
}

export interface SceneBalloon {
  readonly text: string;
  readonly x: number;
  readonly y: number;
  readonly w: number;
  readonly tail: string;
}

export interface AltEndingScene {
  readonly bg: string;
  readonly actors: readonly SceneActor[];
  readonly balloons: readonly SceneBalloon[];
}

export interface AlbumEntry {
  /** The chapter that unlocks the sticker. An empty text means that it is always open. */
  readonly chapter: string;
  readonly sprite: string;
  readonly name: string;
  readonly desc: string;
}

export interface ComicMeta {
  readonly title: string;
  readonly author: string;
  readonly chapters: readonly ComicChapter[];
  readonly games: Readonly<Record<string, MiniGameDef>>;
  /** Corrected texts of balloons, by the text that the page has. */
  readonly fixes: Readonly<Record<string, string>>;
  readonly altEnding: readonly AltEndingScene[];
  readonly album: readonly AlbumEntry[];
}

export interface ComicContent {
  readonly pages: readonly ComicPage[];
  readonly meta: ComicMeta;
  /** The key under which the reader's progress is stored. */
  readonly saveKey: string;
}

/** The id of the last chapter. It is only read by those who choose the book's own ending. */
export const LAST_CHAPTER = "fim";

const FULL: Box = [0, 0, 1, 1];

const boxCheck: Check<Box> = (value = FULL) =>
  Array.isArray(value) && value.length === 4 && value.every(Number.isFinite)
    ? (value as unknown as Box)
    : undefined;

const PAGE: ComicPage = { img: "", aspect: 1.5, panels: [], balloons: [] };
const BALLOON: PageBalloon = { panel: 0, box: FULL, text: "", size: 0.02 };
const CHAPTER: ComicChapter = { id: "", name: "", pages: [], game: "", choice: false };
const GAME: MiniGameDef = {
  id: "",
  name: "",
  intro: "",
  help: "",
  helpTouch: "",
  helpPad: "",
  time: 30,
  stars: [],
};
const ACTOR: SceneActor = { sprite: "", x: 50, y: 90, h: 40, flip: false };
const SCENE_BALLOON: SceneBalloon = { text: "", x: 5, y: 5, w: 30, tail: "" };
const STICKER: AlbumEntry = { chapter: "", sprite: "", name: "", desc: "" };

const pageFields = fields(PAGE, {
  aspect: amount(PAGE.aspect, 0.2, 5),
  panels: listOf(boxCheck),
  balloons: listOf(fields(BALLOON, { panel: amount(0), box: boxCheck })),
});

/** An unreadable page becomes an empty one. It can't be left out, since chapters name pages by their index. */
const pageCheck: Check<ComicPage> = (value, report, place) =>
  pageFields(isRecord(value) ? value : {}, report, place);

const metaCheck = fields<ComicMeta>(
  { title: "Livro", author: "", chapters: [], games: {}, fixes: {}, altEnding: [], album: [] },
  {
    chapters: listOf(fields(CHAPTER, { pages: listOf(amount(0)) })),
    games: tableOf(fields(GAME, { time: amount(GAME.time, 1), stars: listOf(amount(0)) })),
    fixes: tableOf(like("")),
    altEnding: listOf(
      fields<AltEndingScene>(
        { bg: "", actors: [], balloons: [] },
        { actors: listOf(fields(ACTOR)), balloons: listOf(fields(SCENE_BALLOON)) },
      ),
    ),
    album: listOf(fields(STICKER)),
  },
);

/** Tells which pictures and games exist in this build. */
export interface KnownNames {
  page(name: string): boolean;
  sprite(name: string): boolean;
  background(name: string): boolean;
  game(id: string): boolean;
}

/** Reads the book. `report` gets the place in the file of everything that was left out, replaced or isn't there. */
export function readContent(data: unknown, known: KnownNames, report: Report): ComicContent {
  const { book, meta } = isRecord(data) ? data : {};
  const inside =
    (name: string): Report =>
    (place) =>
      report(place ? `${name}.${place}` : name);
  const { pages } = readWith(
    fields({ pages: [] as ComicPage[] }, { pages: listOf(pageCheck) }),
    book,
    inside("book"),
  );
  const shown = pages.map((page, i) => withKnownParts(page, `book.pages[${i}]`, known, report));
  if (meta === undefined) return { pages: shown, meta: defaultMeta(pages.length), saveKey: saveKey("livro") };
  const read = readWith(metaCheck, meta, inside("meta"));
  return {
    pages: shown,
    meta: withKnownNames(read, pages.length, known, report),
    saveKey: saveKey(read.title),
  };
}

const saveKey = (title: string) => `quillon.comic.${title}`;

function defaultMeta(pageCount: number): ComicMeta {
  const pages = Array.from({ length: pageCount }, (_, page) => page);
  return {
    title: "Livro",
    author: "",
    chapters: [{ ...CHAPTER, id: "c1", name: "Livro", pages }],
    games: {},
    fixes: {},
    altEnding: [],
    album: [],
  };
}

function withKnownParts(page: ComicPage, place: string, known: KnownNames, report: Report): ComicPage {
  if (!known.page(page.img)) report(`${place}.img "${page.img}"`);
  const balloons = page.balloons.filter((balloon, i) => {
    const drawn = balloon.panel in page.panels;
    if (!drawn) report(`${place}.balloons[${i}].panel ${balloon.panel}`);
    return drawn;
  });
  return { ...page, balloons };
}

function withKnownNames(meta: ComicMeta, pageCount: number, known: KnownNames, report: Report): ComicMeta {
  const games = Object.fromEntries(
    Object.entries(meta.games).flatMap(([id, game]) => {
      if (known.game(id)) return [[id, { ...game, id }]];
      report(`meta.games.${id}`);
      return [];
    }),
  );
  const chapters = meta.chapters.flatMap((chapter, i) => {
    const place = `meta.chapters[${i}]`;
    const pages = chapter.pages.filter((page) => Number.isInteger(page) && page < pageCount);
    if (pages.length === 0 || pages.length < chapter.pages.length) report(`${place}.pages`);
    if (chapter.game && !Object.hasOwn(games, chapter.game)) report(`${place}.game "${chapter.game}"`);
    return pages.length > 0 ? { ...chapter, pages } : [];
  });
  const sprites = [
    ...meta.album.map(({ sprite }, i) => ({ sprite, place: `meta.album[${i}]` })),
    ...meta.altEnding.flatMap(({ actors }, i) =>
      actors.map(({ sprite }, j) => ({ sprite, place: `meta.altEnding[${i}].actors[${j}]` })),
    ),
  ];
  for (const { sprite, place } of sprites) if (!known.sprite(sprite)) report(`${place}.sprite "${sprite}"`);
  meta.altEnding.forEach(({ bg }, i) => {
    if (!known.background(bg)) report(`meta.altEnding[${i}].bg "${bg}"`);
  });
  return { ...meta, games, chapters };
}
