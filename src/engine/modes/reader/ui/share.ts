// Sends verses to a messenger or copies them.
import { GAME_CONFIG } from "../../../platform/config";
import { colon, translate } from "../../../texts/translate";
import { cleanVerse, type VerseRef, verseText } from "../rules/verses";
import type { Desk } from "./desk";

const MESSENGER = "https://wa.me/?text=";
const STORE = "https://play.google.com/store/apps/details?id=";

const STORE_PACKAGE = GAME_CONFIG.android.package;
const STORE_LINK = STORE_PACKAGE ? STORE + encodeURIComponent(STORE_PACKAGE) : "";

/** The verses must be from one chapter and in their order. */
function shareText({ library, lang, text }: Desk, refs: readonly VerseRef[]): string {
  const [first, last] = [refs[0], refs.at(-1)!];
  const passage = refs.map((ref) => cleanVerse(verseText(text, ref))).join(" ");
  const invitation = STORE_LINK && `\n\n📖 ${translate("Baixe o app")}${colon()}${STORE_LINK}`;
  return `“${passage}”\n— ${library.refLabel(first, lang, last.v)}${invitation}`;
}

export function whatsapp(desk: Desk, refs: readonly VerseRef[]): void {
  window.open(MESSENGER + encodeURIComponent(shareText(desk, refs)), "_blank", "noopener");
}

export async function copy(desk: Desk, refs: readonly VerseRef[]): Promise<void> {
  const text = shareText(desk, refs);
  try {
    await navigator.clipboard.writeText(text);
  } catch {
    copyByCommand(text);
  }
  desk.frame.toast(translate("Copiado!"));
}

/** An older way to copy, for browsers that refuse the newer one. */
function copyByCommand(text: string): void {
  const area = document.createElement("textarea");
  area.value = text;
  document.body.append(area);
  area.select();
  document.execCommand("copy");
  area.remove();
}
