/*
 * Sets up a table and drives its turns. After initialPropertyState has dealt the opening offers,
 * returnDraftDeed runs for one player after another until the queue is empty and normal play
 * begins. rollDice then moves the main player or deals with detention, and endRoll grants another
 * roll or calls nextPrimaryTurn. That function derives the round and the next player from
 * `primaryTurns`, and finishes the table at the round limit.
 */
import type { RulesRandom } from "@/runtime/random";
import type { PlayerId } from "@/runtime/rules/state";
import { MAX_LINES } from "./bankOrders";
import { deedPositions, deedPrice, draftKeepCount, roundLimit, SPACES } from "./board";
import { DECK_SIZE, KEPT_CARD } from "./cards";
import { BAIL } from "./choices";
import { deriveFields } from "./derivedFields";
import { finishTable } from "./ending";
import { kit } from "./kit";
import { chargeBail, detain, diceTotal, leaveDetention, moveBy } from "./landing";
import type { ByPlayer, DeckName, PropertyState } from "./state";

/**
 * The course of a game, from the opening draft to the last round. All functions except
 * `initialPropertyState` change the given state.
 */

const STARTING_CASH = 1500;
/**
 * The double that reaches this count sends the player to detention instead of moving them.
 */
const MAX_DOUBLES = 3;

export function initialPropertyState(
  players: readonly PlayerId[],
  random: RulesRandom,
): PropertyState {
  // The IDs become object keys and are looked up by value, so a duplicate would merge two players'
  // entries.
  const areDistinct = new Set(players).size === players.length && players.every(Number.isInteger);
  if (players.length < 2 || players.length > 4 || !areDistinct) {
    throw new RangeError("A table requires two to four distinct player IDs.");
  }
  // The starting player, the deal and the two decks draw from `random` in this order. Moving one
  // of these calls would change which draws the others get.
  const first = random.startingPlayer(players);
  const forAll = <Value>(value: (seat: number) => Value) =>
    Object.fromEntries(players.map((player, seat) => [player, value(seat)])) as ByPlayer<Value>;
  // Each player is dealt one deed more than they keep. With three players and a keep count of 2,
  // that is (2 + 1) * 3 = 9 deeds.
  const dealt = random
    .shuffled(deedPositions)
    .slice(0, (draftKeepCount(players.length) + 1) * players.length);
  // Deals in rotation: with three players, seat 0 gets the entries 0, 3, 6 and so on. The filter
  // makes a new array, so sorting one offer doesn't disturb `dealt`.
  const offers = forAll((seat) =>
    dealt.filter((_, index) => index % players.length === seat).sort((one, other) => one - other),
  );
  const cards = Array.from({ length: DECK_SIZE }, (_, card) => card);
  const openingSeat = players.indexOf(first);
  // The fields written here override those of the new state from the kit. The draft queue starts
  // at the opening seat: players 7, 9, 4 with opening seat 1 give 9, 4, 7.
  const state: PropertyState = {
    ...kit.newState(players, first, "draft"),
    cash: forAll(() => STARTING_CASH),
    owners: Array.from({ length: SPACES }, () => null),
    openingSeat,
    mainPlayer: first,
    round: 1,
    primaryTurns: 0,
    tradeUsed: false,
    bankUsed: false,
    managementLeft: MAX_LINES,
    positions: forAll(() => 0),
    jailed: forAll(() => false),
    heldCards: forAll((): DeckName[] => []),
    mortgages: {},
    buildings: {},
    deck: { news: random.shuffled(cards), fund: random.shuffled(cards) },
    dice: [],
    doubles: 0,
    extraRoll: false,
    forceEnd: false,
    trade: null,
    draft: { offers, queue: [...players.slice(openingSeat), ...players.slice(0, openingSeat)] },
    auction: null,
    debt: null,
    payments: [],
    afterPayments: "post",
    receipts: [],
    closingCharges: {},
    bank: { houses: 0, hotels: 0 },
    bankOrder: null,
    worth: {},
    choices: [],
    rankings: [],
    tiers: [],
    options: {},
  };
  deriveFields(state);
  return state;
}

