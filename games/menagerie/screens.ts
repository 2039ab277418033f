// The look of the menus. The title is built of elements, and match-3 gives all menus their style.
import type { ScreensConfig, UiElementDef } from "../../src/engine/ui/screens-types";
import { usualScreens } from "../../src/engine/ui/usual-screens";
import "./levels.css";
import "./title.css";

const veil = "rgba(29,20,48,0.45)";

/** `upright` is the height at which the text stands in a window that is taller than wide. */
const text = (id: string, key: string, y: number, size: number, cls: string, upright = y): UiElementDef => ({
  id,
  type: "text",
  key,
  x: 50,
  y,
  size,
  cls,
  portrait: { y: upright },
});

/** The buttons lie side by side in a wide window, and one below the other in a tall one. */
const button = (
  key: string,
  action: string,
  x: number,
  y: number,
  size: number,
  width: number,
  upright: number,
): UiElementDef => ({
  id: action,
  type: "button",
  key,
  action,
  x,
  y,
  size,
  width,
  portrait: { x: 50, y: upright, width: 62 },
});

export const screens: ScreensConfig = {
  style: {
    fontTitle: "Nunito",
    fontBody: "Nunito",
    ink: "#1d1430",
    paper: "#ffffff",
    accent: "#ffd23f",
    text: "#ffffff",
  },
  title: {
    ...usualScreens.title,
    logoLine1: "",
    logoLine2: "",
    showColorSquares: false,
    tag: "",
    overlay: "rgba(0,0,0,0)",
    cameraSpin: 0,
    music: "music_puzzle",
    hideComingSoon: true,
  },
  levels: {
    ...usualScreens.levels,
    overlay: veil,
    mapHint: "",
    mapHintTouch: "",
    need: "",
  },
  controls: {
    ...usualScreens.controls,
    a_left: "Esquerda",
    a_right: "Direita",
    a_jump: "",
    a_rotateLeft: "",
    a_rotateRight: "",
    a_interact: "",
    a_green: "",
    a_blue: "",
    a_red: "",
    a_yellow: "",
    a_forward: "Cima",
    a_back: "Baixo",
    a_ascend: "",
    a_descend: "",
    a_dash: "",
    a_attack: "",
    a_special: "",
    overlay: veil,
    saveStars: "Estrelas",
  },
  achievements: {
    ...usualScreens.achievements,
    overlay: veil,
  },
  pause: {
    ...usualScreens.pause,
    overlay: veil,
  },
  gameover: {
    ...usualScreens.gameover,
    title: "Acabaram as jogadas!",
    image: "",
    imageRotate: 0,
    titleColor: "",
    overlay: veil,
  },
  complete: {
    ...usualScreens.complete,
    subtitleFinal: "Todos os bichos agradecem!",
    image: "",
    titleColor: "",
    statTime: "Pontos",
    statCrystals: "Jogadas",
    statHits: "Maior cascata",
    statFalls: "Especiais",
    statStars: "Todas as ★",
    statPercent: "Estrelas",
    overlay: veil,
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
      hover: "#1d1430",
      accent: "#ffd23f",
      panel: "#1d1430",
      panelOpacity: 0.5,
      hoverScale: 1.04,
      buttons: "chip",
    },
    screens: {
      menu: {
        elements: [
          text("title", "Bicharada", 24, 13, "menagerie-logo"),
          text("sub", "3 em linha", 40, 5, "menagerie-ribbon", 31),
          { ...button("Jogar", "play", 50, 57, 5, 40, 50), primary: true },
          button("Fases", "levels", 30, 74, 3.2, 19, 61),
          button("Conquistas", "achievements", 50, 74, 3.2, 19, 69.5),
          button("Configurações", "controls", 70, 74, 3.2, 19, 78),
          { id: "options", type: "options", x: 97, y: 2.5, ax: 1, ay: 0, size: 3.2 },
        ],
      },
    },
  },
};
