import { expect, test } from "vitest";
import { wireThumbButtons } from "./thumbs";

test("a long press on a thumb button opens no menu, which would end the touch", () => {
  const buttons = Object.assign(new EventTarget(), { querySelectorAll: () => [] });
  wireThumbButtons(buttons as unknown as HTMLElement, () => {});
  const longPress = new Event("contextmenu", { cancelable: true });
  buttons.dispatchEvent(longPress);
  expect(longPress.defaultPrevented).toBe(true);
});
