import { oneOf } from "@/core/checks";
import { SEAT_PALETTE } from "@/runtime/tokens";

/** The index in this list is also the index of the peg's colour in `SEAT_PALETTE`. */
export const PEG_SHAPES = ["circle", "triangle", "square", "diamond"] as const;
export type PegShape = (typeof PEG_SHAPES)[number];

export const CODE_LENGTH = 4;
export const MAX_GUESSES = 6;

/** Each peg counts only once. */
export interface Clue {
  /** Right shape in the right place. */
  exact: number;
  /** Right shape in the wrong place. */
  misplaced: number;
}

export function scoreGuess(secret: readonly PegShape[], guess: readonly PegShape[]): Clue {
  const clue: Clue = { exact: 0, misplaced: 0 };
  /** Pegs of the code that no guessed peg has matched yet. */
  const left = secret.filter((shape, place) => shape !== guess[place]);
  clue.exact = secret.length - left.length;
  for (const [place, shape] of guess.entries()) {
    const match = shape === secret[place] ? -1 : left.indexOf(shape);
    if (match < 0) continue;
    left.splice(match, 1);
    clue.misplaced += 1;
  }
  return clue;
}

/** There are 4⁴ = 256 codes, so one byte selects each with equal probability. */
export function drawSecret(bytes: ArrayLike<number> = crypto.getRandomValues(new Uint8Array(1))) {
  const byte = bytes[0] ?? 0;
  return Array.from({ length: CODE_LENGTH }, (_, place) => PEG_SHAPES[(byte >> (2 * place)) & 3]!);
}

export const isShape = oneOf(...PEG_SHAPES);

export const pegColors = (shape: PegShape) => SEAT_PALETTE[PEG_SHAPES.indexOf(shape)]!;

/** SVG paths centred on 0,0, used on the board and on the buttons. */
export const PEG_OUTLINES: Record<PegShape, string> = {
  circle: "M-16 0a16 16 0 1 0 32 0a16 16 0 1 0-32 0Z",
  triangle: "M0-17 18 14H-18Z",
  square: "M-11-15h22a4 4 0 0 1 4 4v22a4 4 0 0 1-4 4h-22a4 4 0 0 1-4-4v-22a4 4 0 0 1 4-4Z",
  diamond: "M0-19 17 0 0 19-17 0Z",
};
