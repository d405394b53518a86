/*
 * Picks moves for the Morris bot with a negamax search in which closing a mill and removing a man
 * are one step. The game asks for the removal as a separate move, so `optionsOf` groups the
 * search's successors by their first action, and an option is worth as much as its best removal.
 * `choose` scores the options to a depth set by level and stage of the game, then picks one close
 * to the best. It must run before `effort`, which reads the scores left in `context.analysis`.
 * `assess` uses the static evaluation without searching.
 */
import { fields, nullOr, oneOf } from "@/core/checks";
import { isCount } from "@/core/numbers";
import { canonicalJson } from "@/runtime/bots/canonicalJson";
import { deepenRoot, scoreRoot } from "@/runtime/bots/deepening";
import { DEFAULT_LAPSES, forLevel } from "@/runtime/bots/levels";
import { type PlausibleBand, pickPlausible, rollChance } from "@/runtime/bots/plausible";
import { createSearch } from "@/runtime/bots/search";
import type { BotBudget, BotContext, BotLevel, BotStrategy } from "@/runtime/bots/strategy";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import {
  areHands,
  canFly,
  isBoard,
  millsThrough,
  removableMen,
  rivalColor,
  withMoved,
  withPlaced,
  withRemoved,
} from "./board";
import { morrisEval } from "./evaluation";
import type { MorrisMove, MorrisState } from "./rules";
import { cannotMove, isReduced, type Node, type Successor, successorsOf } from "./successors";

type Context = BotContext<View, number[]>;

/**
 * The bot generates its moves from these fields and doesn't need the state's `legalMoves`.
 */
type View = Pick<MorrisState, "turn" | "phase" | "white" | "board" | "hands">;

interface Tuning {
  /** Lookahead depth in turns. Closing a mill and removing a man count as one turn. */
  turns: { placing: number; sliding: number; flying: number };
  play: PlausibleBand;
  /** Chances to overlook the rival's threats, and the bot's own mills. */
  lapses: { threat: number; win: number };
  /** Enables iterative deepening, with this limit on the total number of positions. */
  allowance?: number;
}

const ATTENTIVE = { threat: 0, win: 0 };

/**
 * Depths count the turns of both sides, so 2 means the bot's turn and the reply. Only `expert` has
 * an allowance, which makes `scoreOptions` deepen step by step and prune with a narrow margin.
 */
const levels: Readonly<Record<BotLevel, Tuning>> = {
  easy: {
    turns: { placing: 1, sliding: 1, flying: 1 },
    play: { tolerance: 30, slip: { chance: 0.15, tolerance: 110 } },
    lapses: DEFAULT_LAPSES,
  },
  medium: {
    turns: { placing: 2, sliding: 2, flying: 2 },
    play: { tolerance: 12, slip: { chance: 0.06, tolerance: 30 } },
    lapses: ATTENTIVE,
  },
  expert: {
    turns: { placing: 4, sliding: 6, flying: 3 },
    play: { tolerance: 3 },
    lapses: ATTENTIVE,
    allowance: 30_000,
  },
};

