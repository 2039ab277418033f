// The embedded fonts. They are loaded before the game starts, since a canvas draws with whatever font is there at
// that moment.
import "./fonts.css";

export async function preloadFonts(): Promise<void> {
  await Promise.allSettled([...document.fonts].map((face) => face.load()));
}
