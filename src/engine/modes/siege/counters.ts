// Counts for the achievements what the player does in a battle.
import type { ModeHost } from "../../contracts/mode";
import type { SiegeEvent } from "./rules/events";
import { PLAYER } from "./rules/field";

export function countEvent(event: SiegeEvent, { achieve }: Pick<ModeHost, "achieve">): void {
  if (event.type === "tower") achieve("kp_tower");
  else if (event.type === "block" && event.owner === PLAYER) achieve("kp_block");
  else if (event.type === "round" && event.reason === "gate") achieve("kp_gate");
  else if (event.type === "round" && event.reason === "batida" && event.winner === PLAYER) {
    achieve("kp_batida");
  }
}
