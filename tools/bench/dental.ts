// Measures the dentist with a tool at work: drilling in the third level, with the most realistic picture that the
// device allows.
import type { Page } from "playwright-core";
import type { Mouth } from "../../src/engine/modes/dental/mouth/mouth";
import { holdFrames, measureFrames } from "./frames";
import type { Result } from "./result";

const RELOADS = 10;
/** The drill's place on the tool bar. */
const DRILL = 2;

/** Measures first with the models for desktops, then with those for phones. */
export async function measureDental(page: Page): Promise<Result[]> {
  await page.waitForFunction(() => __game!.clock.state === "playing");
  await holdFrames(page);
  const desktop = await measureMeshes(page, "mouth, desktop");
  const session = await page.context().newCDPSession(page);
  await session.send("Emulation.setTouchEmulationEnabled", { enabled: true });
  await session.send("Emulation.setEmitTouchEventsForMouse", { enabled: false });
  return [...desktop, ...(await measureMeshes(page, "mouth, phone"))];
}

async function measureMeshes(page: Page, scene: string): Promise<Result[]> {
  const { growth, loading } = await page.evaluate(reload, RELOADS);
  const { x, y } = await page.evaluate(work);
  await page.locator(".tool-btn").nth(DRILL).dispatchEvent("pointerdown");
  await page.mouse.move(x, y);
  await page.mouse.down();
  const frames = await measureFrames(page, scene);
  await page.mouse.up();
  return [
    [`${scene}: loading the level`, loading, "ms"],
    [`${scene}: more on the card after ${RELOADS} loads`, growth / 2 ** 20, "MB"],
    ...frames,
  ];
}

/** Runs in the page. */
function reload(times: number): { loading: number; growth: number } {
  const { level, loader } = __game!;
  const load = () => {
    loader.loadDef(level.def, -1);
    __game!.session.startGame(true);
    __frame();
  };
  load();
  const { bytes } = __card;
  const begun = performance.now();
  for (let i = 0; i < times; i++) load();
  return { loading: (performance.now() - begun) / times, growth: __card.bytes - bytes };
}

/** Runs in the page. The dialogs are over, the mouth is open, and a front tooth decays as fast as it is drilled. */
function work(): { x: number; y: number } {
  const { play, extension } = __game!;
  while (play.talk.open) play.talk.advance();
  const { mouth } = extension.current() as unknown as { mouth: Mouth };
  mouth.setOpen(0.65);
  for (let i = 0; i < 200; i++) __frame();
  let frames = 0;
  globalThis.__keepUp = () => {
    // Painting dirt also makes garbage, so it happens as rarely as possible.
    if (frames++ % 30 > 0) return;
    mouth.applySpot({ part: "U1D", layer: "carie", p: [0, 0.4, 0.2], r: 0.4, a: 1 });
  };
  const tooth = mouth.parts.get("U1D")!;
  return play.host.screenPoint(tooth.localToWorld(tooth.position.clone().set(0, 0.4, 0.2)));
}