/** Searches ahead and picks one of the moves that score nearly as well as the best. */
export const strategy: BotStrategy<View, MorrisMove, number[]> = {
  gameId: "morris",
  levels,

  readState: (raw) => (isView(raw) ? raw : null),

  actions(context) {
    const { phase, turn } = context.state;
    if (phase === FINISHED_PHASE || turn !== context.playerId) return [];
    return optionsOf(context).map(({ action }) => action);
  },

  choose(context, actions, budget) {
    const tuning = forLevel(levels, context);
    const missesMill = rollChance(budget.random, tuning.lapses.win);
    const missesThreat = rollChance(budget.random, tuning.lapses.threat);
    // `optionsOf` builds new objects on each call, so actions are matched by content and not by
    // identity.
    const offered = new Set(actions.map(canonicalJson));
    const options = optionsOf(context).filter(({ action }) => offered.has(canonicalJson(action)));
    const depth = searchDepth(context.state, tuning);
    // At depth 1 the search stops before the rival's reply, so `withLapses` looks for threats
    // instead. Deeper searches see them on their own.
    const seen = depth > 1 ? options : withLapses(context, options, { missesMill, missesThreat });
    const scored = scoreOptions(seen, depth, budget, tuning);
    context.analysis = scored.map(({ score }) => score);
    // None of the offered actions matched an option, so there is nothing to score.
    if (scored.length === 0) return actions[0]!;
    const best = Math.max(...scored.map(({ score }) => score));
    // Wins that differ by one turn differ by just one point. The usual band would treat them as
    // equal and could put off a win.
    const band = Math.abs(best) >= DECIDED_SCORE ? { tolerance: 0 } : tuning.play;
    return pickPlausible(scored, budget.random, band).action;
  },

  effort: (context) => effortOf(context.analysis ?? [], context.state),

  assess(context, chosen) {
    const { board, hands, me } = rootOf(context);
    const rival = rivalColor(me);
    // Squeezes the evaluation into the range from -1 to 1; a lead of 300 gives about 0.76.
    const standing = (after: typeof board, inHand = hands) =>
      Math.tanh(morrisEval(after, inHand, me) / STANDING_SCALE);
    switch (chosen.type) {
      case "remove":
        return { standing: standing(withRemoved(board, chosen.point)), gain: true };
      case "place": {
        const after = withPlaced(board, chosen.point, me);
        const left = { [me]: Math.max(0, hands[me] - 1), [rival]: hands[rival] } as typeof hands;
        const gain = millsThrough(after, chosen.point, me).length > 0;
        // Spreading `false` adds nothing, so `gain` is present only if a mill was closed.
        return { standing: standing(after, left), ...(gain && { gain }) };
      }
      case "move": {
        const after = withMoved(board, chosen.from, chosen.to);
        const gain = millsThrough(after, chosen.to, me).length > 0;
        return { standing: standing(after), ...(gain && { gain }) };
      }
    }
  },
};

const isView = fields({
  turn: nullOr(isCount),
  phase: oneOf("placing", "moving", "removing", FINISHED_PHASE),
  white: isCount,
  board: isBoard,
  hands: areHands,
});

const WIN_SCORE = 1_000_000;
const DECIDED_SCORE = WIN_SCORE / 2;
/**
 * Must be larger than any real score, including `WIN_SCORE` plus the turns left.
 */
const INFINITE_SCORE = 4 * WIN_SCORE;
const STANDING_SCALE = 300;

/** An action with its possible results: one for each man that can be removed after it. */
interface Option {
  action: MorrisMove;
  outcomes: Successor[];
}

function rootOf({ state, playerId }: Context): Node {
  const { board, hands, white } = state;
  return { board, hands, me: playerId === white ? "w" : "b" };
}

/** Returns all legal actions; those that close a mill come first. */
function optionsOf(context: Context): Option[] {
  const root = rootOf(context);
  // `successorsOf` would place or move another man here, so removals are built directly. Each has
  // one outcome, with the rival to move.
  if (context.state.phase === "removing") {
    const rival = rivalColor(root.me);
    return removableMen(root.board, rival).map((point) => {
      const child = { ...root, board: withRemoved(root.board, point), me: rival };
      const action = { type: "remove", point } as const;
      return { action, outcomes: [{ action, child, removed: point }] };
    });
  }
  // A placement that closes a mill with three removable men yields three successors, which become
  // one option with three outcomes. The map keeps insertion order, so these options stay in front.
  const options = new Map<string, Option>();
  for (const outcome of successorsOf(root)) {
    const { action } = outcome;
    const key = canonicalJson(action);
    const known = options.get(key);
    if (known) known.outcomes.push(outcome);
    else options.set(key, { action, outcomes: [outcome] });
  }
  return [...options.values()];
}

/**
 * A flying man can reach any empty point, which multiplies the moves, so the depth for that stage
 * is set separately. One flying side is enough.
 */
function searchDepth({ board, hands }: View, { turns }: Tuning): number {
  if (hands.w > 0 || hands.b > 0) return turns.placing;
  return canFly(board, "w", 0) || canFly(board, "b", 0) ? turns.flying : turns.sliding;
}

/**
 * Applies the bot's lapses: removes its own mills from the options if it overlooks them, and
 * otherwise keeps moves that block a threatened mill.
 */
