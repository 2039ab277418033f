// The look of the menus and the texts of the HUD. The title and the pause screen are built of elements, whose classes
// with "bw-" get their look from the pirate mode.
import type { ScreensConfig, UiElementDef } from "../../src/engine/ui/screens-types";
import { usualScreens } from "../../src/engine/ui/usual-screens";

type ElementRest = Partial<UiElementDef>;

const text = (id: string, key: string, y: number, size: number, cls: string): UiElementDef => ({
  id,
  type: "text",
  key,
  x: 50,
  y,
  size,
  cls,
});

const button = (
  id: string,
  key: string,
  action: string,
  y: number,
  size: number,
  rest: ElementRest,
): UiElementDef => ({ id, type: "button", key, action, x: 50, y, size, shadow: false, ...rest });

const options = (size: number): UiElementDef => ({
  id: "options",
  type: "options",
  x: 97,
  y: 3,
  ax: 1,
  ay: 0,
  size,
});

export const screens: ScreensConfig = {
  style: {
    fontTitle: "Nunito",
    fontBody: "Nunito",
    ink: "#3a2350",
    paper: "#ffffff",
    accent: "#ff7eb6",
    text: "#ffffff",
  },
  title: {
    ...usualScreens.title,
    logoLine1: "Brine",
    logoLine2: "Wake",
    showColorSquares: false,
    tag: "V {version}",
    overlay: "rgba(0,0,0,0)",
    cameraSpin: 0,
    music: "music_bw_menu",
    buttons: [
      { label: "Jogar", action: "play" },
      { label: "Fases", action: "levels" },
      { label: "Configurações", action: "controls" },
    ],
  },
  levels: {
    ...usualScreens.levels,
    overlay: "rgba(58,35,80,0.85)",
    mapHint: "",
    mapHintTouch: "",
    need: "",
  },
  controls: {
    ...usualScreens.controls,
    a_left: "",
    a_right: "",
    a_jump: "",
    a_rotateLeft: "",
    a_rotateRight: "",
    a_interact: "",
    a_green: "",
    a_blue: "",
    a_red: "",
    a_yellow: "",
    a_forward: "",
    a_back: "",
    a_ascend: "",
    a_descend: "",
    a_dash: "",
    a_attack: "",
    a_special: "",
    overlay: "rgba(42,28,24,0.9)",
    saveLevels: "",
    saveStars: "Filhotes",
  },
  achievements: {
    ...usualScreens.achievements,
    overlay: "rgba(42,28,24,0.9)",
  },
  pause: {
    ...usualScreens.pause,
    overlay: "rgba(58,35,80,0.7)",
  },
  gameover: {
    ...usualScreens.gameover,
    title: "Acabaram as jogadas!",
    image: "",
    imageRotate: 0,
    titleColor: "#ff7eb6",
    overlay: "rgba(58,35,80,0.75)",
  },
  complete: {
    ...usualScreens.complete,
    subtitleFinal: "Mais fases em breve!",
    image: "",
    titleColor: "#ffd23f",
    statTime: "Pontos",
    statCrystals: "Jogadas",
    statHits: "Maior cascata",
    statFalls: "Especiais",
    statStars: "",
    statPercent: "Estrelas",
    overlay: "rgba(58,35,80,0.7)",
  },
  hud: {
    ...usualScreens.hud,
    intro: "",
    leverPrompt: "",
    showCompass: false,
    starToast: "",
  },
  elements: {
    style: {
      font: "Nunito",
      text: "#ffffff",
      hover: "#ffffff",
      accent: "#e8b04a",
      panel: "#4a2a14",
      panelOpacity: 0.8,
      hoverScale: 1.08,
      buttons: "chip",
    },
    screens: {
      menu: {
        elements: [
          text("flag", "☠", 10, 8, "bw-emblem"),
          text("title", "BRINE", 21, 10.5, "bw-logo bw-logo1"),
          text("title2", "WAKE", 33, 14, "bw-logo bw-logo2"),
          text("sub", "Desvie, atire e afunde os capitães!", 45, 2.7, "bw-ribbon"),
          text("badge", "SURVIVAL", 50, 3.4, "bw-badge"),
          button("play", "JOGAR", "play", 61.5, 5, { primary: true, cls: "bw-ic-play", width: 64 }),
          button("ach", "CONQUISTAS", "achievements", 71.5, 3.6, { cls: "bw-ic-ach", width: 56 }),
          button("settings", "CONFIGURAÇÕES", "controls", 80.5, 3.6, { cls: "bw-ic-set", width: 56 }),
          button("quit", "SAIR", "quit", 92, 3.2, { x: 97, ax: 1, only: "desktopApp", shadow: true }),
          options(3.2),
        ],
      },
      pause: {
        panel: true,
        elements: [
          text("flag", "☠", 15, 6, "bw-emblem bw-pz"),
          text("title", "PAUSA", 26, 8, "bw-logo bw-logo2 bw-pz k-ribbon"),
          button("continue", "Continuar", "resume", 42, 4.6, {
            primary: true,
            cls: "bw-ic-play bw-pz",
            width: 62,
          }),
          button("settings", "Configurações", "controls", 53, 3.8, { cls: "bw-ic-set bw-pz", width: 56 }),
          button("menu", "Menu inicial", "menu", 63, 3.8, { cls: "bw-ic-menu bw-pz", width: 56 }),
          options(3),
        ],
      },
    },
  },
};
