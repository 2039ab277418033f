// Markup is built as text with one template tag that escapes by default.

const ENTITIES: Record<string, string> = {
  "&": "&amp;",
  "<": "&lt;",
  ">": "&gt;",
  '"': "&quot;",
  "'": "&#39;",
};

export function escapeHtml(text: string): string {
  return text.replace(/[&<>"']/g, (sign) => ENTITIES[sign] ?? sign);
}

/** A text that is markup already. `html` doesn't escape it again. */
export class Markup {
  constructor(readonly text: string) {}
  toString(): string {
    return this.text;
  }
}

export function raw(text: string): Markup {
  return new Markup(text);
}

type Part = string | number | boolean | null | undefined | Markup | readonly Part[];

function partText(part: Part): string {
  if (part === null || part === undefined || part === false || part === true) return "";
  if (part instanceof Markup) return part.text;
  if (Array.isArray(part)) return part.map(partText).join("");
  return escapeHtml(String(part));
}

/** Builds markup: html`<b>${name}</b>` escapes `name`, but not the results of other `html` calls or lists of them. */
export function html(strings: TemplateStringsArray, ...parts: Part[]): Markup {
  let text = strings[0] ?? "";
  for (let i = 0; i < parts.length; i++) text += partText(parts[i]) + (strings[i + 1] ?? "");
  return new Markup(text);
}
