import { useMemo } from "react";
import { fields, isText, listOf } from "@/core/checks";
import { isRecord } from "@/core/isRecord";
import { fieldsOf, itemsOf, or } from "@/core/reading";
import { getCached, invalidateCached, type SharedReadOptions } from "@/core/requests/readCache";
import { useResource } from "@/core/requests/useResource";
import { useSessionToken } from "@/core/session/useSession";
import type { PlayerCard } from "@/domain/people";

export interface MyMatches {
  active: readonly MatchSummary[];
  /** Newest first. */
  finished: readonly FinishedMatch[];
  /** Cursor for older matches; null at the end. */
  nextCursor: string | null;
}

interface MatchCompany {
  partners: readonly MatchPerson[];
  opponents: readonly MatchPerson[];
}

export interface MatchSummary extends MatchCompany {
  id: string;
  gameId: string;
  /** Counts for the ranking. */
  rated: boolean;
  myTurn: boolean;
  /** A date string. */
  startedAt: string | null;
}

export interface FinishedMatch extends MatchCompany {
  id: string;
  gameId: string;
  kind: "ranked" | "friendly" | "bot" | "same_device";
  source: string;
  /** `abandoned`: ended because nobody continued to play. */
  status: "finished" | "abandoned";
  myResult: "win" | "loss" | "draw" | null;
  myPlace: { place: number; of: number } | null;
  /** Date strings. */
  startedAt?: string | null;
  finishedAt: string | null;
}

export interface MatchPerson extends Omit<PlayerCard, "publicId"> {
  /** Null for players without a profile. */
  publicId: string | null;
}

export interface MyMatchesState {
  matches: MyMatches | null;
  /** The first request is running. */
  loading: boolean;
  /** The last request failed; an earlier list is kept. */
  failed: boolean;
  reload(): Promise<boolean>;
}

export const MY_MATCHES_PATH = "/matches/mine";
const read = (options: SharedReadOptions) => getCached<unknown>(MY_MATCHES_PATH, options);

/**
 * Call it during a match: other players' moves change these lists without a request of this client.
 */
export const forgetMyMatches = () => invalidateCached(MY_MATCHES_PATH);

/** The newest matches, shared by all screens. */
export function useMyMatches(): MyMatchesState {
  const token = useSessionToken();
  const { data, loading, failed, reload } = useResource(read, {
    owner: token,
    cachePath: MY_MATCHES_PATH,
    failOnRefreshError: true,
  });
  const matches = useMemo(() => (data === null ? null : readMyMatches(data)), [data]);
  return { matches, loading, failed, reload };
}

const isMatch = fields({
  gameId: isText,
  partners: listOf(isRecord),
  opponents: listOf(isRecord),
});

/** Validates only the essential fields, to keep the first download small. */
const readRows = <Row>(rows: unknown) =>
  itemsOf((row) => (isMatch(row) ? (row as unknown as Row) : null))(rows);

export function readMyMatches(data: unknown): MyMatches {
  const { active, finished, nextCursor } = fieldsOf(data);
  return {
    active: readRows(active),
    finished: readRows(finished),
    nextCursor: or(isText, "")(nextCursor) || null,
  };
}

/** Returns the running match to resume: one in which it is the player's turn, or the newest. */
export function primaryActiveMatch(matches: MyMatches | null): MatchSummary | null {
  const active = matches?.active ?? [];
  const waiting = active.filter(({ myTurn }) => myTurn);
  const beganAt = ({ startedAt }: MatchSummary) => Date.parse(startedAt ?? "") || 0;
  const [latest] = (waiting.length > 0 ? waiting : [...active]).sort(
    (one, other) => beganAt(other) - beganAt(one),
  );
  return latest ?? null;
}

/** Returns the ids of recently played games. */
export function recentGameIds(matches: MyMatches | null, limit = 6): string[] {
  const all = matches ? [...matches.active, ...matches.finished] : [];
  return [...new Set(all.map(({ gameId }) => gameId))].slice(0, limit);
}
