/*
 * Values a move by playing simulated games to their end from what one player can see.
 * `knowledgeOf` gathers the cards that this player can't locate, `dealUnseen` spreads them at
 * random over the other hands and the stock, and `playOut` makes the move and lets every seat go
 * on greedily. Inside a simulation, cards, suits and seats are plain numbers, so `playoutMove`
 * must translate an action first. All steps of one game change the same `PlayoutTable`.
 */
import { shuffleFront } from "@/runtime/bots/shuffleFront";
import type { PlayerId } from "@/runtime/rules/state";
import { type CardIndex, cardIndex, DECK } from "../cards/cardIndex";
import { ACE, type CardCode, JACK, SUITS, suitOf } from "../cards/identity";
import { type Action, EIGHT, type Position, SEVEN, SEVEN_PENALTY, TEN, TWO } from "./actions";
import { POINTS, playScore, RANKS, SUIT_OF, WAIT_SCORE } from "./evaluation";

export interface SeatView extends Position {
  /** The discard pile; the top card is the last. */
  discard: CardCode[];
  /** Number of cards in the stock. */
  deckCount: number;
}

/** What a player can know about the unseen cards. */
export interface DealKnowledge {
  seat: number;
  mine: CardIndex[];
  discard: CardIndex[];
  /**
   * Cards that lie in a rival's hand or in the stock, in the order of `DECK`.
   */
  unseen: CardIndex[];
  /** In dealing order. Each opponent gets `need` cards, but none of `barred`. */
  rivals: { seat: number; need: number; barred: ReadonlySet<CardIndex> }[];
}

/** Hands by seat. The last card of `stock` is drawn next. */
export interface Deal {
  hands: CardIndex[][];
  stock: CardIndex[];
}

export type PlayoutMove =
  | { kind: "play"; card: CardIndex; suit: number /** A seat, or −1. */; target: number }
  | { kind: "draw" | "pass" };

/** A simulated game. */
interface PlayoutTable extends Deal {
  discard: CardIndex[];
  suit: number;
  /**
   * Cards that the seat on turn must draw unless it answers with a seven; 0 if there is no
   * penalty.
   */
  pending: number;
  direction: 1 | -1;
  turn: number;
  /** The player on turn has just drawn a playable card, the last one of the hand. */
  drawn: boolean;
  /**
   * Draws in a row that brought no card. One for each seat ends the game.
   */
  blocked: number;
  finished: "empty_hand" | "blocked" | null;
  random: () => number;
}

/**
 * Limits a playout, the given move included. A game cut off here keeps `finished` at null and is
 * valued by the hands as they lie.
 */
const MAX_ACTIONS = 400;
const ALL_SUITS = SUITS.map((_, suit) => suit);
/** Each point left in hand lowers the result by this. */
const POINT_COST = 0.0005;

/** Null when the view is inconsistent. */
export function knowledgeOf(view: SeatView, player: PlayerId): DealKnowledge | null {
  const { players, handCounts, lastMove, discard, deckCount } = view;
  const seen = [...(view.secret[player] ?? []), ...discard];
  // A card can't be in the hand and the discard pile at once, or twice in either.
  if (new Set(seen).size !== seen.length) return null;
  const unseen = DECK.flatMap((card, index) => (seen.includes(card) ? [] : [index]));
  const rivals = players
    .filter((other) => other !== player)
    .map((other) => {
      // The number of cards to deal to this rival, not their identity, which the view hides.
      const need = handCounts[other]!;
      // A player who has just drawn one card and passed had no playable card before and drew none.
      const drewOne = lastMove?.type === "draw" && lastMove.count === 1;
      const barred = unseen.filter((card) => drewOne && lastMove.player === other && fits(card));
      // If too few cards remain, the ban is dropped rather than the deal: with 10 unseen cards, 7
      // of them barred, 3 are left, which can't fill a hand of 4.
      const isPossible = unseen.length - barred.length >= need;
      return { seat: players.indexOf(other), need, barred: new Set(isPossible ? barred : []) };
    })
    .sort((a, b) => b.barred.size - a.barred.size);
  const inHands = rivals.reduce((sum, { need }) => sum + need, 0);
  // Hands and stock must use up the unseen cards exactly, so `dealUnseen` never runs short.
  if (inHands + deckCount !== unseen.length) return null;
  const mine = (view.secret[player] ?? []).map(cardIndex);
  return { seat: players.indexOf(player), mine, discard: discard.map(cardIndex), unseen, rivals };

  function fits(card: CardIndex): boolean {
    const rank = RANKS[card];
    const isOfSuit = SUIT_OF[card] === SUITS.indexOf(view.suit);
    return rank === JACK || isOfSuit || rank === RANKS[cardIndex(view.topCard)];
  }
}

