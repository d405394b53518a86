import { getCached } from "@/core/readCache";
import { type ResourceState, useResource } from "@/core/useResource";
import { useSessionToken } from "@/core/useSession";

/** The player's own matches. */
export interface MyMatches {
  active: MatchSummary[];
  /** Newest first. */
  finished: MatchSummary[];
}

export interface MatchSummary {
  id: string;
  gameId: string;
  myTurn: boolean;
  /** A date text. */
  startedAt: string | null;
}

const PATH = "/matches/mine";
const RECENT = 6;
const read = () => getCached<MyMatches>(PATH);

export function useMyMatches(): ResourceState<MyMatches> {
  return useResource(read, { owner: useSessionToken(), cachePath: PATH });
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
export function recentGameIds(matches: MyMatches | null): string[] {
  const all = matches ? [...matches.active, ...matches.finished] : [];
  return [...new Set(all.map(({ gameId }) => gameId))].slice(0, RECENT);
}
