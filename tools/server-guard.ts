// `npm start` also serves the phones in the same network, and every website can send requests to this machine. All of
// them may open the game, but none may reach its maker.
import type { Plugin } from "vite";

/** Finds control characters in an address. The server's messages quote addresses, and a terminal obeys such characters:
 * they can even fill the clipboard. */
const CONTROL = /%(?:[01][\da-f]|7f|c2%[89][\da-f])/i;

export const serverGuard: Plugin = {
  name: "server-guard",
  enforce: "pre",
  configureServer({ middlewares }) {
    middlewares.use(({ url = "" }, response, next) => {
      if (CONTROL.test(url)) response.writeHead(400).end();
      else next();
    });
    // Behind this address the server opens any file of this machine in the maker's editor. Only the game's own page may
    // ask for it, and only in a browser on this machine.
    middlewares.use("/__open-in-editor", ({ headers, socket }, response, next) => {
      const isHere = socket.remoteAddress === socket.localAddress;
      if (isHere && headers["sec-fetch-site"] === "same-origin") next();
      else response.writeHead(403).end();
    });
  },
};
