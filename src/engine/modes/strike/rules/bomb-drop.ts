// The cheesebomb falls where its carrier does.
import { AGENT_BODY, type StrikeAgent } from "./agent";
import type { MatchRecord } from "./match-record";

export function dropBomb({ arena, bomb, fx }: MatchRecord, carrier: StrikeAgent): void {
  carrier.hasBomb = false;
  bomb.state = "dropped";
  bomb.carrier = null;
  const [x, y, z] = carrier.pos;
  bomb.pos[0] = x;
  // Beaten in a jump, he would leave it in the air, where nobody reaches it.
  bomb.pos[1] = arena.groundUnder(x, y, z, AGENT_BODY.hw) ?? y;
  bomb.pos[2] = z;
  fx.message("Cheesebomb caiu!", "#ffcc33");
}
