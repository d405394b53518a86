import { isRecord } from "@/core/isRecord";
import { readShared } from "@/runtime/rules/readShared";
import { FINISHED_PHASE, type PlayerId, RESIGN_INTENT } from "@/runtime/rules/state";
import {
  cardTotal,
  DICE,
  filledCount,
  isCategory,
  isCount,
  jokerApplies,
  MOST_ROLLS,
  readDice,
  readScoreCard,
  SCORE_CATEGORIES,
  type ScoreCard,
} from "./card";
import { ALL_HELD, type DiceScoreState, isHeld } from "./state";

/** Reads a stored or received game; null when it could not have come about by the rules. */
export function readDiceScore(raw: unknown): DiceScoreState | null {
  const saved = readShared<DiceScoreState>(raw, { seats: 2, phases: ["roll", "choose"] });
  if (!saved) return null;
  const { players, cards, fiveKindBonuses, scores } = saved;
  if (![cards, fiveKindBonuses, scores].every(isRecord)) return null;
  const read: Record<string, ScoreCard> = {};
  for (const player of players) {
    const card = readScoreCard((cards as Record<string, unknown>)[player]);
    const bonuses = (fiveKindBonuses as Record<string, unknown>)[player];
    if (!card || !isCount(bonuses, Math.max(0, filledCount(card) - 1))) return null;
    if (bonuses > 0 && card.fiveKind !== 50) return null;
    if ((scores as Record<string, unknown>)[player] !== cardTotal(card, bonuses)) return null;
    read[player] = card;
  }
  const state = { ...saved, cards: read } as DiceScoreState;
  return hasShape(state) && isConsistent(state) ? state : null;
}

function hasShape(state: DiceScoreState): boolean {
  const { players, openingSeat, rolls, dice, options, lastRoll, lastScore } = state;
  const isPlayer = (id: unknown) => players.includes(id as PlayerId);
  return (
    players.every((id) => Number.isSafeInteger(id) && id >= 1) &&
    (openingSeat === 0 || openingSeat === 1) &&
    isCount(rolls, MOST_ROLLS) &&
    (rolls === 0 ? isEmpty(dice) : readDice(dice) !== null) &&
    isEmpty(options) &&
    (lastRoll === null || (isRecord(lastRoll) && isPlayer(lastRoll.player) && isRoll(lastRoll))) &&
    (lastScore === null ||
      (isRecord(lastScore) &&
        isPlayer(lastScore.player) &&
        readDice(lastScore.dice) !== null &&
        isCategory(lastScore.category) &&
        isCount(lastScore.points, 50) &&
        [0, 100].includes(lastScore.fiveKindBonus as number) &&
        [0, 35].includes(lastScore.upperBonus as number)))
  );
}

function isRoll({ dice, keepMask, number, rolled }: Record<string, unknown>): boolean {
  if (!readDice(dice) || !isCount(keepMask, ALL_HELD - 1)) return false;
  const thrown = Array.from({ length: DICE }, (_, place) => place).filter(
    (place) => !isHeld(keepMask, place),
  );
  return isCount(number, MOST_ROLLS) && number > 0 && JSON.stringify(rolled) === `[${thrown}]`;
}

function isConsistent(state: DiceScoreState): boolean {
  const { players, openingSeat, cards, dice, rolls, forcedScore, phase, turn } = state;
  const { moveNumber, moveSeq, winner, endReason } = state;
  const [opener, other] = [players[openingSeat]!, players[1 - openingSeat]!];
  const lead = filledCount(cards[opener]!) - filledCount(cards[other]!);
  const records = filledCount(cards[opener]!) + filledCount(cards[other]!);
  const left = phase === FINISHED_PHASE && endReason === RESIGN_INTENT ? 1 : 0;
  const onTurn = lead === 0 ? opener : other;
  // Every turn is one to three rolls and one record.
  const actions = moveSeq - rolls - left;
  const adds =
    (lead === 0 || lead === 1) &&
    moveNumber === records + left &&
    actions >= 2 * records &&
    actions <= 4 * records &&
    forcedScore === (rolls > 0 && jokerApplies(cards[onTurn]!, dice));
  if (!adds) return false;
  const isFull = records === 2 * SCORE_CATEGORIES.length;
  if (phase !== FINISHED_PHASE) {
    const isOpen = winner === null && endReason === null && turn === onTurn && !isFull;
    return isOpen && (phase === "roll") === (rolls === 0);
  }
  if (turn !== null || winner === null) return false;
  if (left) return winner !== "draw";
  return endReason === "complete" && isFull && rolls === 0 && winner === leaderOf(state);
}

/** Whoever has more points; nobody when both have as many. */
export function leaderOf({ players, scores }: DiceScoreState): PlayerId | "draw" {
  const [first, second] = players as [PlayerId, PlayerId];
  const lead = scores[first]! - scores[second]!;
  return lead === 0 ? "draw" : lead > 0 ? first : second;
}

const isEmpty = (value: unknown) => Array.isArray(value) && value.length === 0;
