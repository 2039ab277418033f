// The studio's name, which covers the page while the game loads.
import { html } from "../engine/core/markup";
import { GAME_CONFIG } from "../engine/platform/config";
import { freshView } from "../engine/ui/fresh-view";
import "./studio-splash.css";

const SPLASH_MIN_MS = 1400;
const SPLASH_FADE_MS = 450;
const REMOVAL_DELAY_MS = 500;

/** Address switches that skip the splash, since who uses them wants to see a level or picture at once. */
const SKIPPING_SWITCHES = ["level", "shots", "nosplash"];

/** Milliseconds to wait for the first picture at most. A page in a background tab draws none at all. */
const LONGEST_WAIT_MS = 400;

interface StudioSplash {
  /** Resolves when the splash is on the screen. Work that starts earlier would delay the browser's first picture. */
  readonly seen: Promise<void>;
  /** Call it when the game runs. The splash then leaves after its full time, or at a press. */
  done(): void;
}

export function showStudioSplash(): StudioSplash {
  const query = new URLSearchParams(window.location.search);
  if (GAME_CONFIG.studioSplash === false || SKIPPING_SWITCHES.some((name) => query.has(name))) {
    return { seen: Promise.resolve(), done() {} };
  }
  const shownAt = performance.now();
  const splash = document.createElement("div");
  splash.className = "studio-splash";
  splash.style.setProperty("--fade", `${SPLASH_FADE_MS}ms`);
  splash.innerHTML = html`
    <div class="msw-name">MOSSGLOW</div>
    <div class="msw-dots"><i></i><i></i><i></i></div>
    <div class="msw-sub">GAME STUDIO</div>
  `.text;
  document.body.append(splash);

  const leave = () => {
    if (splash.classList.contains("out")) return;
    splash.classList.add("out");
    freshView();
    setTimeout(() => splash.remove(), REMOVAL_DELAY_MS);
  };
  return {
    seen: firstPicture(),
    done() {
      setTimeout(leave, Math.max(0, SPLASH_MIN_MS - (performance.now() - shownAt)));
      // A finger that is still down when the splash leaves would press what lies under it.
      splash.addEventListener("click", leave);
    },
  };
}

function firstPicture(): Promise<void> {
  return new Promise((resolve) => {
    setTimeout(resolve, LONGEST_WAIT_MS);
    // A task that starts after the frame's work runs when the picture is on its way to the screen.
    requestAnimationFrame(() => setTimeout(resolve));
  });
}
