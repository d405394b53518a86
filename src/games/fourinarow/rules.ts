/*
 * Runs a game from the first position to a win or draw, and reads saved games back. A move passes
 * through `locateDrop`, which refuses it or finds its landing cell, then `dropDisc`, which builds
 * the next state and decides the outcome. `deriveFourFields` computes the counts and legal moves
 * for new games, moves and loaded saves, so these can't drift from the board. `readState` accepts
 * only positions that fit the phase they claim.
 */
import { fields, integer, listOf, nullOr, oneOf, where } from "@/core/checks";
import { isCount } from "@/core/numbers";
import { boardOf } from "@/runtime/grid/spots";
import type { GameRules } from "@/runtime/rules/gameRules";
import { createRulesKit } from "@/runtime/rules/rulesKit";
import type { GameMove, GameState, PlayerId } from "@/runtime/rules/state";
import { cloneState } from "@/runtime/rules/views";
import {
  type Board,
  COLUMNS,
  EMPTY_BOARD,
  fourBoardFull,
  fourCellAt,
  fourDrop,
  fourHasFour,
  fourInBounds,
  fourLandingRow,
  fourLegalColumns,
  linesThrough,
  type Place,
  ROWS,
} from "./board";

export interface FourInARowState extends GameState {
  /** The seat that plays red and moves first. */
  redSeat: 0 | 1;
  phase: "move" | "finished";
  board: Board;
  lastMove: (Place & { player: PlayerId }) | null;
  /** Sorted by row, then column. */
  winningCells: Place[];
  options: [];
  // Derived after every change and on load; saved values are ignored.
  redCount: number;
  goldCount: number;
  emptyCount: number;
  legalMoves: Place[];
}

const DROP_INTENT = "drop";

const kit = createRulesKit<FourInARowState>("fourinarow");

const rules: GameRules<FourInARowState> = {
  gameId: kit.gameId,
  version: 1,

  initialState(players, _options, random) {
    if (players.length !== 2) {
      throw new RangeError(`Four in a Row needs exactly 2 players, got ${players.length}`);
    }
    // Turns a roll of 1 or 2 into seat 0 or 1. The rows of `EMPTY_BOARD` are copied below, so
    // games don't share them.
    const redSeat = (random.rollDie(2) - 1) as 0 | 1;
    return deriveFourFields({
      ...kit.newState(players, players[redSeat] as PlayerId, "move"),
      redSeat,
      board: EMPTY_BOARD.map((cells) => [...cells]),
      lastMove: null,
      winningCells: [],
      options: [],
    });
  },

  ...kit.singleMove({
    type: DROP_INTENT,
    check: locateDrop,
    play: dropDisc,
    derive: deriveFourFields,
  }),

  checkResult: kit.standardResult,

  // Gives only the column, because the landing row is worked out again when the move is played.
  legalActions: (state, playerId) =>
    kit.actsNow(state, playerId)
      ? fourLegalColumns(state.board).map(({ column }) => ({ type: DROP_INTENT, column }))
      : [],

  currentActors: kit.actorFromTurn,

  readState,
};

export default rules;

function locateDrop({ board }: FourInARowState, { column }: GameMove): Place {
  // Row 0 is valid, so this tests the column alone. The casts below rely on it, as the column
  // arrives unchecked.
  if (!fourInBounds(0, column)) kit.illegal("column_out_of_bounds");
  const row = fourLandingRow(board, column as number);
  return row === null ? kit.illegal("column_full") : { row, column: column as number };
}

function dropDisc(state: FourInARowState, player: PlayerId, place: Place): FourInARowState {
  const board = fourDrop(state.board, place.column, player);
  // Every row is copied, so the new state has its own rows whether or not `fourDrop` reuses old
  // ones.
  const dropped = kit.bumpMove({
    ...cloneState(state),
    board: board.map((cells) => [...cells]),
    lastMove: { ...place, player },
  });
  // Checked before the full board, because the last disc can also win.
  const [line] = linesThrough(board, place, player);
  // Only the first line found is kept, even if the disc completes several.
  if (line) return { ...kit.finish(dropped, player, "connect"), winningCells: line };
  if (fourBoardFull(board)) return kit.finish(dropped, "draw", "draw");
  return { ...dropped, turn: kit.opponentOf(state, player) };
}

type Derived = "redCount" | "goldCount" | "emptyCount" | "legalMoves";

/**
 * The spread comes first, so computed values replace those that a save brought along.
 */
function deriveFourFields(state: Omit<FourInARowState, Derived>): FourInARowState {
  const { players, redSeat, board, phase, turn } = state;
  // Counts by player, so the seat that plays red decides which count is red. With 2 red and 1 gold
  // discs, `emptyCount` is 42 − 2 − 1 = 39.
  const discsOf = (player: PlayerId | undefined) =>
    board.flat().filter((cell) => cell === player).length;
  const redCount = discsOf(players[redSeat]);
  const goldCount = discsOf(players[1 - redSeat]);
  return {
    ...state,
    redCount,
    goldCount,
    emptyCount: ROWS * COLUMNS - redCount - goldCount,
    legalMoves: phase === "move" && turn !== null ? fourLegalColumns(board) : [],
  };
}

function readState(raw: unknown): FourInARowState | null {
  const saved = kit.readShared(raw, { seats: 2, phases: ["move"] });
  // The shared fields come first, because `ownFields` needs the saved players to check who owns
  // each disc.
  if (!saved || !kit.turnFitsPhase(saved) || !ownFields(saved.players)(saved)) return null;
  // A running game can't have a full board or a finished line, since `dropDisc` would have ended
  // it.
  return saved.phase === "move" && isDecided(saved.board, saved.players)
    ? null
    : deriveFourFields(saved);
}

/** Fields that are not derived. */
function ownFields(players: readonly PlayerId[]) {
  const isPlayer = oneOf(...players);
  const place = { row: integer(0, ROWS - 1), column: integer(0, COLUMNS - 1) };
  return fields({
    redSeat: oneOf(0, 1),
    board: where(boardOf(ROWS, COLUMNS, isPlayer), isStacked),
    lastMove: nullOr(fields({ ...place, player: isPlayer })),
    winningCells: listOf(fields(place)),
    options: listOf(isCount, 0),
  });
}

/** Whether no disc is above an empty cell. */
function isStacked(board: Board): boolean {
  // Row 5 has nothing below it and needs no support. A disc at row 0 with null at row 1 fails.
  return board.every((cells, row) =>
    cells.every(
      (cell, column) =>
        cell === null || row === ROWS - 1 || fourCellAt(board, row + 1, column) !== null,
    ),
  );
}

function isDecided(board: Board, players: readonly PlayerId[]): boolean {
  // Looks at both players over the whole board, as a save doesn't prove which disc came last.
  return fourBoardFull(board) || players.some((player) => fourHasFour(board, player));
}
