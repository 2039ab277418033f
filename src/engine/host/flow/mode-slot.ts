// Holds at most one game mode. While it is filled, the mode plays in place of the built-in play.
import type { SoundEngine } from "../../audio/sound-engine";
import type { AnyMode, ModeController, ModeHost } from "../../contracts/mode";
import type { RunningLevel } from "../../contracts/running-level";
import type { Input } from "../../input/input";
import { type ComponentDef, type ComponentType, findComponent, isModeType } from "../../level/components";
import { settingsHook } from "../../ui/settings-hook";
import { soundWith } from "./mode-sounds";

export class ModeSlot {
  private playing: ModeController | null = null;
  /** The kind of match that a queued restart is meant for. */
  private kind = "hub";
  private mode: AnyMode | null = null;

  constructor(
    private readonly level: RunningLevel,
    private readonly sfx: SoundEngine,
    private readonly modes: readonly AnyMode[],
    private readonly services: Omit<ModeHost, "sfx">,
    private readonly input: Pick<Input, "modeKeys" | "allPads">,
  ) {}

  get type(): ComponentType | null {
    return this.mode?.type ?? null;
  }

  get startsAtOnce(): boolean {
    return this.mode?.startsAtOnce === true;
  }

  get upright(): boolean {
    return this.mode?.upright === true;
  }

  /** The text of the pause button that takes the place of "Restart level". Null means no such button, undefined that
   * the usual one stays. */
  get pauseWay(): string | null | undefined {
    const way = this.playing?.pauseWay;
    return way === null ? null : way?.label;
  }

  controller(): ModeController | null {
    return this.playing;
  }

  /** Removes the last mode and builds that of the loaded level. If the level names several, the last in the table
   * plays. */
  load(): void {
    this.playing?.dispose();
    this.playing = null;
    settingsHook.mode = null;
    this.input.modeKeys = [];
    const { level, modes } = this;
    for (const { type } of level.comps) {
      if (isModeType(type) && !modes.some((mode) => mode.type === type)) {
        console.warn("[modo] ainda não existe:", type);
      }
    }
    this.mode = this.modeOf(level.comps);
    this.input.allPads = this.mode?.forTwo === true;
    const component = this.mode && level.comp(this.mode.type);
    if (!this.mode || !component) return;
    this.kind = this.mode.kind?.(component) ?? "hub";
    this.playing = this.mode.build(component, this.servicesFor(this.mode));
    settingsHook.mode = this.playing.settings ?? null;
    this.input.modeKeys = this.playing.takenKeys ?? [];
    level.levelRoot.add(this.playing.root);
  }

  /** Answers whether the mode that plays levels with these components has stored a win. */
  hasWon(components: readonly ComponentDef[], counters: Readonly<Record<string, number>>): boolean {
    const mode = this.modeOf(components);
    const component = mode && findComponent(components, mode.type);
    return component !== null && mode?.hasWon?.(component, counters) === true;
  }

  /** Makes the mode's next start go straight into a match. */
  queueRestart(): void {
    this.mode?.queueRestart?.(this.kind);
  }

  /** Shows the ranking page of the mode that has one, even if that mode isn't loaded. The promise settles when it
   * closes. */
  async openRanking(parent: HTMLElement): Promise<void> {
    await this.modes.find((mode) => mode.openRanking)?.openRanking?.(parent);
  }

  private modeOf(components: readonly ComponentDef[]): AnyMode | null {
    return this.modes.findLast((mode) => components.some(({ type }) => type === mode.type)) ?? null;
  }

  private servicesFor(mode: AnyMode): ModeHost {
    const host: Record<string, unknown> = {};
    for (const member of mode.host) {
      host[member] = member === "sfx" ? soundWith(this.sfx, mode.sounds) : this.services[member];
    }
    return host as unknown as ModeHost;
  }
}
