import type { PlayerId } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { HeldHand } from "../../cards/heldHand";
import type { CardCode } from "../../cards/identity";
import { listActions, otherSide, type Play, projectedTotal, sideOfSeat } from "../actions";
import type { ChaharBargState } from "../rules";

export interface CardTable extends BaseGameModule<ChaharBargState> {
  readonly hand: HeldHand;
  /** The player who uses this device: on a shared device the one on turn, null for spectators. */
  readonly owner: PlayerId | null;
  /** The selected hand card, and the table cards selected for it to capture. */
  readonly selected: CardCode | null;
  readonly taking: readonly CardCode[];
  selectCard(card: CardCode): void;
  toggleTaking(card: CardCode): void;
}

type Action = ReturnType<typeof listActions>[number];

export function openActions({ state, owner, hand }: CardTable): Action[] {
  return state && owner !== null && hand.complete ? listActions(state, owner) : [];
}

/** The selection as a move; null while it isn't a legal one. */
export function selectedPlay(table: CardTable): Play | null {
  const { selected, taking } = table;
  const isSelected = (action: Action): action is Play =>
    action.type === "play" &&
    action.card === selected &&
    action.capture.length === taking.length &&
    action.capture.every((card) => taking.includes(card));
  return openActions(table).find(isSelected) ?? null;
}

export function projectedTotals(state: ChaharBargState): [number, number] {
  return [projectedTotal(state, 0), projectedTotal(state, 1)];
}

/** Result if this player claimed the match now; null when that isn't allowed. */
export function claimOutcome(table: CardTable): "wins" | "ties" | "loses" | null {
  const { state, owner } = table;
  if (!state || !openActions(table).some(({ type }) => type === "claim")) return null;
  const side = sideOfSeat(state.players.indexOf(owner!));
  const totals = projectedTotals(state);
  const lead = totals[side] - totals[otherSide(side)];
  return lead > 0 ? "wins" : lead < 0 ? "loses" : "ties";
}
