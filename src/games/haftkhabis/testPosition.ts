import { openRandomStream } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import { fullDeck, suitOf } from "../cards/identity";
import rules, { type HaftKhabisState } from "./rules";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });

interface Cards {
  /** One string of cards per seat: "S5 H11". */
  hands: string[];
  /** The last card is the top one. */
  discard?: string;
  /** The last card is drawn next. By default, all cards not named elsewhere. */
  stock?: string;
}

/**
 * Player 1 is on turn by default. If `stock` is given, all other cards go to the bottom of the
 * discard pile.
 */
export function position(cards: Cards, changes: Partial<HaftKhabisState> = {}): HaftKhabisState {
  const split = (text: string) => text.split(" ").filter(Boolean);
  const hands = cards.hands.map(split);
  const played = split(cards.discard ?? "S9");
  const topCard = played.at(-1)!;
  const named = new Set([hands, played, split(cards.stock ?? "")].flat(2));
  const others = fullDeck().filter((card) => !named.has(card));
  const players = hands.map((_, seat) => seat + 1);
  const state = rules.readState({
    ...rules.initialState(players, {}, random),
    turn: 1,
    topCard,
    suit: suitOf(topCard),
    secret: Object.fromEntries(hands.map((hand, seat) => [seat + 1, hand])),
    deck: cards.stock === undefined ? others : split(cards.stock),
    discard: cards.stock === undefined ? played : [...others, ...played],
    ...changes,
  });
  if (!state) throw new Error("No such position");
  return state;
}

/** Applies moves, each given as a card or an action type, with optional extra fields. */
export function moved(state: HaftKhabisState, ...moves: [string, object?][]): HaftKhabisState {
  return moves.reduce((before, [what, choice]) => {
    const move = /\d/.test(what) ? { type: "play", card: what } : { type: what };
    return rules.applyMove(before, before.turn!, { ...move, ...choice } as GameMove, random);
  }, state);
}
