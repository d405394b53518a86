/*
 * Decides which lines a player may draw, who goes on and when the game ends. A move passes
 * `checkLine` and then `playLine`, which builds a new state from the drawing functions of the
 * board and leaves the old one as it was. `withTallies` then derives the scores and the number of
 * open lines from the grids, so these can't drift apart. Saves take their own path through
 * `readState`, which checks the grids before it derives anything from them.
 */
import { fields, listOf, nullOr, oneOf } from "@/core/checks";
import { isCount } from "@/core/numbers";
import { boardOf, isOnBoard, type Spot, spotFields } from "@/runtime/grid/spots";
import type { GameRules } from "@/runtime/rules/gameRules";
import { createRulesKit } from "@/runtime/rules/rulesKit";
import type { GameMove, GameState, PlayerId } from "@/runtime/rules/state";
import { cloneState } from "@/runtime/rules/views";
import {
  BOXES,
  boxesClosedBy,
  boxesOwned,
  DOTS,
  type Drawing,
  drawEdge,
  drawerOf,
  EXTENTS,
  type Line,
  type Orientation,
  undrawnEdges,
} from "./board";

export interface DotsBoxesState extends GameState, Drawing {
  /**
   * Index in `players` of the player who starts.
   */
  openingSeat: 0 | 1;
  phase: "move" | "finished";
  lastMove: (Line & { player: PlayerId }) | null;
  /** Boxes completed by the last line. */
  lastClosed: Spot[];
  /** Number of lines that completed boxes in the current turn. */
  chain: number;
  /**
   * The game has no options, so a save must have an empty list here too.
   */
  options: [];
  // Derived after every change and on load; saved values are ignored.
  scores: Record<PlayerId, number>;
  /** Number of open lines. */
  remaining: number;
}

const LINE_INTENT = "line";

const kit = createRulesKit<DotsBoxesState>("dotsboxes");

const rules: GameRules<DotsBoxesState> = {
  gameId: kit.gameId,
  version: 1,

  initialState(players, _options, random) {
    if (players.length !== 2) {
      throw new RangeError(`Dots & Boxes needs exactly 2 players, got ${players.length}`);
    }
    // The die gives 1 or 2, which becomes index 0 or 1.
    const openingSeat = (random.rollDie(2) - 1) as 0 | 1;
    // Builds a separate array for each row, so a change to one can't show up in another.
    const emptyGrid = (rows: number, cols: number) =>
      Array.from({ length: rows }, () => Array<null>(cols).fill(null));
    return withTallies({
      ...kit.newState(players, players[openingSeat]!, "move"),
      openingSeat,
      hEdges: emptyGrid(...EXTENTS.h),
      vEdges: emptyGrid(...EXTENTS.v),
      boxes: emptyGrid(BOXES, BOXES),
      lastMove: null,
      lastClosed: [],
      chain: 0,
      options: [],
    });
  },

  ...kit.singleMove({
    type: LINE_INTENT,
    check: checkLine,
    play: playLine,
    derive: withTallies,
  }),

  checkResult: kit.standardResult,

  // Empty for a player who isn't to act; otherwise the open lines in the order of `LINES`.
  legalActions: (state, playerId) =>
    kit.actsNow(state, playerId)
      ? undrawnEdges(state).map((line) => ({ type: LINE_INTENT, ...line }))
      : [],

  currentActors: kit.actorFromTurn,

  readState,
};

export default rules;

function checkLine(state: DotsBoxesState, { orientation, row, col }: GameMove): Line {
  // Must come before the lookup: another orientation has no entry in `EXTENTS`, and taking it
  // apart would throw a different error.
  if (orientation !== "h" && orientation !== "v") kit.illegal("bad_orientation");
  const [rows, cols] = EXTENTS[orientation as Orientation];
  // `row` and `col` are unchecked input until here; the cast below relies on this test. Horizontal
  // lines have 6 rows and 5 columns, so row 5, column 4 is the last one and column 5 is refused.
  if (!isOnBoard(rows, cols, row, col)) kit.illegal("out_of_bounds");
  const line = { orientation, row, col } as Line;
  return drawerOf(state, line) === null ? line : kit.illegal("line_taken");
}

function playLine(state: DotsBoxesState, player: PlayerId, line: Line): DotsBoxesState {
  // Taken from the state before the line is drawn. A box about to be completed has exactly three
  // sides then; afterwards it would have four and not be found.
  const lastClosed = boxesClosedBy(state, line);
  const drawn: DotsBoxesState = {
    ...cloneState(state),
    ...cloneState(drawEdge(pickDrawing(state), line, player)),
    lastMove: { ...line, player },
    lastClosed,
  };
  // The last open line completes every box beside it. Without this check first, the player would
  // get another turn with nothing left to draw.
  if (undrawnEdges(drawn).length === 0) return finishOnCount(kit.bumpAction(drawn));
  // A completed box keeps the turn. `chain` grows by one per line, even if the line completes two
  // boxes.
  if (lastClosed.length > 0) return { ...kit.bumpAction(drawn), chain: state.chain + 1 };
  return { ...kit.bumpMove(drawn), turn: kit.opponentOf(state, player), chain: 0 };
}

/** There is no draw: the number of boxes is odd. */
function finishOnCount(state: DotsBoxesState): DotsBoxesState {
  const [first, second] = state.players as [PlayerId, PlayerId];
  // Counts the boxes in the grid, because `scores` still holds the values from before this line.
  // The closest result is 13 to 12.
  const leads = boxesOwned(state.boxes, first) > boxesOwned(state.boxes, second);
  return kit.finish(state, leads ? first : second, "complete");
}

/**
 * Keeps the rest of the state out of the copy that `drawEdge` returns, so only the grids are
 * cloned a second time.
 */
function pickDrawing({ hEdges, vEdges, boxes }: Drawing): Drawing {
  return { hEdges, vEdges, boxes };
}

/**
 * The derived fields come after the spread and so replace any values already in `state`, including
 * those from a save.
 */
function withTallies(state: Omit<DotsBoxesState, "scores" | "remaining">): DotsBoxesState {
  const { players, boxes } = state;
  return {
    ...state,
    scores: Object.fromEntries(players.map((player) => [player, boxesOwned(boxes, player)])),
    remaining: undrawnEdges(state).length,
  };
}

function readState(raw: unknown): DotsBoxesState | null {
  const saved = kit.readShared(raw, { seats: 2, phases: ["move"] });
  // A draw can't come from 25 boxes, so such a save is refused.
  if (!saved || !kit.turnFitsPhase(saved) || saved.winner === "draw") return null;
  // Must pass before `withTallies`, which reads the grids and relies on their shape.
  if (!ownFields(saved.players)(saved)) return null;
  const state = withTallies(saved);
  // The last line ends the game.
  return state.phase === "move" && state.remaining === 0 ? null : state;
}

/** Fields that are not derived. */
function ownFields(players: readonly PlayerId[]) {
  // The ids come from the save's own player list, so a line or box can't belong to anyone else.
  const isPlayer = oneOf(...players);
  return fields({
    openingSeat: oneOf(0, 1),
    hEdges: boardOf(...EXTENTS.h, isPlayer),
    vEdges: boardOf(...EXTENTS.v, isPlayer),
    boxes: boardOf(BOXES, BOXES, isPlayer),
    lastMove: nullOr(
      fields({ ...spotFields(DOTS, DOTS), orientation: oneOf("h", "v"), player: isPlayer }),
    ),
    lastClosed: listOf(fields(spotFields(BOXES, BOXES))),
    chain: isCount,
    options: listOf(isCount, 0),
  });
}
