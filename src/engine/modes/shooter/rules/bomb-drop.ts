// The cheesebomb falls where its carrier does.
import type { StrikeAgent } from "./agent";
import type { StrikeMatch } from "./match";

export function dropBomb({ bomb, fx }: StrikeMatch, carrier: StrikeAgent): void {
  carrier.hasBomb = false;
  bomb.state = "dropped";
  bomb.carrier = null;
  for (let i = 0; i < 3; i++) bomb.pos[i] = carrier.pos[i];
  fx.message("Cheesebomb caiu!", "#ffcc33");
}
