import { fields, isAnything, isFlag, isNumber, isText, listOf } from "@/core/checks";
import { isRecord } from "@/core/isRecord";
import { itemsOf, or, type Reader, recordReader, strictReader } from "@/core/reading";
import { pathSegment } from "@/core/requests/pathSegment";
import { readAnswer } from "@/core/requests/readAnswer";
import { type ApiResult, apiRequest } from "@/core/requests/request";
import { hasText, type Translate } from "@/i18n/translation";

export interface TimelineEvent {
  seq: number;
  /** Games may have a text of their own for it, `timeline.<type>`. */
  type: string;
  atMs: number;
  round: number | null;
  turn: number;
  actorSeat: number | null;
  /** The text key used if the game has no text of its own. */
  presentationKey: string;
  /** The values for the text. */
  payload: Readonly<Record<string, unknown>>;
  /** Values that only this player may see. */
  private?: Readonly<Record<string, unknown>>;
  highlight?: { cells: readonly unknown[] };
}

export interface MatchHistoryPage {
  /** Oldest first. */
  events: TimelineEvent[];
  /** Pass this as `before` to get the previous page. Null if there is none. */
  cursor: string | number | null;
  /** Whether the moves are kept after the match. */
  archived: boolean;
  status: "active" | (string & {});
}

export interface TurnGroup {
  round: number | null;
  turn: number;
  /** The first seat that acted in this turn. */
  seat: number | null;
  events: readonly TimelineEvent[];
}

export interface HistoryQuery {
  /** The cursor of a page, to get the page before it. */
  before?: string | number;
  limit?: number;
}

const isCursor = (cursor: unknown): cursor is string | number => isText(cursor) || isNumber(cursor);

const readPage: Reader<MatchHistoryPage | null> = strictReader(
  { events: listOf(isAnything) },
  {
    events: itemsOf(
      recordReader<TimelineEvent>({
        seq: or(isNumber, 0),
        type: or(isText, ""),
        atMs: or(isNumber, 0),
        round: or(isNumber, null),
        turn: or(isNumber, 0),
        actorSeat: or(isNumber, null),
        presentationKey: or(isText, ""),
        payload: or(isRecord, {}),
        private: or(isRecord, undefined),
        highlight: or(fields({ cells: listOf(isAnything) }), undefined),
      }),
    ),
    cursor: or(isCursor, null),
    archived: or(isFlag, false),
    status: or(isText, ""),
  },
);

/** Reads the latest events of a match, or a page of earlier ones. */
export async function fetchMatchHistory(
  matchId: string,
  options: HistoryQuery = {},
): Promise<ApiResult<MatchHistoryPage>> {
  const query = new URLSearchParams(
    Object.entries(options).map(([name, value]) => [name, `${value}`]),
  );
  const path = `/matches/${pathSegment(matchId)}/history`;
  const asking = apiRequest(query.size > 0 ? `${path}?${query}` : path);
  const answer = await readAnswer(asking, readPage);
  return answer.data || !answer.ok ? answer : { ...answer, ok: false };
}

export interface HeldHistory {
  events: readonly TimelineEvent[];
  cursor: MatchHistoryPage["cursor"];
  /** The moves weren't kept. */
  summaryOnly: boolean;
}

/** Adds the latest page. Earlier pages are kept only if there is no gap between them. */
export function withNewest(held: HeldHistory | null, page: MatchHistoryPage): HeldHistory {
  const { events, cursor, archived, status } = page;
  const summaryOnly = !archived && status !== "active";
  const first = events[0]?.seq ?? Number.NEGATIVE_INFINITY;
  const older = held?.events.filter(({ seq }) => seq < first) ?? [];
  const joins = held !== null && older.length > 0 && older.length < held.events.length;
  return joins
    ? { events: [...older, ...events], cursor: held.cursor, summaryOnly }
    : { events, cursor, summaryOnly };
}

export function groupTimeline(events: readonly TimelineEvent[]): TurnGroup[] {
  const groups: (TurnGroup & { events: TimelineEvent[] })[] = [];
  for (const event of events) {
    const { round, turn, actorSeat } = event;
    const last = groups.at(-1);
    if (last && last.round === round && last.turn === turn) {
      last.events.push(event);
      last.seat ??= actorSeat;
    } else groups.push({ round, turn, seat: actorSeat, events: [event] });
  }
  return groups;
}

/** Prefers the game's own text over the general one. */
export function eventText(t: Translate, event: TimelineEvent, gameId: string): string {
  const { type, presentationKey } = event;
  const values = { ...event.payload, ...event.private };
  const keys = [`${gameId}:timeline.${type}`, `${gameId}:${presentationKey}`, presentationKey];
  const key = keys.find((each) => hasText(each, values));
  return key ? t(key, values) : type;
}
