// What the player reads when his device keeps nothing more, or has lost a part of what it kept.
import { type StorageTrouble, storageTrouble } from "../platform/stored-record";
import { translate } from "../texts/translate";

const WORDS: Readonly<Record<StorageTrouble, string>> = {
  full: "O jogo não consegue salvar neste aparelho: o que você ganhar agora se perde ao fechar. Libere espaço ou deixe o navegador guardar dados.",
  damaged:
    "Uma parte do seu jogo salvo estava danificada e não pôde ser lida. Uma cópia fica guardada neste aparelho.",
};

export function storageWords(trouble: StorageTrouble | null = storageTrouble()): string {
  return trouble ? translate(WORDS[trouble]) : "";
}
