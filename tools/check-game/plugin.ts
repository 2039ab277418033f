// `npm start` and `npm run build` tell what is wrong in the game's folder. While the game is served, the folder is checked
// again when a file changes.
import { basename, join, relative, sep } from "node:path";
import { type Plugin, type ResolvedConfig, runnerImport, type ViteDevServer } from "vite";
import type * as Check from "./check-game.ts";
import type { Mistake } from "./game-files.ts";
import { gameConfig, levelFiles } from "./game-folder.ts";
import { lineAndColumn, readJson } from "./json-file.ts";
import { instead } from "./nearest.ts";

/** The check waits so long after a change, since editors write a file in several steps, and several files at once. */
const REST_MS = 150;

/** Leaves the line out, so that a mistake stays the same one when lines are added above it. */
const keyOf = ({ place, text }: Mistake) => `${place.replace(/:.*/, "")} ${text}`;

/** Holds the mistakes that were told, since each is told again only after it was gone. They are kept outside this file,
 * because a server that restarts loads the file anew. */
const memory = globalThis as { toldMistakes?: ReadonlySet<string> };

/** Leaves out the style sheets that a game's screens import, since they can't run outside a browser. */
const noStyles: Plugin = {
  name: "no-styles",
  enforce: "pre",
  resolveId: (id) => (id.endsWith(".css") ? "\0no-styles" : null),
  load: (id) => (id === "\0no-styles" ? "" : null),
};

async function load<T extends object>(file: string, { resolve, root }: ResolvedConfig): Promise<T> {
  const { module } = await runnerImport<T>(file, {
    root,
    resolve: { alias: resolve.alias },
    logLevel: "silent",
    plugins: [noStyles],
  });
  return module;
}

/** The check is loaded anew each time, since the engine's own tables may have changed, too. */
async function findMistakes(root: string, game: string, config: ResolvedConfig) {
  const { checkGame } = await load<typeof Check>(join(root, "tools/check-game/check-game.ts"), config);
  return checkGame(root, game, (file) => load(file, config));
}

/** Leaves out control characters except breaks and tabs. A level may come from anybody, and a terminal obeys such
 * characters: they can even fill the clipboard. */
export const inWords = ({ place, text }: Mistake) => `${place}  ${text}`.replace(/[^\P{Cc}\n\t]/gu, "");

class GameWatch {
  private readonly unknownLevels = new Set<string>();
  private last: Promise<void> = Promise.resolve();

  constructor(
    private readonly server: ViteDevServer,
    private readonly root: string,
    private readonly game: string,
  ) {}

  /** Starts a check when the one before has ended. Two at a time would tell everything twice. */
  check(): void {
    const { logger } = this.server.config;
    this.last = this.last
      .then(() => this.checkFiles())
      .catch((error) => logger.error(`The check of the game's folder failed: ${error.message}`));
  }

  private async checkFiles(): Promise<void> {
    const mistakes = await findMistakes(this.root, this.game, this.server.config);
    const told = memory.toldMistakes ?? new Set();
    const fresh = mistakes.filter((mistake) => !told.has(keyOf(mistake)));
    for (const mistake of fresh) this.tell(mistake);
    memory.toldMistakes = new Set(mistakes.map(keyOf));
    // Old messages stay in the console, where nobody sees which of them still count.
    if (fresh.length === 0 && mistakes.length < told.size) {
      const left =
        mistakes.length === 0 ? "all mistakes are mended" : `mended; still wrong: ${mistakes.length}`;
      this.server.config.logger.info(`${relative(this.root, this.game).replaceAll(sep, "/")}  ${left}`);
    }
  }

  /** Keeps the server from telling of broken source once more, at length and for each page that is open. */
  hush(): void {
    const { logger } = this.server.config;
    const { error } = logger;
    const sources = `${this.game.replaceAll(sep, "/")}/`;
    logger.error = (text, options) => {
      const { id } = (options?.error ?? {}) as { id?: string };
      if (!id?.startsWith(sources) || !id.endsWith(".ts")) error(text, options);
    };
  }

  /** Tells when the address that the browser asks for names a level that doesn't exist. */
  checkAddress(address: string): void {
    const { pathname, searchParams } = new URL(address, "http://localhost");
    const level = searchParams.get("level");
    const isPage = pathname === "/" || pathname.endsWith(".html");
    const levels = levelFiles(this.game).map((file) => basename(file, ".json"));
    if (!isPage || !level || levels.includes(level) || this.unknownLevels.has(level)) return;
    this.unknownLevels.add(level);
    this.tell({ place: `?level=${level}`, text: `there is no such level${instead(level, levels)}` });
  }

  private tell(mistake: Mistake): void {
    this.server.config.logger.warn(inWords(mistake));
  }
}

export function gameCheck(root: string, game: string): Plugin {
  const inGame = `${game.replaceAll(sep, "/")}/`;
  const config = JSON.stringify(gameConfig(game));
  let building: ResolvedConfig | undefined;
  return {
    name: "game-check",
    enforce: "pre",
    apply: (_, { isPreview, mode }) => !isPreview && mode !== "test",

    configResolved: (resolved) => {
      if (resolved.command === "build") building = resolved;
    },

    async buildStart() {
      if (!building) return;
      for (const mistake of await findMistakes(root, game, building)) building.logger.warn(inWords(mistake));
    },

    /** A broken file ends a build. While the game is served it counts as an empty one, so that nobody but the check
     * speaks of it. */
    transform(code, id) {
      if (!id.startsWith(inGame) || !/\.json(\?|$)/.test(id)) return null;
      const { faults, value } = readJson(code);
      if (value !== undefined) return null;
      const [{ at, text } = { at: 0, text: "" }] = faults;
      if (building) this.error(inWords({ place: `${relative(root, id)}:${lineAndColumn(code, at)}`, text }));
      return "null";
    },

    configureServer(server) {
      const watch = new GameWatch(server, root, game);
      let timer: NodeJS.Timeout | undefined;
      watch.hush();
      server.httpServer?.once("listening", () => watch.check());
      server.watcher.on("all", (_, file) => {
        if (!file.replaceAll(sep, "/").startsWith(inGame)) return;
        clearTimeout(timer);
        timer = setTimeout(() => {
          // The game's name and whose assets it borrows are part of the server's own settings.
          if (JSON.stringify(gameConfig(game)) === config) watch.check();
          else server.restart();
        }, REST_MS);
      });
      server.middlewares.use((request, _, next) => {
        watch.checkAddress(request.url ?? "/");
        next();
      });
    },
  };
}
