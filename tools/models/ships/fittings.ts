// What stands on ships and boats beside sails: masts, spars, lamps, guns, barrels.
import { TAU } from "../../../src/engine/core/maths";
import { type Modeller, point } from "../kit/modeller";
import type { Paint } from "../kit/paint";
import { box, pole, sheet, steps, turned } from "../kit/solids";

/** A mast that is thick at the deck and thin above. Seen from behind it is before the sail, and must not hide the
 * emblem. */
export function mast(
  m: Modeller,
  height: number,
  radius: number,
  [foot, shaft]: readonly [Paint, Paint],
): void {
  turned(
    m,
    6,
    [
      [radius * 1.3, 0, foot],
      [radius * 1.3, 0.18, shaft],
      [radius, height * 0.34, foot],
      [radius * 0.5, height * 0.37, shaft],
      [radius * 0.4, height, shaft],
    ],
    { hidden: "foot" },
  );
}

/** The yard that a sail hangs from, thicker in the middle. */
export function yard(
  m: Modeller,
  halfWidth: number,
  height: number,
  z: number,
  paint: Paint,
  ends: Paint,
): void {
  const path = [
    point(-halfWidth, height, z + 0.04),
    point(0, height + 0.05, z),
    point(halfWidth, height, z + 0.04),
  ];
  pole(m, path, [0.07, 0.11, 0.07], paint, { ends });
}

export interface Flag {
  length: number;
  height: number;
  paints: readonly [Paint, Paint];
  /** Height of the free end over that of the end at the pole. */
  taper?: number;
  panels?: number;
}

/** A flag that is blown towards the bow. Its free end is twisted flat, so that it can be seen from above, too. */
export function flag(m: Modeller, { length, height, paints, taper = 0.45, panels = 4 }: Flag): void {
  const surface = (u: number, v: number) => {
    const out = (u + 1) / 2;
    const half = (v - 0.5) * height * (1 - out * (1 - taper));
    const twist = 1.15 * Math.sqrt(out);
    const wave = Math.sin(out * 5 + 0.6) * 0.1 * length * out;
    return point(
      wave + half * Math.sin(twist),
      half * Math.cos(twist) + wave * 0.6 - out * 0.1 * length,
      -out * length,
    );
  };
  m.shaded(0.2, () => sheet(m, surface, steps(-1, 1, panels), [0, 1], 0.04, (i) => paints[i % 2]));
}

export function lantern(m: Modeller, glow: Paint, frame: Paint): void {
  box(m, [0.16, 0.05, 0.16], frame);
  m.shaded(0, () =>
    m.at({ y: 0.05 }, () => box(m, [0.17, 0.26, 0.17], glow, { taper: 1.25, hidden: "both" })),
  );
  m.shaded(0.3, () => m.at({ y: 0.31 }, () => box(m, [0.27, 0.13, 0.27], frame, { taper: 0.25 })));
}

/** The barrel of a gun that points up. Turn it to where it aims. */
export function gunBarrel(
  m: Modeller,
  length: number,
  radius: number,
  paints: readonly [Paint, Paint],
): void {
  const [iron, muzzle] = paints;
  turned(
    m,
    6,
    [
      [radius, 0, iron],
      [radius * 0.92, length * 0.74, muzzle],
      [radius * 1.4, length * 0.77, muzzle],
      [radius * 1.3, length, muzzle],
    ],
    { lid: "night0" },
  );
}

/** A boat's gun at the bow. A post holds it so high that it fires over the rail. */
export function swivelGun(m: Modeller, height: number): void {
  box(m, [0.13, height, 0.13], "wood1", { taper: 0.8, hidden: "both" });
  for (const side of [1, -1]) {
    const path = [
      point(0, height - 0.2, 0),
      point(side * 0.19, height - 0.08, 0),
      point(side * 0.19, height + 0.14, 0),
    ];
    pole(m, path, 0.05, "gold1", { hidden: "foot" });
  }
  m.at({ y: height, z: 0.2, turnX: -TAU / 4 + 0.1 }, () => gunBarrel(m, 0.64, 0.115, ["stone0", "stone2"]));
}

export function hatch(m: Modeller, frame: Paint, bars: Paint): void {
  box(m, [0.72, 0.06, 0.6], frame, { hidden: "foot" });
  m.at({ y: 0.055 }, () => box(m, [0.54, 0.02, 0.42], "night0", { hidden: "foot" }));
  for (const x of [-0.13, 0.13]) {
    m.at({ x, y: 0.055 }, () => box(m, [0.06, 0.035, 0.42], bars, { hidden: "foot" }));
  }
}

export function barrel(m: Modeller, radius: number): void {
  turned(
    m,
    6,
    [
      [radius * 0.8, 0, "wood2"],
      [radius, radius, "gold1"],
      [radius, radius * 1.25, "wood2"],
      [radius * 0.8, radius * 2.1, "wood3"],
    ],
    { lid: "wood4", hidden: "foot" },
  );
}

export function wheel(m: Modeller): void {
  box(m, [0.1, 0.26, 0.1], "wood1", { hidden: "foot" });
  m.at({ y: 0.34, turnX: TAU / 4 }, () => {
    m.at({ y: -0.03 }, () =>
      turned(
        m,
        8,
        [
          [0.25, 0, "wood2"],
          [0.25, 0.06, "wood2"],
        ],
        { lid: "wood4", foot: "wood3" },
      ),
    );
    m.at({ y: -0.06 }, () =>
      turned(m, 6, [
        [0.08, 0, "gold2"],
        [0.08, 0.12, "gold2"],
      ]),
    );
  });
}

/** A cabin window in the stern: a bright pane in a frame, facing +z. */
export function sternWindow(m: Modeller, frame: Paint, pane: Paint): void {
  box(m, [0.4, 0.4, 0.07], frame);
  m.shaded(0.3, () => m.at({ y: 0.07, z: 0.03 }, () => box(m, [0.26, 0.26, 0.06], pane)));
}

export function crowsNest(m: Modeller, side: Paint, rim: Paint): void {
  turned(
    m,
    8,
    [
      [0.1, 0, "wood2"],
      [0.23, 0.16, side],
      [0.25, 0.36, rim],
    ],
    { lid: "wood4" },
  );
}

export function bench(m: Modeller, width: number): void {
  box(m, [width, 0.06, 0.24], "red1", { top: "red2" });
}

/** An oar that rests on the rail of the small boat, close to the hull. */
export function oar(m: Modeller, side: number): void {
  const path = [
    point(side * 0.2, 0.98, -0.25),
    point(side * 0.64, 0.82, 0.05),
    point(side * 0.7, 0.36, 0.78),
  ];
  pole(m, path, 0.045, "sail2", { sides: 3 });
  // The blade is nearly flat, so that it can be seen from above.
  m.at({ x: side * 0.69, y: 0.4, z: 0.72, turnX: 2.1 }, () =>
    box(m, [0.2, 0.48, 0.05], "red2", { taper: 1.2 }),
  );
}
