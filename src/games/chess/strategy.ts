/*
 * Turns a stored chess state into a bot's move. `actions` lists the legal moves in search order,
 * and `choose` passes them to `analyse`, which stops at the first stage that answers: a mate in
 * one, a book move, or a search suited to the level. The result stays on the bot context, where
 * `effort` reads it, so `choose` has to run first. `assess` needs only the state and the chosen
 * move.
 */
import { entriesOf, fields, isText, nullOr, oneOf, where } from "@/core/checks";
import { isCount } from "@/core/numbers";
import { DEFAULT_LAPSES, forLevel } from "@/runtime/bots/levels";
import { type PlausibleBand, pickPlausible, rollChance, scaleBand } from "@/runtime/bots/plausible";
import type { BotBudget, BotContext, BotLevel, BotStrategy } from "@/runtime/bots/strategy";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import { BLACK, KIND_LETTERS, squareName } from "./board";
import { evaluatePosition, techniqueTerm } from "./evaluation";
import { findMateInTwo, isMate } from "./mateInTwo";
import { generateLegalMoves } from "./movegen";
import { MOVE_CAPTURE, type Move, moveFrom, movePromotion, moveTo } from "./moves";
import { uciOf } from "./notation";
import { bookMove } from "./openingBook";
import { makeMove } from "./play";
import { type ChessPosition, parseFen } from "./position";
import {
  afterMove,
  type DecisionOptions,
  deepenRoot,
  depthFor,
  newSearchContext,
  type ScoredMoves,
  scoreRootMoves,
  type Tuning,
} from "./rootSearch";
import { MATE_SCORE, orderMoves, staticScore } from "./search";
import type { ChessState } from "./state";

type ChessMove = { type: "move"; from: string; to: string; promotion: string | null };
type Context = BotContext<View, Analysis>;

/**
 * Board and legal moves are left out because they are worked out again from `fen`.
 */
type View = Pick<ChessState, "turn" | "phase" | "fen" | "repetition">;

const CHESS_BASE_BAND: PlausibleBand = { tolerance: 40, slip: { chance: 0.06, tolerance: 120 } };

/**
 * Easy uses the book for plies 0 and 1 only, the first move of each side. The presence of
 * `deepening` makes `analyse` look for a mate in two and then deepen step by step instead of
 * searching to a fixed depth.
 */
const levels: Readonly<Record<BotLevel, Tuning>> = {
  easy: {
    depth: 1,
    capturePlies: 2,
    techniqueDepth: 2,
    bookPlies: 2,
    band: scaleBand(CHESS_BASE_BAND, { tolerance: 2.5, slipChance: 2, slipTolerance: 2.5 }),
    lapses: DEFAULT_LAPSES,
  },
  medium: {
    depth: 2,
    capturePlies: 6,
    techniqueDepth: 4,
    bookPlies: Number.POSITIVE_INFINITY,
    band: CHESS_BASE_BAND,
    lapses: { threat: 0, win: 0 },
  },
  expert: {
    depth: 4,
    capturePlies: 16,
    techniqueDepth: 5,
    bookPlies: Number.POSITIVE_INFINITY,
    band: { tolerance: 8 },
    lapses: { threat: 0, win: 0 },
    deepening: { nodes: 30_000 },
  },
};

/** Tries a mate in one, then the opening book, then searches. */
export const strategy: BotStrategy<View, ChessMove, Analysis> = {
  gameId: "chess",
  levels,

  // `isView` is defined further down, so it may only be read when this function runs, not while
  // the object is built.
  readState: (raw) => (isView(raw) ? raw : null),

  // The order matters: `choose` falls back to the first entry when nothing was scored.
  actions({ state, playerId }) {
    const position = parseFen(state.fen);
    if (!position || state.phase === FINISHED_PHASE || state.turn !== playerId) return [];
    return orderMoves(position.board, generateLegalMoves(position)).map(intentOf);
  },

  choose(context, actions, budget) {
    const position = parseFen(context.state.fen);
    if (!position) throw new Error("chess bot was handed a position it could not read");
    const tuning = forLevel(levels, context);
    // The win is rolled before the threat. Swapping these lines changes which lapse a scripted
    // draw causes.
    const missesWin = rollChance(budget.random, tuning.lapses.win);
    const missesThreat = rollChance(budget.random, tuning.lapses.threat);
    const analysis = analyse(position, context, actions, budget, {
      tuning,
      missesWin,
      missesThreat,
    });
    context.analysis = analysis;
    const { forced, scored, technical } = analysis;
    if (forced !== null) return intentOf(forced);
    if (scored.length === 0) return actions[0]!;
    // In technical positions the tolerance is zero and the level's slip is dropped too.
    const band = technical ? { tolerance: 0 } : tuning.band;
    return intentOf(pickPlausible(scored, budget.random, band));
  },

  effort(context) {
    const analysis = context.analysis;
    return analysis && effortOf(analysis);
  },

  assess({ state }, chosen) {
    const position = parseFen(state.fen);
    const move =
      position &&
      generateLegalMoves(position).find((legal) => {
        const { from, to, promotion } = intentOf(legal);
        // Anything but these four letters counts as no promotion, so an odd value still matches an
        // ordinary move.
        const wanted = ["q", "r", "b", "n"].includes(chosen.promotion ?? "")
          ? chosen.promotion
          : null;
        return from === chosen.from && to === chosen.to && promotion === wanted;
      });
    if (!move) return null;
    // After the move the opponent is to play, and the evaluation is from that side's view, hence
    // the minus sign. `tanh` keeps the result between -1 and 1: an advantage of 800 gives about
    // 0.76.
    const standing = Math.tanh(-evaluatePosition(makeMove(position, move)) / STANDING_SCALE);
    return move & MOVE_CAPTURE || movePromotion(move) > 0 ? { standing, gain: true } : { standing };
  },
};

