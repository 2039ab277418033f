// `npm start` also serves the phones in the same network, and every website can send requests to this machine. All of
// them may open the game, but none may reach its maker.
import type { Plugin } from "vite";

/** Finds control characters except breaks, tabs and colours. A terminal obeys such characters: they can even fill the
 * clipboard. */
// biome-ignore lint/suspicious/noControlCharactersInRegex: colours begin with one
const CONTROL = /(?!\u001b\[[\d;]*m)[^\P{Cc}\n\t]/gu;

export const serverGuard: Plugin = {
  name: "server-guard",
  enforce: "pre",
  /** The server's messages quote addresses and what pages send. */
  configResolved({ logger }) {
    for (const kind of ["info", "warn", "warnOnce", "error"] as const) {
      const tell = logger[kind];
      logger[kind] = (text, options) => tell(text.replace(CONTROL, ""), options);
    }
  },
  configureServer({ middlewares }) {
    // Behind this address the server opens any file of this machine in the maker's editor. Only the game's own page may
    // ask for it, and only in a browser on this machine.
    middlewares.use("/__open-in-editor", ({ headers, socket }, response, next) => {
      const isHere = socket.remoteAddress === socket.localAddress;
      if (isHere && headers["sec-fetch-site"] === "same-origin") next();
      else response.writeHead(403).end();
    });
  },
};
