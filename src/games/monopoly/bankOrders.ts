import { cloneState } from "@/runtime/rules/views";
import { applyBankOp, managementLines } from "./bankRegister";
import { contendersFor } from "./claims";
import type { BankLine, BankOrder, ManagementPhase, PropertyAction, PropertyState } from "./state";

/**
 * A bank order is a list of lines that the player on turn edits, and that is applied as a whole.
 */

export const MAX_LINES = 112;
const MAX_EDITS = 224;

interface Outcome {
  /** The state after the order, in the phase in which it was opened. */
  state: PropertyState;
  /** The last line if others could use its building too. It has not been applied. */
  contested: BankLine | null;
}

export function simulateBankOrder(state: PropertyState): Outcome {
  const order = openOrder(state);
  const player = state.turn!;
  const after = cloneState(state);
  after.phase = order.origin;
  let contested: BankLine | null = null;
  for (const line of order.ops) {
    const isOffered = managementLines(after, player, order.origin === "debt").some(
      ({ type, position }) => type === line.type && position === line.position,
    );
    if (contested || !isOffered) throw new Error("Invalid bank order");
    if (line.type === "build" && contendersFor(after, player, line.position).length > 0) {
      contested = line;
      continue;
    }
    applyBankOp(after, player, line);
    after.receipts.push({ type: line.type, player, position: line.position });
  }
  return { state: after, contested };
}

export function bankDraftChoices(state: PropertyState): PropertyAction[] {
  const { ops, limit, editsLeft, origin } = state.bankOrder!;
  const choices: PropertyAction[] = [{ type: "bankCancel" }];
  if (ops.length > 0) choices.push({ type: "bankCommit" });
  if (editsLeft === 0) return choices;
  if (ops.length > 0) choices.push({ type: "bankUndo" });
  if (ops.length >= limit) return choices;
  const { state: after, contested } = simulateBankOrder(state);
  if (!contested) choices.push(...managementLines(after, state.turn!, origin === "debt"));
  return choices;
}

/** Opens an order. Each turn and each debt allows only one. */
export function openBankOrder(state: PropertyState): void {
  const { phase } = state;
  const isDebt = phase === "debt";
  (isDebt ? state.debt! : state).bankUsed = true;
  state.bankOrder = {
    origin: phase as ManagementPhase,
    ops: [],
    limit: isDebt ? MAX_LINES : Math.min(MAX_LINES, state.managementLeft),
    editsLeft: MAX_EDITS,
  };
  state.phase = "bankDraft";
}

/** Adds a line, or removes the last one if `line` is null. */
export function editBankOrder(state: PropertyState, line: BankLine | null): void {
  const order = openOrder(state);
  if (line) order.ops.push(line);
  else order.ops.pop();
  order.editsLeft -= 1;
}

/** Cancels the order. It still counts as the turn's only one. */
export function closeBankOrder(state: PropertyState): void {
  state.phase = openOrder(state).origin;
  state.bankOrder = null;
}

/** Applies the order. Returns a contested building, which must still be settled. */
export function commitBankOrder(state: PropertyState): BankLine | null {
  const { state: after, contested } = simulateBankOrder(state);
  const lines = openOrder(state).ops.length;
  if (!after.buildingPrices) delete state.buildingPrices;
  Object.assign(state, after, { bankOrder: null });
  if (state.phase !== "debt") state.managementLeft -= lines;
  return contested;
}

function openOrder({ bankOrder }: PropertyState): BankOrder {
  if (!bankOrder) throw new Error("Missing bank order");
  return bankOrder;
}
