/*
 * Puts rows, clues and guesses into words through the table's texts and number format, and picks
 * the tip that suits the position. The sentence for a guess is built from the row and clue
 * helpers, so the wording stays the same wherever they are used.
 */
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { type Clue, CODE_LENGTH, type PegShape } from "../pegs";
import type { CodePegsView } from "../session";

type Table = BaseGameModule;

export function rowInWords(table: Table, row: readonly PegShape[]): string {
  return row.map((shape) => table.text(`ui.shapes.${shape}`)).join(table.text("ui.separator"));
}

export function clueInWords(table: Table, { exact, misplaced }: Clue): string {
  const number = table.fmt();
  const counts = { exact: number(exact), misplaced: number(misplaced) };
  return table.text("ui.feedback", counts);
}

/**
 * `index` counts from 0 and must point at an existing guess; the text shows it counted from 1.
 */
export function guessInWords(table: Table, { guesses }: CodePegsView, index: number): string {
  const { row, clue } = guesses[index]!;
  return table.text("ui.guess", {
    n: table.fmt()(index + 1),
    row: rowInWords(table, row),
    clue: clueInWords(table, clue),
  });
}

/** Returns the key of the most useful tip. */
export function tipFor({ guesses, draft }: Pick<CodePegsView, "guesses" | "draft">): string {
  if (draft.length === CODE_LENGTH) {
    // Joining keeps the order, so the same shapes in another order aren't a repeat.
    const isRepeated = guesses.some(({ row }) => row.join() === draft.join());
    return isRepeated ? "repeat" : "check";
  }
  const last = guesses.at(-1);
  if (!last) return "start";
  // Exact 1 and misplaced 3 add up to 4: all the shapes are right and only their order is wrong.
  return last.clue.exact + last.clue.misplaced === CODE_LENGTH ? "reorder" : "marks";
}
