import type {
  PlayTip,
  SpokenLine,
  TableOutcome,
  TablePresentation,
  TableStatus,
} from "@/runtime/contract";
import type { GameState, PlayerId } from "@/runtime/rules/state";
import { outcomeWinners } from "@/runtime/table/outcome";
import type { MatchSeat } from "../matchSeat";
import { mergeOutcomes } from "./mergeOutcomes";
import { buildSeatViews, type SeatView } from "./seats/seatView";

interface TableSources
  extends Omit<Parameters<typeof buildSeatViews>[0], "presentation" | "activeSeats"> {
  adapter: TablePresentation | null;
  state: GameState | null;
  roster: readonly MatchSeat[];
  myUserId: PlayerId | null;
  deadline: number | null;
  anchorUserId?: PlayerId | null;
  outcomeOverride?: TableOutcome | null;
  moves: readonly SpokenLine[];
}

export interface TableFacts {
  /** Null until the game is over. */
  outcome: TableOutcome | null;
  seats: SeatView[];
  status: TableStatus | null;
  /** The viewer has left the match, and the others play on. */
  withdrawn: boolean;
  myTurn: boolean;
  /** End of the current turn (epoch ms). */
  deadline: number | null;
  /** The player in the bottom row. */
  anchor: PlayerId | null;
  /** The latest moves as text. */
  moves: readonly SpokenLine[];
  /** Further announcements for screen readers. */
  spoken: readonly SpokenLine[];
  tip: PlayTip | null;
}

export function tableFacts(sources: TableSources): TableFacts {
  const { adapter, state, outcomeOverride, roster, myUserId, thinking, deadline, moves } = sources;
  const anchor = sources.anchorUserId ?? myUserId;
  const own = adapter && state ? adapter.outcome(state) : null;
  const outcome = mergeOutcomes(own, outcomeOverride);
  const finished = outcome !== null;
  const withdrawn =
    myUserId !== null && roster.some(({ userId, out }) => userId === myUserId && out === true);
  if (!adapter || !state) {
    const unknown = { seats: [], status: null, myTurn: false, spoken: [], tip: null };
    return { ...unknown, moves, outcome, withdrawn, deadline, anchor };
  }

  // The game was ended from outside, such as by a forfeit. The state still describes a running
  // game, so leave out the seats' details.
  const endedOutside = finished && own === null;
  const presentation = adapter.seats(state);
  const seats = buildSeatViews({
    ...sources,
    presentation: endedOutside ? presentation.map(({ detail: _, ...seat }) => seat) : presentation,
    activeSeats: finished ? [] : adapter.activeSeats(state),
    thinking: finished ? [] : thinking,
    winners: outcome ? outcomeWinners(outcome) : [],
  });
  return {
    outcome,
    seats,
    status: adapter.status(state),
    withdrawn,
    myTurn: !withdrawn && seats.some((seat) => seat.active && seat.isYou),
    deadline,
    anchor,
    moves,
    spoken: adapter.spoken ?? [],
    tip: adapter.guidance?.(state) ?? null,
  };
}
