// npm start, npm run build and npm test. They work from a fresh clone, where packages must be installed first. So
// this file is plain JavaScript that needs nothing but Node.
import { spawn, spawnSync } from "node:child_process";
import { existsSync, readdirSync, readFileSync, rmSync, statSync } from "node:fs";
import { delimiter, join } from "node:path";
import { fileURLToPath } from "node:url";
import { findChromium } from "./find-chromium.mjs";
import { readJsonFile } from "./lib/read-json.mjs";

const root = fileURLToPath(new URL("..", import.meta.url));
/** The packages' programs. Node runs them itself, since their short names are scripts that not every system can
 * start. */
const PROGRAMS = {
  vite: "vite/bin/vite.js",
  vitest: "vitest/vitest.mjs",
  tsc: "typescript/bin/tsc",
  biome: "@biomejs/biome/bin/biome",
};
const program = (name) => join(root, "node_modules", PROGRAMS[name]);
const shipped = "brinewake";
const distFolder = (game) => (game === shipped ? "dist" : `dist-${game}`);

/** Runs a program and shows what it prints. If the program fails, the whole run ends. */
function must(command, args = [], options = {}) {
  const { status, error } = spawnSync(command, args, { cwd: root, stdio: "inherit", ...options });
  if (error) console.error(error.message);
  if (status !== 0) process.exit(status ?? 1);
}

function installPackages() {
  const mark = join(root, "node_modules", ".package-lock.json");
  const lock = join(root, "package-lock.json");
  if (existsSync(mark) && statSync(mark).mtimeMs >= statSync(lock).mtimeMs) return;
  console.log("Installing packages …");
  // On Windows npm is a script that only a shell can start.
  must("npm ci --no-audit --no-fund --loglevel=error", [], { shell: true });
}

function onPath(names) {
  return (process.env.PATH ?? "")
    .split(delimiter)
    .some((dir) => names.some((name) => existsSync(join(dir, name))));
}

const isThere = {
  Chromium: findChromium,
  Firefox: () => onPath(["firefox-esr"]) && onPath(["Xvfb"]),
  WebKit: () => onPath(["WebKitWebDriver"]) && onPath(["Xvfb"]),
  fonts: () => {
    const { status, stdout } = spawnSync("fc-list", [":lang=zh", "family"], { encoding: "utf8" });
    return status === 0 && stdout.trim() !== "";
  },
};

const PACKAGES = {
  Chromium: ["chromium-headless-shell"],
  Firefox: ["firefox-esr", "xvfb"],
  WebKit: ["webkit2gtk-driver", "xvfb"],
  fonts: ["fontconfig", "fonts-noto-cjk", "fonts-noto-color-emoji"],
};

/** Installs the browsers for the tests, and fonts for Chinese and emoji, from Debian's packages. */
function installBrowsers() {
  // Ubuntu's own packages of Chromium and Firefox only lead to its app store.
  const ubuntu = /^ID=ubuntu$/m.test(
    existsSync("/etc/os-release") ? readFileSync("/etc/os-release", "utf8") : "",
  );
  const asRoot = process.getuid?.() === 0 ? [] : ["sudo", "-n"];
  const apt = (...args) => {
    const [command, ...rest] = [...asRoot, "apt-get", ...args];
    return spawnSync(command, rest, {
      stdio: ["ignore", "ignore", "inherit"],
      env: { ...process.env, DEBIAN_FRONTEND: "noninteractive" },
    }).status;
  };
  const missing = Object.keys(PACKAGES).filter((name) => !isThere[name]());
  const wanted = missing.filter((name) => !(ubuntu && ["Chromium", "Firefox"].includes(name)));
  if (wanted.length > 0 && onPath(["apt-get"])) {
    console.log(`Installing ${[...new Set(wanted.flatMap((name) => PACKAGES[name]))].join(", ")} …`);
    apt("update", "-qq");
    // Installs them one by one, so that a missing package doesn't stop the others.
    for (const name of wanted) apt("install", "-y", "-qq", ...PACKAGES[name]);
  }
  if (onPath(["apt-get"]) && !isThere.Chromium())
    console.log("The browser tests need Chrome or Chromium: please install one.");
  for (const name of ["Firefox", "WebKit"]) {
    if (!isThere[name]())
      console.log(`No ${name} here (${PACKAGES[name].join(", ")}): its tests are left out.`);
  }
}

/** Runs a step of the tests beside other steps. Its output is shown in one piece when it ends. */
function step(name, file, args, env = {}) {
  const started = Date.now();
  return new Promise((resolve) => {
    const child = spawn(process.execPath, [file, ...args], {
      cwd: root,
      env: { ...process.env, FORCE_COLOR: "0", ...env },
    });
    let output = "";
    for (const stream of [child.stdout, child.stderr]) {
      stream.on("data", (text) => {
        output += text;
      });
    }
    child.on("close", (code) => {
      const seconds = ((Date.now() - started) / 1000).toFixed(0);
      console.log(`${code === 0 ? "ok    " : "FAILED"} ${name} (${seconds} s)`);
      if (code !== 0) console.log(output);
      resolve(code === 0);
    });
  });
}

