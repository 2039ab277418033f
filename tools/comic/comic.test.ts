// The stored book is the one that these tools draw.
import { readdirSync, readFileSync } from "node:fs";
import { dirname } from "node:path";
import { expect, test } from "vitest";
import { encodePng } from "../pictures/kit/png";
import { BOOK_FILE, comicFile, comicPictures } from "./make-comic";
import { drawPages } from "./pages";

test("pictures and data are what their recipes give (else run npm run assets)", () => {
  const drawn = comicPictures();
  const files = drawn.map(comicFile);
  const changed = drawn.filter(({ picture }, i) => !encodePng(picture).equals(readFileSync(files[i])));
  expect(changed.map(({ name }) => name)).toEqual([]);
  const committed = [...new Set(files.map(dirname))].flatMap((folder) =>
    readdirSync(folder).map((name) => `${folder}/${name}`),
  );
  expect(committed.sort()).toEqual(files.sort());
  const { book } = JSON.parse(readFileSync(BOOK_FILE, "utf8")) as { book: unknown };
  expect(book).toEqual({ pages: drawPages().map(({ data }) => data) });
});
