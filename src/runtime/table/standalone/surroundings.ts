import { FINISHED_PHASE, type GameState } from "../../rules/state";
import type { Table } from "../table";
import { renderCards } from "./seatCards";

export const STANDALONE_DOCK =
  '<div class="qeb-hud-title" data-el="turn"></div><div class="qeb-hud-note" data-el="hint"></div>';

/** Shows the players and whose turn it is, from the same presentation that a shell reads. */
export function renderSurroundings<State extends GameState>(
  table: Table<State>,
  state: State,
): void {
  const finished = state.phase === FINISHED_PHASE;
  const presentation = table.presentation?.();
  const seats = presentation?.seats(state) ?? [];
  renderCards(
    table,
    state.players,
    finished ? null : state.turn,
    !finished && table.deadline !== null,
    (player) => {
      const { metric, detail } = seats.find(({ playerId }) => playerId === player) ?? {};
      const figure = metric && `${table.fmt()(metric.value)} ${metric.label}`;
      return table.joined(figure, detail);
    },
  );
  const { hud, turn: title, hint: note } = table.els;
  hud?.classList.toggle("qeb-hud--ready", table.isOwnTurn(state));
  // Without a title, the game has a dock of its own, including the hint.
  if (!title) return;
  title.textContent = table.turnTitle(state);
  if (note) note.textContent = presentation?.status(state)?.text ?? "";
}
