// The larger pictures of the pirate screens: the skull over the logo, the buoy in the water.
import { ICONS } from "../../../kit/cards/icons";
import { PAINTS, type Paint } from "../../../kit/cards/paints";
import { cutout, type Plane, plane, svg } from "../../../kit/cards/shapes";

const SKULL = "38,34 82,34 92,48 92,68 82,78 82,94 38,94 38,78 28,68 28,48";
const HAT = "14,44 22,26 42,18 50,4 70,4 78,18 98,26 106,44 88,40 60,46 32,40";
const BLADES = ["14,86 20,92 92,30 98,14 84,20", "106,86 100,92 28,30 22,14 36,20"] as const;
const GUARDS = ["6,78 28,98 22,102 2,84", "114,78 92,98 98,102 118,84"] as const;
const GRIPS = ["4,94 12,102 4,110 -4,102", "116,94 108,102 116,110 124,102"] as const;
const TEETH = [48, 58.5, 69].map((x): Plane => ["night0", `${x},84 ${x + 3},84 ${x + 3},94 ${x},94`]);

/** A skull with a captain's hat over crossed sabres. */
export function emblemSvg(): string {
  const planes: Plane[] = [
    ["stone4", BLADES[0]],
    ["stone3", "20,92 92,30 98,14 17,89"],
    ["stone4", BLADES[1]],
    ["stone3", "100,92 28,30 22,14 103,89"],
    ["gold2", GUARDS[0]],
    ["gold1", GUARDS[1]],
    ["wood3", GRIPS[0]],
    ["wood2", GRIPS[1]],
    ["sail2", SKULL],
    ["sail1", "82,34 92,48 92,68 82,78 82,94 70,94 70,80 78,66"],
    ["night0", "37,56 54,53 56,68 44,72 36,66"],
    ["night0", "83,56 66,53 64,68 76,72 84,66"],
    ["night0", "60,68 55,78 65,78"],
    ...TEETH,
    ["night1", HAT],
    ["night0", "60,46 88,40 106,44 98,26 78,18 70,4 60,4"],
    ["gold2", "14,44 32,40 60,46 88,40 106,44 105,38 88,34 60,40 32,34 15,38"],
    ["gold1", "60,46 88,40 106,44 105,38 88,34 60,40"],
    ["red2", "60,12 68,20 60,30 52,20"],
    ["red3", "60,12 52,20 60,30"],
  ];
  return svg("-10 -4 140 120", cutout({ outline: [...BLADES, ...GUARDS, ...GRIPS, SKULL, HAT], planes }, 9));
}

function waves(y: number, height: number, paint: Paint, shift: number, length: number): string {
  let path = `M-20,130V${y}`;
  for (let x = shift - 40; x <= 350; x += length) {
    path += `L${x},${y - height}L${x + 0.6 * length},${y + height / 2}`;
  }
  return `<path d="${path}V130Z" fill="${PAINTS[paint]}"/>`;
}

/** The picture at the top of the offer to continue. */
export function buoySceneSvg(): string {
  const buoy = svg("-1 -1 34 34", cutout(ICONS.buoy), ` x="112" y="4" width="96" height="96"`);
  return svg(
    "0 0 320 104",
    `${plane(["sea4", "0,0 320,0 320,104 0,104"])}
    ${plane(["sea5", "0,0 190,0 120,104 0,104"], ` opacity=".45"`)}
    ${waves(58, 7, "sea3", 0, 46)}<g transform="rotate(-9 160 52)">${buoy}</g>
    ${waves(70, 7, "sea5", 10, 40)}${waves(76, 7, "sea2", 10, 40)}${waves(91, 6, "sea1", 28, 40)}`,
    ` width="320" height="104" preserveAspectRatio="xMidYMid slice"`,
  );
}
