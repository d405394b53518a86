import { openRandomStream } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import { fullDeck, suitOf } from "../cards/identity";
import rules, { type HaftKhabisState } from "./rules";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });

interface Cards {
  /** By seat, for players 1, 2 and so on: "S5 H11". */
  hands: string[];
  /** The last is the top card. */
  discard?: string;
  /** The last is drawn next. Without it, all the other cards. */
  stock?: string;
}

/** For tests: a game in which player 1 is on turn. Cards named nowhere lie under the discards. */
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

/** The state after these moves; each begins with the card, or with the move's type. */
export function moved(state: HaftKhabisState, ...moves: [string, object?][]): HaftKhabisState {
  return moves.reduce((before, [what, choice]) => {
    const move = /\d/.test(what) ? { type: "play", card: what } : { type: what };
    return rules.applyMove(before, before.turn!, { ...move, ...choice } as GameMove, random);
  }, state);
}
