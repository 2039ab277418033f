// Holds data against the shape that the engine's types give it, and tells in plain words what doesn't fit.
import { isRecord } from "../../src/engine/core/plain-record";
import type { NamesByType } from "./game-names";
import { instead, nearest } from "./nearest";
import type { Field, KindsShape, RecordShape, Shape } from "./shapes";

/** Hears of a mistake and of its place in the data: ".rules[0].if". */
export type Tell = (path: string, text: string) => void;

/** What the names of each type are names of. */
const NOUNS: Readonly<Record<string, string>> = {
  GameFolder: "game",
  LevelId: "level",
  PictureKey: "picture",
  Icon: "picture",
  LookKey: "picture or sheet",
  SheetKey: "sheet",
  ModelKey: "model",
  SoundKey: "sound",
  MusicKey: "song",
  ItemId: "item",
  GroupName: "group of blocks",
  TagName: "entity with the tag",
  ButtonId: "button",
  ButtonAction: "action",
  FoeName: "foe with the tag or of the kind",
  Language: "language",
};

/** Names that can be told by how they are written. */
const WRITTEN: Readonly<Record<string, { readonly as: RegExp; readonly hint: string }>> = {
  Colour: { as: /^(#([\da-f]{3}|[\da-f]{6})|[a-z]+)$/i, hint: 'is no colour: write it as "#ffcc00"' },
  KeyCode: { as: /^[A-Z][a-z]+\w*$/, hint: 'is no key: write it as "KeyB", "Digit1" or "Space"' },
};

const KIND_NAMES: Readonly<Record<Shape["is"], string>> = {
  anything: "a value",
  switch: "true or false",
  number: "a number",
  text: "a text in quotes",
  list: "a list in [ ]",
  table: "a record in { }",
  record: "a record in { }",
  kinds: "a record in { }",
  either: "something else",
};

export class ShapeCheck {
  constructor(
    private readonly names: NamesByType,
    private readonly tell: Tell,
  ) {}

  /** `owner` is what messages call the record that the value belongs to. */
  check(value: unknown, shape: Shape, path = "", owner = ""): void {
    const say = (text: string) => this.tell(path, `${owner && `${owner}: `}${text}`);
    const field = /[^.[\]]+(?:\[\d+\])*$/.exec(path)?.[0] ?? "";
    if (!fits(value, shape)) {
      say(`\`${field}\` must be ${KIND_NAMES[shape.is]}, not ${kindOf(value)}`);
    } else if (shape.is === "text") {
      this.text(String(value), shape, path, say, field);
    } else if (shape.is === "number") {
      const { max = Infinity, min = -Infinity, whole } = shape;
      const number = Number(value);
      if (number < min || number > max) say(`\`${field}\` is ${number}, but goes ${range(min, max)}`);
      else if (whole && !Number.isInteger(number))
        say(`\`${field}\` is ${number}, but takes whole numbers only`);
    } else if (shape.is === "list") {
      const list = value as readonly unknown[];
      if (shape.length !== undefined && list.length !== shape.length) {
        say(`\`${field}\` has ${list.length} entries and needs ${shape.length}`);
      } else for (const [i, each] of list.entries()) this.check(each, shape.of, `${path}[${i}]`, owner);
    } else if (shape.is === "table") {
      for (const [name, each] of Object.entries(value as object)) {
        this.check(name, shape.names, `${path}.${name}`, owner);
        this.check(each, shape.of, `${path}.${name}`, owner);
      }
    } else if (shape.is === "either") {
      const fitting = shape.of.find((each) => fits(value, each));
      if (fitting) this.check(value, fitting, path, owner);
    } else if (shape.is === "kinds") {
      this.kind(value as Record<string, unknown>, shape, path);
    } else if (shape.is === "record") {
      this.record(value as Record<string, unknown>, shape, path, field || owner);
    }
  }

  private kind(value: Record<string, unknown>, { kinds, noun }: KindsShape, path: string): void {
    const { type } = value;
    const kind = typeof type === "string" ? kinds.get(type) : undefined;
    if (kind) this.record(value, kind, path, String(type));
    else if (type === undefined) this.tell(path, `this ${noun} lacks its \`type\``);
    else
      this.tell(`${path}.type`, `there is no ${noun} \`${type}\`${instead(String(type), [...kinds.keys()])}`);
  }

  private record(value: Record<string, unknown>, shape: RecordShape, path: string, owner: string): void {
    const { fields, others } = shape;
    const unused = [...fields.keys()].filter((name) => !(name in value));
    for (const [name, each] of Object.entries(value)) {
      const field: Field | undefined = fields.get(name);
      // As good as not there.
      if (each === null || each === undefined) continue;
      if (field) this.check(each, field.shape, `${path}.${name}`, owner);
      else if (!others?.test(name)) {
        this.tell(`${path}.${name}`, `${owner} has no \`${name}\`${instead(name, unused)}`);
      }
    }
    for (const [name, { needed }] of fields) {
      if (
        needed &&
        (value[name] === undefined || value[name] === null) &&
        !this.isMistyped(name, value, shape)
      ) {
        this.tell(path, `${owner} lacks \`${name}\``);
      }
    }
  }

  /** Whoever hears of `heigth` needn't hear that `height` is missing. */
  private isMistyped(missing: string, value: Record<string, unknown>, { fields }: RecordShape): boolean {
    return Object.keys(value).some((name) => !fields.has(name) && nearest(name, [missing]) !== undefined);
  }

  private text(
    value: string,
    { choices, names }: Extract<Shape, { is: "text" }>,
    path: string,
    say: (text: string) => void,
    field: string,
  ): void {
    if (choices?.includes(value) || (!choices && !names)) return;
    const written = WRITTEN[names ?? ""];
    if (written) {
      if (!written.as.test(value)) say(`\`${field}\` ${written.hint}`);
      return;
    }
    if (!names) {
      say(`\`${field}\` can't be \`${value}\`${instead(value, choices ?? [])}`);
      return;
    }
    // An empty text names nothing on purpose.
    const known = this.names[names];
    const name = names === "ButtonAction" ? value.replace(/:.*/s, "") : value;
    const isSign = names === "Icon" && !/^\w\w/.test(value);
    if (value === "" || isSign || !known || known.has(name)) return;
    const all = [...known, ...(choices ?? [])];
    this.tell(path, `there is no ${NOUNS[names] ?? "name"} \`${name}\`${instead(name, all)}`);
  }
}

function fits(value: unknown, shape: Shape): boolean {
  switch (shape.is) {
    case "anything":
      return true;
    case "switch":
      return typeof value === "boolean";
    case "number":
      return typeof value === "number";
    case "text":
      return typeof value === "string";
    case "list":
      return Array.isArray(value);
    case "either":
      return shape.of.some((each) => fits(value, each));
    default:
      return isRecord(value);
  }
}

function kindOf(value: unknown): string {
  if (Array.isArray(value)) return "a list";
  if (isRecord(value)) return "a record";
  return typeof value === "string" ? "a text" : `${value}`;
}

function range(min: number, max: number): string {
  if (max === Infinity) return `from ${min} up`;
  return min === -Infinity ? `up to ${max}` : `from ${min} to ${max}`;
}
