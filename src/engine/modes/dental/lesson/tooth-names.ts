// The numbers and names of the teeth, as dentists all over the world use them (FDI).
import { translate } from "../../../texts/translate";

export const TOOTH_NAMES = [
  "Incisivo central",
  "Incisivo lateral",
  "Canino",
  "1º pré-molar",
  "2º pré-molar",
  "1º molar",
  "2º molar",
] as const;

const QUADRANTS: Readonly<Record<string, number>> = { UE: 1, UD: 2, LD: 3, LE: 4 };

interface ToothInfo {
  readonly quadrant: number;
  readonly n: number;
  readonly name: string;
}

/** Null for parts of the mouth that are no teeth. Right and left are the patient's. */
export function toothInfo(part: string): ToothInfo | null {
  const [, arch, place, side] = /^([UL])([1-7])([DE])$/.exec(part) ?? [];
  if (!arch || !place || !side) return null;
  const quadrant = QUADRANTS[arch + side];
  const values = {
    dente: translate(TOOTH_NAMES[Number(place) - 1]),
    arco: translate(arch === "U" ? "superior" : "inferior"),
    lado: translate(quadrant === 1 || quadrant === 4 ? "direito" : "esquerdo"),
  };
  const name = translate("{dente} {arco} {lado}", values);
  return { quadrant, n: quadrant * 10 + Number(place), name };
}
