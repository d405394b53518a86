/*
 * Runs a race in which two players clear their own copies of one dealt board. The state goes from
 * `starting` to `race` when its clock runs out, and ends with the last pair, the deadline or a
 * resignation, all of which remove the clock. Both `validateMove` and `applyMove` use `checkMove`,
 * which turns a raw move into an `Action`, so `showHint` and `takePair` only have to build the
 * next state. Boards are kept per player in `secret`, and `hiddenView` cuts out whatever a viewer
 * may not see.
 */
import { isCount } from "@/core/numbers";
import type { GameRules } from "@/runtime/rules/gameRules";
import { createRulesKit } from "@/runtime/rules/rulesKit";
import { FINISHED_PHASE, type GameMove, type PlayerId, RESIGN_INTENT } from "@/runtime/rules/state";
import { cloneState } from "@/runtime/rules/views";
import {
  dealTiles,
  HINT_LIMIT,
  isMatchingPair,
  nextHint,
  PAIRS,
  samePair,
  sortedPair,
  type TilePair,
  withoutPair,
} from "./board";
import { clockKey, PHASE_MS, readTilePairs, readTilePairsView, winnerAtBell } from "./savedState";
import { boardOf, pairMoves, pairsOf, type TilePairsBoard, type TilePairsState } from "./state";

const kit = createRulesKit<TilePairsState>("tilepairs");

/**
 * A move that has passed all checks. Its pair is sorted, and its hint is already worked out.
 */
type Action =
  | { type: "resign" }
  | { type: "pair"; pair: TilePair }
  /** Null if the hint is already shown. */
  | { type: "hint"; hint: TilePair | null };

const rules: GameRules<TilePairsState> = {
  gameId: kit.gameId,
  version: 1,
  idempotentIntents: true,

  initialState(players, _options, random) {
    const [first, second] = players;
    if (players.length !== 2 || first === second) {
      throw new RangeError("Tile Pairs needs two distinct players");
    }
    // Dealt once for both, so the race is even; each player then gets a separate copy of the
    // array.
    const tiles = dealTiles(random);
    // Calls `make` for each player, so the two never share an object.
    const each = <T>(make: () => T) =>
      Object.fromEntries(players.map((player) => [player, make()])) as Record<PlayerId, T>;
    return {
      ...kit.newState(players, null, "starting"),
      round: 0,
      clock: null,
      clockRevision: 0,
      secret: each(() => ({ tiles: [...tiles], hint: null, hintsUsed: 0 })),
      privateBoard: [],
      myPlayer: null,
      myHint: null,
      myHintsUsed: 0,
      racers: each(() => ({ pairs: 0 })),
      lastMove: null,
      options: [],
    };
  },

  // The clock of the device that loads a save may differ, so that the phase would begin in the
  // future.
  restoredAt: (state, nowMs) =>
    state.clock && nowMs < state.clock.opensAtMs ? restartPhase(state, nowMs) : state,

  timedPhases: {
    initializeClock(state, nowMs) {
      if (state.phase !== "starting" || state.clock !== null) {
        throw new Error("A race clock is initialized once");
      }
      return startPhaseClock(state, nowMs);
    },
    phaseDeadline: ({ clock }) => clock && { ...clock },
    advancePhase(state, nowMs) {
      const { phase, clock, players } = state;
      // Returns the same object while nothing is due, and also once the game has ended, as the
      // clock is null then.
      if (!clock || nowMs < clock.closesAtMs) return state;
      if (phase === "starting") {
        // The race is timed from `nowMs`, not from the planned end of the start phase. If this
        // call comes 400 ms late, the players still get the full time.
        return startPhaseClock({ ...state, phase: "race", round: 1 }, nowMs);
      }
      const [first, second] = players as [PlayerId, PlayerId];
      const winner = winnerAtBell(players, [pairsOf(state, first), pairsOf(state, second)]);
      return finish(state, winner, "deadline");
    },
    // Gives the running phase its full length again under a raised revision; a finished game has
    // no phase to restart.
    rebasePhaseClock: (state, nowMs) =>
      state.phase === FINISHED_PHASE ? state : restartPhase(state, nowMs),
  },

  // Written after the spread, so a time that came with the move is overwritten.
  withServerTime: (move, nowMs) => ({ ...move, serverTimeMs: nowMs }),
  withStandIn: (move, standIn) => ({ ...move, standIn }),

  validateMove(state, playerId, move) {
    checkMove(state, playerId, move);
  },

  applyMove(state, playerId, move) {
    // Checks again and doesn't rely on an earlier `validateMove`, because the checked action is
    // needed here.
    const action = checkMove(state, playerId, move);
    // Comes before the `standIn` test, so a resignation made for an absent player counts.
    if (action.type === "resign") {
      return kit.bumpMove({ ...kit.finishByResign(state, playerId), clock: null });
    }
    // An absent player doesn't get any pairs.
    if (move.standIn === true) return state;
    return action.type === "hint"
      ? showHint(state, playerId, action.hint)
      : takePair(state, playerId, action.pair);
  },

  checkResult: kit.standardResult,

  // Both players act at the same time during the race; there are no turns.
  currentActors: ({ phase, players }) => (phase === "race" ? [...players] : []),

  legalActions(state, playerId) {
    const { phase, players, clock } = state;
    if (phase !== "race" || !players.includes(playerId)) return [];
    return pairMoves(boardOf(state, playerId).tiles, clock!.key);
  },

  forPlayer: (state, viewer) => hiddenView(state, viewer),
  forPublic: (state) => hiddenView(state, null),
  readState: readTilePairs,
  readView: readTilePairsView,
};

