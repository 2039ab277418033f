// Shows what the rules ask for, plays their sounds, and does for them what only the host can.
import type { ModeHost } from "../../contracts/mode";
import { REFUSED } from "./rules/colours";
import type { RpgData } from "./rules/data";
import type { Burst, RpgWindow, SoundOptions, Stage } from "./rules/stage";
import type { Valley } from "./rules/valley-record";
import { RPG_GROUND_Y, type RpgArea, type RpgProjectile, type RpgUnit } from "./rules/world";
import { saveHero } from "./saves";
import type { RpgUi } from "./ui/rpg-ui";
import type { ValleyView } from "./view/valley-view";

const WHIRL = "rpg-whirl";
/** Seconds within which a message isn't repeated, however often its button is pressed. */
const SAID = 1;

type Host = Pick<ModeHost, "sfx" | "loop" | "shake" | "toast" | "world" | "goto" | "achieve" | "markDone">;

/** The stage that the game gives to the rules. They need one before view and interface exist, so these are added
 * later. */
export class ValleyStage implements Stage {
  private valley!: Valley;
  private view!: ValleyView;
  private ui!: RpgUi;
  private whirls = false;
  private hushed = false;
  private said = "";
  private saidAt = 0;

  constructor(
    private readonly host: Host,
    private readonly data: RpgData,
    private readonly resume: (heroId: string) => void,
  ) {}

  fill(valley: Valley, view: ValleyView, ui: RpgUi): void {
    this.valley = valley;
    this.view = view;
    this.ui = ui;
  }

  sound(key: string, fallback: string, { pitch, volume }: SoundOptions = {}): void {
    this.host.sfx(key, { vol: volume, pitch }, fallback);
  }

  whirling(on: boolean): void {
    this.whirls = on;
    this.playWhirl();
  }

  /** Silences lasting sounds while the game stands still. */
  hush(on: boolean): void {
    if (on === this.hushed) return;
    this.hushed = on;
    this.playWhirl();
  }

  private playWhirl(): void {
    this.host.loop(WHIRL, this.whirls && !this.hushed ? "rpg_whirl" : null, { vol: 0.5 });
  }

  burst(x: number, height: number, z: number, burst: Burst): void {
    this.view.sparks.throw(x, RPG_GROUND_Y + height, z, burst);
  }

  ring(x: number, z: number, radius: number, colour: string, seconds: number, grow?: boolean): void {
    this.view.effects.ring(x, z, radius, colour, seconds, grow);
  }

  disc(x: number, z: number, radius: number, colour: string, seconds: number): void {
    this.view.effects.disc(x, z, radius, colour, seconds);
  }

  swing(unit: RpgUnit, dirX: number, dirZ: number, range: number): void {
    this.view.effects.swing(unit, dirX, dirZ, range);
  }

  bolt(x1: number, y1: number, z1: number, x2: number, y2: number, z2: number, colour: string): void {
    this.view.effects.bolt(x1, y1, z1, x2, y2, z2, colour);
  }

  explosion(x: number, z: number, radius: number, colour: string): void {
    this.view.effects.explosion(x, z, radius, colour);
    this.sound("rpg_boom", "land", { volume: 0.6, pitch: 0.9 + 0.2 * Math.random() });
  }

  meteor(x: number, z: number, radius: number, seconds: number): void {
    this.view.effects.meteor(x, z, radius, seconds);
  }

  shotEnded({ color, x, y, z }: RpgProjectile): void {
    this.view.sparks.throw(x, y, z, { count: 6, colour: color, spread: 1.2, life: 0.3, size: 2 });
  }

  rained(area: RpgArea): void {
    this.view.effects.rain(area);
  }

  shake(amount: number): void {
    this.host.shake(amount);
  }

  popup(x: number, y: number, z: number, text: string, colour: string, big?: boolean): void {
    this.ui.popup(x, y, z, text, colour, big);
  }

  toast(text: string, colour: string): void {
    const { time } = this.valley;
    if (text === this.said && Math.abs(time - this.saidAt) < SAID) return;
    this.said = text;
    this.saidAt = time;
    if (colour === REFUSED) this.sound("rpg_deny", "deny", { volume: 0.5 });
    this.host.toast(text, colour);
  }

  banner(title: string, line: string, colour: string): void {
    this.ui.banner(title, line, colour);
  }

  flashResource(): void {
    this.ui.flashRes();
  }

  questTick(questId: string): void {
    const quest = this.data.quests.find(({ id }) => id === questId);
    const progress = this.valley.hero?.quests[questId];
    if (quest && progress) this.ui.questTick(quest, progress.n);
  }

  bossShout(boss: RpgUnit): void {
    this.ui.bossShout(boss);
  }

  changed(): void {
    this.ui.refresh();
  }

  open(window: RpgWindow, about = ""): void {
    this.ui.open(window, about);
  }

  isReading(): boolean {
    return this.ui.isReading;
  }

  teleported(): void {
    this.view.jump();
  }

  gate(group: string, open: boolean): void {
    this.host.world.setGroupHidden(group, open);
  }

  fade(action: () => void): void {
    this.ui.fade(action);
  }

  goToLevel(level: string): void {
    if (this.valley.hero) this.resume(this.valley.hero.id);
    this.host.goto(level);
  }

  save(hero: Parameters<Stage["save"]>[0]): void {
    saveHero(hero);
  }

  achieve(id: string, value: number, mode: "add" | "max"): void {
    this.host.achieve(id, value, mode);
  }

  storyCompleted(): void {
    this.host.markDone();
  }
}
