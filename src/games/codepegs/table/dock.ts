/*
 * Builds the controls and spoken texts of the dock, and updates them for a new view. The two
 * halves are tied together by the `data-el` names: `updateDock` finds in `table.els` what
 * `dockElements` marked. The elements have to exist first; later updates switch, fill or hide them
 * instead of building the dock again.
 */
import type { ElementOptions } from "@/runtime/markup";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { CODE_LENGTH, PEG_OUTLINES, PEG_SHAPES, type PegShape, pegColors } from "../pegs";
import type { CodePegsView } from "../session";
import { guessInWords, rowInWords } from "./words";

type Table = BaseGameModule;

/** The peg buttons, plus the guesses as text for screen readers. */
export function dockElements(table: Table): HTMLElement[] {
  const hidden = (tag: "ol" | "p", attrs: ElementOptions["attrs"]) =>
    table.el(tag, { className: "cp-access", attrs });
  // `name` serves as action, element name and text key at once, so renaming a button means
  // changing all three uses.
  const action = (name: string, look: string) =>
    table.el("button", {
      className: `qeb-btn ${look}`,
      attrs: { type: "button", "data-action": name, "data-el": name },
      text: table.text(`ui.${name}`),
    });
  // The peg buttons share the action "place" and differ in `data-shape`. Their element name is the
  // shape itself, which is why `els[shape]` and `els.circle` work below.
  const palette = table.el("div", {
    className: "cp-palette",
    attrs: { role: "group", "aria-label": table.text("ui.pick") },
    children: PEG_SHAPES.map((shape) =>
      table.el("button", {
        className: "qeb-btn",
        attrs: { type: "button", "data-action": "place", "data-shape": shape, "data-el": shape },
        html: pegPicture(shape),
        children: [table.el("span", { text: table.text(`ui.shapes.${shape}`) })],
      }),
    ),
  });
  const actions = table.el("div", {
    className: "cp-actions",
    children: [action("undo", "qeb-btn--ghost"), action("submit", "qeb-btn--primary")],
  });
  return [
    table.el("p", { className: "cp-legend", text: table.text("ui.legend") }),
    hidden("ol", { "aria-label": table.text("ui.history"), "data-el": "history" }),
    hidden("p", { role: "status", "data-el": "selection" }),
    table.el("div", {
      className: "cp-controls",
      attrs: { "data-el": "controls" },
      children: [palette, actions],
    }),
    table.el("div", {
      className: "cp-end",
      attrs: { "data-el": "answer", tabindex: -1, hidden: "" },
    }),
  ];
}

/** Also moves the keyboard focus to the next useful control. */
export function updateDock(table: Table, view: CodePegsView): void {
  const { els } = table;
  const { phase, guesses, draft, answer } = view;
  // After the last guess, the buttons stay until the board has shown the clue.
  const guessing = phase === "guessing" || table.hidesEnd();
  const isFull = draft.length === CODE_LENGTH;
  // Read before any button is disabled or hidden, because either can take the focus away and the
  // answer would then be wrong.
  const hadFocus = !!els.controls?.contains(table.doc().activeElement);
  for (const shape of PEG_SHAPES) disable(els[shape], !guessing || isFull);
  disable(els.undo, !guessing || draft.length === 0);
  disable(els.submit, !guessing || !isFull);

  const { history, selection, controls, answer: end } = els;
  if (!history || !selection || !controls || !end) return;
  // Submitted guesses don't change, so the list is rebuilt only when their number does.
  if (history.childElementCount !== guesses.length) {
    const items = guesses.map((_, n) => table.el("li", { text: guessInWords(table, view, n) }));
    history.replaceChildren(...items);
  }
  const number = table.fmt();
  const row = rowInWords(table, draft);
  // Cleared for an empty row and after the end, so that no outdated row is left to be read out.
  selection.textContent =
    guessing && draft.length > 0 ? table.text("ui.draft", { n: number(draft.length), row }) : "";
  controls.hidden = !guessing;
  // `end` should be hidden exactly while guessing, so a difference means the game has just ended
  // or started again. When it ends, `hidden` is still true and `guessing` false, so the answer is
  // filled in once and later updates leave it alone.
  if (end.hidden !== guessing) {
    end.hidden = guessing;
    end.replaceChildren(...(answer ? revealed(table, answer) : []));
  }
  if (!hadFocus) return;
  // After the end the focus goes to the answer, which `tabindex` -1 makes focusable from code. A
  // full row leads to submit, and an empty one to the first peg, since undo is disabled then. In a
  // partly filled row the focus stays where it is.
  const next = !guessing ? end : isFull ? els.submit : draft.length === 0 ? els.circle : null;
  next?.focus({ preventScroll: true });
}

/**
 * The drawn pegs are hidden from screen readers, and the sentence below them says the same in
 * words.
 */
function revealed(table: Table, answer: readonly PegShape[]): HTMLElement[] {
  const pegs = answer.map(pegPicture).join("");
  const row = rowInWords(table, answer);
  return [
    table.el("span", { className: "cp-code", attrs: { "aria-hidden": "true" }, html: pegs }),
    table.el("p", { text: table.text("ui.reveal", { row }) }),
  ];
}

/**
 * The dark shape is drawn first and 3 units lower than the coloured one, so it shows as an edge
 * underneath. The short line is a highlight.
 */
function pegPicture(shape: PegShape): string {
  const { color, dark, soft } = pegColors(shape);
  const path = (fill: string, y: number) =>
    `<path d="${PEG_OUTLINES[shape]}" transform="translate(0 ${y})" fill="${fill}"/>`;
  return (
    `<svg viewBox="-21 -21 42 42" aria-hidden="true">${path(dark, 2.5)}${path(color, -0.5)}` +
    `<path d="M-4-9 1-11" stroke="${soft}" stroke-width="2.5" stroke-linecap="round"/></svg>`
  );
}

/**
 * Accepts a missing button, because an element looked up by name may be undefined.
 */
function disable(button: HTMLElement | undefined, disabled: boolean): void {
  if (button) (button as HTMLButtonElement).disabled = disabled;
}
