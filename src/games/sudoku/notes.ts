import { candidatesAt, DIGITS, type Fill, type Grid, indexOf, SPOTS } from "./board";

/** The pencil marks of every cell in reading order; digit 1 is the lowest bit. */
export type Notes = readonly number[];

/** All nine digits. */
export const MOST_NOTES = 2 ** DIGITS.length - 1;

export function emptyNotes(): number[] {
  return SPOTS.map(() => 0);
}

export function notesAt(marks: number): number[] {
  return DIGITS.filter((digit) => marks & bitOf(digit));
}

/** Marks a digit, or takes its mark away. */
export function toggled(notes: Notes, fill: Fill): number[] {
  return notes.map((marks, index) => (index === indexOf(fill) ? marks ^ bitOf(fill.digit) : marks));
}

/** Drops the marks of digits that no longer fit their cell. */
export function keepCandidates(notes: Notes, board: Grid): number[] {
  return SPOTS.map(({ row, col }, index) => {
    const marks = notes[index]!;
    if (marks === 0) return 0;
    const kept = candidatesAt(board, row, col).filter((digit) => marks & bitOf(digit));
    return kept.reduce((bits, digit) => bits | bitOf(digit), 0);
  });
}

const bitOf = (digit: number) => 1 << (digit - 1);
