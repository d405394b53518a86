import { openRandomStream } from "@/runtime/random";
import { fullDeck } from "../cards/identity";
import rules, { type ChaharBargState } from "./rules";

interface Cards {
  /** One string of card codes per seat, separated by spaces. */
  hands: string[];
  table?: string;
  /** By side. */
  captured?: [string, string];
  /** Cards left in the stock; all other cards go to the second side's pile. */
  stock?: number;
}

/** Player 1 is on turn by default. */
export function position(cards: Cards, changes: Partial<ChaharBargState> = {}): ChaharBargState {
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  const players = cards.hands.map((_, seat) => seat + 1);
  const split = (text = "") => text.split(" ").filter(Boolean);
  const hands = cards.hands.map(split);
  const table = split(cards.table);
  const captured = (cards.captured ?? ["", ""]).map(split);
  const placed = new Set([...hands, table, ...captured].flat());
  const others = fullDeck().filter((card) => !placed.has(card));
  const deck = others.splice(0, cards.stock ?? others.length);
  captured[1]!.push(...others);
  const fresh = rules.initialState(players, {}, random);
  const state = { ...fresh, turn: 1, hands, table, captured, deck, ...changes };
  const read = rules.readState(state);
  if (!read) throw new Error("No such position");
  return read;
}
