/*
 * Runs a small exercise with six tiles in a sheet. practiceHtml builds the sheet with blank tiles
 * and lines, so paintPractice has to follow before there is anything to read. On a tap, tryTile
 * turns the old row and the tile's index into the next row, which paintPractice then shows. The
 * row holds all progress, and the elements are just a picture of it.
 */
import type { TextOptions } from "@/runtime/contract";
import { escapeHtml } from "@/runtime/markup";
import type { Table } from "./words";

/** A row of tiles on which players can try out the rule, independent of the game. */
export interface PracticeRow {
  /**
   * Either end of the row, 0 or 5, or null. Inner tiles are never selected.
   */
  selected: number | null;
  /** The player has tried a tile between two others. */
  blocked: boolean;
  /** The player has taken the pair at the ends. */
  matched: boolean;
  /** The player has tried a tile that became free by this. */
  freed: boolean;
}

/**
 * Can serve as the start of any number of exercises, because tryTile copies a row instead of
 * changing it.
 */
export const NEW_PRACTICE: PracticeRow = {
  selected: null,
  blocked: false,
  matched: false,
  freed: false,
};

/** From left to right. The outer two can be taken, which frees the next two. */
const KINDS = [1, 2, 3, 3, 2, 1];
/**
 * Kinds start at 1, so the first entry is just a filler.
 */
const SYMBOLS = ["", "◆", "●", "▲"];
const LAST = KINDS.length - 1;

export function tryTile(row: PracticeRow, index: number): PracticeRow {
  // An index that isn't a whole number from 0 to 5, such as NaN from a missing id, changes
  // nothing.
  if (!Number.isInteger(index) || index < 0 || index > LAST) return row;
  const isEnd = index === 0 || index === LAST;
  // This must come before the test for blocked tiles, since tiles 1 and 4 are inner tiles too.
  // Tiles 2 and 3 still count as blocked after the match.
  if (row.matched && (index === 1 || index === LAST - 1)) return { ...row, freed: true };
  if (!isEnd) return { ...row, blocked: true };
  if (row.matched) return row;
  const { selected } = row;
  if (selected === null) return { ...row, selected: index };
  // Both ends have the same kind, so two different ends are a pair: 0 and then 5 sets matched.
  // Tapping 0 twice only drops the selection.
  return { ...row, selected: null, matched: selected !== index };
}

/**
 * These names must equal the keys of texts in paintPractice, which finds each line by its name.
 */
const LINES = ["practiceBlocked", "practicePair", "practiceDone"];

export function practiceHtml(table: Table): string {
  const text = (key: string, options?: TextOptions) => escapeHtml(table.text(`ui.${key}`, options));
  const number = table.fmt();
  const tiles = KINDS.map((kind, index) => {
    // Not escaped here, because text escapes the whole label with the symbol in it.
    const symbol = table.text(`ui.practiceSymbols.${kind}`);
    const label = text("practiceTile", { index: number(index + 1), symbol });
    return (
      `<button type="button" class="tp-practice__tile" data-action="practice-tile" data-id="${index}"` +
      ` data-kind="${kind}" aria-label="${label}"></button>`
    );
  });
  const lines = LINES.map((name) => `<p data-line="${name}"></p>`);
  return (
    `<div class="qeb-results-card qeb-rules-card tp-sheet" dir="${table.host?.dir}"><h3>${text("practiceTitle")}</h3>` +
    `<div class="qeb-rules-scroll"><p class="qeb-sheet-copy">${text("practiceBody")}</p>` +
    `<div class="tp-practice">${tiles.join("")}</div>` +
    `<div class="tp-practice__lines" role="status" aria-live="polite">${lines.join("")}</div></div>` +
    `<div class="qeb-results-actions"><button type="button" class="qeb-btn qeb-btn--primary" data-action="close-sheet">` +
    `${text("close")}</button></div></div>`
  );
}

export function paintPractice(table: Table, sheet: Element, row: PracticeRow): void {
  for (const tile of sheet.querySelectorAll<HTMLButtonElement>(".tp-practice__tile")) {
    const index = Number(tile.dataset.id);
    const isGone = row.matched && (index === 0 || index === LAST);
    tile.textContent = isGone ? "✓" : SYMBOLS[KINDS[index]!]!;
    tile.disabled = isGone;
    tile.setAttribute("aria-pressed", String(row.selected === index));
    // The same rule as in tryTile. If one changes, the other must follow, or open tiles would look
    // closed.
    const isOpen =
      index === 0 || index === LAST || (row.matched && (index === 1 || index === LAST - 1));
    tile.dataset.open = String(isOpen);
  }
  const { blocked, matched, freed } = row;
  const texts = {
    practiceBlocked: freed
      ? "practiceFreedDone"
      : blocked
        ? "practiceBlockedDone"
        : "practiceTryBlocked",
    practicePair: matched ? "practiceMatchedDone" : "practiceTryPair",
    practiceDone: blocked && matched ? "practiceComplete" : null,
  };
  for (const [name, key] of Object.entries(texts)) {
    const line = sheet.querySelector(`[data-line="${name}"]`)!;
    const text = key ? table.text(`ui.${key}`) : "";
    // The lines are in a live region, so writing an unchanged text again could make a screen
    // reader repeat it.
    if (line.textContent !== text) line.textContent = text;
  }
}
