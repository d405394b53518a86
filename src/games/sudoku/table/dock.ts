/*
 * Builds the keypad as DOM elements and later refreshes the same elements in place. The builder
 * gives each button a `data-el` name and a `data-action`. The updater finds the buttons in
 * `table.els` under those names, so a spelling such as `digit-5` must agree in both functions.
 * Nothing here handles a press; a refresh only reads the game state and the player's own input.
 */
import { strokedSvg } from "@/runtime/feedbackIcons";
import { cellAt, type Spot } from "@/runtime/grid/spots";
import { holdFocus } from "@/runtime/table/dockFocus";
import { DIGITS } from "../board";
import type { SudokuState } from "../state";
import { isSolo, type Table } from "./words";

const PENCIL = `<path d="M4 20l1-4.5L16 4.5a2 2 0 0 1 3 0l.5.5a2 2 0 0 1 0 3L8.5 19zM13.5 7l3.5 3.5"/>`;
const BULB = `<path d="M9 17.5h6M10 20.5h4M8.7 14.5a5 5 0 1 1 6.6 0c-.5.5-.8 1-.8 1.7h-5c0-.7-.3-1.2-.8-1.7z"/>`;

/** Builds the keypad with the digits, the notes button and, in solo play, the hint button. */
export function padOf(table: Table): HTMLElement {
  const alone = isSolo(table);
  const number = table.fmt();
  // A `digit` makes a key with the shared `digit` action; without one, the button is a tool whose
  // action is its own name. The test is for truthiness, so a digit 0 would become a tool.
  const button = (name: string, label: string, children: HTMLElement[], digit?: number) =>
    table.el("button", {
      className: `qeb-btn ${digit ? "sud-key" : "sud-tool"}`,
      attrs: {
        type: "button",
        "data-el": name,
        "aria-label": label,
        ...(digit ? { "data-action": "digit", "data-digit": digit } : { "data-action": name }),
      },
      children,
    });
  const keys = DIGITS.map((digit) => {
    const text = number(digit);
    const label = table.text("ui.a11y.digit", { digit: text });
    return button(`digit-${digit}`, label, [table.el("span", { text })], digit);
  });
  // The caption goes before the label unless the label already contains it, so the accessible name
  // includes the visible text.
  const tool = (name: string, icon: string, caption: string, label: string) =>
    button(name, label.includes(caption) ? label : `${caption}: ${label}`, [
      table.el("span", { html: strokedSvg("sud-icon", icon) }),
      table.el("span", { text: caption }),
    ]);
  const notes = [table.text("ui.notes"), table.text("ui.a11y.notesToggle")] as const;
  const hint = [table.text("ui.solo.hint"), table.text("ui.solo.hintLabel")] as const;
  return table.el("div", {
    className: "sud-pad",
    attrs: { "data-el": "pad", "data-solo": alone, "data-play": "all" },
    children: [
      ...keys,
      tool("notes", PENCIL, ...notes),
      ...(alone ? [tool("hint", BULB, ...hint)] : []),
    ],
  });
}

export interface PadView {
  selected: Spot | null;
  notesMode: boolean;
}

/**
 * Enables the digits that are possible in the selected cell and shows how many of each are missing.
 */
export function updatePad(table: Table, state: SudokuState, view: PadView): void {
  const { pad, notes } = table.els;
  if (!pad || !notes) return;
  const { selected, notesMode } = view;
  const number = table.fmt();
  const passFocus = holdFocus(table, pad);
  // Notes may also be written during the rival's turn, so notes mode keeps the keys open until
  // `turn` is null.
  const isOpen = table.mayAct(state) || (notesMode && state.turn !== null);
  const fitting = selected && cellAt(state.candidates, selected.row, selected.col);
  const keys = DIGITS.map((digit) => {
    const key = table.els[`digit-${digit}`] as HTMLButtonElement;
    const left = state.digitsLeft[digit]!;
    // Without a selected cell, `fitting` is null and `?? true` rules out no digit. If the cell's
    // candidates are 2 and 7, only those two keys can be enabled.
    key.disabled = !isOpen || !(fitting?.includes(digit) ?? true);
    key.classList.toggle("sud-key--done", left === 0);
    key.dataset.left = left === 0 ? "" : number(left);
    return key;
  });
  (notes as HTMLButtonElement).disabled = state.turn === null;
  notes.setAttribute("aria-pressed", String(notesMode));
  pad.dataset.notes = String(notesMode);
  passFocus(keys.find((key) => !key.disabled));
}
