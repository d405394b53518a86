import { isRecord } from "@/core/isRecord";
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
import type { Match3LastMove, Match3State } from "./state";

const SWAPS_EACH = 12;
const SWAPS = 2 * SWAPS_EACH;

const kit = createRulesKit<Match3State>("match3");

const rules: GameRules<Match3State> = {
  gameId: kit.gameId,
  version: 1,

  initialState(players, _options, random) {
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
    const swap = checkSwap(state, move);
    const { board, ...cascade } = playSwap(state.board, swap, random);
    const next = {
      ...kit.bumpMove(cloneState(state)),
      board,
      lastMove: { ...swap, player: playerId, ...cascade },
      turn: kit.opponentOf(state, playerId),
    };
    next.scores[playerId]! += cascade.points;
    next.turnsLeft[playerId]! -= 1;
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
  if (!isCell(from) || !isCell(to)) return kit.illegal("out_of_bounds");
  if (!areNeighbours(from, to)) kit.illegal("not_adjacent");
  if (swapValue(board, from, to) === 0) kit.illegal("no_match");
  return { from, to };
}

function readState(raw: unknown): Match3State | null {
  const saved = kit.readShared(raw, { seats: 2, phases: ["swap"] });
  if (!saved || !kit.turnFitsPhase(saved)) return null;
  const { players, turn, openingSeat, board, scores, turnsLeft } = saved;
  const { lastMove, moveNumber, options, endReason } = saved;
  const isTally = (value: unknown, most: number): value is Record<PlayerId, number> =>
    isRecord(value) &&
    Object.keys(value).length === players.length &&
    players.every((player) => isCount(value[player]) && value[player] <= most);
  const fits =
    (openingSeat === 0 || openingSeat === 1) &&
    isBoard(board) &&
    isTally(scores, Number.MAX_SAFE_INTEGER) &&
    isTally(turnsLeft, SWAPS_EACH) &&
    // Whoever is on turn has a swap to make.
    (turn === null || turnsLeft[turn]! > 0) &&
    isCount(moveNumber) &&
    moveNumber <= SWAPS &&
    (endReason === null || typeof endReason === "string") &&
    (lastMove === null || isLastMove(lastMove)) &&
    Array.isArray(options);
  return fits ? (saved as unknown as Match3State) : null;
}

/** What the table tells of the last swap. */
function isLastMove(value: unknown): value is Match3LastMove {
  if (!isRecord(value)) return false;
  const { from, to, player, points, steps } = value;
  return (
    [from, to].every(isCell) && [player, points].every(Number.isInteger) && Array.isArray(steps)
  );
}
