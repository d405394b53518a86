/*
 * Translates the game state into what the surrounding table shows: seats, status, last move,
 * guidance and outcome. The returned object holds callbacks that work from the state they are
 * given. Solo play takes its own path in several of them, mainly because there is no opponent to
 * compare with.
 */
import type { TablePresentation, TableStatus } from "@/runtime/contract";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import { type Duel2048State, racerOf } from "../state";
import { deciderText, isSolo, rowsText, statusText, type Table, tileText } from "./words";

export function present(table: Table): TablePresentation<Duel2048State> {
  const alone = isSolo(table);
  const soloDetail = (state: Duel2048State) => {
    const active = state.soloPractice?.active;
    if (active)
      return table.text("ui.solo.practice.detail", { n: table.fmt()(active.position + 1) });
    return table.counted("ui.score", racerOf(state, state.players[0]!).score);
  };
  // The base comes first, so that the members below replace its defaults.
  return {
    ...table.presentationBase(),
    seats: (state) =>
      state.players.map((playerId, seat) => {
        if (alone) return { seat, playerId, detail: soloDetail(state) };
        const { score } = racerOf(state, playerId);
        return { seat, playerId, metric: table.seatMetric("ui.unit.points", score) };
      }),
    // Both players can be active at once, since a seat drops out only when its own player has
    // finished.
    activeSeats: (state) =>
      state.phase === "race"
        ? state.players.flatMap((player, seat) => (racerOf(state, player).finished ? [] : [seat]))
        : [],
    status: (state) => statusOf(table, state),
    // The tiles of the player's own board, even before the first slide.
    lastMove: (state) => (state.privateBoard.length > 0 ? rowsText(table, state) : null),
    guidance: (state) => (table.canSlide(state) ? table.playTip(alone ? "merge" : "slide") : null),
    outcome: (state) => {
      if (alone) return null;
      // Some reasons come from the server and have no text.
      const key = `ui.reason.${state.endReason ?? "complete"}`;
      // The empty default lets an unknown reason yield no text instead of its key.
      const reason = table.text(key, { defaultValue: "" });
      return table.outcomeOf(state, table.joined(deciderText(table, state), reason));
    },
  };
}

/**
 * The order decides: a finished game with an opponent has no status, then a fresh milestone takes
 * precedence over the usual text. Practice and a finished game suppress the milestone.
 */
function statusOf(table: Table, state: Duel2048State): TableStatus | null {
  const { phase, soloMilestones, soloPractice, endReason } = state;
  const alone = isSolo(table);
  if (phase === FINISHED_PHASE && !alone) return null;
  // If one slide brings several milestones, the last in the list is announced.
  const milestone = soloMilestones?.fresh.at(-1);
  if (milestone && !soloPractice?.active && phase !== FINISHED_PHASE) {
    const text = table.text("ui.solo.milestone", { tile: tileText(table, milestone) });
    return { text, tone: "active" };
  }
  // A reached practice goal stays highlighted although the game is over. Otherwise the tone is
  // active only while the player can slide and nothing is being sent.
  const isActive = endReason === "practice_goal" || (table.canSlide(state) && !table.isSending);
  return { text: statusText(table, state), tone: isActive ? "active" : "idle" };
}
