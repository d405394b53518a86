import {
  allDiffer,
  fields,
  isAnything,
  isText,
  listOf,
  nullOr,
  oneOf,
  optional,
  where,
} from "@/core/checks";
import { isCount } from "@/core/numbers";
import { FINISHED_PHASE, type GameState, type PlayerId } from "./state";
import { cloneState } from "./views";

/** What `readShared` needs to know about a game's states. */
export interface StateShape<State extends GameState = GameState> {
  /** Number of players, or the fewest and the most. */
  seats: number | readonly [fewest: number, most: number];
  /** Phases of a running game. `finished` is accepted in every game. */
  phases: readonly State["phase"][];
  /**
   * Fields that may be empty records. Some servers send these as empty lists, which are converted
   * back.
   */
  records?: readonly (keyof State)[];
}

/** The shared fields are validated; the game's own fields aren't yet. */
export type Unproven<State extends GameState> = GameState & { phase: State["phase"] } & {
  readonly [Field in Exclude<keyof State, keyof GameState>]: unknown;
};

/** See `RulesKit.readShared`. */
export function readShared<State extends GameState>(
  raw: unknown,
  { seats, phases, records = [] }: StateShape<State>,
): Unproven<State> | null {
  const [fewest, most] = typeof seats === "number" ? [seats, seats] : seats;
  const isSeated = fields({ players: where(listOf(isCount, fewest, most), allDiffer) });
  if (!isSeated(raw) || !sharedFields(raw.players, phases)(raw)) return null;
  return withRecords(cloneState(raw), records) as Unproven<State>;
}

/** The fields that `readShared` has validated, for checks that must name all fields of a state. */
export const PROVEN = {
  players: isAnything,
  turn: isAnything,
  phase: isAnything,
  moveNumber: isAnything,
  moveSeq: isAnything,
  winner: isAnything,
  endReason: isAnything,
};

/** Replaces empty lists in these fields by empty records. Modifies `found`. */
export function withRecords(found: object, names: readonly PropertyKey[]): object {
  const values = found as Record<PropertyKey, unknown>;
  for (const name of names) if (isEmptyList(values[name])) values[name] = {};
  return found;
}

const sharedFields = (players: readonly PlayerId[], phases: readonly string[]) =>
  fields({
    phase: oneOf(FINISHED_PHASE, ...phases),
    turn: oneOf(null, ...players),
    winner: oneOf(null, "draw", ...players),
    moveNumber: isCount,
    moveSeq: isCount,
    endReason: nullOr(isText),
    rankings: optional(nullOr(listOf(oneOf(...players)))),
    tiers: optional(listOf(isCount)),
    round: optional(isCount),
  });

const isEmptyList = listOf(isAnything, 0);

/**
 * A running game has a player on turn and no winner; a finished game has a winner and nobody on
 * turn.
 */
export function turnFitsPhase({ phase, turn, winner }: GameState): boolean {
  return phase === FINISHED_PHASE ? turn === null && winner !== null : turn !== null && !winner;
}
