// Draws the things on the hills, with light from the left. The foot of each is at (0, 0), and a tree is about 60
// pixels high.
type Context = CanvasRenderingContext2D;
export type LandThing = (context: Context) => void;
type Corner = readonly [x: number, y: number];

function plane(context: Context, colour: string, ...corners: readonly Corner[]): void {
  context.beginPath();
  for (const [x, y] of corners) context.lineTo(x, y);
  context.closePath();
  context.fillStyle = colour;
  context.fill();
}

function blob(context: Context, colour: string, x: number, y: number, rx: number, ry = rx): void {
  context.beginPath();
  context.ellipse(x, y, rx, ry, 0, 0, 2 * Math.PI);
  context.fillStyle = colour;
  context.fill();
}

export function roundTree(leaf: string, shade: string, trunk: string): LandThing {
  return (context) => {
    plane(context, trunk, [-3, 4], [-2, -26], [2, -26], [4, 4]);
    blob(context, shade, 2, -38, 20, 21);
    blob(context, leaf, -2, -41, 17, 18);
  };
}

export function fir(leaf: string, shade: string, trunk: string): LandThing {
  return (context) => {
    plane(context, trunk, [-3, 4], [-3, -10], [3, -10], [3, 4]);
    for (const [low, wide] of [
      [-8, 20],
      [-24, 16],
      [-40, 11],
    ] as const) {
      plane(context, shade, [-wide, low], [0, low - 26], [wide, low]);
      plane(context, leaf, [-wide, low], [0, low - 26], [0.15 * wide, low]);
    }
  };
}

export const barn: LandThing = (context) => {
  plane(context, "#d2574a", [-26, 4], [-26, -22], [0, -42], [26, -22], [26, 4]);
  plane(context, "#b8443c", [10, 4], [10, -34], [26, -22], [26, 4]);
  plane(context, "#fff6e0", [-30, -19], [0, -43], [30, -19], [30, -25], [0, -49], [-30, -25]);
  plane(context, "#fff6e0", [-9, 4], [-9, -15], [9, -15], [9, 4]);
  plane(context, "#8a4f2a", [-7, 4], [-7, -13], [7, -13], [7, 4]);
};

export const fence: LandThing = (context) => {
  for (const x of [-36, -18, 0, 18, 36]) {
    plane(context, "#fff6e0", [x - 2.5, 4], [x - 2.5, -13], [x, -16], [x + 2.5, -13], [x + 2.5, 4]);
  }
  for (const y of [-10, -3]) plane(context, "#fff6e0", [-42, y], [42, y], [42, y + 3], [-42, y + 3]);
};

export const palm: LandThing = (context) => {
  plane(context, "#b9783f", [-4, 4], [1, -30], [8, -52], [12, -51], [7, -28], [5, 4]);
  for (const [x, y, droop] of [
    [-24, -46, 10],
    [-12, -66, 4],
    [18, -72, 2],
    [36, -58, 6],
    [34, -40, 12],
  ] as const) {
    plane(
      context,
      x < 10 ? "#58b34a" : "#2f8042",
      [10, -55],
      [(x + 10) / 2, y - 8],
      [x, y + droop],
      [10, -49],
    );
  }
};

export const boat: LandThing = (context) => {
  plane(context, "#fff6e0", [-2, -8], [-2, -40], [-20, -8]);
  plane(context, "#ffd23f", [2, -8], [2, -34], [17, -8]);
  plane(context, "#d2574a", [-24, -6], [24, -6], [16, 4], [-16, 4]);
};

export const snowman: LandThing = (context) => {
  for (const [y, radius] of [
    [-9, 14],
    [-29, 10],
  ] as const) {
    blob(context, "#c3d9f0", 1, y + 1, radius);
    blob(context, "#ffffff", -1, y, radius - 1.5);
  }
  for (const x of [-4, 3]) blob(context, "#3a2f63", x, -32, 1.5);
  plane(context, "#f08a3c", [-1, -29], [10, -27], [-1, -26]);
  plane(context, "#e2483a", [-10, -22], [9, -22], [8, -18], [-9, -18]);
};

export const cottage: LandThing = (context) => {
  plane(context, "#6253b0", [-18, 4], [-18, -18], [18, -18], [18, 4]);
  plane(context, "#231c58", [-23, -16], [0, -38], [23, -16]);
  for (const x of [-12, 4]) plane(context, "#ffd86a", [x, -4], [x, -13], [x + 8, -13], [x + 8, -4]);
};