/**
 * Expects knowledge that passed the checks of `knowledgeOf`. The player's own hand goes into the
 * deal uncopied, so whoever changes a deal must copy it first, as `playOut` does.
 */
export function dealUnseen(
  { seat, mine, unseen, rivals }: DealKnowledge,
  random: () => number,
): Deal {
  const hands: CardIndex[][] = [];
  hands[seat] = mine;
  let free = unseen;
  for (const rival of rivals) {
    const allowed = free.filter((card) => !rival.barred.has(card));
    // Only the first `need` places have to be random, because the hand is cut from there.
    shuffleFront(allowed, rival.need, random);
    const hand = allowed.slice(0, rival.need);
    hands[rival.seat] = hand;
    free = free.filter((card) => !hand.includes(card));
  }
  const stock = [...free];
  shuffleFront(stock, stock.length, random);
  return { hands, stock };
}

export function playoutMove(players: readonly PlayerId[], action: Action): PlayoutMove {
  if (action.type !== "play") return { kind: action.type === "pass" ? "pass" : "draw" };
  // Without a named suit, the card's own suit is the one to follow. Only a jack names another.
  const { card, suit = suitOf(card), target } = action;
  return {
    kind: "play",
    card: cardIndex(card),
    suit: SUITS.indexOf(suit),
    target: target === undefined ? -1 : players.indexOf(target),
  };
}

/**
 * Plays the game to its end with greedy moves. Returns 1 for a win, a share for a tie and 0 for a
 * loss, minus `POINT_COST` for each point in hand.
 */
export function playOut(
  view: SeatView,
  { seat, discard }: DealKnowledge,
  { hands, stock }: Deal,
  move: PlayoutMove,
  random: () => number,
): number {
  // The piles are copied because the moves change them in place, so one deal can serve to compare
  // several moves.
  const table: PlayoutTable = {
    hands: hands.map((hand) => [...hand]),
    stock: [...stock],
    discard: [...discard],
    suit: SUITS.indexOf(view.suit),
    pending: view.pendingDraw,
    direction: view.direction,
    turn: seat,
    drawn: view.phase === "drawn",
    blocked: 0,
    finished: null,
    random,
  };
  applyMove(table, move);
  // Starts at 1 because the given move was the first action.
  for (let actions = 1; actions < MAX_ACTIONS && !table.finished; actions++) {
    applyMove(table, greedyMove(table));
  }
  return valueFor(table, seat);
}

function seatAfter({ hands, direction, turn }: PlayoutTable, steps = 1): number {
  const seats = hands.length;
  // Adding twice the number of seats keeps the sum from going negative. With two seats, turn 0,
  // direction −1 and 2 steps, it is (0 − 2 + 4) % 2 = 0: the same player again.
  return (turn + direction * steps + 2 * seats) % seats;
}

function isOpen({ pending, suit, discard }: PlayoutTable, card: CardIndex): boolean {
  const rank = RANKS[card];
  if (pending > 0) return rank === SEVEN;
  // The suit is compared with `suit` rather than the top card, because a jack may have named
  // another.
  return rank === JACK || SUIT_OF[card] === suit || rank === RANKS[discard.at(-1)!];
}

function applyMove(table: PlayoutTable, move: PlayoutMove): void {
  if (move.kind === "play") playCard(table, move);
  else if (move.kind === "draw") drawCards(table);
  else passTurn(table, 1);
}

function passTurn(table: PlayoutTable, steps: number): void {
  table.drawn = false;
  table.turn = seatAfter(table, steps);
}

function drawCards(table: PlayoutTable): void {
  const isPenalty = table.pending > 0;
  const hand = table.hands[table.turn]!;
  // A penalty counts as drawn even if the piles yield only part of it.
  const came = takeCards(table, table.turn, isPenalty ? table.pending : 1) > 0;
  table.pending = 0;
  table.blocked = came ? 0 : table.blocked + 1;
  // `hand` is the array that `takeCards` has just added to, so its last card is the new one. After
  // a penalty the turn ends even if that card would fit.
  table.drawn = !isPenalty && came && isOpen(table, hand.at(-1)!);
  // The turn stays, so that the next move can play the new card or pass.
  if (table.drawn) return;
  passTurn(table, 1);
  if (table.blocked >= table.hands.length) table.finished = "blocked";
}

