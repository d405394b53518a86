/*
 * Runs a Sudoku match in which two players take turns filling one shared board. `validateMove` and
 * `applyMove` both use `checkFill`, which tests a digit only against what is visible on the board;
 * `enterDigit` then compares it with the solved grid and passes the turn, whether the digit was
 * right or wrong. `deriveFields` recomputes candidates and counts at the deal, after a correct
 * digit and on loading. A match ends with a full board, too many mistakes or a resignation.
 */
import { fields, isFlag, listOf, nullOr, oneOf, optional, recordOf } from "@/core/checks";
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
  FILL,
  type Fill,
  isDigit,
  isFill,
  isInGrid,
  SIZE,
  SPOTS,
  UNIT_KINDS,
  unitsClosedAt,
} from "./board";
import { dealPuzzle } from "./puzzles";
import { solveGrid } from "./solver";
import { deriveFields, pointsOf, type SudokuState } from "./state";

const FILL_INTENT = "fill";
const MISTAKE_LIMIT = 3;

/** Matches don't have the fields of solo play. */
type TableState = Omit<SudokuState, `solo${string}`>;

const kit = createRulesKit<TableState>("sudoku");

const rules: GameRules<SudokuState> = {
  gameId: kit.gameId,
  version: 1,

  initialState(players, _options, random) {
    if (players.length !== 2) {
      throw new RangeError(`Sudoku needs exactly 2 players, got ${players.length}`);
    }
    // The puzzle and the opening seat draw from the same `random`, so swapping these two steps
    // would change the outcome for a given seed. A roll of 1 gives seat 0, a roll of 2 gives seat
    // 1.
    const board = dealPuzzle(random);
    const openingSeat = (random.rollDie(2) - 1) as 0 | 1;
    // Builds a new object on each call, because `enterDigit` changes the three tallies in place
    // and they must not share one.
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

  /** `standIn` is accepted only from the server, not from the client's move. */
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
    // Candidates only lack a visible conflict, so this list can contain wrong digits. Resigning
    // isn't listed.
    return SPOTS.flatMap(({ row, col }) =>
      state.candidates[row]![col]!.map((digit) => ({ type: FILL_INTENT, row, col, digit })),
    );
  },

  currentActors: kit.actorFromTurn,

  readState,
};

export default rules;

/**
 * The grid check comes first because the later checks look up the cell. The last two rely on
 * `kit.illegal` not returning, or the refused fill would be handed back. The result holds just the
 * three fill fields, so nothing else in the move reaches `lastMove`.
 */
function checkFill({ board }: SudokuState, move: GameMove): Fill {
  if (!isInGrid(move)) return kit.illegal("out_of_bounds");
  if (!isFill(move)) return kit.illegal("bad_digit");
  const { row, col, digit } = move;
  if (cellAt(board, row, col) !== null) kit.illegal("cell_filled");
  if (conflicts(board, row, col, digit)) kit.illegal("digit_conflict");
  return { row, col, digit };
}

/**
 * Checks the digit against the solution, which is computed because the state doesn't contain it. A
 * move that the server makes after a timeout brings neither points nor mistakes.
 */
function enterDigit(
  before: SudokuState,
  player: PlayerId,
  fill: Fill,
  standIn: boolean,
): SudokuState {
  // `solveGrid` also returns null when it runs out of guesses, so such a board refuses the move
  // too.
  const solution = solveGrid(before.board) ?? kit.illegal("unsolvable");
  const { row, col, digit } = fill;
  const correct = cellAt(solution, row, col) === digit;
  // Needs the board from before the digit is placed. A digit that closes a row and a box yields
  // two units, and `pointsOf` makes that 1 + 2 = 3 points.
  const units = correct ? unitsClosedAt(before.board, row, col) : [];
  const lastMove = { ...fill, player, correct, units, ...(standIn && { standIn }) };
  const turn = kit.opponentOf(before, player);
  const state = { ...kit.bumpMove(cloneState(before)), turn, lastMove };
  const counts = standIn ? 0 : 1;
  if (!correct) {
    state.mistakes[player]! += counts;
    // A player with two mistakes reaches 3 >= 3 here, and the rival, already in `turn`, wins.
    // Otherwise the state goes back without `deriveFields`, since a wrong digit leaves the board
    // as it was.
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
  if (!saved || !kit.turnFitsPhase(saved) || !ownFields(saved.players)(saved)) return null;
  const state = deriveFields(saved);
  // A function, so that finished matches skip the solver: they may have ended with empty cells. A
  // match still in the "move" phase needs an empty cell and a solution.
  const canGoOn = () => emptyCells(state.board).length > 0 && solveGrid(state.board) !== null;
  return state.phase === "finished" || canGoOn() ? state : null;
}

function ownFields(players: readonly PlayerId[]) {
  const isPlayer = oneOf(...players);
  const isTally = recordOf(players, isCount);
  const isMove = fields({
    ...FILL,
    player: isPlayer,
    correct: isFlag,
    units: listOf(oneOf(...UNIT_KINDS)),
    standIn: optional(oneOf(true)),
  });
  // `mistakeLimit` must equal the current constant, so changing `MISTAKE_LIMIT` makes existing
  // saves unreadable.
  return fields({
    openingSeat: oneOf(0, 1),
    board: boardOf(SIZE, SIZE, isDigit),
    owners: boardOf(SIZE, SIZE, isPlayer),
    lastMove: nullOr(isMove),
    scores: isTally,
    filled: isTally,
    mistakes: isTally,
    mistakeLimit: oneOf(MISTAKE_LIMIT),
    options: listOf(isCount, 0),
  });
}
