// Drops the cheesebomb when its carrier falls.
import { AGENT_BODY, type StrikeAgent } from "./agent";
import type { MatchRecord } from "./match-record";

export function dropBomb({ arena, bomb, fx }: MatchRecord, carrier: StrikeAgent): void {
  carrier.hasBomb = false;
  bomb.state = "dropped";
  bomb.carrier = null;
  const [x, y, z] = carrier.pos;
  bomb.pos[0] = x;
  // The bomb lands on the floor. A carrier beaten in a jump would leave it in the air, where nobody can reach it.
  bomb.pos[1] = arena.groundUnder(x, y, z, AGENT_BODY.hw) ?? y;
  bomb.pos[2] = z;
  fx.message("Cheesebomb caiu!", "#ffcc33");
}
