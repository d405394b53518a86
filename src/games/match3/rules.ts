/*
 * Runs a duel in which two players take turns swapping neighbouring gems, twelve swaps each, and
 * compares their scores after the last one. `validateMove` and `applyMove` share `checkSwap`, so
 * both refuse the same swaps; `playSwap` then works out the cascade, and the kit handles turns,
 * resigning and the finish. Saves enter through `readState`, which checks the shared fields before
 * the game's own.
 */
import { fields, integer, isFlag, listOf, nullOr, oneOf, recordOf } from "@/core/checks";
import { isCount } from "@/core/numbers";
import type { GameRules } from "@/runtime/rules/gameRules";
import { leaderOf } from "@/runtime/rules/results";
import { createRulesKit } from "@/runtime/rules/rulesKit";
import { type GameMove, type PlayerId, RESIGN_INTENT } from "@/runtime/rules/state";
import { cloneState } from "@/runtime/rules/views";
import {
  areNeighbours,
  isBoard,
  isCell,
  legalSwaps,
  SWAP_INTENT,
  type Swap,
  swapValue,
} from "./board";
import { freshBoard, playSwap } from "./cascade";
import type { Match3State } from "./state";

const SWAPS_EACH = 12;
const SWAPS = 2 * SWAPS_EACH;

/** Only solo runs have goals. */
type TableState = Omit<Match3State, "goals">;

const kit = createRulesKit<TableState>("match3");

const rules: GameRules<Match3State> = {
  gameId: kit.gameId,
  version: 1,

  initialState(players, _options, random) {
    // Scores and swaps are keyed by player id, so equal ids would share one entry.
    if (players.length !== 2 || players[0] === players[1]) {
      throw new RangeError("Match-3 Duel needs two distinct players.");
    }
    const starter = random.startingPlayer(players);
    const each = (count: number) => Object.fromEntries(players.map((player) => [player, count]));
    return {
      ...kit.newState(players, starter, "swap"),
      openingSeat: players.indexOf(starter) as 0 | 1,
      board: freshBoard(random),
      scores: each(0),
      turnsLeft: each(SWAPS_EACH),
      lastMove: null,
      options: [],
    };
  },

  validateMove(state, playerId, move) {
    if (!kit.guardTurnMove(state, playerId, move)) checkSwap(state, move);
  },

  applyMove(state, playerId, move, random) {
    if (kit.guardApplyOnTurn(state, playerId, move) === RESIGN_INTENT) {
      return kit.finishByResign(cloneState(state), playerId);
    }
    // Checked before anything is copied or changed, so a refused swap throws and leaves the state
    // as it was.
    const swap = checkSwap(state, move);
    const { board, ...cascade } = playSwap(state.board, swap, random);
    const next = {
      ...kit.bumpMove(cloneState(state)),
      board,
      lastMove: { ...swap, player: playerId, ...cascade },
      turn: kit.opponentOf(state, playerId),
    };
    // Changing these records in place relies on `cloneState` having copied them; otherwise the
    // caller's state would change too.
    next.scores[playerId]! += cascade.points;
    next.turnsLeft[playerId]! -= 1;
    // `bumpMove` has already counted this swap: a game at move 23 gets here with 24 and ends.
    return next.moveNumber === SWAPS ? kit.finish(next, leaderOf(next), "complete") : next;
  },

  checkResult: kit.standardResult,
  legalActions: (state, playerId) => (kit.actsNow(state, playerId) ? legalSwaps(state.board) : []),
  currentActors: kit.actorFromTurn,
  readState,
};

export default rules;

function checkSwap({ board }: Match3State, { type, from, to }: GameMove): Swap {
  if (type !== SWAP_INTENT) kit.illegal("unknown_move");
  // The next two checks need real cells, so this one comes first. The `return` lets TypeScript
  // treat `from` and `to` as cells from here on.
  if (!isCell(from) || !isCell(to)) return kit.illegal("out_of_bounds");
  if (!areNeighbours(from, to)) kit.illegal("not_adjacent");
  if (swapValue(board, from, to) === 0) kit.illegal("no_match");
  return { from, to };
}

function readState(raw: unknown): Match3State | null {
  const saved = kit.readShared(raw, { seats: 2, phases: ["swap"] });
  // The own fields are checked against the saved player ids, so the shared fields must have passed
  // first.
  if (!saved || !kit.turnFitsPhase(saved) || !ownFields(saved.players)(saved)) return null;
  const { turn, turnsLeft, moveNumber } = saved;
  // A player on turn needs a swap to play: turn 1 with 0 swaps left for player 1 is refused.
  // Without a turn there is nothing to check.
  const canSwap = turn === null || turnsLeft[turn]! > 0;
  return canSwap && moveNumber <= SWAPS ? saved : null;
}

/**
 * Built anew for each save, since scores, swaps left and the last mover must fit that game's
 * players.
 */
function ownFields(players: readonly PlayerId[]) {
  const isStep = fields({
    removed: listOf(isCell),
    board: isBoard,
    points: isCount,
    multiplier: isCount,
  });
  const isMove = fields({
    from: isCell,
    to: isCell,
    player: oneOf(...players),
    points: isCount,
    steps: listOf(isStep),
    refreshed: isFlag,
  });
  return fields({
    openingSeat: oneOf(0, 1),
    board: isBoard,
    scores: recordOf(players, isCount),
    turnsLeft: recordOf(players, integer(0, SWAPS_EACH)),
    lastMove: nullOr(isMove),
    options: listOf(isCount, 0),
  });
}
