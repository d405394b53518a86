/*
 * Chooses a placement for a bot in two stages: a quick ranking of all actions, then a closer look
 * at the best few, where rivals' replies count against a placement and the bot's own next chance
 * counts for it. The level sets how many are compared and how far ahead the search goes. The
 * scored list is kept on the context, from which weighed and effort read it, so choose has to run
 * before them. Positions in the search are new objects; the given state stays as it is.
 */
import { fields, listOf, nullOr, oneOf } from "@/core/checks";
import { isCount } from "@/core/numbers";
import { forLevel } from "@/runtime/bots/levels";
import {
  type PlausibleBand,
  pickPlausible,
  type ScoredCandidate,
  scaleBand,
} from "@/runtime/bots/plausible";
import type { BotBudget, BotContext, BotLevel, BotStrategy } from "@/runtime/bots/strategy";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import {
  anchorCells,
  handScore,
  hasPlacement,
  isFullHand,
  listPlacements,
  type Placement,
  placeCells,
} from "./board";
import { type Cell, pieceSize } from "./pieces";
import {
  activeRivals,
  attachments,
  FRONTIER_WEIGHT,
  type Position,
  type RankedPlacement,
  rankPlacements,
  SQUARE_VALUE,
} from "./ranking";
import { type CornersState, placingOf, positionFields } from "./rules";

type Place = { type: "place" } & Placement;
type Context = BotContext<View, Scored>;

type View = Position & Pick<CornersState, "turn" | "phase">;

type Scored = ScoredCandidate<Place>[];

interface Tuning {
  /** How many placements are searched further, with one rival and with several. */
  beam: number;
  crowdBeam: number;
  /** Whose replies are considered. */
  reply: "never" | "sole-rival" | "every-rival";
  /** Also scores the bot's next placement after the reply. */
  follow: boolean;
  play: PlausibleBand;
}

/**
 * In score points. The tolerance also serves effortOf as the gap from which a choice no longer
 * counts as close.
 */
const CORNERS_BAND: PlausibleBand = { tolerance: 30, slip: { chance: 0.06, tolerance: 80 } };

/**
 * The expert compares fewer placements in a crowd because each one needs a reply from each rival:
 * 16 for one rival, 6 × 3 = 18 for three. With several rivals, medium uses the plain ranking.
 */
const levels: Readonly<Record<BotLevel, Tuning>> = {
  easy: {
    beam: 12,
    crowdBeam: 12,
    reply: "never",
    follow: false,
    play: scaleBand(CORNERS_BAND, { tolerance: 4, slipChance: 5, slipTolerance: 2.5 }),
  },
  medium: {
    beam: 12,
    crowdBeam: 12,
    reply: "sole-rival",
    follow: false,
    play: CORNERS_BAND,
  },
  expert: {
    beam: 16,
    crowdBeam: 6,
    reply: "every-rival",
    follow: true,
    play: scaleBand(CORNERS_BAND, { tolerance: 0.5, slipChance: 0 }),
  },
};

/** Ranks all placements without search, then compares the best ones by the rivals' replies. */
export const strategy: BotStrategy<View, Place, Scored> = {
  gameId: "corners",
  levels,

  // The number of players must be known first, since it sets the board size that the second check
  // expects.
  readState: (raw) => (isSeated(raw) && isView(raw.players.length)(raw) ? raw : null),

  actions({ state, playerId, seat }) {
    if (state.phase === FINISHED_PHASE || state.turn !== playerId) return [];
    // Largest pieces come first, so the fallback to actions[0] in choose gives one of them.
    return placementsOf(state, seat)
      .sort((a, b) => b.cells.length - a.cells.length)
      .map((placement) => ({ type: "place", ...placement }));
  },

  choose(context, actions, budget) {
    const tuning = forLevel(levels, context);
    const scored = analyseCorners(context, actions, budget, tuning);
    // Stored even when empty; weighed then reports 0 and not the number of actions.
    context.analysis = scored;
    return scored.length > 0 ? pickPlausible(scored, budget.random, tuning.play) : actions[0]!;
  },

  weighed: (context, actions) => context.analysis?.length ?? actions.length,

  effort(context) {
    const scored = context.analysis;
    if (!scored) return undefined;
    const isOpening = isFullHand(context.state.remaining[context.seat]!);
    return effortOf(
      scored.map(({ score }) => score),
      isOpening,
    );
  },

  // Judges the placement from the state before it. Standing is the lead over the best rival as a
  // share of the top score: 20 against 14 gives 6 / 109, about 0.06. The seat's own entry counts
  // as 0 in that comparison.
  assess({ state, seat }, { piece, cells }) {
    const hand = state.remaining[seat]!.filter((held) => held !== piece);
    const others = state.remaining.map((held, other) =>
      other === seat ? 0 : handScore(held, state.lastPiece[other]!),
    );
    const standing = (handScore(hand, piece) - Math.max(...others)) / TOP_SCORE;
    // Squares are arrays and would be compared by identity, so they are turned into strings.
    const taken = new Set(cells.map(String));
    const gain = activeRivals(state, seat).some((rival) =>
      anchorCells(state.board, rival).some((cell) => taken.has(String(cell))),
    );
    return gain ? { standing, gain } : { standing };
  },
};