function withLapses(
  context: Context,
  options: Option[],
  { missesMill, missesThreat }: { missesMill: boolean; missesThreat: boolean },
): Option[] {
  if (context.state.phase === "removing") return options;
  // The outcomes of an option either all remove a man or all remove none, so checking the first is
  // enough.
  const quiet = options.filter(({ outcomes }) => !closesMill(outcomes[0]!));
  const noticed = missesMill && quiet.length > 0 ? quiet : options;
  const root = rootOf(context);
  // Asks whether the rival could close a mill if it were to move now. If not, there is nothing to
  // block.
  if (missesThreat || !threatensMill({ ...root, me: rivalColor(root.me) })) return noticed;
  const blocks = noticed.flatMap(({ action, outcomes }) => {
    // The rival is to move in `child`, so this keeps only the removals that leave it without a
    // mill next turn.
    const safe = outcomes.filter(({ child }) => !threatensMill(child));
    return safe.length > 0 ? [{ action, outcomes: safe }] : [];
  });
  return blocks.length > 0 ? blocks : noticed;
}

/**
 * A mill that takes no man doesn't count.
 */
const closesMill = ({ removed }: Successor) => removed !== null;

function threatensMill(node: Node): boolean {
  return successorsOf(node).some(closesMill);
}

/** Moves that score worse than the best by more than this are pruned. */
const PRUNE_MARGIN = 101;

function scoreOptions(
  options: readonly Option[],
  depth: number,
  budget: BotBudget,
  { allowance = Infinity }: Tuning,
) {
  let nodes = 0;
  // Scored for the side to move, as negamax expects.
  const evaluate = ({ board, hands, me }: Node) => morrisEval(board, hands, me);
  const { negamax } = createSearch<Node, Successor>(
    {
      moves: successorsOf,
      child: (_node, { child }) => child,
      evaluate,
      // Lost positions are tested before the depth limit, so even a one-turn search sees a win. A
      // loss with 3 turns left scores -1,000,003 and one with 1 left -1,000,001, so the earlier
      // one is worse for the loser.
      cutoff(node, left) {
        // Prefers faster wins and slower losses.
        if (isReduced(node, node.me) || cannotMove(node)) return -WIN_SCORE - left;
        nodes += 1;
        return budget.spend() || nodes > allowance || left <= 0 ? evaluate(node) : null;
      },
      infinity: INFINITE_SCORE,
    },
    budget,
  );
  const search = {
    // The bot chooses which man to remove, so the best outcome counts. `floor` and the best so far
    // limit the search of the next one: with 20 and 35, `beta` is -35, and replies that hold the
    // bot to 35 or less can be cut off.
    scoreOf({ outcomes }: Option, turns: number, floor: number): number {
      let best = -INFINITE_SCORE;
      for (const { child } of outcomes) {
        const beta = Math.min(-Math.max(floor, best), INFINITE_SCORE);
        best = Math.max(best, -negamax(child, turns - 1, -INFINITE_SCORE, beta));
      }
      return best;
    },
    margin: allowance < Infinity ? PRUNE_MARGIN : INFINITE_SCORE,
    isSpent: () => nodes > allowance || budget.expired(),
  };
  if (allowance === Infinity) return scoreRoot(options, depth, search).scored;
  return deepenRoot(options, search, { from: 1, to: depth, mayBegin: () => true });
}

const CLOSE_CALL = levels.medium.play.tolerance;
const WIDE_SPREAD = 100;
const DECIDED_EFFORT = 0.2;
const OPENING = { inHand: 15, factor: 0.4 };

/**
 * Estimates a human player's thinking time: longer if the best moves are close and much is at
 * stake.
 */
function effortOf(found: readonly number[], { hands }: View): number | undefined {
  // Equal scores are merged, so the gap is measured to the next lower score, not between equally
  // good moves.
  const distinct = [...new Set(found)].sort((a, b) => b - a);
  const [best, second] = distinct;
  if (best === undefined) return undefined;
  if (Math.abs(best) >= DECIDED_SCORE) return DECIDED_EFFORT;
  const gap = second === undefined ? CLOSE_CALL : best - second;
  const closeness = 1 - Math.min(1, gap / CLOSE_CALL);
  // Losing moves are left out, or one blunder would stretch the spread to its maximum. `best`
  // itself always remains in the list.
  const lowest = Math.min(...distinct.filter((score) => score > -DECIDED_SCORE));
  const spread = Math.min(1, (best - lowest) / WIDE_SPREAD);
  // Scores of 50, 44 and -10 give a gap of 6, closeness 0.5 and spread 0.6, so the effort is 0.15
  // + 0.85 × 0.6 × 0.7 ≈ 0.51. With more than 15 men in hand it drops to about 0.2.
  const effort = 0.15 + 0.85 * spread * (0.4 + 0.6 * closeness);
  return hands.w + hands.b > OPENING.inHand ? effort * OPENING.factor : effort;
}
