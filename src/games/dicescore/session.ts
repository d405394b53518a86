import { fields, integer, isFlag, listOf, optional } from "@/core/checks";
import { isCount } from "@/core/numbers";
import type { GameMove } from "@/runtime/rules/state";
import type { SoloSession } from "@/runtime/solo/soloGame";
import {
  areDice,
  areTurnDice,
  type Category,
  cardTotal,
  emptyCard,
  isCategory,
  jokerApplies,
  MAX_ROLLS,
  openCategories,
  record,
  SCORE_CATEGORIES,
  type ScoreCard,
} from "./card";
import { type DiceScoreState, isKeepMask, mayRoll, type RollRecord, rollDice } from "./state";

/** Saved as it is. The card is derived from `turns`. */
export interface DiceScoreRun {
  turns: { dice: number[]; category: Category }[];
  dice: number[];
  rolls: number;
  /** Number of rolls and records so far. */
  actions: number;
  /** Highest total of a finished card on this device. */
  best: number;
  /** Totals of the last finished cards, oldest first. */
  recent: number[];
  /** The finished card has beaten all earlier ones. */
  isBest?: boolean;
}

const ME = 1;
const TURNS = SCORE_CATEGORIES.length;
const HIGHEST_TOTAL = 1575;
const LOWEST_TOTAL = 5;
const MAX_RECENT = 10;

/** Returns a number in [0, 1). `Math.random` is good enough: there is no opponent to cheat. */
export type Chance = () => number;

/** Restores `snapshot`, or starts a new game without one. Null for an invalid snapshot. */
export function DiceScoreSession(
  snapshot?: unknown,
  chance: Chance = Math.random,
): SoloSession | null {
  const run = snapshot === undefined ? newRun(0, []) : readRun(snapshot);
  return run && sessionOf(run, chance);
}

/** Starts a new card and keeps `best` and `recent`. */
export function restartDiceScore(
  snapshot: unknown,
  chance: Chance = Math.random,
): SoloSession | null {
  const run = readRun(snapshot);
  return run && sessionOf(newRun(run.best, run.recent), chance);
}

function newRun(best: number, recent: number[]): DiceScoreRun {
  return { turns: [], dice: [], rolls: 0, actions: 0, best, recent };
}

function sessionOf(run: DiceScoreRun, chance: Chance): SoloSession {
  let lastRoll: RollRecord | null = null;
  const isComplete = () => run.turns.length === TURNS;
  const total = () => {
    const { card, bonuses } = replay(run.turns)!;
    return cardTotal(card, bonuses);
  };

  function roll({ keepMask }: GameMove): void {
    const { card } = replay(run.turns)!;
    if (!isKeepMask(keepMask, run.rolls) || !mayRoll(card, run.dice, run.rolls)) return;
    lastRoll = rollDice(run, keepMask, ME, () => 1 + Math.floor(chance() * 6));
    Object.assign(run, { dice: [...lastRoll.dice], rolls: run.rolls + 1 });
    run.actions += 1;
  }

  function score({ category }: GameMove): void {
    const { card } = replay(run.turns)!;
    if (run.rolls === 0 || !isCategory(category)) return;
    if (!openCategories(card, run.dice).includes(category)) return;
    run.turns.push({ dice: run.dice, category });
    Object.assign(run, { dice: [], rolls: 0 });
    run.actions += 1;
    if (!isComplete()) return;
    run.isBest = total() > run.best;
    run.best = Math.max(run.best, total());
    run.recent = [...run.recent, total()].slice(-MAX_RECENT);
  }

  return {
    state: () => stateOf(run, lastRoll),
    dispatch(intent) {
      if (isComplete()) return;
      if (intent.type === "roll") roll(intent);
      else if (intent.type === "score") score(intent);
    },
    snapshot: () => structuredClone(run),
    score: total,
    completed: isComplete,
  };
}

interface Replayed {
  card: ScoreCard;
  bonuses: number;
  last: DiceScoreState["lastScore"];
}

/** Derives the card from the turns; null when one of them breaks the rules. */
function replay(turns: DiceScoreRun["turns"]): Replayed | null {
  let played: Replayed = { card: emptyCard(), bonuses: 0, last: null };
  for (const { dice, category } of turns) {
    const { card, bonuses } = played;
    if (!openCategories(card, dice).includes(category)) return null;
    const { card: filled, scored } = record(card, dice, category);
    const extra = scored.fiveKindBonus > 0 ? 1 : 0;
    played = { card: filled, bonuses: bonuses + extra, last: { player: ME, ...scored } };
  }
  return played;
}

/** Presents the run as a match with one seat. */
function stateOf(run: DiceScoreRun, lastRoll: RollRecord | null): DiceScoreState {
  const { turns, dice, rolls, actions, best, recent, isBest } = run;
  const { card, bonuses, last } = replay(turns)!;
  const isComplete = turns.length === TURNS;
  return {
    players: [ME],
    openingSeat: 0,
    turn: isComplete ? null : ME,
    phase: isComplete ? "finished" : rolls === 0 ? "roll" : "choose",
    dice: [...dice],
    rolls,
    forcedScore: rolls > 0 && jokerApplies(card, dice),
    cards: { [ME]: card },
    fiveKindBonuses: { [ME]: bonuses },
    scores: { [ME]: cardTotal(card, bonuses) },
    lastRoll,
    lastScore: last,
    moveNumber: turns.length,
    moveSeq: actions,
    winner: isComplete ? ME : null,
    endReason: isComplete ? "complete" : null,
    options: [],
    soloBest: best,
    soloRecent: [...recent],
    soloIsBest: isBest === true,
  };
}

const isRun = fields({
  turns: listOf(fields({ dice: areDice, category: isCategory }), 0, TURNS),
  dice: areTurnDice,
  rolls: integer(0, MAX_ROLLS),
  actions: isCount,
  best: integer(0, HIGHEST_TOTAL),
  recent: listOf(integer(LOWEST_TOTAL, HIGHEST_TOTAL), 0, MAX_RECENT),
  isBest: optional(isFlag),
});

/** Returns a copy, or null for a state that can't result from play. */
function readRun(value: unknown): DiceScoreRun | null {
  if (!isRun(value) || !replay(value.turns)) return null;
  const { turns, dice, rolls, actions, best, recent, isBest } = value;
  // Each turn has one to three rolls and one record.
  const inTurns = actions - rolls;
  const fits =
    (turns.length < TURNS || rolls === 0) &&
    inTurns >= 2 * turns.length &&
    inTurns <= 4 * turns.length &&
    (rolls === 0) === (dice.length === 0);
  return fits ? structuredClone({ turns, dice, rolls, actions, best, recent, isBest }) : null;
}
