import { strokedSvg } from "@/runtime/feedbackIcons";
import { cellAt, type Spot } from "@/runtime/grid/spots";
import { holdFocus } from "@/runtime/table/dockFocus";
import { DIGITS } from "./board";
import type { SudokuState } from "./state";
import { isSolo, type Table } from "./words";

const PENCIL = `<path d="M4 20l1-4.5L16 4.5a2 2 0 0 1 3 0l.5.5a2 2 0 0 1 0 3L8.5 19zM13.5 7l3.5 3.5"/>`;
const BULB = `<path d="M9 17.5h6M10 20.5h4M8.7 14.5a5 5 0 1 1 6.6 0c-.5.5-.8 1-.8 1.7h-5c0-.7-.3-1.2-.8-1.7z"/>`;

/** The digits, the notes and, alone, the hint: a pad that a thumb reaches. */
export function padOf(table: Table): HTMLElement {
  const alone = isSolo(table);
  const number = table.fmt();
  const button = (className: string, action: string, label: string, parts: HTMLElement[]) =>
    table.el("button", {
      className: `qeb-btn ${className}`,
      attrs: { type: "button", "data-action": action, "data-el": action, "aria-label": label },
      children: parts,
    });
  const keys = DIGITS.map((digit) => {
    const parts = [table.el("span", { text: number(digit) }), table.el("small")];
    const label = table.text("ui.a11y.digit", { digit: number(digit) });
    const key = button("sud-key", "digit", label, parts);
    key.dataset.el = `digit-${digit}`;
    key.dataset.digit = String(digit);
    return key;
  });
  const tool = (action: string, label: string, icon: string, caption: string) =>
    button("sud-tool", action, table.text(label), [
      table.el("span", { html: strokedSvg("sud-icon", icon) }),
      table.el("span", { text: table.text(caption) }),
    ]);
  return table.el("div", {
    className: "sud-pad",
    attrs: { "data-el": "pad", "data-solo": alone },
    children: [
      ...keys,
      tool("notes", "ui.a11y.notesToggle", PENCIL, "ui.notes"),
      ...(alone ? [tool("hint", "ui.solo.hintLabel", BULB, "ui.solo.hint")] : []),
    ],
  });
}

export interface PadView {
  selected: Spot | null;
  notesMode: boolean;
}

/** Offers the digits that fit the selected cell, and says how many of each are missing. */
export function updatePad(table: Table, state: SudokuState, view: PadView): void {
  const { pad, notes } = table.els;
  if (!pad || !notes) return;
  const { selected, notesMode } = view;
  const number = table.fmt();
  const passFocus = holdFocus(table, pad);
  const isOpen = table.mayMove(state) || (notesMode && state.turn !== null);
  const fitting = selected && cellAt(state.candidates, selected.row, selected.col);
  const keys = DIGITS.map((digit) => {
    const key = table.els[`digit-${digit}`] as HTMLButtonElement;
    const left = state.digitsLeft[digit]!;
    key.disabled = !isOpen || !(fitting?.includes(digit) ?? true);
    key.classList.toggle("sud-key--done", left === 0);
    key.lastElementChild!.textContent = left === 0 ? "" : number(left);
    return key;
  });
  notes.setAttribute("aria-pressed", String(notesMode));
  pad.dataset.notes = String(notesMode);
  // Alone, the grid has the room once nothing is left to enter and the last light has gone out; a duel's
  // result lies over both.
  pad.hidden = isSolo(table) && state.turn === null;
  passFocus(keys.find((key) => !key.disabled));
}
