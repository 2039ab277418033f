// A mouth as a level builds it, cleaned without a page.
import { PerspectiveCamera, Ray, Vector3 } from "three";
import { beforeAll, describe, expect, test, vi } from "vitest";
import type { ExtensionHost } from "../../contracts/play-extension";
import { componentDefaults } from "../../level/components";
import type { DirtLayer } from "./dirt/dirt-kinds";
import { HeardTeeth } from "./lesson/heard-teeth";
import { SeenSpots } from "./lesson/seen-spots";
import { toothInfo } from "./lesson/tooth-names";
import { Mouth } from "./mouth/mouth";
import type { MouthOptions } from "./mouth/options";
import { readSpots } from "./mouth/spots";
import type { ToolEvent } from "./tool/events";
import { PointerTool } from "./tool/pointer-tool";
import { ToolEffects } from "./tool/tool-effects";
import type { Cleaning } from "./tool/tools";

const CLEAN: Partial<MouthOptions> = { style: "toon", auto: false, food: 0, startOpen: true };

function mouthWith(options: Partial<MouthOptions>): Mouth {
  const all = { ...componentDefaults("mouth3d"), ...CLEAN, ...options };
  return new Mouth(all, {
    drawn: null,
    coarsePointer: true,
    viewpoints: [],
    spots: [],
    hasMirror: false,
    widest: 1,
  });
}

/** Gives a ray from in front of the mouth to a place on one of its parts. */
function rayTo(mouth: Mouth, part: string, at: readonly [number, number, number]): Ray {
  const goal = mouth.parts.get(part)!.localToWorld(new Vector3(...at));
  const origin = goal.clone().add(new Vector3(0, 0, 8));
  return new Ray(origin, new Vector3(0, 0, -1));
}

function rub(tool: PointerTool, mouth: Mouth, ray: Ray, seconds: number): ToolEvent[] {
  const events: ToolEvent[] = [];
  for (let i = 0; i < seconds * 60; i++) {
    tool.aim(ray);
    events.push(...tool.work(1 / 60, true, i === 0));
    mouth.update(1 / 60);
  }
  return events;
}

const FRONT = [0, 0.5, 0.3] as const;
const TOOLS: Cleaning = { ...componentDefaults("cleaning"), tools: 8, radius: 0.3 };

describe("the teeth", () => {
  test("have 28 different numbers, and the patient's right is the viewer's left", () => {
    const numbers = [...mouthWith({}).parts.keys()].flatMap((part) => toothInfo(part)?.n ?? []);
    const expected = [1, 2, 3, 4].flatMap((quadrant) =>
      [1, 2, 3, 4, 5, 6, 7].map((place) => quadrant * 10 + place),
    );
    expect(numbers.sort()).toEqual(expected);
    expect(["U3D", "L6E", "lingua"].map(toothInfo)).toMatchObject([
      { n: 23, name: "Canino superior esquerdo" },
      { n: 46, name: "1º molar inferior direito" },
      null,
    ]);
  });

  test("that are missing leave a gap, or a transparent tooth that can be placed", () => {
    expect(mouthWith({ missing: 2 }).parts.size).toBe(28 + 3 - 2);
    const tool = new PointerTool(null, TOOLS, mouthWith({ missing: 2, implants: true }).paint);
    expect([tool.nothingToClean, tool.percent]).toEqual([false, 0]);
  });
});

test("a lesson wants the names of the teeth that are there", () => {
  const mouth = mouthWith({ missing: 2, implants: true, extract: 1 });
  const heard = new HeardTeeth(mouth);
  const teeth = [...mouth.parts.keys()].filter(toothInfo);
  const [extracted, last, ...others] = teeth;
  for (const part of [...others, ...others, "lingua"]) heard.add(part);
  expect([heard.count, heard.all]).toEqual(["24/26", false]);
  mouth.parts.get(extracted)!.visible = false;
  heard.add(last);
  expect([heard.count, heard.all]).toEqual(["25/25", true]);
});

test("a lesson on a machine that draws one frame a second finds all teeth in the first", () => {
  const mouth = mouthWith({});
  const teeth = [...mouth.parts]
    .filter(([part]) => toothInfo(part))
    .map(([, mesh]) => ({ mesh, home: new Vector3(), spot: new Vector3(), seen: false }));
  const camera = new PerspectiveCamera();
  camera.position.set(0, -2, 9);
  camera.updateMatrixWorld();
  const spots = new SeenSpots(mouth, teeth);
  vi.spyOn(performance, "now").mockReturnValue(1000);
  spots.update(camera);
  vi.restoreAllMocks();
  expect(teeth.filter(({ seen }) => seen)).toHaveLength(28);
});

