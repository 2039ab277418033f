// Stores what a decided match has changed: statistics, counters for achievements, and the player's place in the cup.
import type { ModeHost } from "../../../contracts/mode";
import { translate } from "../../../texts/translate";
import { athleteNames, freeChars, SPORTS_ROSTER } from "../athletes";
import { beatRival, recordSportsResult, unlockAthletes } from "../records";
import type { SportId } from "../rules/catalogue";
import type { CountKind, Team } from "../rules/match-host";
import type { LiveMatch } from "./live-match";
import type { CupRival } from "./sides";

type Achieve = ModeHost["achieve"];

/** The counter for achievements of each thing that the player's team can do. */
const COUNTERS: Readonly<Record<SportId, Partial<Record<CountKind, string>>>> = {
  volley: { spike: "volley_spikes", block: "volley_blocks", ace: "volley_aces", dive: "volley_dives" },
  pingpong: { smash: "pingpong_smashes", ace: "pingpong_aces" },
  soccer: { goal: "soccer_goals", tackle: "soccer_tackles" },
  tennis: { ace: "tennis_aces", smash: "tennis_smashes" },
  bowling: { strike: "bowling_strikes", spare: "bowling_spares" },
  dodgeball: { burn: "dodgeball_burns", catch: "dodgeball_catches", back: "dodgeball_backs" },
  hockey: { goal: "hockey_goals", tackle: "hockey_checks" },
  badminton: { smash: "badminton_smashes", ace: "badminton_aces" },
  basket: { three: "basket_threes", dunk: "basket_dunks", block: "basket_blocks" },
};

/** What a match has changed in the cup. */
export interface CupNews {
  /** True when the last rival was beaten. */
  readonly champion: boolean;
  /** The names of athletes whom the player may choose from now on, or an empty text. */
  readonly joined: string;
}

/** Stores the result. Gives what has changed in the cup, or null if nothing has. */
export function settleResult(
  live: LiveMatch,
  winner: Team,
  rival: CupRival | null,
  achieve: Achieve,
): CupNews | null {
  const { sport, setup } = live.plan;
  const { best } = live.stats;
  if (setup.mode === "2p") {
    recordSportsResult(sport, "played", best);
    return null;
  }
  const won = winner === 0;
  recordSportsResult(sport, won ? "win" : "loss", best);
  achieve(`${sport}_games`);
  if (won) countWin(live, achieve);
  for (const [kind, counter] of Object.entries(COUNTERS[sport])) {
    const times = live.mine(kind as CountKind);
    if (times > 0) achieve(counter, times);
  }
  if (live.info.rally) achieve(`${sport}_rally`, best, "max");
  if (sport === "bowling") {
    if (live.mine("turkey") > 0) achieve("bowling_turkey");
    achieve("bowling_score", live.referee.score[0], "max");
  }
  return won && rival ? climb(sport, rival, achieve) : null;
}

function countWin({ plan, referee }: LiveMatch, achieve: Achieve): void {
  const { sport, setup } = plan;
  achieve(`${sport}_wins`);
  if (referee.setLog.some(([own, other]) => own > 0 && other === 0)) achieve("sports_perfect");
  if (setup.mode === "coop") achieve(sport === "volley" ? "volley_coop" : "team_coop");
}

function climb(sport: SportId, { def, place }: CupRival, achieve: Achieve): CupNews | null {
  const cup = SPORTS_ROSTER.cups[sport];
  const won = beatRival(sport, place, cup.rivals.length);
  if (!won) return null;
  const free = freeChars();
  const joined = def.chars.filter((id) => !free.includes(id));
  unlockAthletes(def.chars);
  achieve(`cup_${sport}_rivals`, place + 1, "max");
  const champion = won === "cup";
  if (champion) achieve(`cup_${sport}_win`);
  return { champion, joined: joined.length > 0 ? joinedText(joined) : "" };
}

function joinedText(chars: readonly string[]): string {
  const text = chars.length > 1 ? "{nome} agora jogam com você!" : "{nome} agora joga com você!";
  return translate(text, { nome: athleteNames(chars) });
}
