import type { GameHost } from "../contract";
import { setHtml } from "../markup";
import { FINISHED_PHASE, type GameState } from "../rules/state";
import { type ResultOptions, renderResults } from "./results";
import { renderCards } from "./seatCards";
import type { Table } from "./table";
import { mayMove, turnTitle } from "./turns";

/*
 * A table that no shell surrounds says itself who plays, whose turn it is and how it ended. It
 * reads that from the presentation that a shell would read.
 */

/** The dock of such a table, for `dockHtml`: score, title and hint. */
export function standaloneDock(host: GameHost | null): string {
  if (host?.chrome === "platform") return "";
  return (
    '<div class="qeb-scoreline" data-el="score"></div>' +
    '<div class="qeb-hud-title" data-el="turn"></div>' +
    '<div class="qeb-hud-note" data-el="hint"></div>'
  );
}

/** What a game says there beyond its presentation. */
export interface StandaloneParts {
  /** Markup of the score line. */
  score?: string;
  /** What the player on turn may do. */
  hint?: string;
  results?: ResultOptions;
}

/** Fills cards, dock and results; where a shell shows them, it only settles the result. */
export function renderStandalone<State extends GameState>(
  table: Table<State>,
  state: State,
  partsOf: (state: State) => StandaloneParts,
): void {
  const outcome = table.presentation?.().outcome(state);
  const alone = table.host?.chrome !== "platform";
  const { results, ...dock } = alone ? partsOf(state) : {};
  if (alone) renderSurroundings(table, state, dock);
  renderResults(table, outcome?.ranking, outcome?.subtitle, { draw: outcome?.draw, ...results });
}

function renderSurroundings<State extends GameState>(
  table: Table<State>,
  state: State,
  { score = "", hint = "" }: StandaloneParts,
): void {
  const finished = state.phase === FINISHED_PHASE;
  const seats = table.presentation?.().seats(state) ?? [];
  renderCards(
    table,
    state.players,
    finished ? null : state.turn,
    !finished && table.deadline !== null,
    (player) => seats.find(({ playerId }) => playerId === player)?.detail ?? "",
  );
  const mine = mayMove(table, state);
  const { hud, score: scoreLine, turn: title, hint: note } = table.els;
  hud?.classList.toggle("qeb-hud--ready", mine);
  if (scoreLine) setHtml(scoreLine, score);
  if (title) title.textContent = turnTitle(table, state);
  if (note) note.textContent = mine ? hint : "";
}
