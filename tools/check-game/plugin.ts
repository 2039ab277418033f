// While `npm start` runs, its console tells what is wrong in the game's folder: at first, and again when a file changes.
import { existsSync } from "node:fs";
import { basename, join, sep } from "node:path";
import type { Plugin, ViteDevServer } from "vite";
import type { Mistake } from "./game-files.ts";
import { levelFiles } from "./game-folder.ts";
import { readJson } from "./json-file.ts";
import { instead } from "./nearest.ts";

/** Editors write a file in several steps, and several files at once. */
const REST_MS = 150;

/** Tells each mistake when it comes up, and again only after it was gone. */
class Console {
  private told = new Set<string>();

  constructor(private readonly server: ViteDevServer) {}

  show(mistakes: readonly Mistake[]): void {
    // A line added above a mistake makes no new one.
    const keyOf = ({ place, text }: Mistake) => `${place.replace(/:.*/, "")} ${text}`;
    for (const mistake of mistakes) if (!this.told.has(keyOf(mistake))) this.write(mistake);
    this.told = new Set(mistakes.map(keyOf));
  }

  write({ place, text }: Mistake): void {
    this.server.config.logger.warn(`${place}  ${text}`);
  }
}

export function gameCheck(root: string, game: string): Plugin {
  const isOwn = (file: string) => file.startsWith(join(game, sep).replaceAll(sep, "/"));
  return {
    name: "game-check",
    enforce: "pre",
    apply: (_, { command, isPreview, mode }) => command === "serve" && !isPreview && mode !== "test",

    /** A broken file counts as an empty one, so that nobody but the check speaks of it. */
    transform: (code, id) => {
      const isBroken = isOwn(id) && /\.json(\?|$)/.test(id) && readJson(code).value === undefined;
      return isBroken ? "null" : null;
    },

    configureServer(server) {
      const page = new Console(server);
      const run = async () => {
        const { checkGame } = await server.ssrLoadModule("/tools/check-game/check-game.ts");
        page.show(await checkGame(root, game, (path: string) => server.ssrLoadModule(path)));
      };
      let timer: NodeJS.Timeout | undefined;
      server.watcher.on("all", (_, file) => {
        if (!isOwn(file.replaceAll(sep, "/"))) return;
        clearTimeout(timer);
        timer = setTimeout(run, REST_MS);
      });
      server.httpServer?.once("listening", run);

      const asked = new Set<string>();
      server.middlewares.use((request, _, next) => {
        const { pathname, searchParams } = new URL(request.url ?? "/", "http://localhost");
        const level = searchParams.get("level") ?? "";
        const isPage = pathname === "/" || pathname.endsWith(".html");
        if (isPage && level && !asked.has(level) && !existsSync(join(game, "levels", `${level}.json`))) {
          asked.add(level);
          const levels = levelFiles(game).map((file) => basename(file, ".json"));
          page.write({ place: `?level=${level}`, text: `there is no such level${instead(level, levels)}` });
        }
        next();
      });
    },
  };
}
