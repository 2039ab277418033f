// Who is at a court without playing: the level's spectators, and the athletes who stand there behind the cards.
import type { Camera } from "three";
import type { Entity } from "../../../world/entities/entity";
import { rosterChar } from "../athletes";
import type { SportId } from "../rules/catalogue";
import type { Pair } from "../rules/match-host";
import { silentHost } from "../rules/silent-host";
import { makeSport } from "../rules/sports";
import { Crowd } from "../view/crowd";
import { lookOf } from "../view/looks";
import { MatchView } from "../view/match-view";
import type { Ground } from "./live-match";

export class Bystanders {
  private readonly crowd: Crowd;
  /** The court with the athletes behind the cards. Nobody plays. */
  private demo: MatchView | null = null;
  /** The ids of these athletes. */
  private shown = "";

  constructor(
    private readonly sport: SportId,
    private readonly place: Omit<Ground, "spectators">,
    entities: readonly Entity[],
  ) {
    this.crowd = new Crowd(entities);
  }

  /** The places of the spectators, in the court's coordinates. */
  get spectators(): Ground["spectators"] {
    return this.crowd.places(this.place.origin);
  }

  get hasDemo(): boolean {
    return this.demo !== null;
  }

  /** Puts both teams on the court, unless they stand there already. */
  showDemo(teams: Readonly<Pair<readonly string[]>>): void {
    const ids = String(teams);
    if (this.demo && ids === this.shown) return;
    this.dropDemo();
    this.shown = ids;
    const [first, second] = teams.map((chars) => chars.map(rosterChar));
    const match = makeSport(this.sport, silentHost(1), [first, second]);
    match.resetServe(0, 0);
    match.settle();
    const { place, spectators } = this;
    this.demo = new MatchView(match, lookOf(this.sport), place.root, {
      ...place,
      spectators,
      marker: () => false,
    });
  }

  dropDemo(): void {
    this.demo?.dispose();
    this.demo = null;
  }

  drawDemo(dt: number, camera: Camera, yaw: number): void {
    this.demo?.update(dt, camera, yaw, 1);
  }

  /** Turns the spectators. `yaw` is the direction that the camera is going to have. */
  turnCrowd(yaw: number): void {
    this.crowd.face(yaw);
  }
}