const isSeated = fields({ players: listOf(isCount, 2, 4) });
const isView = (seats: number) =>
  fields({
    turn: nullOr(isCount),
    phase: oneOf("move", FINISHED_PHASE),
    ...positionFields(seats),
  });

/**
 * 89 squares, 15 points for the whole set and 5 for placing I1 last. Dividing by it keeps standing
 * between -1 and 1.
 */
const TOP_SCORE = 109;

function placementsOf(position: Position, seat: number): Placement[] {
  return listPlacements(placingOf(position, seat), position.remaining[seat]!);
}

/**
 * Copies what it changes, so many candidates can start from one position. It carries lastPiece
 * over unchanged.
 */
function afterPlacement(position: Position, seat: number, { piece, cells }: Placement): Position {
  return {
    ...position,
    board: placeCells(position.board, seat, cells),
    remaining: position.remaining.map((hand, index) =>
      index === seat ? hand.filter((held) => held !== piece) : hand,
    ),
  };
}

function analyseCorners(
  { state, seat }: Context,
  actions: readonly Place[],
  budget: BotBudget,
  { beam, crowdBeam, reply, follow }: Tuning,
): Scored {
  const ranked = rankPlacements(state, seat, actions, budget);
  const rivals = activeRivals(state, seat);
  // One rival is enough for medium to look ahead, while several need the expert's setting.
  const looksAhead = rivals.length === 1 ? reply !== "never" : reply === "every-rival";
  if (rivals.length === 0 || !looksAhead) {
    return ranked
      .slice(0, beam)
      .map(({ move, value }) => ({ candidate: intentOf(move), score: value }));
  }

  const width = rivals.length === 1 ? beam : crowdBeam;
  const remembers = reply === "every-rival" && state.remaining[seat]!.length > 1;
  const replyOf = replies(state, budget, remembers);
  const seats = state.remaining.length;
  // Finds the rival who moves soonest. From seat 2 of 4, seat 0 is 2 steps away and seat 1 is 3,
  // so seat 0 is taken; adding the seat count keeps the remainder from going negative.
  const next = rivals.reduce((first, rival) =>
    (rival - seat + seats) % seats < (first - seat + seats) % seats ? rival : first,
  );
  const scored: Scored = [];
  for (const { move, value } of selectBeam(state, rivals, ranked, width)) {
    const after = afterPlacement(state, seat, move);
    let score = value;
    // Each rival answers the bot's placement alone, not the other rivals' answers. A rival without
    // a reply costs nothing, which favours placements that block.
    for (const rival of rivals) {
      const answer = replyOf(after, rival, move);
      score -= answer?.value ?? 0;
      // The bot's next chance is counted once, after the reply of the rival who moves first.
      if (!follow || rival !== next) continue;
      score += followUpValue(answer ? afterPlacement(after, rival, answer.move) : after, seat);
    }
    scored.push({ candidate: intentOf(move), score });
    // Tested after a candidate is stored, so a spent budget still leaves one to choose.
    if (budget.expired()) break;
  }
  return scored;
}