/**
 * A FEN that doesn't parse is rejected here, before a decision starts.
 */
const isView = fields({
  turn: nullOr(isCount),
  phase: oneOf("move", FINISHED_PHASE),
  fen: where(isText, (fen) => parseFen(fen) !== null),
  repetition: entriesOf(isCount),
});

const STANDING_SCALE = 800;
/** The result of a decision; `effort` derives the thinking time from it. */
interface Analysis {
  kind: "mate" | "book" | "read";
  /**
   * Set for a mate in one or a book move, and then `scored` is empty.
   */
  forced: Move | null;
  scored: ScoredMoves;
  technical: boolean;
  /** Number of captures among the candidates. */
  captures: number;
}

function intentOf(move: Move): ChessMove {
  const promotion = movePromotion(move);
  return {
    type: "move",
    from: squareName(moveFrom(move)),
    to: squareName(moveTo(move)),
    promotion: promotion > 0 ? KIND_LETTERS[promotion]!.toLowerCase() : null,
  };
}

function analyse(
  position: ChessPosition,
  { state }: Context,
  actions: readonly ChessMove[],
  budget: BotBudget,
  options: DecisionOptions,
): Analysis {
  const { tuning, missesWin, missesThreat } = options;
  // These keys must have the same form as `uciOf`, for example `e7e8q`, or the filter below would
  // drop the move.
  const offered = new Set(
    actions.map(({ from, to, promotion }) => `${from}${to}${promotion ?? ""}`),
  );
  const legal = generateLegalMoves(position).filter((move) => offered.has(uciOf(move)));
  const candidates = orderMoves(position.board, legal);
  const analysis: Analysis = {
    kind: "read",
    forced: null,
    scored: [],
    technical: techniqueTerm(position) !== 0,
    captures: candidates.filter((move) => move & MOVE_CAPTURE).length,
  };

  const mate = missesWin ? undefined : candidates.find((move) => isMate(position, move));
  if (mate !== undefined) return { ...analysis, kind: "mate", forced: mate };
  // Half-moves played so far: move 1 gives 0 for White and 1 for Black, move 2 gives 2 for White.
  const ply = (position.fullmove - 1) * 2 + (position.stm === BLACK ? 1 : 0);
  const known = ply < tuning.bookPlies ? bookMove(position, candidates, budget.random) : null;
  if (known !== null) return { ...analysis, kind: "book", forced: known };

  const context = newSearchContext(state, budget, tuning, analysis.technical);
  // A missed threat means no search of the replies. Each candidate gets the static score right
  // after it, negated because the opponent is then to move. The callback reads the same `position`
  // object, so it depends on `afterMove` having the move in place while it runs.
  if (missesThreat) {
    const scored = candidates.map((candidate) => ({
      candidate,
      score: afterMove(position, candidate, () => -staticScore(position, context)),
    }));
    return { ...analysis, scored };
  }
  if (!tuning.deepening) {
    const depth = depthFor(position, tuning, analysis.technical);
    return {
      ...analysis,
      scored: scoreRootMoves(position, candidates, depth, options, context).scored,
    };
  }
  // A mate found here becomes the only scored move, so there is nothing else to pick. The 3 stands
  // for its plies: move, reply, mate.
  const sure = findMateInTwo(position, candidates, context);
  const scored =
    sure === null
      ? deepenRoot(position, candidates, options, context)
      : [{ candidate: sure, score: MATE_SCORE - 3 }];
  return { ...analysis, scored };
}

const EFFORTS = { mate: 0, book: 0.15, technical: 0.25, decided: 0.3, least: 0.05 };
const DECIDED_SCORE = MATE_SCORE / 2;
const CLOSE_CALL = 40;

/** Many similar moves and many captures make the bot take longer, as a person would. */
function effortOf({ kind, technical, scored, captures }: Analysis): number | undefined {
  if (kind !== "read") return EFFORTS[kind];
  if (technical) return EFFORTS.technical;
  // Equal scores are merged, so `second` is the next lower score and is undefined if all moves
  // tie.
  const [best, second] = [...new Set(scored.map(({ score }) => score))].sort((a, b) => b - a);
  if (best === undefined) return undefined;
  // The absolute value covers lost positions as well as won ones.
  if (Math.abs(best) >= DECIDED_SCORE) return EFFORTS.decided;
  const gap = second === undefined ? CLOSE_CALL : best - second;
  const near = scored.filter(({ score }) => score >= best - CLOSE_CALL).length;
  // The parts add up to 1 at most. With scores 30, 20 and -50 and two captures, two moves are near
  // and the gap is 10: 0.05 + 0.15 + 0.15 + 0.1, about 0.45.
  return (
    EFFORTS.least +
    0.55 * Math.min(1, Math.log(near) / Math.log(12)) +
    0.2 * (1 - Math.min(1, gap / CLOSE_CALL)) +
    0.2 * Math.min(1, captures / 4)
  );
}
