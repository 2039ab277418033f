// Writes games/reference.md: all that a game's files can say, from the engine's own types and tables.
import { join } from "node:path";
import { fileURLToPath } from "node:url";
import { SYNTH_SOUNDS } from "../../src/engine/audio/synth";
import { isRecord } from "../../src/engine/core/plain-record";
import type { ComponentField } from "../../src/engine/level/component-fields";
import { COMPONENT_TYPES, type ComponentTypeInfo } from "../../src/engine/level/component-types";
import type { ComponentType } from "../../src/engine/level/components";
import { VISUAL_CONFIG } from "../../src/engine/level/constants";
import { FILLED_IN } from "../../src/engine/level/level-reader";
import { GAME_CONFIG } from "../../src/engine/platform/config";
import { MENU_TEXTS } from "../../src/engine/texts/menu-texts";
import { PLAY_TEXTS } from "../../src/engine/texts/play-texts";
import { usualScreens } from "../../src/engine/ui/usual-screens";
import { modeCounters } from "../check-game/counters";
import { COMMAND_NOTES } from "./command-notes";
import { COMPONENT_NOTES } from "./component-notes";
import { CONDITION_NOTES } from "./condition-notes";
import { TypeWords } from "./type-words";

const root = fileURLToPath(new URL("../..", import.meta.url));
const engine = (file: string) => join(root, "src/engine", file);

/** The parts of a level: interface and heading. Where one names another it leads to that heading. */
const LEVEL_PARTS = {
  BlockEntry: "Blocks",
  DecorDef: "Decor",
  WeatherDef: "Weather",
  RegionDef: "Regions",
  ItemDef: "Items",
  HudButtonDef: "Buttons",
  NpcTrade: "Trade",
  ShopItem: "Shop",
  CutsceneStep: "Cutscene",
  CinematicScene: "Cinematic",
  CinematicSprite: "Sprites",
  Scene3dDef: "Scene3d",
  TerrainDef: "Terrain",
  PropDef: "Props",
  SchoolDef: "Schools",
} as const;

const SCREEN_PARTS = {
  StyleSection: "Style",
  ScreenSection: "Any screen",
  TitleSection: "Title",
  TitleArt: "Title pictures",
  LevelsSection: "Levels",
  ControlsSection: "Controls",
  AchievementsSection: "Achievement list",
  PauseSection: "Pause",
  GameoverSection: "Gameover",
  CompleteSection: "Complete",
  HudSection: "Hud",
  CustomScreenDef: "Custom",
  ScreenButtonDef: "Screen buttons",
  ElementUiDef: "Elements",
  ElementUiStyle: "Element style",
  ElementScreenDef: "Element screens",
  UiElementDef: "Element",
} as const;

const types = new TypeWords(
  [
    "level/level-def.ts",
    "level/rule-def.ts",
    "platform/config.ts",
    "host/flow/campaign.ts",
    "ui/screens-types.ts",
    "ui/achievements.ts",
    "level/names.ts",
  ].map(engine),
  { ...LEVEL_PARTS, ...SCREEN_PARTS, EntityDef: "Entities", LevelRule: "Rules" },
);

const row = (...cells: string[]) => `| ${cells.map((cell) => cell.replaceAll("|", "\\|")).join(" | ")} |`;

function table(heads: readonly string[], rows: readonly string[][]): string {
  return [row(...heads), row(...heads.map(() => "---")), ...rows.map((cells) => row(...cells))].join("\n");
}

/** What must be there is bold. */
const nameOf = ({ name, needed }: { name: string; needed: boolean }) =>
  needed ? `**\`${name}\`**` : `\`${name}\``;

function fieldTable(name: string, fields = types.members(name)): string {
  const rows = fields.map((field) => [nameOf(field), types.say(field.node), field.about]);
  const about = types.about(name);
  return `${about && `${about}\n\n`}${table(["field", "value", ""], rows)}`;
}

