// Shows what characters and rules say, line by line and one dialog after another.
import { Vector3 } from "three";
import type { PlayHost } from "../../contracts/play";
import { translate } from "../../texts/translate";
import type { ScreenPoint } from "../../ui/screen-data";
import type { Npc } from "../../world/entities/npc";

interface DialogState {
  readonly lines: readonly string[];
  /** The speaker's name, not yet translated. */
  readonly name: string;
  readonly npc: Npc | undefined;
  readonly onEnd: (() => void) | undefined;
  i: number;
}

interface TalkPlay {
  readonly host: PlayHost;
  /** `fill` translates a text and fills in the numbers of the player's items. */
  readonly rules: { fill(text: string): string };
}

export class Talk {
  /** The dialogs that are still to be shown. A rule can add one while somebody else is speaking. */
  private readonly queue: DialogState[] = [];
  private afterwards: (() => void) | null = null;
  /** Where the speaker's head is in the world and on the page. */
  private readonly head = new Vector3();
  private readonly spot: ScreenPoint = { x: 0, y: 0 };

  constructor(private readonly play: TalkPlay) {}

  get open(): boolean {
    return this.queue.length > 0;
  }

  /** Drops all dialogs. */
  clear(): void {
    this.queue.length = 0;
    this.afterwards = null;
    this.play.host.ui.showDialog(null);
  }

  say(lines: readonly string[], name: string, npc?: Npc, onEnd?: () => void): void {
    if (lines.length === 0) {
      onEnd?.();
      return;
    }
    this.queue.push({ lines, name, npc, onEnd, i: 0 });
    if (this.queue.length === 1) this.show();
  }

  /** Runs the action when all dialogs have ended, or at once if nobody speaks. A later action takes its place. */
  whenDone(action: () => void): void {
    if (this.open) this.afterwards = action;
    else action();
  }

  /** Must be called once a frame while a dialog is open. */
  update(): void {
    const { input, extension, screenPoint, ui } = this.play.host;
    const npc = this.queue[0]?.npc;
    // Some extensions have a tool that follows the pointer. They know which presses belong to the dialog.
    const tapped = extension ? extension.clicked() : input.hit("tap");
    if (tapped || input.hit("interact") || input.hit("jump") || input.key("Enter")) this.advance();
    else if (npc) ui.moveDialog(screenPoint(npc.head(this.head), this.spot));
  }

  advance(): void {
    const dialog = this.queue[0];
    if (!dialog) return;
    const { sfx, ui } = this.play.host;
    sfx.play("ui_move");
    dialog.i++;
    if (dialog.i < dialog.lines.length) {
      this.show();
      return;
    }
    if (dialog.npc) dialog.npc.line = -1;
    ui.showDialog(null);
    // The dialog stays in the queue for now, so that whatever its end starts waits behind it.
    dialog.onEnd?.();
    this.queue.shift();
    this.show();
    const { afterwards } = this;
    if (this.open || !afterwards) return;
    this.afterwards = null;
    afterwards();
  }

  private show(): void {
    const dialog = this.queue[0];
    if (!dialog) return;
    const { host, rules } = this.play;
    const { i, lines, name, npc } = dialog;
    if (npc) npc.line = i;
    host.ui.setPrompt(null);
    host.ui.showDialog({
      name: translate(name),
      text: rules.fill(lines[i]),
      more: i < lines.length - 1,
      at: npc ? host.screenPoint(npc.head()) : null,
    });
  }
}
