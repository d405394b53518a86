/*
 * Turns rolls and resignations into new race states and restores states from saved data. A move
 * first passes the kit's guards; a roll then goes through `walk`, and a resignation ends the race
 * at once. Finally a kit counter is bumped, depending on whether the same player stays on turn.
 * Movement looks links up in the board module, so the copies stored in the state don't influence
 * it.
 */
import {
  allDiffer,
  fields,
  integer,
  isFlag,
  listOf,
  nullOr,
  oneOf,
  recordOf,
  where,
} from "@/core/checks";
import { isCount } from "@/core/numbers";
import type { GameRules } from "@/runtime/rules/gameRules";
import { orderedResult, unfinishedResult } from "@/runtime/rules/results";
import { createRulesKit } from "@/runtime/rules/rulesKit";
import {
  FINISHED_PHASE,
  type GameState,
  type PlayerId,
  RESIGN_INTENT,
} from "@/runtime/rules/state";
import { cloneState } from "@/runtime/rules/views";
import {
  byPosition,
  EXTRA_ROLL,
  FINAL_SQUARE,
  LADDERS,
  type Link,
  type LinkKind,
  linkFrom,
  SNAKES,
} from "./board";

/** The latest roll and its result. */
export interface LastMove {
  player: PlayerId;
  from: number;
  roll: number;
  /** The square reached by the roll, before a ladder or a snake. */
  landed: number;
  to: number;
  transition: LinkKind | null;
  /** The roll was too high for the last square, so the pawn didn't move. */
  overshoot: boolean;
  extraTurn: boolean;
}

export interface SnakesLaddersState extends GameState {
  /**
   * Index into `players`, not a player's ID.
   */
  openingSeat: number;
  phase: "roll" | "finished";
  /** 0 for a pawn that hasn't entered the board. */
  positions: Record<PlayerId, number>;
  ladders: Link[];
  snakes: Link[];
  lastRoll: number | null;
  lastMove: LastMove | null;
  /** Best first; empty while the game runs. */
  ranking: PlayerId[];
  winner: PlayerId | null;
  options: [];
}

/**
 * Lowest and highest number of players, both allowed; new games and saves share this limit.
 */
const SEATS = [2, 4] as const;
const ROLL_INTENT = "roll";

const kit = createRulesKit<SnakesLaddersState>("snakesladders");
const boardLinks = () => ({ ladders: cloneState([...LADDERS]), snakes: cloneState([...SNAKES]) });

const rules: GameRules<SnakesLaddersState> = {
  gameId: kit.gameId,
  version: 1,

  initialState(players, _options, random) {
    if (players.length < SEATS[0] || players.length > SEATS[1]) {
      throw new RangeError(`Snakes & Ladders needs 2-4 players, got ${players.length}`);
    }
    // The die has as many faces as there are players: with three, a roll of 1 to 3 becomes seat 0
    // to 2.
    const openingSeat = random.rollDie(players.length) - 1;
    return {
      ...kit.newState(players, players[openingSeat]!, "roll"),
      openingSeat,
      positions: Object.fromEntries(players.map((player) => [player, 0])),
      ...boardLinks(),
      lastRoll: null,
      lastMove: null,
      ranking: [],
      options: [],
    };
  },

  validateMove(state, playerId, move) {
    // A truthy result from the guard settles the matter; otherwise a roll is the one type
    // accepted.
    if (kit.guardTurnMove(state, playerId, move)) return;
    if (move.type !== ROLL_INTENT) kit.illegal("unknown_move");
  },

  applyMove(state, playerId, move, random) {
    switch (kit.guardApplyOnTurn(state, playerId, move)) {
      case ROLL_INTENT: {
        const moved = walk(state, playerId, random.rollDie());
        // After a six the player is still on turn, so this counts as another action within the
        // same move. A winning six leaves `turn` null and therefore completes the move.
        return moved.turn === playerId ? kit.bumpAction(moved) : kit.bumpMove(moved);
      }
      case RESIGN_INTENT: {
        // The resigning player goes last, wherever the pawn stands, and the leading rival becomes
        // the winner, even with more than two players.
        const ranking = [...byPosition(state, playerId), playerId];
        const ended = kit.finish(cloneState(state), ranking[0]!, RESIGN_INTENT);
        return kit.bumpMove({ ...ended, ranking });
      }
      default:
        return kit.illegal("unknown_move");
    }
  },

  checkResult: ({ winner, ranking }) =>
    winner === null ? unfinishedResult() : orderedResult(ranking),

  legalActions: (state, playerId) => (kit.actsNow(state, playerId) ? [{ type: ROLL_INTENT }] : []),

  currentActors: kit.actorFromTurn,

  readState,
};

