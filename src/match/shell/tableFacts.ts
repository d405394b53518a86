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
import { knownOutcome } from "./knownOutcome";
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

/** What the shell says of a position, as the game presents it. */
export interface TableFacts {
  /** Null while the game runs. */
  outcome: TableOutcome | null;
  seats: SeatView[];
  status: TableStatus | null;
  /** The viewer left the match, which goes on without them. */
  withdrawn: boolean;
  myTurn: boolean;
  /** End of the running turn (epoch ms). */
  deadline: number | null;
  /** The player in the bottom row. */
  anchor: PlayerId | null;
  /** The latest moves in words. */
  moves: readonly SpokenLine[];
  /** What else was said of it. */
  spoken: readonly SpokenLine[];
  tip: PlayTip | null;
}

/** Reads a position. Without a presentation there is only the board. */
export function tableFacts(sources: TableSources): TableFacts {
  const { adapter, state, outcomeOverride, roster, myUserId, thinking, deadline, moves } = sources;
  const anchor = sources.anchorUserId ?? myUserId;
  const own = adapter && state ? adapter.outcome(state) : null;
  const outcome = knownOutcome(own, outcomeOverride);
  const finished = outcome !== null;
  const withdrawn =
    myUserId !== null && roster.some(({ userId, out }) => userId === myUserId && out === true);
  if (!adapter || !state) {
    const unknown = { seats: [], status: null, myTurn: false, spoken: [], tip: null };
    return { ...unknown, moves, outcome, withdrawn, deadline, anchor };
  }

  // The referee ended a game whose position goes on: what the seats say of it is out of date.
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
