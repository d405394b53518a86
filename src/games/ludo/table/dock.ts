/*
 * Builds the die button and the group of move buttons, and brings them in line with the game
 * state. updateDock derives from turn, phase, rolling and pending whether the die is ready or a
 * pawn is to be chosen, and noteOf words the hint that goes both on the die and into its label.
 * Redrawing the move buttons can take the focus away, so the focus is read before the redraw and
 * repaired after it.
 */
import { writeText } from "@/runtime/markup";
import { dieSvg } from "@/runtime/scene/dice/dieFace";
import type { DockDie } from "@/runtime/scene/dice/dockDie";
import { canBePressed } from "@/runtime/table/dockFocus";
import { redrawParts } from "@/runtime/table/layers/redraw";
import { HOME, targetOf, YARD } from "../board";
import { capturedBy, distinctMoves } from "../race";
import type { LudoState } from "../rules";
import { moveInWords, needsSix, pawnName, type Table } from "./words";

/** The face of a die that is ready to be thrown. */
export const PROMPT = dieSvg(
  '<path d="M28 11c2 10 5 13 15 16-10 3-13 6-15 16-2-10-5-13-15-16 10-3 13-6 15-16z" fill="#d59a2c"/>',
);

export function dockElements(table: Table): HTMLElement[] {
  // The `data-el` values match the names that updateDock reads from `table.els`.
  const note = table.el("span", { className: "qeb-hud-note", attrs: { "data-el": "rollNote" } });
  const die = table.el("button", {
    className: "ludo-die",
    attrs: { type: "button", "data-action": "roll", "data-el": "die", "data-meaning": "" },
    children: [note],
  });
  const moves = table.el("div", {
    className: "ludo-moves",
    attrs: { role: "group", "aria-label": table.text("ui.chooseMove"), "data-el": "moves" },
  });
  return [die, moves];
}

/** Renders the dock and moves the focus to the next control if the focus was in the dock. */
export function updateDock(
  table: Table,
  state: LudoState,
  throwable: DockDie,
  sentPiece: number | null,
): void {
  const { hud, die, rollNote, moves } = table.els;
  if (!hud || !die || !rollNote || !moves) return;
  const { rolling } = throwable;
  const { phase, turn, lastRoll } = state;
  const mine = table.isOwnTurn(state);
  const ready = mine && phase === "roll" && !rolling && !table.pending;
  // Unlike `ready`, this ignores `table.pending`: the move buttons stay in view while a request is
  // pending, and choice disables them.
  const choosing = mine && phase === "move" && !rolling;
  hud.dataset.step = ready ? "roll" : choosing ? "choose" : "wait";
  hud.classList.toggle("qeb-hud--ready", ready);

  const note = noteOf(table, state, rolling);
  throwable.show(lastRoll, ready);
  writeText(rollNote, note);
  // `aria-disabled` instead of `disabled`: a disabled button would lose the keyboard focus.
  die.setAttribute("aria-disabled", String(!ready));
  die.setAttribute("aria-busy", String(rolling));
  // The label replaces the button's content for screen readers, so it has to repeat the note.
  die.setAttribute("aria-label", ready || turn === null ? note : dieInWords(table, lastRoll, note));

  // Must be read before redrawParts, which may remove the focused button.
  const hadFocus = hud.contains(table.doc().activeElement);
  const choices = choosing ? distinctMoves(state, turn!) : [];
  redrawParts(
    moves,
    choices.map((piece) => choice(table, state, piece, sentPiece)),
  );
  moves.hidden = choices.length === 0;
  const focused = table.doc().activeElement;
  // Focus outside the dock is left alone, and so is a move button that can still be pressed.
  if (!hadFocus || (moves.contains(focused) && canBePressed(focused!))) return;
  // While a move is pending all its buttons are disabled, so the die takes the focus; it can,
  // because it is never really disabled.
  const next = moves.querySelector<HTMLElement>("button:not(:disabled)") ?? die;
  next.focus({ preventScroll: true });
}

function noteOf(table: Table, state: LudoState, rolling: boolean): string {
  const { turn, phase } = state;
  // Comes first, so that the note does not invite a move before the die has come to rest.
  if (rolling) return table.text("ui.rolling");
  if (turn === null) return table.endText("errors.game_over");
  if (!table.isOwnTurn(state)) return table.text(phase === "roll" ? "ui.waitRoll" : "ui.waitMove");
  if (phase === "move") return table.invitation("ui.moveHint");
  return table.invitation(needsSix(state, turn) ? "ui.rollHintSix" : "ui.rollHint");
}

function dieInWords(table: Table, roll: number | null, note: string): string {
  const face =
    roll === null ? table.text("ui.dice") : table.text("ui.a11y.rolled", { n: table.fmt()(roll) });
  return table.joined(face, note);
}

/**
 * Needs `turn` and `dice` to be set, which holds while a move is being chosen.
 */
function choice(table: Table, state: LudoState, piece: number, sent: number | null): HTMLElement {
  const number = table.fmt();
  const from = state.pieces[state.turn!]![piece]!;
  const to = targetOf(from, state.dice!);
  const goal = to === HOME ? table.text("ui.homeCell") : number(to + 1);
  // Positions count from 0 but are shown from 1: a pawn going from 18 to 20 reads "19 → 21". The
  // span is fixed to left-to-right, so the arrow keeps its sense in right-to-left languages.
  const route = from === YARD ? table.text("ui.moveEnterShort") : `${number(from + 1)} → ${goal}`;
  const hits = capturedBy(state, state.turn!, piece).length > 0;
  const button = table.el("button", {
    className: "qeb-btn ludo-move",
    attrs: {
      type: "button",
      "data-piece": piece,
      "data-key": piece,
      "aria-label": moveInWords(table, state, piece),
    },
    children: [
      table.el("span", { text: pawnName(table, piece) }),
      table.el("span", { className: "ludo-route", attrs: { dir: "ltr" }, text: route }),
    ],
  });
  if (hits)
    button.append(table.el("span", { className: "ludo-hit", text: table.text("ui.moveHit") }));
  button.disabled = table.pending;
  if (piece === sent) button.dataset.sent = "";
  return button;
}
