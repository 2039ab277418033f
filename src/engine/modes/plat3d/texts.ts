// The 3D platformer's texts. The Portuguese text is the key.
import type { TextEntries } from "../../texts/text-table";

export const TEXTS: TextEntries = {
  // On the results card
  Queijos: { en: "Cheeses", es: "Quesos", fr: "Fromages", zh: "奶酪" },
  Moedas: { en: "Coins", es: "Monedas", fr: "Pièces", zh: "金币" },
  Gatos: { en: "Cats", es: "Gatos", fr: "Chats", zh: "猫咪" },

  "Você conseguiu!": { en: "You made it!", es: "¡Lo lograste!", fr: "Tu as réussi !", zh: "大功告成！" },
  "Era a última fase, e todos os queijos dela são seus!": {
    en: "That was the last level, and all its cheese is yours!",
    es: "Era el último nivel, ¡y todos sus quesos son tuyos!",
    fr: "C’était le dernier niveau, et tous ses fromages sont à toi !",
    zh: "这是最后一关，所有奶酪都归你了！",
  },
  "Era a última fase. Ainda há queijos escondidos!": {
    en: "That was the last level. Some cheese is still hidden!",
    es: "Era el último nivel. ¡Aún quedan quesos escondidos!",
    fr: "C’était le dernier niveau. Il reste des fromages cachés !",
    zh: "这是最后一关。还有奶酪藏着呢！",
  },

  "+1 vida!": { en: "+1 life!", es: "¡+1 vida!", fr: "+1 vie !", zh: "生命 +1！" },
  "Queijo Dourado!": { en: "Golden Cheese!", es: "¡Queso dorado!", fr: "Fromage doré !", zh: "黄金奶酪！" },
  "Ponto de controle!": {
    en: "Checkpoint!",
    es: "¡Punto de control!",
    fr: "Point de passage !",
    zh: "检查点！",
  },
  "No topo do mastro!": {
    en: "Top of the flagpole!",
    es: "¡En lo alto del mástil!",
    fr: "En haut du mât !",
    zh: "登上旗杆顶端！",
  },
  "Chegada!": { en: "Finish!", es: "¡Meta!", fr: "Arrivée !", zh: "到达终点！" },
  "Vidas: {n}": { en: "Lives: {n}", es: "Vidas: {n}", fr: "Vies : {n}", zh: "生命：{n}" },
  Correr: { en: "Run", es: "Correr", fr: "Courir", zh: "奔跑" },
  Câmera: { en: "Camera", es: "Cámara", fr: "Caméra", zh: "镜头" },
  Pisão: { en: "Stomp", es: "Pisotón", fr: "Écraser", zh: "下踩" },
  "Pular (salto)": { pt: "Pular", en: "Jump", es: "Saltar", fr: "Sauter", zh: "跳跃" },
};
