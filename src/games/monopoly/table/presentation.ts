/*
 * Describes a game state to the surrounding table: the seats, a status line, the text of the last
 * move, a tip and the outcome. `present` returns functions that take the state they describe, so
 * nothing is stored here between calls. `statusOf` and `tipFor` choose the wording from the phase
 * and the available choices, while `contextOf` and `desk` may be null, in which case the parts
 * that depend on them are left out.
 */
import type { TablePresentation, TableStatus } from "@/runtime/contract";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { netWorth } from "../property";
import type { PropertyState } from "../state";
import type { PaneContext } from "./paneContext";
import type { Desk } from "./panes/desk";
import { SEAT_GLYPHS } from "./seatMark";
import { moneyText, spaceInPlay, spaceName } from "./words";

export function present(
  table: BaseGameModule<PropertyState>,
  contextOf: (state: PropertyState) => PaneContext | null,
  desk: Desk | null,
): TablePresentation<PropertyState> {
  const number = table.fmt();
  return {
    ...table.presentationBase(),
    // Shows cash and worth in the corners, which leaves more height for the board.
    seating: "corners",
    seats: (state) =>
      state.players.map((playerId, seat) => {
        // After the end, worth becomes the main figure and the deed count the detail. Before that,
        // cash leads and worth is the detail.
        const isOver = state.phase === "finished";
        const worth = state.worth[playerId]!;
        // `owners` has one entry per holding, so a player who appears in it three times has three
        // deeds.
        const deeds = state.owners.filter((owner) => owner === playerId).length;
        return {
          seat,
          playerId,
          mark: { kind: "label", text: SEAT_GLYPHS[seat]! },
          metric: isOver
            ? table.seatMetric("ui.worth", worth)
            : table.seatMetric("ui.cashUnit", state.cash[playerId]!),
          detail: isOver
            ? table.counted("ui.deedCount", deeds)
            : table.text("ui.worthLine", { n: number(worth) }),
        };
      }),
    activeSeats: (state) => table.seatsOnTurn(state),
    status(state) {
      const context = contextOf(state);
      return context && statusOf(table, context, desk);
    },
    lastMove(state) {
      const lines = desk?.linesAt(state) ?? null;
      const context = contextOf(state);
      // Only the viewer who controls the seat on turn gets the question added. Without any lines
      // the result stays null, even during a purchase.
      const isAsked = state.phase === "buy" && state.turn !== null && table.controls(state.turn);
      if (!lines || !context || !isAsked) return lines;
      // Screen reader users need the name of the deed, because the button only says its price.
      const name = spaceName(context, spaceInPlay(state));
      return `${lines} ${context.t("ui.buyDecision", { name })}`;
    },
    guidance(state) {
      const context = contextOf(state);
      // The tip is worked out only for an enabled context. A missing context, a disabled one and a
      // phase without a tip all end up as null.
      const tip = context?.enabled && tipFor(context.state);
      return tip ? table.playTip(tip) : null;
    },
    outcome: (state) =>
      table.outcomeOf(
        state,
        table.text(`ui.reason.${state.endReason ?? "round_limit"}`),
        othersByWorth,
      ),
  };
}

/** If only the winner is known, ranks the others by worth. */
function othersByWorth(state: PropertyState, winner: number): number[] {
  // `filter` makes a new array, so the sort below doesn't reorder the players in the state.
  // Players of equal worth keep their seat order.
  const others = state.players.filter((player) => player !== winner);
  return others.sort((one, other) => netWorth(state, other) - netWorth(state, one));
}

/**
 * The first matching case wins, so the order matters: no turn, someone else's turn, a pending
 * move, then the special phases. The general phase hint comes last.
 */
function statusOf(
  table: BaseGameModule<PropertyState>,
  context: PaneContext,
  desk: Desk | null,
): TableStatus | null {
  const { state, t, name } = context;
  const { phase, turn, choices, debt, extraRoll } = state;
  if (phase === "finished" || turn === null) return null;
  const space = spaceName(context, spaceInPlay(state));
  if (!table.controls(turn)) {
    return { text: t(`ui.others.${phase}`, { name: name(turn), space }), tone: "idle" };
  }
  // If the board is already showing the move, it needs no confirmation, although its answer may
  // still be pending.
  if (table.pending) return table.isMoving() ? null : { text: t("ui.confirming"), tone: "idle" };
  if (phase === "buy") return { text: t("ui.buyDecision", { name: space }), tone: "active" };
  // Without a bid among the choices the player can only watch or pass, so the line says so instead
  // of showing the usual auction hint.
  if (phase === "auction" && !choices.some(({ type }) => type === "bid")) {
    return { text: t("ui.cannotBid"), tone: "alert" };
  }
  if (phase === "debt" && debt) {
    // A debt without a creditor is owed to the bank, so null is a regular value here.
    const creditor = debt.creditor === null ? t("ui.bank") : name(debt.creditor);
    const amount = moneyText(context, debt.amount);
    return { text: t("ui.debtLine", { amount, name: creditor }), tone: "alert" };
  }
  // The result of the roll takes precedence over the hint. If the desk has none, an extra roll
  // gets the doubles hint and other cases use the text of their phase.
  const news = phase === "post" ? desk?.outcomeOfRoll(context) : null;
  const hint = phase === "post" && extraRoll ? "ui.tips.doubles" : `ui.phase.${phase}`;
  return { text: news ?? t(hint), tone: "active" };
}

function tipFor({ phase, extraRoll, choices, trade }: PropertyState): string | null {
  // Some phases last while their main action is out of reach. With a purchase on offer the tip is
  // "buy", otherwise "decline"; a debt gives "pay" or "raise" in the same way.
  const offers = (type: string) => choices.some((choice) => choice.type === type);
  // Without choices there is nothing to advise, so this comes before the phase is looked at.
  if (choices.length === 0) return null;
  switch (phase) {
    case "draft":
      return "draft";
    case "pre":
      return "roll";
    case "detention":
      return "doubles";
    case "post":
      return extraRoll ? "again" : "end";
    case "buy":
      return offers("buy") ? "buy" : "decline";
    case "auction":
      return offers("bid") ? "bid" : "pass";
    case "debt":
      return offers("payDebt") ? "pay" : "raise";
    case "bankDraft":
      return "bank";
    case "buildingClaims":
      return "claim";
    default:
      return trade ? "trade" : null;
  }
}
