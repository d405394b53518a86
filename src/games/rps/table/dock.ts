/*
 * Builds and updates the controls of the table: the row of round marks, the history button, the
 * hint and the three throw buttons. `DOCK_HTML` is static markup whose `data-el` names are the
 * keys under which the other functions find their elements in `table.els`. It must therefore be in
 * place before `prepareDock` fills in the texts and picture fallbacks; the two render functions
 * then bring marks and buttons in line with the current state. `roundsSheet` stands apart and
 * returns the round history as markup.
 */
import { buildElement, escapeHtml } from "@/runtime/markup";
import type { PlayerId } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { RpsState } from "../rules";
import { RPS_THROWS, type Throw } from "../throws";
import { PIECE_SIZE } from "./layout";
import { decidingRound } from "./match";
import { paintThrow } from "./painting";

const ASSETS = "/game-assets/rps/";

/**
 * The visible name is hidden from screen readers because the button gets its own `aria-label` in
 * `prepareDock`. The name's element key is the throw plus `Name`, such as `rockName`.
 */
const throwButton = (choice: Throw) =>
  `<button type="button" class="rps-choice" data-action="choose" data-choice="${choice}" data-el="${choice}">` +
  `<img src="${ASSETS}choice-${choice}.webp" width="196" height="196" alt=""><span aria-hidden="true" data-el="${choice}Name"></span></button>`;

/**
 * Contains no words, since texts depend on the language and are set later.
 */
export const DOCK_HTML =
  '<div class="rps-score-row"><div class="rps-dots" role="list" data-el="dots"></div>' +
  '<button type="button" class="rps-history" data-action="rounds" data-el="history"></button></div>' +
  '<p class="rps-hint" data-el="rpsHint"></p>' +
  `<div class="rps-choices" data-play="">${RPS_THROWS.map(throwButton).join("")}</div>`;

export function prepareDock(table: BaseGameModule): void {
  table.els.dots!.setAttribute("aria-label", table.text("ui.a11y.rounds"));
  table.els.history!.textContent = table.text("ui.history");
  for (const choice of RPS_THROWS) {
    table.els[choice]!.setAttribute("aria-label", table.text(`ui.a11y.${choice}`));
    table.els[`${choice}Name`]!.textContent = table.text(`ui.${choice}`);
    const picture = table.els[choice]!.querySelector("img")!;
    // Runs only if the picture fails, so no canvas is created in the normal case.
    const draw = () => {
      picture.src = drawnThrow(table.doc(), choice);
    };
    // With `once`, a failure of the drawn replacement can't start the fallback again and loop.
    picture.addEventListener("error", draw, { once: true });
  }
}

/** Fallback for a throw's picture that failed to load. */
function drawnThrow(page: Document, choice: Throw): string {
  const canvas = buildElement(page, "canvas", { attrs: { width: PIECE_SIZE, height: PIECE_SIZE } });
  const context = canvas.getContext("2d");
  // Without a 2D context the canvas stays blank, and the button still has its name.
  if (context) paintThrow(context, choice);
  return canvas.toDataURL();
}

/**
 * Renders one mark per round with the winner's picture; won and lost are from the viewer's
 * perspective.
 */
export function renderRounds(table: BaseGameModule, state: RpsState, viewer: PlayerId): void {
  const { rounds, totalRounds, players, phase } = state;
  const decider = decidingRound(state);
  const number = table.fmt();
  table.els.history!.classList.toggle("rps-history--empty", rounds.length === 0);
  // Makes a mark for each round of the match, including those not played yet. After two of five
  // rounds, the marks are two results, one current and two pending.
  const marks = Array.from({ length: totalRounds }, (_, index) => {
    const round = index + 1;
    // `rounds` is in playing order, so index 0 holds round 1; the entry is undefined for a round
    // that isn't revealed yet.
    const record = rounds[index];
    const winner = record?.winner ?? null;
    // Spreading `false` adds nothing, so a tied or open round passes just its number to the text.
    const facts = { n: number(round), ...(winner !== null && table.about(winner)) };
    const face = table.host?.match.players.find(({ id }) => id === winner)?.avatarUrl;
    const current = phase === "choose" && state.round === round;
    // A missing record is tested first, because `winner` is null both for a tie and for a round
    // without a record.
    const outcome = !record
      ? current
        ? "current"
        : "pending"
      : winner === null
        ? "tie"
        : winner === viewer
          ? "win"
          : "loss";
    const texts = { current: "roundCurrent", pending: "roundPending", tie: "roundTied" };
    // Wins and losses have no entry in `texts`, so both fall back to `roundResult`, whose facts
    // include the winner.
    const key = texts[outcome as keyof typeof texts] ?? "roundResult";
    const label = table.text(`ui.a11y.${key}`, facts);
    const decided = round === decider;
    return buildElement(table.doc(), "span", {
      className: `rps-dot rps-dot--${outcome}${decided ? " rps-dot--decider" : ""}`,
      // If the picture fails to load, the winner's colour remains visible.
      style: face ? { "background-image": `url(${JSON.stringify(face)})` } : {},
      attrs: {
        role: "listitem",
        "data-seat": winner === null ? -1 : players.indexOf(winner),
        "aria-label": decided ? table.joined(label, table.text("ui.decidedHere")) : label,
      },
    });
  });
  // Replaces all marks at once, so calling this again doesn't add duplicates.
  table.els.dots!.replaceChildren(...marks);
}

/**
 * These attributes only describe the buttons: an `aria-disabled` button still receives clicks, so
 * whoever handles the action has to check whether a throw is allowed.
 */
export function renderThrows(table: BaseGameModule, mayPick: boolean, picked: Throw | null): void {
  for (const choice of RPS_THROWS) {
    const button = table.els[choice]!;
    // `aria-disabled` instead of `disabled`: a disabled button would lose the keyboard focus.
    button.setAttribute("aria-disabled", `${!mayPick}`);
    // A null `picked` matches no throw and leaves all three buttons unpressed.
    button.setAttribute("aria-pressed", `${picked === choice}`);
  }
}

/**
 * Returns markup as a string, so names and texts are escaped as they are inserted.
 */
export function roundsSheet(table: BaseGameModule, state: RpsState): string {
  const number = table.fmt();
  const decider = decidingRound(state);
  const items = state.rounds.map(({ round, choices, winner }) => {
    // Follows the order of `state.players`, so each player keeps the same place in all rows.
    const throws = state.players.map(
      (player) => `${table.about(player).name}: ${table.text(`ui.${choices[player]}`)}`,
    );
    const result =
      winner === null
        ? table.text("ui.historyTie")
        : table.text("ui.historyWon", table.about(winner));
    // The note goes on the round that settled the match, which may come before the last one: after
    // three straight wins it is round 3 of 5.
    const line = round === decider ? table.joined(result, table.text("ui.decidedHere")) : result;
    // Parts are joined first and escaped afterwards as a whole, so nothing is escaped twice.
    return (
      `<li><b>${escapeHtml(table.text("ui.historyRound", { n: number(round) }))}</b>` +
      `<span>${escapeHtml(table.joined(...throws))}</span><small>${escapeHtml(line)}</small></li>`
    );
  });
  const text = (key: string) => escapeHtml(table.text(key));
  return (
    `<div class="qeb-results-card qeb-rules-card" dir="${table.host?.dir}"><h3>${text("ui.historyTitle")}</h3>` +
    `<ol class="rps-rounds">${items.join("")}</ol><div class="qeb-results-actions">` +
    `<button type="button" class="qeb-btn qeb-btn--primary" data-action="close-sheet">${text("ui.close")}</button></div></div>`
  );
}
