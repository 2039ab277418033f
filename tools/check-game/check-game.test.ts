import { mkdirSync, mkdtempSync, readdirSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { dirname, join } from "node:path";
import { fileURLToPath } from "node:url";
import { afterAll, expect, test } from "vitest";
import { checkGame } from "./check-game";
import { inWords } from "./plugin";

const root = fileURLToPath(new URL("../..", import.meta.url));
const load = (file: string) => import(/* @vite-ignore */ file);
const shipped = readdirSync(join(root, "games"), { withFileTypes: true }).filter((each) =>
  each.isDirectory(),
);

test.each(shipped.map(({ name }) => name))("%s has no mistakes", async (name) => {
  expect(await checkGame(root, join(root, "games", name), load)).toEqual([]);
});

const LEVEL = `{
  "name": "Meadow",
  "start": { "pos": [0, 1, 0], "view": 0 },
  "components": [
    { "type": "cameraIso", "height": 16 },
    { "type": "environment", "sky": "color", "skyColor": "#15132e" }, { "type": "avatar", "model": "sheet", "key": "castor" }
  ],
  "items": [{ "id": "coin", "icon": "icon_coin" }],
  "buttons": [{ "id": "help", "icon": "icon_gear", "key": "KeyH" }],
  "blocks": [
    { "type": "grass", "from": [-5, 0, -5], "to": [5, 0, 5] },
    { "type": "stone", "at": [2, 1, 2], "group": "gate" }
  ],
  "entities": [
    { "type": "npc", "pos": [1, 1, 1], "tag": "ana", "lines": ["Hi!"], "look": "icon_player" },
    { "type": "door", "pos": [3, 1, 1], "level": "meadow" }, { "type": "lever", "pos": [2, 1, 3], "group": "gate" },
    { "type": "thing", "pos": [4, 1, 1], "components": [{ "type": "collect", "item": "coin" }] }
  ],
  "rules": [
    {
      "when": { "type": "talk", "target": "ana" },
      "if": [{ "var": "coin", "op": ">=", "value": 3 }, { "var": "$vida", "op": "<", "value": 3 }],
      "do": [{ "type": "blocks", "group": "gate" }, { "type": "sound", "sound": "lever" }]
    }
  ],
  "cutscene": [{ "t": 2, "show": ["ana"], "text": "Look!" }],
  "regions": [{ "from": [-1, 1, -1], "to": [1, 1, 1], "needLevels": ["meadow"] }]
}`;

const FILES: Readonly<Record<string, string>> = {
  "game.json": `{
  "id": "kites", "name": "Kites", "description": "", "version": "1", "icon": "🪁", "portrait": false,
  "android": { "color": "#ffffff", "package": "org.example.kites" }
}`,
  "campaign.json": '{ "title": "Kites", "order": ["meadow"] }',
  "levels/meadow.json": LEVEL,
  "design/book.json": "{}",
  "assets/sheets/castor.png": "",
  "look.json": '{ "pixel": { "blocksVisible": 12, "saturation": 1, "vignette": 0.1 } }',
  "screens.ts": `import { usualScreens } from "${root.replaceAll("\\", "/")}src/engine/ui/usual-screens";
export const screens = {
  ...usualScreens,
  title: { ...usualScreens.title, buttons: [{ label: "Jogar", action: "play" }, { label: "Go", action: "level:meadow" }] },
};`,
  "achievements.ts": `export const achievements = [
  { id: "A", name: "Go", description: "", icon: "🪁", condition: { type: "rotations", count: 10 } },
];`,
  "texts.ts": `export const GAME_TEXTS = {
  languages: { en: "English", fr: "Français" },
  default: "en",
  strings: { Meadow: { fr: "Pré" }, "Hi!": { fr: "Salut !" }, "Look!": { fr: "Regarde !" }, Go: { fr: "Va" } },
};`,
};

const folder = mkdtempSync(join(tmpdir(), "games-"));
afterAll(() => rmSync(folder, { recursive: true }));
let games = 0;

/** What is told of the sample game after one change of one file, with file and line. */
async function mistakesWith(changed: string, from: string, to: string): Promise<string[]> {
  // A new folder each time, since a source file that was loaded once isn't read again.
  const game = join(folder, `${games++}`, "kites");
  for (const [name, text] of Object.entries(FILES)) {
    mkdirSync(dirname(join(game, name)), { recursive: true });
    if (name === changed) expect(text, "what the change replaces").toContain(from);
    writeFileSync(join(game, name), name === changed ? text.replaceAll(from, to) : text);
  }
  const mistakes = await checkGame(root, game, load);
  return mistakes.map(({ place, text }) => `${place.replace(/^.*\/kites\/(.*?:\d+).*$/, "$1")} ${text}`);
}

const MEADOW = "levels/meadow.json";

/** What the sample level tells when it has a game mode, too. */
const UNKNOWN_TO_MODES = [
  "16 this lever does nothing, since match3 knows no levers",
  "20 this rule does nothing, since match3 knows no rules",
];

test.each<readonly [file: string, from: string, to: string, ...told: string[]]>([
  // Broken JSON
  [MEADOW, '"Meadow",', '"Meadow"', "2 a comma is missing here"],
  [MEADOW, '"height": 16 }', '"height": 16, }', "5 this comma is one too many before }"],
  [MEADOW, '"type": "cameraIso"', 'type: "cameraIso"', "5 the name type in double quotes should stand here"],
  [MEADOW, '"view": 0', '"view": 0, "view": 1', "3 `view` stands here twice"],
  [MEADOW, '"Meadow"', "'Meadow'", '2 texts stand in double quotes: "'],
  ["screens.ts", "...usualScreens,", "...usualScreens", "3 a comma is missing here"],
  // Names of fields and of kinds
  [MEADOW, '"height"', '"heigth"', "5 cameraIso has no `heigth`; did you mean `height`?"],
  [MEADOW, '"pos": [0, 1, 0]', '"place": [0, 1, 0]', "3 start has no `place`; did you mean `pos`?"],
  [MEADOW, '"cameraIso"', '"cameraIsso"', "5 there is no component `cameraIsso`; did you mean `cameraIso`?"],
  [
    MEADOW,
    '"collect"',
    '"colect"',
    "17 there is no component for entities `colect`; did you mean `collect`?",
  ],
  [MEADOW, '"npc"', '"npcc"', "15 there is no entity `npcc`; did you mean `npc`?"],
  [MEADOW, '"talk"', '"tlak"', "21 there is no event `tlak`; did you mean `talk`?"],
  [MEADOW, '"blocks", "group"', '"block", "group"', "23 there is no action `block`; did you mean `blocks`?"],
  [MEADOW, '">="', '"=>"', "22 if[0]: `op` can't be `=>`; did you mean `>=`?"],
  [MEADOW, '"type": "door"', '"tpye": "door"', "16 this entity has no `tpye`; did you mean `type`?"],
  // Names of things
  [MEADOW, '"var": "coin"', '"var": "coins"', "22 there is no item `coins`; did you mean `coin`?"],
  [
    MEADOW,
    "Hi!",
    "{coim} coins",
    "15 there is no item `coim`; did you mean `coin`?",
    '15 texts.ts lacks translations of "{coim} coins"',
  ],
  [
    MEADOW,
    "Hi!",
    "{moéda} left",
    "15 there is no item `moéda`; did you mean `moeda`?",
    '15 texts.ts lacks translations of "{moéda} left"',
  ],
  [
    MEADOW,
    '"lines": ["Hi!"]',
    '"shop": [{ "id": "coin", "name": "{n|Pot|Pots}", "price": 1 }]',
    '15 texts.ts lacks translations of "{n|Pot|Pots}"',
  ],
  [MEADOW, "$vida", "$vidas", "22 there is no item `$vidas`; did you mean `$vida`?"],
  [
    MEADOW,
    '"group": "gate" }, {',
    '"group": "gaet" }, {',
    "23 there is no group of blocks `gaet`; did you mean `gate`?",
  ],
  [MEADOW, '["ana"]', '["anna"]', "26 there is no entity with the tag `anna`; did you mean `ana`?"],
  [MEADOW, "icon_coin", "icon_cion", "8 there is no picture `icon_cion`; did you mean `icon_coin`?"],
  [MEADOW, "icon_gear", "⛵", "9 there is no picture `⛵`"],
  [MEADOW, '"sound": "lever"', '"sound": "levr"', "23 there is no sound `levr`; did you mean `lever`?"],
  [MEADOW, '"level": "meadow"', '"level": "medow"', "16 there is no level `medow`; did you mean `meadow`?"],
  // What is wrong in many places is told with the first of them.
  [
    MEADOW,
    '"id": "coin"',
    '"id": "cion"',
    "17 there is no item `coin`; did you mean `cion`? (2 times in this file)",
  ],
  [MEADOW, '"Meadow"', '"Heath"', '2 texts.ts lacks translations of "Heath"'],
  // Names that stand twice
  [
    MEADOW,
    '"icon": "icon_coin" }',
    '"icon": "icon_coin" }, { "id": "coin" }',
    "8 there are two items `coin`",
  ],
  // Values
  [MEADOW, '"view": 0', '"view": 4', "3 start: `view` is 4, but goes from 0 to 3"],
  [
    MEADOW,
    '[0, 1, 0], "view": 0 },\n  "components": [',
    '[9, 1, 0], "view": 0 },\n  "components": [{ "type": "isoFree" },',
    "3 there is no ground below the start, so the player falls",
  ],
  [
    MEADOW,
    '"items"',
    '"requiredStars": 1,\n  "items"',
    "8 the portal asks for more stars than the level has",
  ],
  [MEADOW, '"height": 16', '"height": 160', "5 cameraIso: `height` is 160, but goes from 4 to 60"],
  [MEADOW, '"color"', '"colour"', "6 environment: `sky` can't be `colour`; did you mean `color`?"],
  [MEADOW, '["Hi!"]', '"Hi!"', "15 npc: `lines` must be a list in [ ], not a text"],
  [MEADOW, "[2, 1, 2]", "[2, 1.5, 2]", "12 blocks[1]: `at[1]` is 1.5, but takes whole numbers only"],
  [MEADOW, "KeyH", "h", '9 buttons[0]: `key` is no key: write it as "KeyB", "Digit1" or "Space"'],
  [MEADOW, '"pos": [3, 1, 1], ', "", "16 door lacks `pos`"],
  [
    MEADOW,
    '"type": "environment"',
    '"type": "cameraSide" }, { "type": "environment"',
    "6 cameraSide does nothing here, since cameraIso stands before it",
  ],
  [MEADOW, '"at": [2, 1, 2], ', "", "12 this block lacks its place: `at`, or `from` and `to`"],
  [
    MEADOW,
    '"type": "cameraIso"',
    '"type": "match3", "pieces": "frog, bera" }, { "type": "cameraIso"',
    "5 there is no animal `bera`; did you mean `bear`?",
    ...UNKNOWN_TO_MODES,
  ],
  [
    MEADOW,
    '"type": "cameraIso"',
    '"type": "match3", "layout": "..x" }, { "type": "cameraIso"',
    "5 match3: `layout` takes only . _ m M i I c C k q, and / between the rows",
    ...UNKNOWN_TO_MODES,
  ],
  // Parts that don't go together
  [MEADOW, '"key": "castor"', '"key": "castr"', "6 there is no sheet `castr`; did you mean `castor`?"],
  [MEADOW, '"model": "sheet", ', "", "6 there is no picture `castor`"],
  [MEADOW, '"model": "sheet"', '"model": "fish"', "6 there is no model `fish`"],
  [
    MEADOW,
    '"type": "cameraIso"',
    '"type": "grid" }, { "type": "tutorial" }, { "type": "cameraIso"',
    '5 the tutorial `swim` can\'t be done with grid; give it `"style": "grid"`',
  ],
  [
    MEADOW,
    '"type": "cameraIso"',
    '"type": "combat" }, { "type": "cameraIso"',
    '5 combat needs a weapon: put `{ "id": "graveto", "name": "Stick", "start": 1 }` into the level\'s `items`',
  ],
  [
    MEADOW,
    '"type": "cameraIso"',
    '"type": "plat3d" }, { "type": "cameraIso"',
    "16 this lever does nothing, since plat3d knows no levers",
    "20 this rule does nothing, since plat3d knows no rules",
    "5 plat3d needs the level's `killY`: without it, who falls off falls for ever",
  ],
  [
    MEADOW,
    '"type": "blocks", "group": "gate"',
    '"type": "power", "mechanic": "swim"',
    "23 power: `mechanic` can't be `swim` (there are: `combat`, `spells`, `timer`, `score`, `zones`, `spawner`, `swivelRotation`, `colorPowers`)",
  ],
  // The other files
  ["campaign.json", '["meadow"]', '["medow"]', "1 there is no level `medow`; did you mean `meadow`?"],
  ["design/book.json", "{}", "{", "1 the { that opens here is never closed"],
  ["look.json", ', "vignette": 0.1', "", "1 pixel lacks `vignette`"],
  ["game.json", '"portrait"', '"potrait"', "2 the game has no `potrait`; did you mean `portrait`?"],
  ["screens.ts", '"level:meadow"', '"levle:meadow"', "4 there is no action `levle`; did you mean `level`?"],
  ["screens.ts", '"level:meadow"', '"level:medow"', "4 there is no level `medow`; did you mean `meadow`?"],
  ["screens.ts", '"level:meadow"', '"screen:help"', "4 there is no custom screen `help`"],
  [
    "achievements.ts",
    "rotations",
    "rotation",
    "2 condition: `type` can't be `rotation`; did you mean `rotations`?",
  ],
  [
    "achievements.ts",
    '"rotations"',
    '"counter", key: "m3_cascades"',
    "2 no game mode counts `m3_cascades`; did you mean `m3_cascade`?",
  ],
  ["texts.ts", '"Salut !"', '"[@jmp] !"', "4 `[@jmp]` stands for no key; did you mean `jump`?"],
  [
    "texts.ts",
    "Go: {",
    '"{coin} left": { fr: "{pièce}" }, Go: {',
    "4 `{pièce}` isn't in the text that this translates",
  ],
  ["texts.ts", '"Va"', '"Va {coin}"', "4 `{coin}` isn't in the text that this translates"],
  ["texts.ts", '"Pré"', '"{n|Pré|Prés}"'],
  ["texts.ts", "Meadow: { fr: ", "Meadow: { fra: ", "4 there is no language `fra`; did you mean `fr`?"],
])("%s: %s -> %s", async (file, from, to, ...told) => {
  expect(await mistakesWith(file, from, to)).toEqual(told.map((each) => `${file}:${each}`));
});

test("a square can neither have a story of its own nor be closed where the player starts", async () => {
  expect(await mistakesWith("campaign.json", '["meadow"]', '["meadow"], "hub": "meadow"')).toEqual([
    `${MEADOW}:26 in the square, a story of this kind begins again whenever it ends: tell it as \`cinematic\`, or in a level that \`opening\` names`,
    `${MEADOW}:27 the start lies in this region, which is closed until these levels are completed`,
  ]);
});

test("neither the player nor what he looks for can be in the ground", async () => {
  const sunk = `{
    "name": "Meadow", "start": { "pos": [0, 0, 0] }, "blocks": [{ "type": "sand", "from": [0, 0, 0], "to": [9, 0, 0] }, { "type": "brick", "from": [4, 1, 0], "to": [4, 3, 0] }],
    "entities": [
      { "type": "deco", "pos": [1, 0, 0] }, { "type": "star", "pos": [2, 0, 0] }, { "type": "portal", "pos": [4, 1, 0] }
    ]
  }`;
  const hint = "what stands on a block at height 0 is at height 1";
  expect(await mistakesWith(MEADOW, LEVEL, sunk)).toEqual([
    `${MEADOW}:4 this star is inside the ground: ${hint}`,
    `${MEADOW}:2 the player is stuck in the ground: ${hint}`,
  ]);
});

test("an item that only rules count needs no entry of its own", async () => {
  const counted = '"do": [{ "type": "give", "item": "wish" }, { "type": "take", "item": "wish" }, ';
  expect(await mistakesWith(MEADOW, '"do": [', counted)).toEqual([]);
});

test("a file may begin with the invisible mark of some editors", async () => {
  // The picture comes with the game mode, so it is known only if the build finds the mode in this file.
  const marked = `\uFEFF{
    "name": "Meadow", "start": { "pos": [0, 1, 0] }, "blocks": [],
    "components": [{ "type": "rpg" }], "buttons": [{ "id": "go", "icon": "rpg_porta" }]
  }`;
  expect(await mistakesWith(MEADOW, LEVEL, marked)).toEqual([
    `${MEADOW}:3 rpg needs design/rpg.json: copy the playground's`,
  ]);
});

test("a level's words can't command the terminal", () => {
  const mistake = {
    place: "a.json:1:2",
    text: "there is no entity `\u001b]52;c;cm0=\u0007\u009bfoe`:\n\tSão 🪁",
  };
  expect(inWords(mistake)).toBe("a.json:1:2  there is no entity `]52;c;cm0=foe`:\n\tSão 🪁");
});
