// The valley's own options, at the top of the settings screen.
import { html } from "../../../core/markup";
import { translate } from "../../../texts/translate";
import type { ModeSettings } from "../../../ui/settings-hook";
import type { RpgPrefs } from "../rules/prefs";
import { rpgIconHtml } from "./pieces";
import { rpgPrefs, setRpgPref } from "./prefs-record";
import "./settings-block.css";

type Row = {
  [K in keyof RpgPrefs]: {
    readonly key: K;
    readonly label: string;
    readonly choices: readonly (readonly [value: RpgPrefs[K], text: string])[];
  };
}[keyof RpgPrefs];

const YES_NO = [
  [true, "Sim"],
  [false, "Não"],
] as const;

const ROWS: readonly Row[] = [
  {
    key: "numbers",
    label: "Números de dano",
    choices: [
      [true, "Sim"],
      [false, "Só críticos"],
    ],
  },
  {
    key: "bars",
    label: "Barra de vida dos monstros",
    choices: [
      ["always", "Sempre"],
      ["hurt", "Só feridos"],
      ["never", "Só o alvo"],
    ],
  },
  {
    key: "labels",
    label: "Nomes dos itens no chão",
    choices: [
      ["all", "Todos"],
      ["magic", "Só mágicos ou melhores"],
    ],
  },
  {
    key: "auto",
    label: "Ataque automático",
    choices: [
      ["off", "Segurar o botão"],
      ["target", "Até o alvo cair"],
      ["chain", "Alvo e o próximo"],
    ],
  },
  { key: "autoGold", label: "Pegar ouro ao passar", choices: YES_NO },
  {
    key: "aim",
    label: "Mira das habilidades",
    choices: [
      ["mouse", "Mouse"],
      ["auto", "Monstro mais perto"],
    ],
  },
  { key: "minimap", label: "Minimapa", choices: YES_NO },
  { key: "shake", label: "Tremer a tela", choices: YES_NO },
  { key: "tips", label: "Dicas na tela", choices: YES_NO },
];

/** The actions that the player can bind to keys, with the names that they have in the valley. Null keeps the usual
 * name. */
const ACTIONS: ModeSettings["actions"] = {
  left: null,
  right: null,
  forward: null,
  back: null,
  attack: null,
  green: "Habilidade 1",
  blue: "Habilidade 2",
  red: "Habilidade 3",
  yellow: "Habilidade 4",
  rotateLeft: "Poção de Vida",
  rotateRight: "Poção de Energia",
  special: "Usar",
  dash: null,
};

/** The buttons of these actions on a gamepad. */
const BUTTONS: ModeSettings["pad"] = {
  left: ["PadLeft"],
  right: ["PadRight"],
  forward: ["PadUp"],
  back: ["PadDown"],
  attack: ["Pad0"],
  green: ["Pad2"],
  blue: ["Pad3"],
  red: ["Pad5"],
  yellow: ["Pad7"],
  rotateLeft: ["Pad4"],
  rotateRight: ["Pad6"],
  special: ["Pad12"],
  dash: ["Pad1"],
};

export function rpgSettings(sound: (name: string) => void): ModeSettings {
  return { actions: ACTIONS, pad: BUTTONS, render: (block) => renderBlock(block, sound) };
}

function renderBlock(block: HTMLElement, sound: (name: string) => void): void {
  const now = rpgPrefs();
  block.innerHTML = html`
    <section class="rpg-settings">
      <h3>${rpgIconHtml("it_espada")} ${translate("Jogo")}</h3>
      ${ROWS.map(
        ({ choices, key, label }, row) => html`
          <div class="rpg-set-row">
            <span>${translate(label)}</span>
            <div class="rpg-seg">${choices.map(
              ([value, text], i) =>
                html`<button type="button" class="${value === now[key] ? "on" : ""}" data-row="${row}" data-choice="${i}">${translate(text)}</button>`,
            )}</div>
          </div>`,
      )}
    </section>`.text;
  block.addEventListener("click", (event) => {
    const button = (event.target as Element).closest("button");
    const row = ROWS[Number(button?.dataset.row)];
    const choice = row?.choices[Number(button?.dataset.choice)];
    if (!button || !row || !choice) return;
    setRpgPref(row.key, choice[0]);
    for (const each of button.parentElement!.children) each.classList.toggle("on", each === button);
    sound("ui_move");
  });
}
