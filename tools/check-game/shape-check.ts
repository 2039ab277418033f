// Holds data against the shape that the engine's types give it, and tells in plain words what doesn't fit.
import { isRecord } from "../../src/engine/core/plain-record";
import type { NamesByType } from "./game-names";
import { instead, nearest } from "./nearest";
import type { KindsShape, RecordShape, Shape } from "./shapes";

/** Takes a mistake with its place in the data, like ".rules[0].if". */
export type Tell = (path: string, text: string) => void;

/** Says in a message what a name of each type stands for. */
const NOUNS: Readonly<Record<string, string>> = {
  AnimalKey: "animal",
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
  CustomScreen: "custom screen",
  FoeName: "foe with the tag or of the kind",
  Language: "language",
};

/** The names that are judged by how they are written, since no list holds them all. */
const WRITTEN: Readonly<Record<string, { readonly as: RegExp; readonly hint: string }>> = {
  BoardLayout: { as: /^[\s/._mMiIcCkq]*$/, hint: "takes only . _ m M i I c C k q, and / between the rows" },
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

/** Gives the last part of a path, like "at[1]". */
const lastOf = (path: string) => /[^.[\]]+(?:\[\d+\])*$/.exec(path)?.[0] ?? "";

type ShapeOf<Is extends Shape["is"]> = Extract<Shape, { is: Is }>;
type Data = Readonly<Record<string, unknown>>;

export class ShapeCheck {
  constructor(
    private readonly names: NamesByType,
    private readonly tell: Tell,
    /** Is called with every name that the data uses, and with the type of that name. */
    private readonly hear: (type: string, name: string) => void = () => {},
  ) {}

  /** `owner` is the name that messages give to the record with this value. */
  check(value: unknown, shape: Shape, path: string, owner: string): void {
    if (!fits(value, shape)) {
      this.tellOf(path, owner, `must be ${KIND_NAMES[shape.is]}, not ${kindOf(value)}`);
    } else if (shape.is === "text") {
      this.text(value as string, shape, path, owner);
    } else if (shape.is === "number") {
      this.number(value as number, shape, path, owner);
    } else if (shape.is === "list") {
      this.list(value as readonly unknown[], shape, path, owner);
    } else if (shape.is === "table") {
      for (const [name, each] of Object.entries(value as Data)) {
        this.check(name, shape.names, `${path}.${name}`, owner);
        this.check(each, shape.of, `${path}.${name}`, owner);
      }
    } else if (shape.is === "either") {
      const fitting = shape.of.find((each) => fits(value, each));
      if (fitting) this.check(value, fitting, path, owner);
    } else if (shape.is === "kinds") {
      this.kind(value as Data, shape, path);
    } else if (shape.is === "record") {
      this.record(value as Data, shape, path, lastOf(path) || owner);
    }
  }

  private tellOf(path: string, owner: string, text: string): void {
    this.tell(path, `${owner}: \`${lastOf(path)}\` ${text}`);
  }

  private number(
    value: number,
    { max = Infinity, min = -Infinity, whole }: ShapeOf<"number">,
    path: string,
    owner: string,
  ): void {
    if (value < min || value > max) this.tellOf(path, owner, `is ${value}, but goes ${range(min, max)}`);
    else if (whole && !Number.isInteger(value)) {
      this.tellOf(path, owner, `is ${value}, but takes whole numbers only`);
    }
  }

  private list(list: readonly unknown[], { length, of }: ShapeOf<"list">, path: string, owner: string): void {
    if (length !== undefined && list.length !== length) {
      this.tellOf(path, owner, `has ${list.length} entries and needs ${length}`);
      return;
    }
    for (const [i, each] of list.entries()) this.check(each, of, `${path}[${i}]`, owner);
  }

  private kind(value: Data, { kinds, noun }: KindsShape, path: string): void {
    const { type } = value;
    const kind = typeof type === "string" ? kinds.get(type) : undefined;
    const mistyped = Object.keys(value).find((name) => nearest(name, ["type"]) !== undefined);
    if (kind) this.record(value, kind, path, String(type));
    else if (type !== undefined) {
      this.tell(`${path}.type`, `there is no ${noun} \`${type}\`${instead(String(type), [...kinds.keys()])}`);
    } else if (mistyped) {
      this.tell(`${path}.${mistyped}`, `this ${noun} has no \`${mistyped}\`; did you mean \`type\`?`);
    } else this.tell(path, `this ${noun} lacks its \`type\``);
  }

  private record(value: Data, { fields, others }: RecordShape, path: string, owner: string): void {
    const isMissing = (name: string) => value[name] === undefined || value[name] === null;
    const free = [...fields.keys()].filter(isMissing);
    const lacking = free.filter((name) => fields.get(name)?.needed);
    const given = Object.keys(value).filter((name) => !isMissing(name));
    const unknown = given.filter((name) => !fields.has(name) && !others?.test(name));
    for (const name of given) {
      const field = fields.get(name);
      if (field) this.check(value[name], field.shape, `${path}.${name}`, owner);
    }
    // If one field is unknown and one is missing, it is most likely the same field under a wrong name.
    const swapped = unknown.length === 1 && lacking.length === 1 ? lacking[0] : undefined;
    const meant = unknown.map((name) => nearest(name, free) ?? swapped ?? nearest(name, fields.keys()));
    unknown.forEach((name, i) => {
      const hint = meant[i] ? `; did you mean \`${meant[i]}\`?` : instead(name, free);
      this.tell(`${path}.${name}`, `${owner} has no \`${name}\`${hint}`);
    });
    // A message about `heigth` is enough: another one about the missing `height` would say the same.
    for (const name of lacking) if (!meant.includes(name)) this.tell(path, `${owner} lacks \`${name}\``);
  }

  private text(value: string, shape: ShapeOf<"text">, path: string, owner: string): void {
    const { choices = [], isList, names } = shape;
    if (choices.includes(value)) return;
    if (isList) {
      for (const each of value.split(",")) this.text(each.trim(), { ...shape, isList: false }, path, owner);
      return;
    }
    const written = WRITTEN[names ?? ""];
    if (written) {
      if (!written.as.test(value)) this.tellOf(path, owner, written.hint);
    } else if (names === "ButtonAction") {
      this.command(value, path);
    } else if (names) {
      this.name(value, names, choices, path);
    } else if (choices.length > 0) {
      this.tellOf(path, owner, `can't be \`${value}\`${instead(value, choices)}`);
    }
  }

  /** Some commands name something behind a colon, as "level:meadow" does. */
  private command(value: string, path: string): void {
    const [command = "", asked = ""] = value.split(/:(.*)/s);
    this.name(command, "ButtonAction", [], path);
    if (command === "level") this.name(asked, "LevelId", [], path);
    if (command === "screen") this.name(asked, "CustomScreen", [], path);
  }

  private name(name: string, names: string, choices: readonly string[], path: string): void {
    const known = this.names[names];
    this.hear(names, name);
    const isSign = names === "Icon" && !/^\w\w/.test(name);
    // An empty text is right: it says that there is nothing to name.
    if (name === "" || isSign || !known || known.has(name)) return;
    const noun = NOUNS[names] ?? "name";
    this.tell(path, `there is no ${noun} \`${name}\`${instead(name, [...known, ...choices])}`);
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