function playCard(
  table: PlayoutTable,
  { card, suit, target }: { card: CardIndex; suit: number; target: number },
): void {
  const hand = table.hands[table.turn]!;
  const rank = RANKS[card];
  hand.splice(hand.indexOf(card), 1);
  table.discard.push(card);
  Object.assign(table, { suit, drawn: false, blocked: 0 });
  // Sevens add up: answering a penalty of 2 with another seven makes it 4.
  if (rank === SEVEN) table.pending += SEVEN_PENALTY;
  // Turned before the turn passes, so the next seat is already the one on the other side.
  if (rank === TEN) table.direction = table.direction === 1 ? -1 : 1;
  if (target >= 0) takeCards(table, target, 1);
  // The next player still draws the penalty of a final seven, because those cards count in
  // `valueFor`.
  if (hand.length === 0) {
    takeCards(table, seatAfter(table), table.pending);
    table.finished = "empty_hand";
  } else if (rank !== EIGHT) {
    // With two seats, the two steps of an ace lead back to the player who laid it.
    passTurn(table, rank === ACE ? 2 : 1);
  }
}

/**
 * Moves up to `wanted` cards to the seat and returns how many there were.
 */
function takeCards(table: PlayoutTable, seat: number, wanted: number): number {
  for (let count = 0; count < wanted; count++) {
    if (table.stock.length === 0) {
      if (table.discard.length < 2) return count;
      // All discards but the top card become the new stock; the top card must stay, because
      // `isOpen` reads its rank.
      table.stock = table.discard.splice(0, table.discard.length - 1);
      shuffleFront(table.stock, table.stock.length, table.random);
    }
    table.hands[seat]!.push(table.stock.pop()!);
  }
  return wanted;
}

/**
 * Takes the best score among the open cards; of equal ones, the first offered. No play scores less
 * than −4, which is a jack's 20 points minus 24, so with `WAIT_SCORE` at −100 it draws or passes
 * only if no card is open.
 */
function greedyMove(table: PlayoutTable): PlayoutMove {
  const { hands, turn, drawn } = table;
  const hand = hands[turn]!;
  const outlook = { seats: hands.length, nextHolds: hands[seatAfter(table)]!.length };
  let best: PlayoutMove = { kind: drawn ? "pass" : "draw" };
  let bestScore = WAIT_SCORE;
  // After a draw, only the new card may be played, and it lies last.
  for (const card of drawn ? hand.slice(-1) : hand) {
    if (!isOpen(table, card)) continue;
    const offer = (suit: number, target: number) => {
      const targetHolds = target < 0 ? null : hands[target]!.length;
      const score = playScore(hand, card, suit, outlook, targetHolds);
      if (score > bestScore) [best, bestScore] = [{ kind: "play", card, suit, target }, score];
    };
    // A jack is offered once for each suit and a two once for each other seat, since the choice
    // changes the score.
    if (RANKS[card] === JACK) for (const suit of ALL_SUITS) offer(suit, -1);
    else if (RANKS[card] !== TWO) offer(SUIT_OF[card]!, -1);
    else for (const seat of hands.keys()) if (seat !== turn) offer(SUIT_OF[card]!, seat);
  }
  return best;
}

function valueFor({ hands, finished, discard }: PlayoutTable, seat: number): number {
  // Points count double if the game was won with a jack.
  const factor = finished === "empty_hand" && RANKS[discard.at(-1)!] === JACK ? 2 : 1;
  const points = hands.map((hand) => hand.reduce((sum, card) => sum + factor * POINTS[card]!, 0));
  const own = points[seat]!;
  const lowest = Math.min(...points);
  const sharers = points.filter((total) => total === lowest).length;
  // The lowest total wins. A winner with no cards gets 1, two players tied at 10 points get 0.5 −
  // 0.005 = 0.495 each, and a loser with 20 points gets −0.01. So among lost games, the one with
  // fewer points left is better.
  return (own === lowest ? 1 / sharers : 0) - POINT_COST * own;
}
