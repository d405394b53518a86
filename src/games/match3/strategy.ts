import { entriesOf, fields, listOf, nullOr, oneOf } from "@/core/checks";
import { isCount } from "@/core/numbers";
import { DEFAULT_LAPSES, forLevel } from "@/runtime/bots/levels";
import {
  type PlausibleBand,
  pickPlausible,
  rollChance,
  type ScoredCandidate,
  scaleBand,
} from "@/runtime/bots/plausible";
import type { BotContext, BotLevel, BotStrategy } from "@/runtime/bots/strategy";
import { FINISHED_PHASE, type PlayerId } from "@/runtime/rules/state";
import {
  type Board,
  boardMatches,
  collapse,
  isBoard,
  KINDS,
  legalSwaps,
  pointsOf,
  rowOf,
  SIDE,
  type SwapMove,
  swapped,
  swapValue,
} from "./board";
import type { Match3State } from "./state";

type Position = Pick<Match3State, "board" | "turn" | "phase" | "scores" | "turnsLeft" | "players">;

const isPosition = fields({
  board: isBoard,
  turn: nullOr(isCount),
  phase: oneOf("swap", FINISHED_PHASE),
  scores: entriesOf(isCount),
  turnsLeft: entriesOf(isCount),
  players: listOf(isCount, 2),
});

interface Tuning {
  /** Considers the second step of the cascade, and the rival's best reply. */
  seesCascades: boolean;
  band: PlausibleBand;
  /** Probability of ignoring the bonuses for long lines and the end of the game. */
  overlooks: number;
}

const BAND = { tolerance: 10, temperature: 5, slip: { chance: 0.08, tolerance: 20 } };

const levels: Readonly<Record<BotLevel, Tuning>> = {
  easy: {
    seesCascades: false,
    band: scaleBand(BAND, { tolerance: 3, slipChance: 3, slipTolerance: 2 }),
    overlooks: DEFAULT_LAPSES.win,
  },
  medium: { seesCascades: false, band: BAND, overlooks: 0 },
  expert: { seesCascades: true, band: { tolerance: 5, temperature: 2.5 }, overlooks: 0 },
};

/** Later steps depend on gems that nobody knows yet. */
const STEPS_AHEAD = 2;
const BIG_SWAP = 60;
const RIVAL_WEIGHT = 0.8;
/** Swaps near the bottom move more gems, and so cause more lucky cascades. */
const DEPTH_WEIGHT = 4;
/** A lead of this many points nearly decides the game. */
const LEAD_SCALE = 250;

type WorthOf = (swap: SwapMove) => number;