/** Returns one deed of the opening offer to the bank. The player buys the others. */
export function returnDraftDeed(state: PropertyState, player: PlayerId, position: number): void {
  const { draft } = state;
  const offer = draft?.offers[player];
  if (!draft || !offer) throw new Error("Missing opening offer");
  let amount = 0;
  // `position` has to be in the offer, or the player would buy all of it.
  for (const deed of offer) {
    if (deed === position) continue;
    state.owners[deed] = player;
    amount += deedPrice(deed);
  }
  state.cash[player]! -= amount;
  state.receipts.push({ type: "draftReturn", player, position, amount });
  delete draft.offers[player];
  // Removes the head of the queue, so the calls must follow the queue's order.
  draft.queue.shift();
  const [next] = draft.queue;
  state.turn = next ?? state.mainPlayer;
  // Compares with undefined because 0 is a valid player ID. After the last return, the main player
  // begins.
  if (next !== undefined) return;
  state.draft = null;
  state.phase = "pre";
}

export function rollDice(state: PropertyState, random: RulesRandom): void {
  const player = state.mainPlayer;
  const dice = random.dice(2);
  const isDouble = dice[0] === dice[1];
  state.dice = dice;
  state.receipts.push({ type: "roll", player, dice });
  // A double frees a detained player but earns no extra roll. Without a double, bail is charged.
  if (state.jailed[player]) {
    state.extraRoll = false;
    if (isDouble) leaveDetention(state, random);
    else chargeBail(state, BAIL, random);
    return;
  }
  state.extraRoll = isDouble;
  // Counts doubles in a row. Two doubles and then a 3 and a 4 bring it back to 0.
  state.doubles = isDouble ? state.doubles + 1 : 0;
  if (state.doubles === MAX_DOUBLES) detain(state);
  else moveBy(state, diceTotal(dice), random);
}

/**
 * Leaves detention before the roll, with a release card of this deck, or by paying bail if `deck`
 * is null.
 */
export function buyFreedom(state: PropertyState, deck: DeckName | null): void {
  const player = state.mainPlayer;
  if (deck) {
    // The card leaves the player's hand and goes back into its deck, so it isn't lost to the game.
    state.heldCards[player] = state.heldCards[player]!.filter((held) => held !== deck);
    state.deck[deck].push(KEPT_CARD[deck]);
  } else {
    state.cash[player]! -= BAIL;
    state.receipts.push({ type: "bail", player, amount: BAIL });
  }
  state.jailed[player] = false;
  // The player is now free and in the normal phase before a roll, so rollDice treats the next roll
  // as an ordinary one.
  state.phase = "pre";
}

/** After a double the same player continues, otherwise the turn passes to the next one. */
export function endRoll(state: PropertyState): void {
  if (!state.extraRoll) {
    nextPrimaryTurn(state);
    return;
  }
  // `doubles` is kept, so that the next roll continues the run towards MAX_DOUBLES.
  state.phase = "pre";
  state.extraRoll = false;
}

export function nextPrimaryTurn(state: PropertyState): void {
  const { players, openingSeat } = state;
  state.primaryTurns += 1;
  // The limit counts rounds, so it is multiplied by the players: three players and a limit of 20
  // end the game at 60 turns.
  if (state.primaryTurns === roundLimit(players.length) * players.length) {
    finishTable(state, "round_limit");
    return;
  }
  // With three players and opening seat 2, turn count 1 gives seat 0 in round 1, and count 3 gives
  // seat 2 in round 2.
  const player = players[(openingSeat + state.primaryTurns) % players.length]!;
  // The trade, bank and management allowances apply to one primary turn, so they are renewed here
  // and not after a double.
  Object.assign(state, {
    round: Math.floor(state.primaryTurns / players.length) + 1,
    mainPlayer: player,
    turn: player,
    phase: state.jailed[player] ? "detention" : "pre",
    tradeUsed: false,
    bankUsed: false,
    managementLeft: MAX_LINES,
    extraRoll: false,
    doubles: 0,
  } satisfies Partial<PropertyState>);
}
