/*
 * Builds the controls below the board and keeps them in step with the game and the player's draft.
 * The markup holds empty elements; `prepareDock` fills in the fixed labels once, and `updateDock`
 * sets everything that changes. Each update derives its result from the table and the state, so it
 * can be repeated at any time. Solo games use the same buttons, with the pass button also leading
 * to the next puzzle.
 */
import { writeText } from "@/runtime/markup";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import { holdFocus } from "@/runtime/table/dockFocus";
import {
  finishedPiece,
  formatFraction,
  MATH24_OPERATORS,
  operatorGlyph,
  programText,
  TARGET,
} from "../arithmetic";
import type { Math24State } from "../rules";
import { feedbackOf, isSolo, type Math24Table, stageOf } from "./words";

/**
 * Custom `attributes` replace the default `data-el`, so such a caller must supply its own, as the
 * operator buttons do.
 */
const button = (action: string, kind = "ghost", attributes = `data-el="${action}"`) =>
  `<button type="button" class="qeb-btn qeb-btn--${kind} m24-button" data-action="${action}" ${attributes}></button>`;

const OPERATORS = MATH24_OPERATORS.map((operator) =>
  button("op", "ghost", `data-op="${operator}" data-el="op-${operator}"`),
).join("");

export const DOCK_HTML = `<div class="m24-controls" data-el="controls">
<div class="m24-head"><b data-el="round"></b><span class="m24-progress" data-el="progress" aria-hidden="true"></span>${button("review")}</div>
<div class="m24-line"><p class="m24-expression" data-el="expression"></p>
<p class="m24-feedback" data-el="feedback"></p></div>
<div class="m24-ops" data-el="ops">${OPERATORS}${button("swap")}</div>
<div class="m24-actions" data-el="actions">${button("undo")}${button("reset")}${button("submit", "primary")}${button("pass")}</div>
<p class="m24-hint" data-el="hint"></p>
</div>`;

/** Sets the labels that never change. */
export function prepareDock(table: Math24Table): void {
  // The labels are looked up by position, so the order of `MATH24_OPERATORS` must match the
  // numbered `ui.operation` texts.
  for (const [index, operator] of MATH24_OPERATORS.entries()) {
    const element = table.els[`op-${operator}`]!;
    writeText(element, operatorGlyph(operator));
    element.setAttribute("aria-label", table.text(`ui.operation.${index}`));
  }
  const { swap, review, undo, reset } = table.els;
  writeText(swap!, "⇄");
  swap!.setAttribute("aria-label", table.text("ui.swap"));
  writeText(review!, table.text("ui.reviewShort"));
  review!.setAttribute("aria-label", table.text("ui.review"));
  writeText(undo!, table.text("ui.undo"));
  writeText(reset!, table.text("ui.reset"));
}

export function updateDock(table: Math24Table, state: Math24State): void {
  const { els, draft } = table;
  // Taken before any button is hidden or disabled, since that can lose the keyboard focus. The
  // returned function is called last, when the new state of the buttons is known.
  const passFocus = holdFocus(table, els.controls!);
  const mayAct = table.solver(state) !== null;
  const { tiles, selected, steps } = draft;
  const finished = finishedPiece(tiles);
  updateHead(table, state);
  updateLines(table, state);
  for (const row of [els.ops!, els.actions!]) row.hidden = table.spectating();

  const enable = (name: string, enabled: boolean) => {
    (els[name] as HTMLButtonElement).disabled = !enabled;
  };
  const hasPair = mayAct && selected.length === 2;
  const second = tiles.find(({ id }) => id === selected[1]);
  for (const operator of MATH24_OPERATORS) {
    // `second` exists only for a selected pair, so `hasPair` must be tested first. A numerator of
    // 0 in the second value would mean a division by zero.
    enable(`op-${operator}`, hasPair && !(operator === "/" && second!.value[0] === 0));
  }
  enable("swap", hasPair);
  enable("undo", mayAct && steps.length > 0);
  enable("reset", mayAct && steps.length > 0);
  enable("submit", mayAct && finished !== null);
  writeText(els.submit!, table.text(submitKey(table, state)));
  // After a finished solo puzzle, the pass button becomes the button for the next one. It must
  // then be enabled although the player can no longer act.
  const goesOn = isSolo(table) && stageOf(table, state) === "done";
  enable("pass", goesOn ? !table.pending : mayAct);
  els.actions!.dataset.next = `${goesOn}`;
  els.pass!.classList.toggle("qeb-btn--primary", goesOn);
  els.pass!.classList.toggle("qeb-btn--ghost", !goesOn);
  els.pass!.toggleAttribute("data-armed", table.passArmed);
  // "Next" comes before the request to confirm, so an armed pass can't change the label of a
  // finished puzzle.
  writeText(
    els.pass!,
    table.text(goesOn ? "ui.solo.next" : table.passArmed ? "ui.passConfirm" : "ui.pass"),
  );
  // No target while a move is being sent. Otherwise it is the submit button for a finished draft,
  // the next button after a solo puzzle, or else a card.
  passFocus(
    table.pending ? null : mayAct && finished ? els.submit : goesOn ? els.pass : cardToGoOn(table),
  );
}

