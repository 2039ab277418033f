// The teeth whose names the player has heard. The lesson ends when none is left.
import type { Mesh } from "three";
import type { Mouth } from "../mouth/mouth";
import { toothInfo } from "./tooth-names";

export class HeardTeeth {
  private readonly heard = new Set<string>();
  private readonly teeth: readonly (readonly [part: string, mesh: Mesh])[];

  constructor(mouth: Pick<Mouth, "parts">) {
    this.teeth = [...mouth.parts].filter(([part]) => toothInfo(part));
  }

  get any(): boolean {
    return this.heard.size > 0;
  }

  get all(): boolean {
    return this.left === 0;
  }

  /** Gives how many were heard, of how many: "3/28". */
  get count(): string {
    return `${this.heard.size}/${this.heard.size + this.left}`;
  }

  /** Counts a tooth. An implant that isn't placed yet is no tooth. */
  add(part: string): void {
    if (this.teeth.some(([tooth]) => tooth === part)) this.heard.add(part);
  }

  /** How many teeth can still be heard. An extracted one can't. */
  private get left(): number {
    let left = 0;
    for (const [part, mesh] of this.teeth) if (mesh.visible && !this.heard.has(part)) left++;
    return left;
  }
}
