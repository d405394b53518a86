/*
 * Builds the dock's move buttons and doubling controls from the current state. renderMoves reduces
 * the allowed moves to origins and goals, makes a button for each place and hands the list to
 * redrawParts. renderCube writes its markup as a string instead and hides its element when that
 * string is empty. Both draw into elements of table.els and show controls only on the viewer's own
 * turn.
 */
import { setHtml } from "@/runtime/markup";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { redrawParts } from "@/runtime/table/layers/redraw";
import type { BarOrPoint, OffOrPoint } from "../board";
import { type BackgammonState, mayDouble } from "../state";
import { goalsOf, originsOf, pickMove } from "./choice";
import { pointLabel } from "./words";

type Table = BaseGameModule<BackgammonState>;

/** Every move is also a button: for keyboards, screen readers and boards too small to tap. */
export const DOCK = `
<button type="button" class="bg-dice" data-action="roll" data-el="dice"></button>
<div class="qeb-hud-title" data-el="turn"></div>
<div class="qeb-hud-note" data-el="hint"></div>
<div class="bg-uses" data-el="uses"></div>
<div class="bg-moves" data-el="moves" role="group"></div>
<div class="bg-cube" data-el="cube"></div>`;

interface Choice {
  from: BarOrPoint | null;
  /** The chosen checker has just moved: it is preselected, but others can still be chosen. */
  carriesOn: boolean;
}

/**
 * Shows the movable checkers, or the destinations of the chosen one. Returns the button for the next
 * step.
 */
export function renderMoves(
  table: Table,
  state: BackgammonState,
  { from, carriesOn }: Choice,
): HTMLElement | null {
  const group = table.els.moves!;
  const label = from === null ? "ui.chooseChecker" : "ui.chooseDestination";
  group.setAttribute("aria-label", table.text(label));

  // Outside the viewer's own move phase the list is empty, so no buttons are built and the method
  // returns null.
  const isMoving = state.phase === "move" && table.isOwnTurn(state);
  const moves = isMoving ? state.allowedMoves : [];
  const origins = originsOf(moves);
  const goals = goalsOf(moves, from);
  // Testing isMoving as well keeps a leftover choice from producing a button. Example with
  // carriesOn: from 13, goals 8 and 10, origins 6, 8 and 13 give pick 13, land 8, land 10, pick 6.
  // Place 8 stays a destination instead of appearing twice.
  const buttons =
    from === null || !isMoving
      ? origins.map((origin) => pickButton(table, origin))
      : [
          pickButton(table, from, "ui.changeChecker"),
          ...goals.map((goal) => landButton(table, state, from, goal)),
          ...(carriesOn ? origins : [])
            .filter((origin) => origin !== from && !goals.includes(origin as OffOrPoint))
            .map((origin) => pickButton(table, origin)),
        ];
  for (const button of buttons) button.disabled = table.pending;
  redrawParts(group, buttons);
  // With a chosen checker the first button is the one for changing it, so a landing button is
  // looked for first.
  return group.querySelector<HTMLElement>('[data-role="land"]') ?? group.querySelector("button");
}

function pickButton(table: Table, origin: BarOrPoint, name = "ui.selectPoint"): HTMLButtonElement {
  const point = pointLabel(table, origin);
  return moveButton(table, "pick", origin, table.text(name, { point }), point);
}

function landButton(
  table: Table,
  { allowedMoves }: BackgammonState,
  origin: BarOrPoint,
  goal: OffOrPoint,
): HTMLButtonElement {
  // The goal was derived from these same moves and this origin, so a fitting move exists.
  const die = table.fmt()(pickMove(allowedMoves, origin, goal)!.die);
  const [from, to] = [pointLabel(table, origin), pointLabel(table, goal)];
  const button = moveButton(table, "land", goal, table.text("ui.playMove", { from, to, die }), to);
  // The button's label already names the die, so the chip is hidden from screen readers.
  const attrs = { "aria-hidden": "true" };
  button.append(table.el("span", { className: "bg-die-chip", attrs, text: die }));
  return button;
}

function moveButton(
  table: Table,
  role: "pick" | "land",
  slot: BarOrPoint | OffOrPoint,
  name: string,
  text: string,
): HTMLButtonElement {
  const look = role === "land" ? "primary" : "ghost";
  return table.el("button", {
    className: `qeb-btn qeb-btn--${look} bg-move-choice`,
    attrs: {
      type: "button",
      "data-slot": slot,
      "data-role": role,
      "data-key": name,
      "aria-label": name,
    },
    text,
  });
}

/** Shows an offer to double, the answer to one, or the current stake. */
export function renderCube(table: Table, state: BackgammonState): void {
  const { cube: element } = table.els;
  if (!element) return;
  const { value } = state.cube;
  const { phase, turn } = state;
  const number = table.fmt();
  // The null test in this constant also narrows turn for the mayDouble call below.
  const controls = turn !== null && table.isOwnTurn(state);
  const button = (action: string, look: string, text: string) =>
    `<button type="button" class="qeb-btn qeb-btn--${look}" data-action="${action}">${text}</button>`;
  let html = "";
  if (phase === "double" && controls) {
    const [take, drop] = [table.text("ui.take"), table.text("ui.drop")];
    html = `<div class="bg-cube-prompt">${button("take", "primary", take)}${button("drop", "ghost", drop)}</div>`;
  } else if (controls && mayDouble(state, turn)) {
    // Shows the stake after doubling: at 2 the label ends in ×4, at 1 nothing is added. The two
    // escapes isolate the number so that it reads left to right in right-to-left text.
    const stake = value > 1 ? ` \u2066×${number(2 * value)}\u2069` : "";
    html = button("double", "ghost bg-cube-offer", table.text("ui.double") + stake);
  } else if (value > 1 && phase !== "finished") {
    html = `×${number(value)}`;
  }
  element.hidden = html === "";
  setHtml(element, html);
}
