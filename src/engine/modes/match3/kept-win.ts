// Stores a won level step by step. The player may leave before the bonus is over.
import type { Match3Host } from "./match3-host";
import { type Match3Config, starCount } from "./rules/config";
import type { Match3Round } from "./rules/round";

export class KeptWin {
  /** The stars that are stored already. */
  private stars = 0;

  constructor(
    private readonly host: Pick<Match3Host, "stars" | "keepWin" | "achieve">,
    private readonly config: Match3Config,
  ) {}

  /** Must be called after each step that earns points. Nothing is stored until the goals are met. */
  update({ board, playTime }: Match3Round): void {
    const { host } = this;
    const stars = starCount(board, this.config);
    if (stars === 0) return;
    if (stars > this.stars) {
      host.stars(stars);
      host.keepWin(playTime);
    }
    if (this.stars === 0) host.achieve("m3_wins");
    if (stars === 3 && this.stars < 3) host.achieve("m3_3stars");
    this.stars = stars;
  }
}
