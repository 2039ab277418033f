// Keeps shader programs for the page's life. The renderer deletes a program with the last material that uses it, so the
// next level would compile it anew, and the picture would stand still meanwhile.
import type { WebGLRenderer } from "three";

/** The renderer knows programs of hand-written shaders by numbers, and forgets these with the material. Such a program
 * is never found again. */
const HAND_WRITTEN = /^\d/;

export class ProgramKeeper {
  /** Programs are numbered in the order in which they are made. All up to this one have been looked at. */
  private last = -1;

  constructor(private readonly renderer: Pick<WebGLRenderer, "info">) {}

  /** Call it after each picture: what it has compiled counts as used once more. */
  keepNew(): void {
    const before = this.last;
    for (const program of this.renderer.info.programs ?? []) {
      if (program.id <= before) continue;
      if (!HAND_WRITTEN.test(program.cacheKey)) program.usedTimes++;
      this.last = Math.max(this.last, program.id);
    }
  }
}
