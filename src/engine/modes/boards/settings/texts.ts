// What the settings page of the board games says.
import type { TextEntries } from "../../../texts/text-table";

export const TEXTS: TextEntries = {
  "Dificuldade da máquina": {
    en: "Computer difficulty",
    es: "Dificultad de la máquina",
    fr: "Difficulté de la machine",
    zh: "电脑难度",
  },
  "Mostrar lances possíveis": {
    en: "Show possible moves",
    es: "Mostrar jugadas posibles",
    fr: "Montrer les coups possibles",
    zh: "显示可走的位置",
  },
  "Mostrar quem pode jogar": {
    en: "Show who can move",
    es: "Mostrar quién puede jugar",
    fr: "Montrer qui peut jouer",
    zh: "显示可走的棋子",
  },
  "Velocidade das peças": {
    en: "Speed of the pieces",
    es: "Velocidad de las piezas",
    fr: "Vitesse des pièces",
    zh: "棋子速度",
  },
  Normal: { en: "Normal", es: "Normal", fr: "Normal", zh: "普通" },
  Rápida: { en: "Fast", es: "Rápida", fr: "Rapide", zh: "快" },
  "Muito rápida": { en: "Very fast", es: "Muy rápida", fr: "Très rapide", zh: "极快" },
  "Pedir confirmação para desistir": {
    en: "Ask before resigning",
    es: "Pedir confirmación para rendirse",
    fr: "Confirmer l’abandon",
    zh: "认输前先确认",
  },
  "Contorno nas peças": {
    en: "Outline around the pieces",
    es: "Contorno en las piezas",
    fr: "Contour autour des pièces",
    zh: "棋子描边",
  },
  "Ícone do tipo da peça": {
    en: "Icon for the kind of piece",
    es: "Icono del tipo de pieza",
    fr: "Icône du type de pièce",
    zh: "棋子类型图标",
  },
  "Tabuleiro grande (xadrez)": {
    en: "Big board (chess)",
    es: "Tablero grande (ajedrez)",
    fr: "Grand plateau (échecs)",
    zh: "大棋盘（国际象棋）",
  },
  "Enigmas resolvidos": {
    en: "Puzzles solved",
    es: "Enigmas resueltos",
    fr: "Énigmes résolues",
    zh: "已解谜题",
  },
};