export default rules;

/**
 * Moves the pawn, follows a link at most once and decides who is next. From 92, a six lands on 98,
 * slides to 79 and keeps the turn. From 97, a four would give 101, so the pawn stays on 97.
 */
function walk(before: SnakesLaddersState, player: PlayerId, roll: number): SnakesLaddersState {
  // The fields below are written in place, so this works on a clone and leaves the caller's state
  // as it was.
  const state = cloneState(before);
  const from = state.positions[player]!;
  const overshoot = from + roll > FINAL_SQUARE;
  const landed = overshoot ? from : from + roll;
  const link = overshoot ? null : linkFrom(landed);
  const to = link?.to ?? landed;
  const extraTurn = roll === EXTRA_ROLL;
  const transition = link?.kind ?? null;
  state.positions[player] = to;
  state.lastRoll = roll;
  state.lastMove = { player, from, roll, landed, to, transition, overshoot, extraTurn };
  // This must come before the turn is passed on, or a six that reaches the last square would earn
  // another roll. `byPosition` leaves the winner out, so the winner is put in front.
  if (to === FINAL_SQUARE) {
    const ranking = [player, ...byPosition(state, player)];
    return { ...kit.finish(state, player, "reached_finish"), ranking };
  }
  return { ...state, turn: extraTurn ? player : kit.seatsAfter(state, player)[0]! };
}

/**
 * Returns null for a save that doesn't hold together. The shared fields are checked first, because
 * `ownFields` builds its checks from the saved players.
 */
function readState(raw: unknown): SnakesLaddersState | null {
  const saved = kit.readShared(raw, { seats: SEATS, phases: ["roll"] });
  if (!saved || !kit.turnFitsPhase(saved) || !ownFields(saved.players)(saved)) return null;
  const { players, phase, winner, positions, ranking } = saved;
  // In a running race no pawn rests on the last square or at the start of a link, since `walk`
  // moves it on or ends the game. Position 0 passes, as no link starts there.
  const mayStand = (square: number) => square !== FINAL_SQUARE && !linkFrom(square);
  const fits =
    phase === FINISHED_PHASE
      ? ranking.length === players.length && ranking[0] === winner
      : ranking.length === 0 && Object.values(positions).every(mayStand);
  // Saved links are replaced by the board's own.
  return fits ? { ...saved, ...boardLinks() } : null;
}

/** Checks everything except the board. */
function ownFields(players: readonly PlayerId[]) {
  const isPlayer = oneOf(...players);
  // Includes 0, the start area, and 100, where a finished race has its winner.
  const isSquare = integer(0, FINAL_SQUARE);
  const isRoll = integer(1, EXTRA_ROLL);
  return fields({
    openingSeat: integer(0, players.length - 1),
    positions: recordOf(players, isSquare),
    lastRoll: nullOr(isRoll),
    lastMove: nullOr(
      fields({
        player: isPlayer,
        from: isSquare,
        roll: isRoll,
        landed: isSquare,
        to: isSquare,
        transition: oneOf(null, "ladder", "snake"),
        overshoot: isFlag,
        extraTurn: isFlag,
      }),
    ),
    ranking: where(listOf(isPlayer), allDiffer),
    winner: nullOr(isPlayer),
    options: listOf(isCount, 0),
  });
}
