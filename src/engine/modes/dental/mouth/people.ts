// The drawn patients: what tells one face from another.

export interface Lips {
  /** How thick they are, as a factor. */
  readonly full: number;
  /** How much redder they are than the skin, from 0 to 1. */
  readonly red: number;
}

export interface Person {
  readonly hair: string;
  readonly eyes: string;
  readonly shirt: string;
  /** Half the width of the head. */
  readonly width: number;
  readonly nose: number;
  readonly brows: number;
  readonly lips: Lips;
  readonly cut: "curls" | "pigtails" | "long" | "bald";
  /** The colour of a bow in the hair. */
  readonly bow?: string;
  readonly freckles?: boolean;
  readonly glasses?: boolean;
  readonly wrinkles?: boolean;
  readonly moustache?: boolean;
}

const PEOPLE: readonly Person[] = [
  {
    hair: "#4a2f35",
    eyes: "#6b4226",
    shirt: "#f2b63c",
    width: 5.2,
    nose: 1.62,
    brows: 1.7,
    lips: { full: 0.7, red: 0.3 },
    cut: "curls",
  },
  {
    hair: "#d0702c",
    eyes: "#3c8f5a",
    shirt: "#7a5cc0",
    width: 5.35,
    nose: 1.08,
    brows: 0.9,
    lips: { full: 0.75, red: 0.9 },
    cut: "pigtails",
    bow: "#43b9c6",
    freckles: true,
  },
  {
    hair: "#e0a83a",
    eyes: "#2f74b8",
    shirt: "#e0627a",
    width: 5.3,
    nose: 1.22,
    brows: 1,
    lips: { full: 0.95, red: 1 },
    cut: "long",
  },
  {
    hair: "#b9b6c2",
    eyes: "#5a6f8f",
    shirt: "#3f7f78",
    width: 5.55,
    nose: 1.9,
    brows: 1.8,
    lips: { full: 0.55, red: 0.2 },
    cut: "bald",
    glasses: true,
    wrinkles: true,
    moustache: true,
  },
  {
    hair: "#2b2530",
    eyes: "#4a3a2a",
    shirt: "#4b8fd0",
    width: 5.25,
    nose: 1.49,
    brows: 1.5,
    lips: { full: 0.8, red: 0.4 },
    cut: "long",
  },
  {
    hair: "#7a4526",
    eyes: "#3f7fbf",
    shirt: "#e58a3c",
    width: 5.25,
    nose: 1.35,
    brows: 1.1,
    lips: { full: 1, red: 0.9 },
    cut: "long",
  },
];

/** The mouth's seed chooses the patient. */
export const personOf = (seed: number) => PEOPLE[Math.abs(Math.round(seed)) % PEOPLE.length];
