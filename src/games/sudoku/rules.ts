import { isRecord } from "@/core/isRecord";
import { isCount } from "@/core/numbers";
import { boardOf, cellAt, withMark } from "@/runtime/grid/spots";
import type { GameRules } from "@/runtime/rules/gameRules";
import { leaderOf } from "@/runtime/rules/results";
import { createRulesKit } from "@/runtime/rules/rulesKit";
import { type GameMove, type PlayerId, RESIGN_INTENT } from "@/runtime/rules/state";
import { cloneState } from "@/runtime/rules/views";
import {
  conflicts,
  emptyCells,
  type Fill,
  isDigit,
  isInGrid,
  SIZE,
  SPOTS,
  UNIT_KINDS,
  type UnitKind,
  unitsClosedAt,
} from "./board";
import { dealPuzzle } from "./puzzles";
import { solveGrid } from "./solver";
import { deriveFields, pointsOf, type SudokuLastMove, type SudokuState } from "./state";

const FILL_INTENT = "fill";
const MISTAKE_LIMIT = 3;

const kit = createRulesKit<SudokuState>("sudoku");

const rules: GameRules<SudokuState> = {
  gameId: kit.gameId,
  version: 1,

  initialState(players, _options, random) {
    if (players.length !== 2) {
      throw new RangeError(`Sudoku needs exactly 2 players, got ${players.length}`);
    }
    const board = dealPuzzle(random);
    const openingSeat = (random.rollDie(2) - 1) as 0 | 1;
    const none = () => Object.fromEntries(players.map((player) => [player, 0]));
    return deriveFields({
      ...kit.newState(players, players[openingSeat]!, "move"),
      openingSeat,
      board,
      owners: board.map((cells) => cells.map(() => null)),
      lastMove: null,
      scores: none(),
      filled: none(),
      mistakes: none(),
      mistakeLimit: MISTAKE_LIMIT,
      options: [],
    });
  },

  /** Only the table says that a move was played for somebody else. */
  withStandIn({ standIn: _, ...move }, standIn) {
    return standIn && move.type === FILL_INTENT ? { ...move, standIn } : (move as GameMove);
  },

  validateMove(state, playerId, move) {
    if (kit.guardTurnMove(state, playerId, move)) return;
    if (move.type !== FILL_INTENT) kit.illegal("unknown_move");
    checkFill(state, move);
  },

  applyMove(state, playerId, move) {
    switch (kit.guardApplyOnTurn(state, playerId, move)) {
      case FILL_INTENT:
        return enterDigit(state, playerId, checkFill(state, move), move.standIn === true);
      case RESIGN_INTENT:
        return kit.finishByResign(cloneState(state), playerId);
      default:
        return kit.illegal("unknown_move");
    }
  },

  checkResult: kit.standardResult,

  legalActions(state, playerId) {
    if (!kit.actsNow(state, playerId)) return [];
    return SPOTS.flatMap(({ row, col }) =>
      state.candidates[row]![col]!.map((digit) => ({ type: FILL_INTENT, row, col, digit })),
    );
  },

  currentActors: kit.actorFromTurn,

  readState,
};

export default rules;

function checkFill({ board }: SudokuState, { row, col, digit }: GameMove): Fill {
  if (!isInGrid(row, col)) kit.illegal("out_of_bounds");
  if (!isDigit(digit)) kit.illegal("bad_digit");
  const fill = { row, col, digit } as Fill;
  if (cellAt(board, fill.row, fill.col) !== null) kit.illegal("cell_filled");
  if (conflicts(board, fill.row, fill.col, fill.digit)) kit.illegal("digit_conflict");
  return fill;
}

/**
 * Judges the digit by the only way to fill the grid, which the state doesn't hold. What the table plays
 * for somebody counts for nothing: neither points nor a mistake.
 */
function enterDigit(
  before: SudokuState,
  player: PlayerId,
  fill: Fill,
  standIn: boolean,
): SudokuState {
  const solution = solveGrid(before.board) ?? kit.illegal("unsolvable");
  const { row, col, digit } = fill;
  const correct = cellAt(solution, row, col) === digit;
  const units = correct ? unitsClosedAt(before.board, row, col) : [];
  const lastMove = { ...fill, player, correct, units, ...(standIn && { standIn }) };
  const turn = kit.opponentOf(before, player);
  const state = { ...kit.bumpMove(cloneState(before)), turn, lastMove };
  const counts = standIn ? 0 : 1;
  if (!correct) {
    state.mistakes[player]! += counts;
    const isLost = !standIn && state.mistakes[player]! >= MISTAKE_LIMIT;
    return isLost ? kit.finish(state, turn, "mistakes") : state;
  }
  state.filled[player]! += counts;
  state.scores[player]! += counts * pointsOf(lastMove);
  const filled = deriveFields({
    ...state,
    board: withMark(state.board, row, col, digit),
    owners: withMark(state.owners, row, col, player),
  });
  return filled.emptyCount === 0 ? kit.finish(filled, leaderOf(filled), "filled") : filled;
}

function readState(raw: unknown): SudokuState | null {
  const saved = kit.readShared(raw, { seats: 2, phases: ["move"] });
  if (!saved || !kit.turnFitsPhase(saved)) return null;
  const { players, openingSeat, board, owners, lastMove, mistakeLimit, options, endReason } = saved;
  const isPlayer = (value: unknown): value is PlayerId => players.includes(value as PlayerId);
  const isTally = (value: unknown) =>
    isRecord(value) &&
    Object.keys(value).length === players.length &&
    players.every((player) => isCount(value[player]));
  const fits =
    (openingSeat === 0 || openingSeat === 1) &&
    boardOf(SIZE, SIZE, isDigit)(board) &&
    boardOf(SIZE, SIZE, isPlayer)(owners) &&
    [saved.scores, saved.filled, saved.mistakes].every(isTally) &&
    mistakeLimit === MISTAKE_LIMIT &&
    (endReason === null || typeof endReason === "string") &&
    (lastMove === null || (isLastMove(lastMove) && isPlayer(lastMove.player))) &&
    Array.isArray(options);
  if (!fits) return null;
  const state = deriveFields(saved as unknown as SudokuState);
  const canGoOn = () => emptyCells(state.board).length > 0 && solveGrid(state.board) !== null;
  return state.phase === "finished" || canGoOn() ? state : null;
}

function isLastMove(value: unknown): value is SudokuLastMove {
  if (!isRecord(value)) return false;
  const { row, col, digit, correct, units } = value;
  return (
    isInGrid(row, col) &&
    isDigit(digit) &&
    typeof correct === "boolean" &&
    Array.isArray(units) &&
    units.every((unit) => UNIT_KINDS.includes(unit as UnitKind))
  );
}