/** The bot doesn't know which gems will fall, and assumes that new gems match nothing. */
export const strategy: BotStrategy<Position, SwapMove> = {
  gameId: "match3",
  levels,

  readState: (raw) => (isPosition(raw) ? raw : null),

  actions: ({ state: { board, phase, turn }, playerId }) =>
    phase === FINISHED_PHASE || turn !== playerId ? [] : legalSwaps(board),

  choose(context, actions, budget) {
    const { state } = context;
    const { seesCascades, band, overlooks } = forLevel(levels, context);
    const isOverlooking = rollChance(budget.random, overlooks);
    const clears: WorthOf = ({ from, to }) => swapValue(state.board, from, to);
    const cascades: WorthOf = (swap) => simulateSwap(state.board, swap).points;
    const scoreOf = seesCascades
      ? (swap: SwapMove) => scoreWithReply(context, swap)
      : (swap: SwapMove) =>
          (isOverlooking ? gemPoints(state.board, swap) : clears(swap)) + depthScore(swap);

    let scored: ScoredCandidate<SwapMove>[] = [];
    for (const candidate of actions) {
      if (budget.expired()) break;
      scored.push({ candidate, score: scoreOf(candidate) });
    }
    if (scored.length === 0) return actions[0]!;
    if (seesCascades && scored.some(({ candidate }) => clears(candidate) >= BIG_SWAP)) {
      scored = scored.filter(({ candidate }) => cascades(candidate) >= BIG_SWAP);
    }
    if (!isOverlooking) scored = keepDecisive(context, scored, seesCascades ? cascades : clears);
    return pickPlausible(scored, budget.random, band);
  },

  /** People compare longer when several swaps are about equally good. */
  effort({ state: { board } }, actions, chosen) {
    const scoreOf = (swap: SwapMove) => swapValue(board, swap.from, swap.to) + depthScore(swap);
    const least = scoreOf(chosen) - BAND.tolerance;
    const near = actions.filter((swap) => scoreOf(swap) >= least).length;
    return 0.15 + 0.6 * Math.min(1, (near - 1) / 5);
  },

  /** Few possible swaps are harder to find, and big ones deserve a second look. */
  thinkMs({ state: { board } }, actions, { from, to }, random) {
    const search = 2400 / Math.sqrt(Math.max(1, actions.length));
    const second = swapValue(board, from, to) >= BIG_SWAP ? 350 : 0;
    return (800 + search + second) * (0.8 + 0.4 * random());
  },

  assess({ state, playerId }, { from, to }) {
    const rival = rivalOf(state, playerId);
    if (state.phase === FINISHED_PHASE || rival === undefined) return null;
    const standing = Math.tanh(leadOf(state, playerId, rival) / LEAD_SCALE);
    const isBig = swapValue(state.board, from, to) >= BIG_SWAP;
    return isBig ? { standing, gain: true } : { standing };
  },
};

const rivalOf = ({ players }: Position, me: PlayerId) => players.find((player) => player !== me);

const leadOf = ({ scores }: Position, me: PlayerId, rival: PlayerId) =>
  (scores[me] ?? 0) - (scores[rival] ?? 0);

const depthScore = ({ from, to }: SwapMove) =>
  (DEPTH_WEIGHT * rowOf(Math.max(from, to))) / (SIDE - 1);

/** Points without the bonuses for long lines. */
function gemPoints(board: Board, swap: SwapMove): number {
  return pointsOf({ removed: boardMatches(swapped(board, swap)).removed, bonus: 0 });
}

/** Points of the first steps, and the board after them. */
function simulateSwap(board: Board, swap: SwapMove): { points: number; board: Board } {
  // Unique kinds, which match nothing.
  let unknown = KINDS;
  let points = 0;
  let settled: Board = swapped(board, swap);
  for (let step = 1; step <= STEPS_AHEAD; step++) {
    const matches = boardMatches(settled);
    if (matches.removed.length === 0) break;
    points += pointsOf(matches, step);
    settled = collapse(settled, matches.removed, () => unknown++);
  }
  return { points, board: settled };
}

/** Subtracts a part of the rival's best reply. */
function scoreWithReply({ state, playerId }: BotContext<Position>, swap: SwapMove): number {
  const { points, board } = simulateSwap(state.board, swap);
  const rival = rivalOf(state, playerId);
  const replies = rival !== undefined && (state.turnsLeft[rival] ?? 1) > 0 ? legalSwaps(board) : [];
  const best = Math.max(0, ...replies.map(({ from, to }) => swapValue(board, from, to)));
  return points + depthScore(swap) - RIVAL_WEIGHT * best;
}

/** For the last swap of the game: keeps only the swaps that win, or else those that draw. */
function keepDecisive(
  { state, playerId }: BotContext<Position>,
  scored: ScoredCandidate<SwapMove>[],
  worthOf: WorthOf,
): ScoredCandidate<SwapMove>[] {
  const { turnsLeft } = state;
  const rival = rivalOf(state, playerId);
  if (rival === undefined || turnsLeft[playerId] !== 1 || turnsLeft[rival] !== 0) return scored;
  const deficit = -leadOf(state, playerId, rival);
  const winning = scored.filter(({ candidate }) => worthOf(candidate) > deficit);
  const drawing = scored.filter(({ candidate }) => worthOf(candidate) === deficit);
  return [winning, drawing].find((swaps) => swaps.length > 0) ?? scored;
}