function intentOf({ piece, cells }: Placement): Place {
  return { type: "place", piece, cells };
}

/** A rival with at most this many attachment squares is worth blocking. */
const BLOCKER_THRESHOLD = 3;
/**
 * Must stay below the smallest beam, which is 6, so that the best-ranked placements keep some
 * slots.
 */
const BLOCKER_SLOTS = 3;

/**
 * The best-ranked placements. When a rival is nearly blocked, some slots go to placements that
 * cover its squares.
 */
function selectBeam(
  position: Position,
  rivals: readonly number[],
  ranked: readonly RankedPlacement[],
  width: number,
): RankedPlacement[] {
  const fewest = Math.min(...rivals.map((rival) => attachments(position, rival).length));
  if (fewest > BLOCKER_THRESHOLD) return ranked.slice(0, width);
  // With a width of 16, the best 13 are certain and up to 3 blockers follow. If there are fewer
  // blockers, the ranking fills the rest.
  const held = new Set(ranked.slice(0, width - BLOCKER_SLOTS));
  const blockers = ranked
    .filter((entry) => !held.has(entry) && entry.covers > 0)
    .sort((a, b) => b.covers - a.covers || b.value - a.value);
  for (const entry of [...blockers.slice(0, BLOCKER_SLOTS), ...ranked]) {
    if (held.size < width) held.add(entry);
  }
  // Restores the ranking order, so the most promising placements are compared first if the budget
  // runs out.
  return ranked.filter((entry) => held.has(entry));
}

/** A placement at least this far away doesn't change a rival's best reply. */
const FAR_DISTANCE = 7;

/**
 * Finds a rival's best reply. With `remembers`, all placements far from the rival share one result.
 */
function replies(before: Position, budget: BotBudget, remembers: boolean) {
  const bestReply = (position: Position, rival: number): RankedPlacement | null =>
    rankPlacements(position, rival, placementsOf(position, rival), budget)[0] ?? null;
  const reaches = new Map<number, Cell[]>();
  const known = new Map<number, RankedPlacement | null>();

  // Distance is the larger of the row and column gaps: 4,4 and 9,9 are 5 apart, which is near. A
  // piece of five squares reaches at most 4 steps from where it attaches, so a placement 7 away
  // can't take its squares.
  function isFar(rival: number, cells: readonly Cell[]): boolean {
    const reach = reaches.get(rival) ?? attachments(before, rival);
    reaches.set(rival, reach);
    return cells.every(([row, col]) =>
      reach.every(([r, c]) => Math.max(Math.abs(r - row), Math.abs(c - col)) >= FAR_DISTANCE),
    );
  }

  return (after: Position, rival: number, { cells }: Placement): RankedPlacement | null => {
    if (!remembers || !isFar(rival, cells)) return bestReply(after, rival);
    // Null is a valid stored result, for a rival without a placement, so the test is has and not
    // the value itself.
    if (!known.has(rival)) known.set(rival, bestReply(before, rival));
    return known.get(rival)!;
  };
}

/** Value of the seat's largest piece that still fits, and of its attachment squares. */
function followUpValue(position: Position, seat: number): number {
  const hand = position.remaining[seat]!;
  const placing = placingOf(position, seat);
  // Stops at the first size that fits, so smaller pieces add nothing. A seat without room is worth
  // 0.
  for (let size = 5; size >= 1; size--) {
    const pieces = hand.filter((piece) => pieceSize(piece) === size);
    if (hasPlacement(placing, pieces)) {
      return size * SQUARE_VALUE + FRONTIER_WEIGHT * attachments(position, seat).length;
    }
  }
  return 0;
}

/** Close scores and a wide range make the bot take longer, as a person would. */
function effortOf(scores: readonly number[], isOpening: boolean): number {
  const sorted = [...scores].sort((a, b) => b - a);
  const [best, second] = sorted;
  if (best === undefined || second === undefined) return 0;
  const closeness = 1 - Math.min(1, (best - second) / CORNERS_BAND.tolerance);
  const spread = Math.min(1, (best - sorted.at(-1)!) / SQUARE_VALUE);
  return isOpening ? 0.1 + 0.15 * closeness : 0.15 + 0.85 * closeness * spread;
}
