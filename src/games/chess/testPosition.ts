/*
 * Builds chess states from FEN text and plays lists of moves on them. Both functions open the
 * random stream with the same fixed words, so equal input gives equal states.
 */
import { openRandomStream } from "@/runtime/random";
import { BLACK } from "./board";
import { repetitionKey } from "./endings";
import { START_FEN } from "./position";
import rules from "./rules";
import { type ChessState, positionOf, withDerivedFields } from "./state";

/** Player 1 is white. */
export function position(fen = START_FEN, changes: Partial<ChessState> = {}): ChessState {
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  const read = positionOf(fen);
  // `changes` is spread last and overrides the fields before it, and the derived fields are
  // computed from the merged result.
  return withDerivedFields({
    ...rules.initialState([1, 2], {}, random),
    whiteSeat: 0,
    white: 1,
    black: 2,
    turn: read.stm === BLACK ? 2 : 1,
    fen,
    repetition: { [repetitionKey(read)]: 1 },
    ...changes,
  });
}

/** Plays moves like `e2e4` or `e7e8q` for whichever side is to move. */
export function playAll(state: ChessState, moves: string): ChessState {
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  // Each move applies to the state left by the one before. `e7e8q` splits into e7, e8 and q;
  // `e2e4` has no fifth character, so its promotion is null.
  return moves.split(" ").reduce((before, uci) => {
    const move = {
      type: "move",
      from: uci.slice(0, 2),
      to: uci.slice(2, 4),
      promotion: uci[4] ?? null,
    };
    return rules.applyMove(before, before.turn!, move, random);
  }, state);
}