/** Serves a built folder as a plain web host would. */
async function serve(folder) {
  const { preview } = await import("vite");
  const server = await preview({
    root,
    configFile: false,
    appType: "mpa",
    logLevel: "warn",
    build: { outDir: folder },
    preview: { port: 0, host: "127.0.0.1" },
  });
  return { server, url: server.resolvedUrls.local[0] };
}

function countTests(files) {
  const sum = { passed: 0, failed: 0 };
  for (const file of files.filter((path) => existsSync(join(root, path)))) {
    const report = readJsonFile(join(root, file));
    sum.passed += report.numPassedTests;
    sum.failed += report.numFailedTests;
  }
  return sum;
}

const vitest = (report, ...args) => [
  "run",
  "--reporter=default",
  "--reporter=json",
  `--outputFile.json=${report}`,
  ...args,
];

async function test() {
  installBrowsers();
  const reports = ["out/unit.json", "out/browser.json"];
  // Removes old reports, or a step that doesn't run this time would count with its last result.
  for (const report of reports) rmSync(join(root, report), { force: true });
  const results = await Promise.all([
    step("types", program("tsc"), []),
    step("format, lint, import floors", program("biome"), ["check", "."]),
    step("unit tests", program("vitest"), vitest(reports[0])),
    step("build of the game", program("vite"), ["build"], { GAME: shipped }),
    // The playground's test build listens to one editor address, which the preview tests serve.
    step("build of the playground", program("vite"), ["build"], {
      GAME: "playground",
      EDITOR_ORIGINS: "http://127.0.0.1:4791",
    }),
    step("build of the menagerie", program("vite"), ["build"], { GAME: "menagerie" }),
  ]);
  let good = results.every(Boolean);
  const built = results.slice(-3).every(Boolean);
  if (built) {
    const [game, playground] = await Promise.all([
      serve(distFolder(shipped)),
      serve(distFolder("playground")),
    ]);
    const shown = await step("browser tests", program("vitest"), vitest(reports[1]), {
      PAGE_URL: game.url,
      PLAYGROUND_URL: playground.url,
    });
    good &&= shown;
    await Promise.all([game.server.close(), playground.server.close()]);
  }
  const { passed, failed } = countTests(reports);
  console.log(`\n${passed} passed, ${failed} failed`);
  process.exit(good ? 0 : 1);
}

/** The files without which no game can start. */
const GAME_FILES = ["game.json", "campaign.json", "levels", "screens.ts", "texts.ts", "achievements.ts"];

/** Finds the game's folder. When a file is missing there, it names the file and ends the run. */
function findGame() {
  const games = join(root, "games");
  const game = process.env.GAME ?? shipped;
  const missing = GAME_FILES.filter((file) => !existsSync(join(games, game, file)));
  if (missing.length === 0) return;
  const others = readdirSync(games).filter((name) => existsSync(join(games, name, "game.json")));
  console.error(
    existsSync(join(games, game))
      ? `games/${game} lacks ${missing.join(", ")}. games/README.md tells what belongs there.`
      : `There is no folder games/${game}. There are: ${others.join(", ")}.`,
  );
  process.exit(1);
}

/** The address of the cloud that the game names. Broken files give none; the server reports them. */
function cloudAddress() {
  try {
    const config = join(root, "games", process.env.GAME ?? shipped, "game.json");
    return new URL(readJsonFile(config).firebase.address);
  } catch {
    return { hostname: "", port: "" };
  }
}

/** Starts the cloud if the game names one on this machine. Its data are kept in out/cloud. */
function startCloud() {
  const { hostname, port } = cloudAddress();
  if (hostname !== "127.0.0.1") return;
  const cloud = spawn(process.execPath, ["tools/reader/cloud.mjs", "--port", port, "--data", "out/cloud"], {
    cwd: root,
    stdio: "inherit",
  });
  process.on("exit", () => cloud.kill());
}

const task = process.argv[2];
if (task === "start" || task === "build") findGame();
installPackages();
if (task === "start") {
  startCloud();
  const server = spawn(process.execPath, [program("vite"), ...process.argv.slice(3)], {
    cwd: root,
    stdio: "inherit",
  });
  server.on("close", (code) => process.exit(code ?? 0));
  for (const signal of ["SIGINT", "SIGTERM"]) process.on(signal, () => server.kill(signal));
} else if (task === "build") must(process.execPath, [program("vite"), "build", ...process.argv.slice(3)]);
else if (task === "test") await test();
else {
  console.error("usage: node tools/run.mjs start | build | test");
  process.exit(2);
}
