/*
 * Carries out a move from the new position to its last consequence. A move leads to `moveTo`,
 * which looks at the space and may offer the deed, detain the player, draw a card or charge money.
 * Cards can lead back to `moveTo`. Charges go through the queue in `state.payments`, which
 * `settlePayments` works off until it is empty or somebody can't pay; the open debt then waits in
 * the state, and a later call resumes there.
 */
import type { RulesRandom } from "@/runtime/random";
import type { PlayerId } from "@/runtime/rules/state";
import {
  boardSpaces,
  DETENTION_POSITION,
  deedPositions,
  HOTEL_LEVEL,
  SALARY,
  SPACES,
} from "./board";
import { CARDS, type CardEffect } from "./cards";
import { kit } from "./kit";
import { rentFor } from "./property";
import type { DeckName, PaymentReason, PropertyState } from "./state";

/*
 * Moves tokens and handles what follows: payments, cards, and further moves that these cause. All
 * functions change the given state.
 */

const TAXES = { tax: 200, levy: 100 };
/**
 * Applied to a fresh roll, not to the dice that moved the player.
 */
const UTILITY_VISIT_FACTOR = 10;

/** Set if a card sent the player to the next station or utility, where the rent is higher. */
type RentMode = "station" | "utility" | null;

/**
 * Adding `SPACES` keeps the sum from going negative on backward moves: from 2, three steps back
 * lead to `SPACES - 1`. Backward moves never collect the salary.
 */
export function moveBy(state: PropertyState, steps: number, random: RulesRandom): void {
  const from = state.positions[state.mainPlayer]!;
  moveTo(state, (from + steps + SPACES) % SPACES, steps > 0, random);
}

function moveTo(
  state: PropertyState,
  destination: number,
  collectsSalary: boolean,
  random: RulesRandom,
  rentMode: RentMode = null,
): void {
  const player = state.mainPlayer;
  // A forward move that ends at or before its start has gone round the board. From `SPACES - 2`, a
  // roll of 5 leads to 3 and pays the salary. The test needs the old position, so it must come
  // before the update below.
  if (collectsSalary && destination <= state.positions[player]!) {
    state.cash[player]! += SALARY;
    state.receipts.push({ type: "salary", player, amount: SALARY });
  }
  state.positions[player] = destination;
  state.turn = player;
  // This is the default result. The handlers below may replace it with `buy` or `debt`, so it has
  // to be set before them.
  state.phase = "post";
  const space = boardSpaces[destination];
  if (!space) throw new Error("Outside the board");
  const { kind, price } = space;
  if (price !== undefined) visitDeed(state, destination, random, rentMode);
  else if (kind === "goToDetention") detain(state);
  else if (kind === "tax" || kind === "levy") charge(state, random, "tax", TAXES[kind]);
  else if (kind === "news" || kind === "fund") drawCard(state, kind, random);
}

/**
 * Offers an unowned deed for sale, or charges rent to the main player.
 */
function visitDeed(
  state: PropertyState,
  position: number,
  random: RulesRandom,
  rentMode: RentMode,
): void {
  const player = state.mainPlayer;
  const owner = state.owners[position] ?? null;
  if (owner === null) {
    state.phase = "buy";
    return;
  }
  // A rent of 0 stays 0 in both card modes, so no second roll is made for it.
  let rent = rentFor(state, position, player, diceTotal(state.dice));
  if (rent > 0 && rentMode === "station") rent *= 2;
  // The new roll replaces the normal rent: 3 and 4 cost 70.
  if (rent > 0 && rentMode === "utility") {
    const dice = random.dice(2);
    state.receipts.push({ type: "utilityRoll", player, dice });
    rent = UTILITY_VISIT_FACTOR * diceTotal(dice);
  }
  charge(state, random, "rent", rent, owner);
}

export function diceTotal(dice: readonly number[]): number {
  return dice.reduce((sum, die) => sum + die, 0);
}

/**
 * Sets the position directly instead of using `moveTo`, so no salary is paid and the space has no
 * effect of its own. It also cancels the extra roll. Phase and turn are left to the caller.
 */
export function detain(state: PropertyState): void {
  const player = state.mainPlayer;
  state.positions[player] = DETENTION_POSITION;
  state.jailed[player] = true;
  state.extraRoll = false;
  state.forceEnd = true;
  state.receipts.push({ type: "detained", player });
}

// Cards

function drawCard(state: PropertyState, deck: DeckName, random: RulesRandom): void {
  const player = state.mainPlayer;
  // Cards are drawn from the front. A kept card leaves the deck and is recorded by its deck name
  // in `heldCards`; others go to the back.
  const card = state.deck[deck].shift();
  if (card === undefined) throw new Error("Empty deck");
  state.receipts.push({ type: "card", player, deck, card });
  const effect = CARDS[deck][card];
  if (!effect) throw new Error("Unknown card");
  if (effect.type === "keep") {
    state.heldCards[player]!.push(deck);
    return;
  }
  // The card goes back before its effect, because the effect can move the player to another card
  // space and draw from the same deck.
  state.deck[deck].push(card);
  applyCard(state, effect, random);
}

