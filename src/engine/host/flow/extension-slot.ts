// Holds the extension that a mode adds to the built-in play, while a level of its controller is loaded.
import type { ExtensionDefinition, ExtensionHost, PlayExtension } from "../../contracts/play-extension";
import type { RunningLevel } from "../../contracts/running-level";

const FILES = import.meta.glob<ExtensionDefinition>("@modes/*-extension.ts", {
  eager: true,
  import: "extension",
});

export class ExtensionSlot {
  private extension: PlayExtension | null = null;
  private definition: ExtensionDefinition | null = null;

  /** `host` is called when an extension is built, since some subsystems are built after this slot. */
  constructor(
    private readonly level: RunningLevel,
    private readonly host: () => ExtensionHost,
  ) {}

  current(): PlayExtension | null {
    return this.extension;
  }

  get upright(): boolean {
    return this.definition?.upright === true;
  }

  /** Lets the extension rewrite the components of a level that is about to load. */
  prepare(): void {
    this.wanted()?.prepare(this.level.comps);
  }

  load(): void {
    const definition = this.wanted();
    if (definition !== this.definition) {
      this.extension?.dispose();
      this.definition = definition;
      this.extension = definition?.build(this.host()) ?? null;
    }
    this.extension?.load();
  }

  private wanted(): ExtensionDefinition | null {
    return Object.values(FILES).find(({ type }) => this.level.has(type)) ?? null;
  }
}
