import { candidatesAt, DIGITS, type Fill, type Grid, indexOf, SPOTS } from "./board";

/** One bit mask per cell, row by row; the lowest bit is digit 1. */
export type Notes = readonly number[];

/** The mask with all nine digits. */
export const MAX_NOTES = 2 ** DIGITS.length - 1;

export function emptyNotes(): number[] {
  return SPOTS.map(() => 0);
}

export function notesAt(marks: number): number[] {
  return DIGITS.filter((digit) => marks & bitOf(digit));
}

export function toggled(notes: Notes, fill: Fill): number[] {
  return notes.map((marks, index) => (index === indexOf(fill) ? marks ^ bitOf(fill.digit) : marks));
}

/** Removes notes that now conflict with digits in the grid. */
export function keepCandidates(notes: Notes, board: Grid): number[] {
  return SPOTS.map(({ row, col }, index) => {
    const marks = notes[index]!;
    if (marks === 0) return 0;
    const kept = candidatesAt(board, row, col).filter((digit) => marks & bitOf(digit));
    return kept.reduce((bits, digit) => bits | bitOf(digit), 0);
  });
}

const bitOf = (digit: number) => 1 << (digit - 1);
