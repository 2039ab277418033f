// Leads keys and gamepad to the menu that is open, and to nothing else.
import type { Input } from "../../input/input";
import type { ElementUi } from "../../ui/element-ui";
import type { GameUi } from "../../ui/game-ui";
import { type SettingsPage, settingsHook } from "../../ui/settings-hook";
import type { ElementMenus } from "./element-menus";
import type { Menus } from "./menus";

interface MenuInputHost {
  readonly input: Input;
  readonly ui: GameUi;
  readonly menus: Menus;
  readonly elementMenus: ElementMenus;
}

/** How one kind of menu reacts to keys and gamepad. */
interface MenuFace {
  /** Moves the choice by 1 (down, or right when sideways) or -1 (up or left). */
  move(delta: number, sideways?: boolean): void;
  confirm(): void;
  back(): void;
}

export class MenuInput {
  private readonly classic: MenuFace;

  constructor(private readonly host: MenuInputHost) {
    const { ui } = host;
    this.classic = {
      move: (delta, sideways) => ui.menuMove(delta, sideways),
      confirm: () => ui.menuConfirm(),
      back: () => ui.menuBack(),
    };
  }

  update(): void {
    const { input, ui, elementMenus } = this.host;
    const page = settingsHook.mode?.page;
    if (page?.isOpen) {
      this.steerPage(page);
    } else if (ui.capturing) {
      this.finishCapture();
    } else if (ui.justCaptured) {
      // The key press that was just bound to an action must not also steer the menu.
      ui.justCaptured = false;
      input.flush();
    } else if (ui.current !== null) {
      const { eui } = elementMenus;
      this.steer(eui?.isMenu ? this.elementFace(eui) : this.classic);
    }
  }

  private steer(menu: MenuFace): void {
    const { input, menus } = this.host;
    const { up, down, left, right, ok, back } = input.menu();
    const resumes = this.onPause && (back || input.hit("pause"));
    if (!(up || down || left || right || ok || back || resumes)) return;
    // A press that a menu has used must not act in play as well. What its buttons do may count as a press of its own.
    input.flush();
    if (down) menu.move(1);
    if (up) menu.move(-1);
    if (right) menu.move(1, true);
    if (left) menu.move(-1, true);
    if (ok) menu.confirm();
    else if (resumes) menus.onMenu("pause", "resume");
    else if (back) menu.back();
  }

  /** True while the pause screen itself shows, not a page that was opened from it. */
  private get onPause(): boolean {
    const { elementMenus, ui } = this.host;
    const { eui } = elementMenus;
    return ui.current === "pause" && (!eui?.isMenu || eui.current === "pause");
  }

  private elementFace(eui: ElementUi): MenuFace {
    const { elementMenus } = this.host;
    return {
      move: (delta, sideways) => eui.moveFocus(delta, sideways),
      confirm: () => eui.clickFocused(),
      back: () => {
        if (eui.current !== "menu") elementMenus.elementAction("back", eui.current);
      },
    };
  }

  /** A mode's settings page gets the gamepad from here. It hears keys by itself, as events of the page. */
  private steerPage(page: SettingsPage): void {
    const { input } = this.host;
    const code = input.firstPressed("Pad");
    if (!code) return;
    const any = (...codes: string[]) => codes.some((each) => input.pressed.has(each));
    page.nav(
      {
        up: any("Pad12", "PadUp"),
        down: any("Pad13", "PadDown"),
        left: any("Pad14", "PadLeft"),
        right: any("Pad15", "PadRight"),
        ok: any("Pad0"),
        back: any("Pad1"),
      },
      code,
    );
    input.flush();
  }

  private finishCapture(): void {
    const { input, ui } = this.host;
    const code = input.firstPressed("Pad");
    if (!code) return;
    if (ui.capturing?.device === "pad") ui.finishCapture(code);
    else ui.cancelCapture();
    input.flush();
  }
}
