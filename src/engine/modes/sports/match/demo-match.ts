// The athletes who stand on the court behind the cards before a match. Nobody plays.
import type { Camera } from "three";
import { rosterChar } from "../athletes";
import type { SportId } from "../rules/catalogue";
import type { Pair } from "../rules/match-host";
import { silentHost } from "../rules/silent-host";
import { makeSport } from "../rules/sports";
import { lookOf } from "../view/looks";
import { MatchView } from "../view/match-view";
import type { Ground } from "./live-match";

export class DemoMatch {
  private readonly view: MatchView;

  constructor(
    sport: SportId,
    readonly chars: Readonly<Pair<readonly string[]>>,
    ground: Ground,
  ) {
    const [first, second] = chars;
    const match = makeSport(sport, silentHost(1), [first.map(rosterChar), second.map(rosterChar)]);
    match.resetServe(0, 0);
    match.settle();
    this.view = new MatchView(match, lookOf(sport), ground.root, { ...ground, marker: () => false });
  }

  draw(dt: number, camera: Camera, yaw: number): void {
    this.view.update(dt, camera, yaw, 1);
  }

  dispose(): void {
    this.view.dispose();
  }
}