/** The card to focus after a step: the one just combined. */
function cardToGoOn({ draft, targets }: Math24Table): HTMLElement | null {
  // `a` is the card that holds the result of a step. Card 3 is row 1, column 1; without steps it
  // is card 0.
  const id = draft.steps.at(-1)?.a ?? 0;
  return targets?.buttonAt(Math.floor(id / 2), id % 2) ?? null;
}

function submitKey(table: Math24Table, state: Math24State): string {
  if (table.pending) return "ui.sending";
  const player = table.actingSeat();
  if (player === null || !state.submitted[player]) return "ui.submit";
  // A solo state has an empty `secret`, so the answer comes from the round just recorded. Null
  // stands for a pass there.
  const answer = isSolo(table) ? state.lastRound?.answers[player] : state.secret[player];
  return answer === null ? "ui.passed" : "ui.locked";
}

function updateHead(table: Math24Table, state: Math24State): void {
  const { els, isRevealing } = table;
  const { rounds, totalRounds, lastRound, phase } = state;
  const number = table.fmt();
  // During the reveal, the state may already be in the next round, so the number comes from the
  // round being shown.
  const round = isRevealing ? lastRound!.round : state.round;
  writeText(
    els.round!,
    table.text("ui.round", {
      round: number(round),
      total: number(totalRounds),
    }),
  );
  // With 2 of 5 rounds finished, marks 1 and 2 are done and mark 3 is current. A solo game has
  // `totalRounds` 0 and gets no marks.
  const marks = Array.from({ length: totalRounds }, (_, index) => {
    const isCurrent = index + 1 === state.round && phase !== FINISHED_PHASE;
    return table.el("i", {
      attrs: { "data-done": index < rounds.length, "data-current": isCurrent },
    });
  });
  els.progress!.replaceChildren(...marks);
  els.review!.hidden = rounds.length === 0;
}

function updateLines(table: Math24Table, state: Math24State): void {
  const { controls, expression, feedback, hint } = table.els;
  const news = feedbackOf(table, state);
  controls!.dataset.showsLine = `${news !== null || table.draft.tiles.length === 1}`;
  expression!.hidden = news !== null;
  feedback!.hidden = news === null;
  const { title = "", text: line = "", isFormula = false } = news ?? {};
  // Updates also run when the message is the same. Without this comparison, each of them would
  // speak it again.
  if (feedback!.textContent !== title + line) {
    const strong = table.el("strong", { text: title });
    // Formulas run from left to right in every language, while the direction of other text follows
    // its content.
    const attrs = { dir: isFormula ? "ltr" : "auto" };
    feedback!.replaceChildren(strong, table.el("span", { text: line, attrs }));
    table.speak(table.joined(title, line));
  }
  const { tiles } = table.draft;
  const text = expressionOf(table);
  expression!.dir = text === null ? "auto" : "ltr";
  expression!.dataset.ready = `${finishedPiece(tiles) !== null}`;
  if (text === null) writeText(expression!, table.invitation("ui.pickTwo"));
  else table.writeSpoken(expression, text);
  const key = hintKey(table, state);
  writeText(hint!, key === null ? "" : table.text(key));
}

/** Returns the selected values or the finished expression, or null if there is neither. */
function expressionOf(table: Math24Table): string | null {
  const { tiles, selected, hand } = table.draft;
  const number = table.fmt();
  if (selected.length > 0) {
    // Each selected id must still be among the tiles. The values appear in the order of selection,
    // which matters for subtraction and division.
    const values = selected.map((id) => tiles.find((tile) => tile.id === id)!.value);
    return values.map((value) => formatFraction(value, number)).join("  ?  ");
  }
  const [last] = tiles;
  if (tiles.length > 1 || !last) return null;
  const made = `${programText(hand, last.tokens, number)} = ${formatFraction(last.value, number)}`;
  // A single card that misses the target shows its value and the target, as in "20 ≠ 24" for a
  // target of 24.
  return finishedPiece(tiles) ? made : `${made} ≠ ${number(TARGET)}`;
}

/** Returns null if the other lines already say what to do. */
function hintKey(table: Math24Table, state: Math24State): string | null {
  if (table.pending) return "ui.sending";
  const { tiles, selected } = table.draft;
  switch (stageOf(table, state)) {
    case "reveal":
      return "ui.revealHint";
    case "done":
      return isSolo(table) ? null : "ui.hiddenAnswers";
    case "solve":
      if (tiles.length === 1) return finishedPiece(tiles) ? "ui.ready" : "ui.tryAgain";
      // Indexed by the number of selected cards, from 0 to 2. With none selected, the expression
      // line already shows the invitation, so there is no hint.
      return [null, "ui.pickTwo", "ui.pickOperation"][selected.length]!;
    default:
      return null;
  }
}
