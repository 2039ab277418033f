// Controls the Firefox and the WebKit of this machine, by the few commands that both understand.
import { type ChildProcess, type SpawnOptions, spawn } from "node:child_process";
import { existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { connect, createServer, type Socket } from "node:net";
import { tmpdir } from "node:os";
import { delimiter, join } from "node:path";

type Call = (command: keyof typeof COMMANDS, body: object) => Promise<unknown>;

interface Launched {
  call: Call;
  processes: ChildProcess[];
}

/** The names of the commands: the path for WebKit, and the name for Firefox. */
const COMMANDS = {
  open: ["url", "WebDriver:Navigate"],
  run: ["execute/async", "WebDriver:ExecuteAsyncScript"],
  act: ["actions", "WebDriver:PerformActions"],
  place: ["window/rect", "WebDriver:SetWindowRect"],
  limit: ["timeouts", "WebDriver:SetTimeouts"],
} as const;

const LIMITS = { script: 60_000, pageLoad: 60_000 };

const onPath = (name: string) =>
  (process.env.PATH ?? "").split(delimiter).some((folder) => existsSync(join(folder, name)));

async function until<T>(what: string, ask: () => T | Promise<T>): Promise<NonNullable<T>> {
  for (let tries = 0; tries < 600; tries++) {
    const answer = await ask();
    if (answer) return answer;
    await new Promise((resolve) => setTimeout(resolve, 100));
  }
  throw new Error(`No ${what} within a minute.`);
}

function freePort(): Promise<number> {
  return new Promise((resolve) => {
    const server = createServer().listen(0, "127.0.0.1", () => {
      const { port } = server.address() as { port: number };
      server.close(() => resolve(port));
    });
  });
}

/** Connects to Firefox. A message is JSON with its length before it: [0, id, command, body] to Firefox, and [1, id,
 * error, result] back. */
function talkToFirefox(socket: Socket): Call {
  const waiting = new Map<number, (message: [number, number, { message: string } | null, unknown]) => void>();
  let rest = Buffer.alloc(0);
  // Firefox may end before its connection is closed.
  socket.on("error", () => {});
  socket.on("data", (data) => {
    rest = Buffer.concat([rest, data]);
    for (;;) {
      const colon = rest.indexOf(":");
      const end = colon + 1 + Number(rest.subarray(0, colon));
      if (colon < 0 || rest.length < end) return;
      const message = JSON.parse(rest.subarray(colon + 1, end).toString());
      rest = rest.subarray(end);
      // The first message is only a greeting, which nobody waits for.
      waiting.get(message[1])?.(message);
    }
  });
  let id = 0;
  const send = (name: string, body: object) =>
    new Promise<unknown>((resolve, reject) => {
      const message = JSON.stringify([0, ++id, name, body]);
      waiting.set(id, ([, , error, result]) => (error ? reject(new Error(error.message)) : resolve(result)));
      socket.write(`${Buffer.byteLength(message)}:${message}`);
    });
  const session = send("WebDriver:NewSession", { capabilities: {} });
  return async (command, body) => {
    await session;
    const result = (await send(COMMANDS[command][1], body)) as { value?: unknown } | null;
    return result?.value;
  };
}

/** Starts a program that ends together with the tests. */
function start(command: string, args: string[], options: SpawnOptions): ChildProcess {
  const child = spawn(command, args, options);
  process.once("exit", () => child.kill());
  // The test runner ends its workers with this signal, which doesn't cause an "exit" event by itself.
  process.once("SIGTERM", () => process.exit());
  return child;
}

/** Opens a screen that exists only in memory. Browsers draw no 3D without a screen. */
async function openScreen(): Promise<{ screen: ChildProcess; env: NodeJS.ProcessEnv }> {
  const screen = start("Xvfb", ["-displayfd", "3", "-screen", "0", "1600x1200x24"], {
    stdio: ["ignore", "ignore", "ignore", "pipe"],
  });
  const display = await new Promise((resolve) => screen.stdio[3]!.once("data", resolve));
  return {
    screen,
    env: { ...process.env, DISPLAY: `:${String(display).trim()}`, LIBGL_ALWAYS_SOFTWARE: "1" },
  };
}

async function launchFirefox(folder: string): Promise<Launched> {
  const settings = {
    "marionette.port": 0,
    "media.autoplay.default": 0,
    "webgl.force-enabled": true,
    "toolkit.legacyUserProfileCustomizations.stylesheets": true,
    "browser.shell.checkDefaultBrowser": false,
    "datareporting.policy.dataSubmissionEnabled": false,
    "app.update.disabledForTesting": true,
  };
  const lines = Object.entries(settings).map(([name, value]) => `user_pref("${name}", ${value});\n`);
  writeFileSync(join(folder, "user.js"), lines.join(""));
  // With its tool bars, the window couldn't be as narrow as a phone.
  mkdirSync(join(folder, "chrome"));
  writeFileSync(
    join(folder, "chrome/userChrome.css"),
    ":root { min-width: 0 !important; } #navigator-toolbox { display: none !important; }",
  );
  const { screen, env } = await openScreen();
  const browser = start("firefox-esr", ["--marionette", "--no-remote", "--profile", folder], {
    stdio: "ignore",
    env: { ...env, HOME: folder, MOZ_X11_EGL: "1" },
  });
  const port = await until("Firefox", () => {
    const file = join(folder, "MarionetteActivePort");
    return existsSync(file) ? Number(readFileSync(file, "utf8")) : 0;
  });
  return { call: talkToFirefox(connect(port, "127.0.0.1")), processes: [browser, screen] };
}

async function launchWebKit(folder: string): Promise<Launched> {
  // With its usual tool bar, the window couldn't be as narrow as a phone.
  mkdirSync(join(folder, "gtk-3.0"));
  writeFileSync(
    join(folder, "gtk-3.0/gtk.css"),
    "* { min-width: 0; padding: 0; margin: 0; font-size: 1px; -gtk-icon-transform: scale(0); }",
  );
  const { screen, env } = await openScreen();
  const port = await freePort();
  const driver = start("WebKitWebDriver", [`--port=${port}`], {
    stdio: "ignore",
    env: {
      ...env,
      XDG_CONFIG_HOME: folder,
      // WebKit refuses to run as root otherwise.
      WEBKIT_DISABLE_SANDBOX_THIS_IS_DANGEROUS: "1",
      // WebKit would draw buttons and texts in several threads at once, which crashes the software that stands in for
      // the graphics card.
      WEBKIT_SKIA_ENABLE_CPU_RENDERING: "1",
    },
  });
  const ask = async (path: string, body: object) => {
    const response = await fetch(`http://127.0.0.1:${port}/${path}`, {
      method: "POST",
      body: JSON.stringify(body),
    });
    const { value } = (await response.json()) as { value: { message?: string } | null };
    if (!response.ok) throw new Error(value?.message);
    return value;
  };
  await until("WebKit", () => fetch(`http://127.0.0.1:${port}/status`).catch(() => null));
  const { sessionId } = (await ask("session", { capabilities: {} })) as { sessionId: string };
  return {
    call: (command, body) => ask(`session/${sessionId}/${COMMANDS[command][0]}`, body),
    processes: [driver, screen],
  };
}

/** The browsers, and whether each of them is on this machine. */
export const ENGINES = [
  {
    name: "Firefox",
    launch: launchFirefox,
    here: onPath("firefox-esr") && onPath("Xvfb"),
    /** Switches for the address. Firefox is played by keys, and WebKit by touch. */
    query: "",
  },
  {
    name: "WebKit",
    launch: launchWebKit,
    here: onPath("WebKitWebDriver") && onPath("Xvfb"),
    query: "&touch",
  },
];

export class EnginePage {
  private constructor(
    private readonly folder: string,
    private readonly launched: Launched,
  ) {}

  static async launch({ launch }: (typeof ENGINES)[number]): Promise<EnginePage> {
    const folder = mkdtempSync(join(tmpdir(), "engine-"));
    const page = new EnginePage(folder, await launch(folder));
    await page.launched.call("limit", LIMITS);
    return page;
  }

  async open(url: string): Promise<void> {
    await this.launched.call("open", { url });
    // WebKit answers too early if the page before changes its history while it is being left.
    await this.waitFor((address) => location.href === address && document.readyState === "complete", url);
  }

  /** Runs a function in the page. The function can't use variables of the test, only its arguments. */
  async run<Args extends unknown[], T>(task: (...args: Args) => T | Promise<T>, ...args: Args): Promise<T> {
    const script = `const done = arguments[arguments.length - 1];
      Promise.resolve().then(() => (${task})(...Array.from(arguments).slice(0, -1)))
        .then((value) => done({ value }), (error) => done({ error: String(error) }));`;
    const { value, error } = (await this.launched.call("run", { script, args })) as {
      value: T;
      error?: string;
    };
    if (error) throw new Error(error);
    return value;
  }

  waitFor<Args extends unknown[], T>(
    task: (...args: Args) => T,
    ...args: Args
  ): Promise<NonNullable<Awaited<T>>> {
    return until(String(task), () => this.run(task, ...args)) as Promise<NonNullable<Awaited<T>>>;
  }

  /** Changes the window until the page itself has this size, without the browser's frame. */
  async resize(width: number, height: number): Promise<void> {
    await until(`window of ${width} x ${height}`, async () => {
      const [wide, high, right] = await this.run(
        (w, h) => [
          w + outerWidth - innerWidth,
          h + outerHeight - innerHeight,
          innerWidth === w && innerHeight === h,
        ],
        width,
        height,
      );
      if (!right) await this.launched.call("place", { width: wide, height: high });
      return right;
    });
  }

  async press(x: number, y: number): Promise<void> {
    const actions = [
      { type: "pointerMove", duration: 0, x: Math.round(x), y: Math.round(y) },
      { type: "pointerDown", button: 0 },
      { type: "pause", duration: 50 },
      { type: "pointerUp", button: 0 },
    ];
    const finger = { type: "pointer", id: "mouse", parameters: { pointerType: "mouse" }, actions };
    await this.launched.call("act", { actions: [finger] });
  }

  async close(): Promise<void> {
    for (const child of this.launched.processes) {
      if (!child.kill()) continue;
      await new Promise((ended) => child.once("exit", ended));
    }
    // Programs that the browser has started may still write into the folder.
    rmSync(this.folder, { recursive: true, force: true, maxRetries: 20 });
  }
}
