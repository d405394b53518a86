/*
 * Plays the race for a bot from its own view of the board. A view is checked first, then turned
 * into one action for each free pair. Each action is scored by how many pairs it leaves free, and
 * the level decides how far a choice may fall below the best score. The level also sets the
 * thinking time, which grows when few pairs are left to find.
 */
import { entriesOf, fields, listOf, nullOr, oneOf } from "@/core/checks";
import { clamp, isCount } from "@/core/numbers";
import { firstAction } from "@/runtime/bots/canonicalJson";
import { forLevel } from "@/runtime/bots/levels";
import { type PlausibleBand, pickPlausible } from "@/runtime/bots/plausible";
import type { BotLevel, BotStrategy } from "@/runtime/bots/strategy";
import { isPhaseDeadline } from "@/runtime/phaseDeadline";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import { freePairs, PAIRS, withoutPair } from "./board";
import { readTiles } from "./savedState";
import { pairMoves, pairsOf, type TilePairsState } from "./state";

type TakePair = ReturnType<typeof pairMoves>[number];

/** The part of the state that the bot uses. */
type View = Pick<
  TilePairsState,
  "players" | "phase" | "myPlayer" | "privateBoard" | "clock" | "racers"
>;

interface Tuning {
  /**
   * The time to find a pair: `base` plus up to `span`, plus `scarce` for each pair fewer than
   * `PLENTY`.
   */
  findMs: { base: number; span: number; scarce: number };
  /**
   * How far below the best score a pair may lie and still be chosen. Expert has 0, so it takes
   * only the best.
   */
  band: PlausibleBand;
}

const PLENTY = 4;
const levels: Readonly<Record<BotLevel, Tuning>> = {
  easy: {
    findMs: { base: 3300, span: 3000, scarce: 500 },
    band: { tolerance: 4, temperature: 4 },
  },
  medium: { findMs: { base: 2400, span: 2200, scarce: 350 }, band: { tolerance: 1 } },
  expert: { findMs: { base: 1700, span: 1500, scarce: 250 }, band: { tolerance: 0 } },
};

/** The bot takes the pair that leaves the most others free, and never uses hints. */
export const strategy: BotStrategy<View, TakePair> = {
  gameId: "tilepairs",
  levels,

  readState(raw) {
    if (!isView(raw)) return null;
    // A race needs a viewer, a clock and a board that can be cleared. Other phases pass without
    // them, since actions offers nothing then.
    const sees = raw.myPlayer !== null && raw.clock !== null && readTiles(raw.privateBoard);
    return raw.phase !== "race" || sees ? raw : null;
  },

  actions({ state, playerId }) {
    const { phase, myPlayer, privateBoard, clock } = state;
    // The clock can't be null here, because readState refuses a race without one. Its key ties
    // each action to the current phase.
    return phase === "race" && myPlayer === playerId ? pairMoves(privateBoard, clock!.key) : [];
  },

  choose(context, actions, budget) {
    const { privateBoard } = context.state;
    const scored: { candidate: TakePair; score: number }[] = [];
    for (const candidate of actions) {
      // When the budget runs out, the pairs scored so far are compared. If there are none, the
      // first action is used.
      if (budget.spend() || budget.expired()) break;
      // Looks one move ahead: the score is the number of free pairs after this one is gone.
      const score = freePairs(withoutPair(privateBoard, candidate.pair)).length;
      scored.push({ candidate, score });
    }
    if (scored.length === 0) return firstAction(actions);
    return pickPlausible(scored, budget.random, forLevel(levels, context).band);
  },

  thinkMs(context, actions, _chosen, random) {
    const { base, span, scarce } = forLevel(levels, context).findMs;
    // On easy with 1 pair and a random value of 0.5: 3300 + 1500 + 3 * 500 = 6300 ms. With 4 or
    // more pairs the last part is 0.
    return base + random() * span + Math.max(0, PLENTY - actions.length) * scarce;
  },

  assess({ state, playerId }) {
    const rival = state.players.find((player) => player !== playerId);
    if (rival === undefined) return null;
    const lead = pairsOf(state, playerId) - pairsOf(state, rival);
    // The lead as a share of all pairs: 3 ahead out of 12 gives 0.25, and 3 behind gives -0.25.
    return { standing: clamp(lead / PAIRS, -1, 1) };
  },
};

const isView = fields({
  players: listOf(isCount, 2),
  phase: oneOf("starting", "race", FINISHED_PHASE),
  myPlayer: nullOr(isCount),
  privateBoard: listOf(nullOr(isCount)),
  clock: nullOr(isPhaseDeadline),
  racers: entriesOf(fields({ pairs: isCount })),
});