/** The file's name is the level's id, and some lists may be left out. */
const levelFields = types
  .members("LevelDef")
  .filter(({ name }) => name !== "id")
  .map((field) => ({ ...field, needed: field.needed && !FILLED_IN.some((name) => name === field.name) }));

const parts = (sections: Readonly<Record<string, string>>, tableOf = fieldTable) =>
  Object.entries(sections).flatMap(([name, heading]) => [`### ${heading}`, tableOf(name)]);

const TEXTS = { ...MENU_TEXTS, ...PLAY_TEXTS };

/** What a field of a screen usually is; texts in English. */
function usually(value: unknown): string {
  if (value === GAME_CONFIG.name) return "the game's name";
  if (value === undefined || value === "" || typeof value === "object") return "";
  return typeof value === "string" ? (TEXTS[value]?.en ?? value) : `\`${value}\``;
}

/** "TitleSection" tells of the screens' member `title`. */
function screenTable(name: string): string {
  const member = name.replace("Section", "").toLowerCase();
  const usual: unknown = (usualScreens as Readonly<Record<string, unknown>>)[member];
  if (!isRecord(usual)) return fieldTable(name);
  const rows = types
    .members(name)
    .map((field) => [`\`${field.name}\``, types.say(field.node), usually(usual[field.name]), field.about]);
  return table(["field", "value", "usually", ""], rows);
}

function namedTable(name: string, head: string): string {
  return table(
    [head, ""],
    types.members(name).map((each) => [`\`${each.name}\``, each.about]),
  );
}

/** An interface that lists kinds of records, with the fields of each. */
function kindTable(name: string, head: string): string {
  const rows = types.members(name).map(({ about, name: kind, node }) => {
    const fields = types
      .fields(node)
      .map((field) => `${nameOf(field)}: ${types.say(field.node)}${field.about && ` (${field.about})`}`);
    return [`\`${kind}\``, about, fields.join("<br>")];
  });
  return table([head, "", "fields"], rows);
}

function rangeOf(field: ComponentField): string {
  if (field.type === "select") return field.options.map((option) => `\`${option}\``).join(", ");
  if (field.type === "bool") return "`true`, `false`";
  if (field.type !== "number") return field.type === "color" ? "colour" : "text";
  const { max, min } = field;
  if (min === undefined) return "number";
  return max === undefined ? `${min} or more` : `${min} to ${max}`;
}

function component([type, { fields }]: [string, ComponentTypeInfo]): string[] {
  const [about, notes] = COMPONENT_NOTES[type as ComponentType] as [string, Readonly<Record<string, string>>];
  const rows = Object.entries(fields).flatMap(([name, field]) =>
    // The tools of `cleaning` are told once, below it.
    /^tool\d/.test(name)
      ? []
      : [
          [
            `\`${name}\``,
            field.default === "" ? "" : `\`${field.default}\``,
            rangeOf(field),
            notes[name] ?? "",
          ],
        ],
  );
  return [
    `### ${type}`,
    about,
    ...(rows.length > 0 ? [table(["field", "when missing", "value", ""], rows)] : []),
    ...(type === "cleaning" ? [toolTable(fields)] : []),
  ];
}

function toolTable(fields: ComponentTypeInfo["fields"]): string {
  const names = Object.keys(fields).filter((name) => name.startsWith("tool1"));
  const rows = names.map((first) => {
    const each = Array.from({ length: 8 }, (_, i) => fields[first.replace("1", String(i + 1))]?.default);
    const field = fields[first];
    return [`\`${first.replace("1", "N")}\``, each.join(", "), field ? rangeOf(field) : ""];
  });
  return `Its tools, with a number from 1 to 8 for \`N\`:\n\n${table(["field", "when missing, tool 1 to 8", "value"], rows)}`;
}

function components(wanted: (info: ComponentTypeInfo) => boolean): string[] {
  return Object.entries(COMPONENT_TYPES)
    .filter(([, info]) => wanted(info))
    .flatMap(component);
}

