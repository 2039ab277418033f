// Measures the reader with very much in it: the longest psalm, hundreds of cards in the feed, a thousand saved
// verses.
import type { Page } from "playwright-core";
import type { ReaderApp } from "../../src/engine/modes/reader/reader-app";
import type { Result } from "./result";

/** As many verses as the longest chapter has. */
const VERSES = 176;
const CARDS = 500;
const SAVED = 1000;

export async function measureReader(page: Page): Promise<Result[]> {
  await page.waitForSelector(".bf-card");
  return page.evaluate(
    async ({ cards, saved, verses }) => {
      const timed = (act: () => void) => {
        const begun = performance.now();
        act();
        // Asking for a size makes the browser finish its layout, so that the measured time includes it.
        document.querySelector(".bf-main")?.getBoundingClientRect();
        return performance.now() - begun;
      };
      const frame = () => new Promise((resolve) => requestAnimationFrame(resolve));
      const { app } = __game!.slot.controller() as unknown as { app: ReaderApp };

      const feed = document.querySelector<HTMLElement>(".bf-cards")!;
      const swipes: number[] = [];
      while (feed.childElementCount < cards) {
        feed.scrollTop = feed.scrollHeight;
        await frame();
        swipes.push(timed(() => feed.dispatchEvent(new Event("scroll"))));
      }

      const verse = "Happy are those whose way is straight, and who walk in what is right. ".repeat(2);
      (app.text as string[][][])[18][118] = Array.from({ length: verses }, () => verse);
      const chapter = timed(() => app.trail.open({ kind: "chapter", b: 18, c: 119 }));

      app.store.change((state) => {
        for (let i = 0; i < saved; i++) {
          const key = `${i % 60}:${1 + (i % 9)}:${1 + Math.floor(i / 60)}`;
          state.saved[key] = { topics: ["fav"], at: i, note: "A note of some length, as people write them." };
        }
      });
      const change = timed(() => app.store.toggleSave(["18:23:4"], "fav"));
      const topic = timed(() => app.trail.open({ kind: "topic", id: "fav" }));
      return [
        [`reader: ${verses} verses on the screen`, chapter, "ms"],
        [`reader: more cards at the end of ${cards}`, Math.max(...swipes.slice(-10)), "ms"],
        [`reader: a change beside ${saved} saved verses`, change, "ms"],
        [`reader: a topic that holds them all`, topic, "ms"],
      ] as [string, number, "ms"][];
    },
    { cards: CARDS, saved: SAVED, verses: VERSES },
  );
}