export default rules;

/**
 * The revision is raised first because `startPhaseClock` makes the clock's key from the state it
 * is given.
 */
const restartPhase = (state: TilePairsState, nowMs: number) =>
  startPhaseClock({ ...state, clockRevision: state.clockRevision + 1 }, nowMs);

function startPhaseClock(state: TilePairsState, nowMs: number): TilePairsState {
  // Needs a phase that has a duration. Callers leave out finished games, either by their phase or
  // by their null clock.
  const closesAtMs = nowMs + PHASE_MS[state.phase as keyof typeof PHASE_MS];
  return { ...state, clock: { key: clockKey(state), opensAtMs: nowMs, closesAtMs } };
}

const finish = (state: TilePairsState, winner: PlayerId | "draw", endReason: string) => ({
  ...kit.finish(state, winner, endReason),
  clock: null,
});

function checkMove(state: TilePairsState, player: PlayerId, move: GameMove): Action {
  const type = kit.guardApply(state, player, move);
  // Returned before the checks of phase, key and time, so a player can resign even before the race
  // starts.
  if (type === RESIGN_INTENT) return { type: "resign" };
  const { phase, clock } = state;
  if (phase !== "race") kit.illegal("not_started");
  if (move.phaseKey !== clock?.key) kit.illegal("stale_phase");
  const { serverTimeMs } = move;
  // The opening millisecond counts and the closing one doesn't. From `closesAtMs` on,
  // `advancePhase` ends the race, so no time belongs to both.
  const isInTime =
    clock !== null &&
    isCount(serverTimeMs) &&
    serverTimeMs >= clock.opensAtMs &&
    serverTimeMs < clock.closesAtMs;
  if (!isInTime) kit.illegal("phase_closed");
  const board = boardOf(state, player);
  if (type === "pair") return { type, pair: checkPair(board, move.pair) };
  if (type === "hint") return { type, hint: checkHint(board, move) };
  return kit.illegal("unknown_move");
}

function checkPair({ tiles }: TilePairsBoard, pair: unknown): TilePair {
  // Checks only the form. Positions outside the board pass here and are refused by
  // `isMatchingPair`.
  if (!Array.isArray(pair) || pair.length !== 2 || !pair.every(Number.isInteger)) {
    return kit.illegal("invalid_pair");
  }
  const chosen = pair as unknown as TilePair;
  if (!isMatchingPair(tiles, chosen)) kit.illegal("blocked_pair");
  // The tiles may be named in either order, so [5, 0] is stored as [0, 5].
  return sortedPair(chosen);
}

/** Returns the hint to show, or null if nothing would change. Then it doesn't count as a hint. */
function checkHint(
  board: TilePairsBoard,
  { alternate = null, hintRevision }: GameMove,
): TilePair | null {
  const { hint, hintsUsed } = board;
  if (alternate !== null && typeof alternate !== "boolean") kit.illegal("invalid_hint");
  // The revision is the number of hints the sender knows of. With one hint used, 2 is refused, 0
  // is a repeat, and 1 asks afresh.
  if (!isCount(hintRevision) || hintRevision > hintsUsed) return kit.illegal("stale_hint");
  // This is a repeated request whose first answer was lost.
  if (hintRevision < hintsUsed) return null;
  const next = nextHint(board, alternate === true);
  // Comes before the limit, so the current hint can be asked for again after the third. The test
  // of `next` is needed because two nulls also count as the same pair.
  if (samePair(next, hint) && next) return null;
  if (!next || hintsUsed >= HINT_LIMIT) return kit.illegal("no_hints");
  return next;
}

function showHint(state: TilePairsState, player: PlayerId, hint: TilePair | null): TilePairsState {
  // Returns the state itself, so a repeated request doesn't count as a move.
  if (!hint) return state;
  const board = boardOf(state, player);
  const shown = { ...board, hint, hintsUsed: board.hintsUsed + 1 };
  return kit.bumpMove({
    ...state,
    secret: { ...state.secret, [player]: shown },
    lastMove: { player, type: "hint" },
  });
}

function takePair(state: TilePairsState, player: PlayerId, pair: TilePair): TilePairsState {
  // The old hint is kept even if its pair has just gone; `nextHint` tests it against the tiles
  // before using it again.
  const board = boardOf(state, player);
  const pairs = pairsOf(state, player) + 1;
  const next = kit.bumpMove<TilePairsState>({
    ...state,
    secret: { ...state.secret, [player]: { ...board, tiles: withoutPair(board.tiles, pair) } },
    racers: { ...state.racers, [player]: { pairs } },
    lastMove: { player, type: "pair", pair },
  });
  // The move is counted before the game is finished, so the winning pair is included. The twelfth
  // pair empties the 24 positions.
  return pairs === PAIRS ? finish(next, player, "cleared") : next;
}

/** Hides all tiles before the race, and then all but the player's own. */
function hiddenView(state: TilePairsState, viewer: PlayerId | null): TilePairsState {
  const { phase, players, lastMove } = state;
  // A viewer who isn't playing gets the same view as the public.
  const isShown = viewer !== null && phase !== "starting" && players.includes(viewer);
  const board = isShown ? boardOf(state, viewer) : null;
  return cloneState({
    ...state,
    secret: board ? { [viewer!]: board } : {},
    privateBoard: board?.tiles ?? [],
    myPlayer: board && viewer,
    myHint: board?.hint ?? null,
    myHintsUsed: board?.hintsUsed ?? 0,
    lastMove: lastMove?.player === viewer ? lastMove : null,
  });
}