function counters(): string {
  const rows = [...modeCounters(root)].flatMap(([mode, names]) =>
    names.size > 0
      ? [
          [
            mode,
            [...names]
              .sort()
              .map((name) => `\`${name}\``)
              .join(", "),
          ],
        ]
      : [],
  );
  return table(["mode", "counters"], rows);
}

/** A line for each setting. */
function lookText(): string {
  const groups = Object.entries(VISUAL_CONFIG).map(([group, settings]) => {
    const lines = Object.entries(settings).map(([name, value]) => `    "${name}": ${JSON.stringify(value)}`);
    return `  "${group}": {\n${lines.join(",\n")}\n  }`;
  });
  return `{\n${groups.join(",\n")}\n}`;
}

export function reference(): string {
  const paragraphs = [
    "# All that a game's files can say",
    `For the way through them see [README.md](README.md). This page is written from the engine's own types and tables:
\`npx vitest run tools/maker-pages -u\` writes it anew.`,
    "A field in **bold** must be there, others may be missing. Lengths are blocks, times seconds; `y` points up.",

    "## Level",
    "The file `levels/<id>.json`.",
    fieldTable("LevelDef", levelFields),
    ...parts(LEVEL_PARTS),

    "### Names",
    "Where these pages say one of these words, a text with such a name stands.",
    table(["word", "what the text names"], types.names),

    "## Entities",
    fieldTable("AnyEntity"),
    "And, by its `type`:",
    kindTable("EntityTypes", "type"),

    "### Engine items",
    "These the engine itself gives or asks for. A level's `items` give them a name and a picture in the corner of the screen. A tool in the player's hand keeps the engine's name, which `texts.ts` can change: `Graveto: { en: \"Cutlass\" }`.",
    namedTable("EngineItems", "item"),

    "## Rules",
    fieldTable("LevelRule"),
    "### Events",
    "What `when` can wait for.",
    kindTable("RuleEvents", "type"),
    "### Conditions",
    fieldTable("RuleCondition"),
    namedTable("GameVariables", "variable"),
    "### Actions",
    "What `do` can do.",
    kindTable("RuleActions", "type"),

    "## Components of levels",
    ...components(({ mode, scope }) => scope === "level" && !mode),
    "## Components of entities",
    ...components(({ scope }) => scope === "entity"),
    "## Game modes",
    "Components that stand for a whole game.",
    ...components(({ mode }) => mode === true),

    "## Achievements",
    fieldTable("Achievement"),
    table(
      ["condition", ""],
      Object.entries(CONDITION_NOTES).map(([type, about]) => [`\`${type}\``, about]),
    ),
    "### Counters",
    counters(),

    "## Sounds without a file",
    `The engine makes these itself, unless a clip of that name is there: ${SYNTH_SOUNDS.map((name) => `\`${name}\``).join(", ")}.`,

    "## game.json",
    fieldTable("GameConfig"),
    "## campaign.json",
    fieldTable("Campaign"),

    "## look.json",
    "The colours of light, ground and plants. What stands here holds without the file; a group in it replaces this one whole.",
    `\`\`\`json\n${lookText()}\n\`\`\``,

    "## Screens",
    "What `screens.ts` can say. `usualScreens` has all that must be there.",
    fieldTable("ScreensConfig"),
    ...parts(SCREEN_PARTS, screenTable),
    "### Commands",
    "What a button can do, and on which screens. Elsewhere it does nothing. The element screen `menu` counts as `title`.",
    table(
      ["command", "", "screens"],
      Object.entries(COMMAND_NOTES).map(([command, [does, screens, asks]]) => [
        `\`${command}${asks ? `:<${asks}>` : ""}\``,
        does,
        screens,
      ]),
    ),
  ];
  return `${paragraphs.join("\n\n")}\n`;
}
