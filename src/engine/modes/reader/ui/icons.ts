// The reader's icons as lines on a square of 24 units. They have the colour of the text around them.
import { type Markup, raw } from "../../../core/markup";

const LINES = {
  feed: '<rect x="3" y="3" width="18" height="18" rx="4"/><path d="M10 8.5v7l6-3.5z"/>',
  read: '<path d="M12 6c-2-1.6-5-2-9-2v14c4 0 7 .4 9 2 2-1.6 5-2 9-2V4c-4 0-7 .4-9 2zM12 6v14"/>',
  saved: '<path d="M6 3h12v18l-6-4.5L6 21z"/>',
  agenda: '<rect x="3" y="5" width="18" height="16" rx="3"/><path d="M3 10h18M8 2.5V7M16 2.5V7"/>',
  me: '<circle cx="12" cy="8" r="4.5"/><path d="M3.5 21c1-5 4-7 8.5-7s7.5 2 8.5 7"/>',
  wa: '<path d="M4 20.5l1.3-4A8.5 8.5 0 1 1 8.5 19.3z"/><path d="M9 8.5c0 4 2.5 6.5 6.5 6.5l.8-1.8-2.2-1.2-1 .9c-1-.5-1.7-1.2-2.1-2.1l.9-1-1.2-2.2z"/>',
  note: '<path d="M4 20l1-4.5L16.3 4.2a2 2 0 0 1 2.8 0l.7.7a2 2 0 0 1 0 2.8L8.5 19zM14 6.5l3.5 3.5"/>',
  cup: '<path d="M7 4h10v5a5 5 0 0 1-10 0zM7 5.5H3.5c0 3 1.5 5 4 5M17 5.5h3.5c0 3-1.5 5-4 5M12 14v5M8 20h8"/>',
  cloud: '<path d="M7 18.5a4 4 0 0 1-.5-8A5.5 5.5 0 0 1 17 9.5a4.5 4.5 0 0 1 0 9z"/>',
  copy: '<rect x="8" y="8" width="12" height="13" rx="2.5"/><path d="M5 16V5.5A2.5 2.5 0 0 1 7.5 3H16"/>',
  back: '<path d="M15 4l-8 8 8 8"/>',
  check: '<path d="M5 12.5l4.5 4.5L19 7"/>',
} as const;

export function lineIcon(name: keyof typeof LINES): Markup {
  return raw(`<svg viewBox="0 0 24 24" aria-hidden="true">${LINES[name]}</svg>`);
}