function applyCard(state: PropertyState, effect: CardEffect, random: RulesRandom): void {
  const player = state.mainPlayer;
  switch (effect.type) {
    case "advance":
      moveTo(state, effect.to, true, random);
      return;
    case "next":
      // Passing the kind as `rentMode` makes `visitDeed` charge the higher rent.
      moveTo(state, nextOfKind(state.positions[player]!, effect.kind), true, random, effect.kind);
      return;
    case "back":
      moveBy(state, -effect.steps, random);
      return;
    case "detain":
      detain(state);
      return;
    case "receive":
      state.cash[player]! += effect.amount;
      state.receipts.push({ type: "cardCredit", player, amount: effect.amount });
      return;
    case "pay":
      charge(state, random, "cardFee", effect.amount);
      return;
    case "repairs":
      charge(state, random, "repairs", repairsFor(state, player, effect));
      return;
    case "payEach":
      payEach(state, random, effect.amount);
  }
}

/**
 * The search starts one space ahead, so a player already on such a space moves on to the next one.
 * It ends only if the board has a space of this kind.
 */
function nextOfKind(from: number, kind: "station" | "utility"): number {
  let position = from;
  do position = (position + 1) % SPACES;
  while (boardSpaces[position]!.kind !== kind);
  return position;
}

function repairsFor(
  { owners, buildings }: PropertyState,
  player: PlayerId,
  { house, hotel }: { house: number; hotel: number },
): number {
  // A hotel costs its own fee instead of the fee for houses. With fees of 25 and 100, a street
  // with two houses and one with a hotel cost 50 + 100 = 150.
  return deedPositions
    .filter((position) => owners[position] === player)
    .map((position) => buildings[position] ?? 0)
    .reduce((sum, level) => sum + (level === HOTEL_LEVEL ? hotel : level * house), 0);
}

/**
 * A positive amount goes from the main player to each of the others, a negative one from each of
 * them to the main player. Everything is queued before settling, so a debt in the middle doesn't
 * lose the later payments.
 */
function payEach(state: PropertyState, random: RulesRandom, amount: number): void {
  const player = state.mainPlayer;
  for (const other of kit.seatsAfter(state, player)) {
    if (other === player) continue;
    const [payer, creditor] = amount > 0 ? [player, other] : [other, player];
    queuePayment(state, payer, creditor, Math.abs(amount), "neighbors");
  }
  settlePayments(state, random);
}

// Payments

/** Charges the main player. Without a creditor, the bank gets the money. */
function charge(
  state: PropertyState,
  random: RulesRandom,
  reason: PaymentReason,
  amount: number,
  creditor: PlayerId | null = null,
): void {
  // Nothing is queued for an amount of 0, but settling still runs and sets the turn and phase.
  if (amount > 0) queuePayment(state, state.mainPlayer, creditor, amount, reason);
  settlePayments(state, random);
}

/** Charges the bail. After it is paid, the player leaves detention and moves by the last roll. */
export function chargeBail(state: PropertyState, bail: number, random: RulesRandom): void {
  // Must be set before charging, since `settlePayments` reads it as soon as the queue is empty. If
  // the bail becomes a debt, the value stays until the debt is paid.
  state.afterPayments = "jailMove";
  charge(state, random, "bail", bail);
}

function queuePayment(
  { payments }: PropertyState,
  payer: PlayerId,
  creditor: PlayerId | null,
  amount: number,
  reason: PaymentReason,
): void {
  // The flags belong to this payment. If it becomes the debt, they limit its debtor to one bank
  // order and one trade.
  payments.push({ payer, creditor, amount, reason, tradeUsed: false, bankUsed: false });
}

/**
 * Makes the pending payments in order. If a player doesn't have enough cash, the payment becomes
 * the open debt.
 */
export function settlePayments(state: PropertyState, random: RulesRandom): void {
  const { cash } = state;
  for (;;) {
    // An open debt comes before the queue. With 30 in cash and two payments of 20, the first
    // leaves 10 and the second becomes the debt; the next call tries that one again before any
    // others.
    const payment = state.debt ?? state.payments.shift();
    if (!payment) break;
    const { payer, creditor, amount, reason } = payment;
    // Nothing is paid in part. The turn passes to the payer, who may be someone other than the
    // main player.
    if (cash[payer]! < amount) {
      state.debt = payment;
      state.phase = "debt";
      state.turn = payer;
      return;
    }
    cash[payer]! -= amount;
    if (creditor !== null) cash[creditor]! += amount;
    state.receipts.push({ type: reason, player: payer, other: creditor, amount });
    state.debt = null;
  }
  // The debtor may have had the turn, so it returns to the main player.
  state.turn = state.mainPlayer;
  state.phase = "post";
  const next = state.afterPayments;
  // Reset before leaving detention, because that move can charge rent and call this function
  // again. The old value would then release and move the player a second time.
  state.afterPayments = "post";
  if (next === "jailMove") leaveDetention(state, random);
}

/** Releases the main player, who then moves by the last roll. */
export function leaveDetention(state: PropertyState, random: RulesRandom): void {
  state.jailed[state.mainPlayer] = false;
  moveBy(state, diceTotal(state.dice), random);
}