describe("a tool", () => {
  let mouth: Mouth;
  let tool: PointerTool;
  const dirty = (layer: DirtLayer) => {
    mouth = mouthWith({});
    mouth.applySpot({ part: "U1D", layer, p: [...FRONT], r: 0.25, a: 1 });
    mouth.paint.finish();
    tool = new PointerTool(null, TOOLS, mouth.paint);
  };

  describe("on caries", () => {
    beforeAll(() => dirty("carie"));

    test("that doesn't help names the right one, but only once", () => {
      const events = rub(tool, mouth, rayTo(mouth, "U1D", FRONT), 1);
      const wrong = events.filter((event) => event.type === "wrong");
      expect(wrong.map(({ right }) => right?.model)).toEqual(["drill"]);
    });

    test("is told so once, however long it rubs", () => {
      const toast = vi.fn();
      const host = { clock: { state: "playing" }, sfx: { play: () => {} }, ui: { toast } };
      const services = { host, play: {} } as unknown as ExtensionHost;
      const effects = new ToolEffects(services, tool, mouth, TOOLS, () => {});
      const wrong = rub(tool, mouth, rayTo(mouth, "U1D", FRONT), 4).filter(({ type }) => type === "wrong");
      for (const event of wrong) effects.show([event], 1.6);
      expect(wrong.length).toBeGreaterThan(1);
      expect(toast).toHaveBeenCalledTimes(1);
    });

    test("drills a hole that the filling closes, and both count", () => {
      const ray = rayTo(mouth, "U1D", FRONT);
      tool.current = 2;
      rub(tool, mouth, ray, 6);
      const drilled = tool.percent;
      tool.current = 3;
      rub(tool, mouth, ray, 6);
      expect(drilled).toBeGreaterThan(30);
      expect(drilled).toBeLessThan(60);
      expect(tool.percent).toBe(100);
    });
  });

  test("that takes the water away is named again after the mouth has run over", () => {
    const told: string[] = [];
    const host = { clock: { state: "playing" }, ui: { toast: (text: string) => told.push(text) } };
    const services = { host, play: { damage: () => {} } } as unknown as ExtensionHost;
    mouth = mouthWith({});
    tool = new PointerTool(null, { ...TOOLS, tool5Mode: "suction" }, mouth.paint);
    const effects = new ToolEffects(services, tool, mouth, TOOLS, () => {});
    for (let second = 0; second < 250; second++) effects.flow(1, false);
    expect(told.map((text) => text.includes("sugador"))).toEqual([true, false, true, false]);
  });

  test("leaves the rest after a short stroke, and takes nothing of it while it rubs beside", () => {
    dirty("placa");
    rub(tool, mouth, rayTo(mouth, "U1D", FRONT), 0.1);
    const cleaned = tool.percent;
    expect(cleaned).toBeLessThan(50);
    rub(tool, mouth, rayTo(mouth, "U1D", [0, 0, 0.3]), 1);
    expect(tool.percent).toBe(cleaned);
  });

  test("cleans all of it and reaches the goal", () => {
    dirty("placa");
    expect(tool.percent).toBe(0);
    rub(tool, mouth, rayTo(mouth, "U1D", FRONT), 3);
    expect(tool.percent).toBeGreaterThanOrEqual(tool.goal);
  });

  test("that is lifted tells the level's rules of all it took away, however short the stroke was", () => {
    dirty("placa");
    let told = 0;
    const fire = (event: string) => {
      if (event === "change") told = tool.percent;
    };
    const skip = () => {};
    const [fx, sfx] = [{ spawn: skip }, { fx: skip, has: () => true, play: skip }];
    const host = { burst: skip, clock: { state: "playing" }, fx, sfx };
    const services = { fxAdd: fx, host, play: { addScore: skip, fire } } as unknown as ExtensionHost;
    const effects = new ToolEffects(services, tool, mouth, TOOLS, skip);
    const ray = rayTo(mouth, "U1D", FRONT);
    for (let tap = 0; tap < 200; tap++) {
      effects.show(rub(tool, mouth, ray, 1 / 60), 1 / 60);
      effects.rest();
      expect(told).toBe(tool.percent);
    }
    expect(told).toBe(100);
  });

  test("takes a bracket off as a whole", () => {
    mouth = mouthWith({ braces: "remove" });
    const pliers = { ...TOOLS, tools: 1, tool1Group: "aparelho" };
    tool = new PointerTool(null, pliers, mouth.paint);
    const ray = rayTo(mouth, "U1D", [0.1, 0.58, 0.4]);
    tool.aim(ray);
    const bracket = tool.surfaceHit!.entry;
    expect(bracket.options.removable).toBe(true);
    rub(tool, mouth, ray, 0.5);
    expect([bracket.done, bracket.mesh.visible]).toEqual([true, false]);
  });

  test("that pulls a tooth takes its bracket off, too", () => {
    mouth = mouthWith({ braces: "remove", extract: 6 });
    const { entries } = mouth.paint;
    const rotten = entries.filter(({ mesh, options }) => options.removable && mouth.partOf(mesh));
    const brackets = entries.filter(({ mesh }) => rotten.some((tooth) => tooth.mesh === mesh.parent));
    expect(brackets.length).toBeGreaterThan(0);
    const [point, normal] = [new Vector3(), new Vector3()];
    for (const entry of rotten) mouth.paint.work({ entry, point, normal, distance: 1 }, "podre", 1, 1);
    expect(brackets.filter(({ done }) => !done)).toEqual([]);
  });

  test("reports a press on the lips, which stop it", () => {
    mouth = mouthWith({ startOpen: false });
    tool = new PointerTool(null, TOOLS, mouth.paint);
    tool.aim(new Ray(new Vector3(0.4, 0.3, 9), new Vector3(0, 0, -1)));
    expect(tool.work(1 / 60, true, true)).toContainEqual({ type: "press", group: "labios" });
  });
});

test("places that can't be understood are left out", () => {
  const good = { part: "U1D", layer: "placa", p: [0, 0, 0], r: 0.1, a: 1 };
  const spots = [good, { ...good, part: "U9D" }, { ...good, layer: "lama" }, { ...good, p: [0, 0] }, null];
  expect(readSpots(spots, "test")).toEqual([good]);
});
