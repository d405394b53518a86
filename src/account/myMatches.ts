import { useMemo } from "react";
import { fields, isText, listOf } from "@/core/checks";
import { isRecord } from "@/core/isRecord";
import { fieldsOf, itemsOf, or } from "@/core/reading";
import { getCached, invalidateCached, type SharedReadOptions } from "@/core/requests/readCache";
import { useResource } from "@/core/requests/useResource";
import { useSessionToken } from "@/core/session/useSession";
import type { PlayerCard } from "@/domain/people";

/** The player's own matches. */
export interface MyMatches {
  active: readonly MatchSummary[];
  /** Newest first. */
  finished: readonly FinishedMatch[];
  /** Reads the next older page of finished ones; null at the end. */
  nextCursor: string | null;
}

interface MatchCompany {
  partners: readonly MatchPerson[];
  opponents: readonly MatchPerson[];
}

export interface MatchSummary extends MatchCompany {
  id: string;
  gameId: string;
  /** It moves the players' standings. */
  rated: boolean;
  myTurn: boolean;
  /** A date text. */
  startedAt: string | null;
}

export interface FinishedMatch extends MatchCompany {
  id: string;
  gameId: string;
  kind: "ranked" | "friendly" | "bot" | "same_device";
  source: string;
  /** `abandoned`: ended because nobody played on. */
  status: "finished" | "abandoned";
  myResult: "win" | "loss" | "draw" | null;
  myPlace: { place: number; of: number } | null;
  /** Date texts. */
  startedAt?: string | null;
  finishedAt: string | null;
}

export interface MatchPerson extends Omit<PlayerCard, "publicId"> {
  /** Null for whoever has no profile. */
  publicId: string | null;
}

export interface MyMatchesState {
  matches: MyMatches | null;
  /** Whoever is signed in has no list yet. */
  loading: boolean;
  /** The last read did not succeed; a list that is there stays. */
  failed: boolean;
  reload(): void;
}

export const MY_MATCHES_PATH = "/matches/mine";
const read = (options: SharedReadOptions) => getCached<unknown>(MY_MATCHES_PATH, options);

/** At a table others move too, and end the match: lists that open next have to read anew. */
export const forgetMyMatches = () => invalidateCached(MY_MATCHES_PATH);

/** The newest matches, shared by all screens of the session. */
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

/** Checks only what lists of matches can't do without: a table of all fields would weigh on each first visit. */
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

/** The running match to go back to: one that waits for the player, else the one begun last. */
export function primaryActiveMatch(matches: MyMatches | null): MatchSummary | null {
  const active = matches?.active ?? [];
  const waiting = active.filter(({ myTurn }) => myTurn);
  const beganAt = ({ startedAt }: MatchSummary) => Date.parse(startedAt ?? "") || 0;
  const [latest] = (waiting.length > 0 ? waiting : [...active]).sort(
    (one, other) => beganAt(other) - beganAt(one),
  );
  return latest ?? null;
}

/** The games that the player played last. */
export function recentGameIds(matches: MyMatches | null, limit = 6): string[] {
  const all = matches ? [...matches.active, ...matches.finished] : [];
  return [...new Set(all.map(({ gameId }) => gameId))].slice(0, limit);
}
