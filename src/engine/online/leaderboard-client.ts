// The online leaderboard: scores as documents of a hosted database, reached through its public REST interface.
import { isRecord } from "../core/plain-record";
import { shownName } from "../core/shown-name";
import { warnOnce } from "../core/warn-once";

export interface LeaderboardConfig {
  readonly projectId?: string;
  readonly apiKey?: string;
  readonly collection?: string;
}

export interface ScoreEntry {
  name: string;
  /** Lights collected in the run. They are the score. */
  lights: number;
  /** Length of the run in whole seconds. */
  time: number;
  platform: string;
  /** Day of the daily challenge, as `todayStamp` gives it. */
  day?: string;
}

export type ScoreRow = Omit<ScoreEntry, "day">;

const SERVICE = "https://firestore.googleapis.com";
const NAME_LENGTH = 16;
/** Milliseconds after which a board that hasn't answered counts as unreachable. */
const ANSWER_LIMIT_MS = 10_000;

function scoreDocument(entry: ScoreEntry): object {
  return {
    fields: {
      name: { stringValue: shownName(entry.name, NAME_LENGTH) },
      lights: { integerValue: String(entry.lights) },
      time: { integerValue: String(entry.time) },
      platform: { stringValue: entry.platform },
      day: { stringValue: entry.day ?? "" },
      createdAt: { timestampValue: new Date().toISOString() },
    },
  };
}

function topScoresQuery(collectionId: string, limit: number, day?: string): object {
  const descending = (fieldPath: string) => ({ field: { fieldPath }, direction: "DESCENDING" });
  return {
    structuredQuery: {
      from: [{ collectionId }],
      ...(day && {
        where: { fieldFilter: { field: { fieldPath: "day" }, op: "EQUAL", value: { stringValue: day } } },
      }),
      orderBy: [descending("lights"), descending("time")],
      limit,
    },
  };
}

/** Reads one row of the answer. Null for a row without a document. */
function readRow(result: unknown): ScoreRow | null {
  if (!isRecord(result) || !isRecord(result.document)) return null;
  const fields = isRecord(result.document.fields) ? result.document.fields : {};
  const value = (name: string, kind: string): unknown => {
    const field = fields[name];
    return isRecord(field) ? field[kind] : undefined;
  };
  const text = (name: string, otherwise: string) => {
    const found = value(name, "stringValue");
    return typeof found === "string" ? found : otherwise;
  };
  return {
    name: shownName(text("name", ""), NAME_LENGTH) || "?",
    lights: Number(value("lights", "integerValue")) || 0,
    time: Number(value("time", "integerValue")) || 0,
    platform: text("platform", ""),
  };
}

export class LeaderboardClient {
  readonly enabled: boolean;
  private readonly collection: string;

  constructor(
    private readonly config: LeaderboardConfig,
    private readonly service = SERVICE,
  ) {
    this.enabled = Boolean(config.projectId && config.apiKey);
    this.collection = config.collection || "scores";
  }

  /** Resolves to true when the database has stored the score. */
  async submitScore(entry: ScoreEntry): Promise<boolean> {
    return (await this.post(`/${this.collection}`, scoreDocument(entry), async () => true)) ?? false;
  }

  /** The best scores first: most lights, then the longest time. Empty when the board can't be read. */
  async fetchTopScores(limit = 10, day?: string): Promise<ScoreRow[]> {
    const query = topScoresQuery(this.collection, limit, day);
    const answer = await this.post<unknown>(":runQuery", query, (response) => response.json());
    return Array.isArray(answer) ? answer.map(readRow).filter((row) => row !== null) : [];
  }

  /** Sends a request, and answers what `read` makes of the response. Null when the board is off, unreachable, slow or
   * refuses. */
  private async post<T>(
    path: string,
    body: object,
    read: (response: Response) => Promise<T>,
  ): Promise<T | null> {
    if (!this.enabled) return null;
    const { projectId, apiKey } = this.config;
    const base = `${this.service}/v1/projects/${projectId}/databases/(default)/documents`;
    try {
      const response = await fetch(`${base}${path}?key=${apiKey}`, {
        method: "POST",
        headers: { "Content-Type": "application/json" },
        body: JSON.stringify(body),
        signal: AbortSignal.timeout(ANSWER_LIMIT_MS),
      });
      if (!response.ok) throw new Error(`status ${response.status}`);
      return await read(response);
    } catch (error) {
      warnOnce("[leaderboard] sem resposta", error);
      return null;
    }
  }
}
