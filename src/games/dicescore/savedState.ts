/*
 * Decides whether a saved match can be loaded. The shared fields are read first, then the game's
 * own fields are checked by shape, then each player's score against the card, and finally the turn
 * order and counters against both cards. The order matters, because the later steps index cards
 * and scores by player without testing that the entries exist. leaderOf is also used by the rules,
 * so a finished match is judged by the same comparison that ended it.
 */
import {
  fields,
  integer,
  isFlag,
  listOf,
  nullOr,
  oneOf,
  optional,
  recordOf,
  where,
} from "@/core/checks";
import { isCount } from "@/core/numbers";
import { readShared } from "@/runtime/rules/readShared";
import { FINISHED_PHASE, type PlayerId, RESIGN_INTENT } from "@/runtime/rules/state";
import {
  areDice,
  areTurnDice,
  cardTotal,
  EXTRA_FIVE_BONUS,
  filledCount,
  isCategory,
  isScoreCard,
  jokerApplies,
  MAX_ROLLS,
  SCORE_CATEGORIES,
  UPPER_BONUS,
} from "./card";
import { ALL_HELD, type DiceScoreState, rolledPlaces } from "./state";

/** Returns null for a state that the rules can't produce. */
export function readDiceScore(raw: unknown): DiceScoreState | null {
  const saved = readShared<DiceScoreState>(raw, { seats: 2, phases: ["roll", "choose"] });
  if (!saved || !ownFields(saved.players)(saved)) return null;
  return saved.players.every((player) => isScoreSound(saved, player)) && isConsistent(saved)
    ? saved
    : null;
}

/**
 * Built for each save, because the valid player ids and record keys come from its own player list.
 * The ids become strings since object keys are strings.
 */
function ownFields(players: readonly PlayerId[]) {
  const player = oneOf(...players);
  const names = players.map(String);
  const isRoll = fields({
    player,
    dice: areDice,
    rolled: listOf(isCount),
    keepMask: integer(0, ALL_HELD - 1),
    number: integer(1, MAX_ROLLS),
  });
  const isScore = fields({
    player,
    dice: areDice,
    category: isCategory,
    points: integer(0, 50),
    fiveKindBonus: oneOf(0, EXTRA_FIVE_BONUS),
    upperBonus: oneOf(0, UPPER_BONUS),
  });
  return fields({
    players: listOf(integer(1), 2),
    openingSeat: oneOf(0, 1),
    dice: areTurnDice,
    rolls: integer(0, MAX_ROLLS),
    forcedScore: isFlag,
    cards: recordOf(names, isScoreCard),
    fiveKindBonuses: recordOf(names, isCount),
    scores: recordOf(names, isCount),
    lastRoll: nullOr(
      where(isRoll, ({ rolled, keepMask }) => String(rolled) === String(rolledPlaces(keepMask))),
    ),
    lastScore: nullOr(isScore),
    options: listOf(isCount, 0),
    soloBest: optional(isCount),
    soloRecent: optional(listOf(isCount)),
    soloIsBest: optional(isFlag),
  });
}

/** Each bonus for a further five of a kind also filled a box. */
function isScoreSound({ cards, fiveKindBonuses, scores }: DiceScoreState, player: PlayerId) {
  const card = cards[player]!;
  const bonuses = fiveKindBonuses[player]!;
  // The first five of a kind fills a box without earning a bonus, so one bonus needs at least two
  // filled boxes.
  const isEarned = bonuses === 0 || (card.fiveKind === 50 && bonuses < filledCount(card));
  return isEarned && scores[player] === cardTotal(card, bonuses);
}

function isConsistent(state: DiceScoreState): boolean {
  const { players, openingSeat, cards, dice, rolls, forcedScore, phase, turn } = state;
  const { moveNumber, moveSeq, winner, endReason } = state;
  const [opener, other] = [players[openingSeat]!, players[1 - openingSeat]!];
  // Players alternate, so the opener is level before their own turn and one box ahead before the
  // other's.
  const lead = filledCount(cards[opener]!) - filledCount(cards[other]!);
  const records = filledCount(cards[opener]!) + filledCount(cards[other]!);
  // Resigning counts as a move and an action but fills no box, so it's taken out of both counters.
  const left = phase === FINISHED_PHASE && endReason === RESIGN_INTENT ? 1 : 0;
  const onTurn = lead === 0 ? opener : other;
  // Each turn has one to three rolls and one record.
  const actions = moveSeq - rolls - left;
  const adds =
    (rolls === 0) === (dice.length === 0) &&
    (lead === 0 || lead === 1) &&
    moveNumber === records + left &&
    actions >= 2 * records &&
    actions <= 4 * records &&
    forcedScore === (rolls > 0 && jokerApplies(cards[onTurn]!, dice));
  if (!adds) return false;
  const isFull = records === 2 * SCORE_CATEGORIES.length;
  if (phase !== FINISHED_PHASE) {
    const isOpen = winner === null && endReason === null && turn === onTurn && !isFull;
    // A turn without a roll has to be in the roll phase, and one with dice on the table in the
    // choose phase.
    return isOpen && (phase === "roll") === (rolls === 0);
  }
  if (turn !== null || winner === null) return false;
  // A resignation always leaves a winner, whatever the scores are.
  if (left) return winner !== "draw";
  return endReason === "complete" && isFull && rolls === 0 && winner === leaderOf(state);
}

export function leaderOf({ players, scores }: DiceScoreState): PlayerId | "draw" {
  const [first, second] = players as [PlayerId, PlayerId];
  const lead = scores[first]! - scores[second]!;
  return lead === 0 ? "draw" : lead > 0 ? first : second;
}
