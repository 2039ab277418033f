// The embedded fonts. A canvas draws with whatever is there at that moment, so they are ready before the game is.
import "./fonts.css";

export async function preloadFonts(): Promise<void> {
  await Promise.allSettled([...document.fonts].map((face) => face.load()));
}
