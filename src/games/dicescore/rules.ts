/*
 * Runs a match between two players as functions from one state to the next. A move is first
 * screened by the kit, which also picks out resignations, then by checkAction; a roll then
 * replaces the dice, while a record fills a box and passes the turn. States are cloned before they
 * are changed, so the caller's state stays as it was. Dice arithmetic is left to the card and
 * state modules, and saved games go through readDiceScore.
 */
import type { GameRules } from "@/runtime/rules/gameRules";
import { createRulesKit } from "@/runtime/rules/rulesKit";
import type { GameMove, PlayerId } from "@/runtime/rules/state";
import { cloneState } from "@/runtime/rules/views";
import {
  type Category,
  cardTotal,
  emptyCard,
  filledCount,
  isCategory,
  jokerApplies,
  openCategories,
  record,
  SCORE_CATEGORIES,
} from "./card";
import { leaderOf, readDiceScore } from "./savedState";
import { ALL_HELD, type DiceScoreState, isKeepMask, mayRoll, rollDice } from "./state";

const kit = createRulesKit<DiceScoreState>("dicescore");

const rules: GameRules<DiceScoreState> = {
  gameId: kit.gameId,
  version: 1,

  initialState(players, _options, random) {
    if (players.length !== 2 || players[0] === players[1]) {
      throw new RangeError("Dice Score needs two distinct players");
    }
    // Maps a roll of 1 or 2 to seat 0 or 1.
    const openingSeat = (random.rollDie(2) - 1) as 0 | 1;
    // Calls create once per player, so the two never share a card object.
    const forEach = <Value>(create: () => Value) =>
      Object.fromEntries(players.map((player) => [player, create()]));
    return {
      ...kit.newState(players, players[openingSeat]!, "roll"),
      openingSeat,
      dice: [],
      rolls: 0,
      forcedScore: false,
      cards: forEach(emptyCard),
      fiveKindBonuses: forEach(() => 0),
      scores: forEach(() => 0),
      lastRoll: null,
      lastScore: null,
      options: [],
    };
  },

  validateMove(state, playerId, move) {
    // A true result means a resignation, which needs no check against the dice or the card.
    if (!kit.guardTurnMove(state, playerId, move)) checkAction(state, playerId, move);
  },

  applyMove(state, playerId, move, random) {
    if (kit.guardTurnMove(state, playerId, move)) {
      return kit.bumpMove(kit.finishByResign(cloneState(state), playerId));
    }
    checkAction(state, playerId, move);
    if (move.type === "score") return recordScore(state, playerId, move.category as Category);
    // The cast holds because checkAction has already refused a mask that isn't a valid number.
    const lastRoll = rollDice(state, move.keepMask as number, playerId, () => random.rollDie());
    const dice = [...lastRoll.dice];
    return kit.bumpAction({
      ...cloneState(state),
      dice,
      rolls: lastRoll.number,
      phase: "choose",
      lastRoll,
      forcedScore: jokerApplies(state.cards[playerId]!, dice),
    });
  },

  checkResult: kit.standardResult,

  legalActions(state, playerId) {
    if (!kit.actsNow(state, playerId)) return [];
    const { rolls, dice, cards } = state;
    if (rolls === 0) return [{ type: "roll", keepMask: 0 }];
    const card = cards[playerId]!;
    // Gives masks 0 to 30, since 31 would hold every die. After the third roll, or with a joker,
    // the count is 0 and only records remain.
    const masks = mayRoll(card, dice, rolls) ? ALL_HELD : 0;
    return [
      ...Array.from({ length: masks }, (_, keepMask) => ({ type: "roll", keepMask })),
      ...openCategories(card, dice).map((category) => ({ type: "score", category })),
    ];
  },

  currentActors: kit.actorFromTurn,

  readState: readDiceScore,
};

export default rules;

function checkAction(state: DiceScoreState, player: PlayerId, move: GameMove): void {
  const { rolls, dice } = state;
  // kit.illegal throws, so the code below it can rely on a card.
  const card = state.cards[player] ?? kit.illegal("not_in_match");
  const { type, keepMask, category } = move;
  if (type === "roll") {
    if (!isKeepMask(keepMask, rolls)) kit.illegal("invalid_keep");
    if (!mayRoll(card, dice, rolls)) kit.illegal("must_score");
  } else if (type === "score") {
    if (rolls === 0) kit.illegal("roll_first");
    // Has to come before the card lookup, which expects a known category.
    if (!isCategory(category)) kit.illegal("invalid_category");
    if (card[category as Category] !== null) kit.illegal("category_used");
    // Reached only for an open box, so what fails here is a joker that has to go elsewhere.
    if (!openCategories(card, dice).includes(category as Category)) kit.illegal("forced_category");
  } else {
    kit.illegal("unknown_move");
  }
}

function recordScore(before: DiceScoreState, player: PlayerId, category: Category): DiceScoreState {
  const state = cloneState(before);
  const { cards, fiveKindBonuses, scores, dice, players } = state;
  const { card, scored } = record(cards[player]!, dice, category);
  cards[player] = card;
  // The count has to rise before cardTotal runs, or the new score would lack the 100 points.
  if (scored.fiveKindBonus > 0) fiveKindBonuses[player]! += 1;
  scores[player] = cardTotal(card, fiveKindBonuses[player]!);
  const next: DiceScoreState = {
    ...kit.bumpMove(state),
    dice: [],
    rolls: 0,
    forcedScore: false,
    phase: "roll",
    turn: kit.opponentOf(state, player),
    lastScore: { player, ...scored },
  };
  // Both cards must be full, so the player who started doesn't end the match with the thirteenth
  // entry; the other still gets a turn.
  const isOver = players.every((id) => filledCount(cards[id]!) === SCORE_CATEGORIES.length);
  // leaderOf compares the scores in next, which already include this record.
  return isOver ? kit.finish(next, leaderOf(next), "complete") : next;
}
