import type { PlayerId } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { HeldHand } from "../../cards/heldHand";
import type { CardCode } from "../../cards/identity";
import { listActions, otherSide, type Play, projectedTotal, sideOfSeat } from "../actions";
import type { ChaharBargState } from "../rules";

/** What the parts of the table know of it. */
export interface CardTable extends BaseGameModule<ChaharBargState> {
  readonly hand: HeldHand;
  /** Who plays at this device: on a shared one whoever is on turn, for a spectator nobody. */
  readonly owner: PlayerId | null;
  /** The chosen card of the hand, and the table cards that it should take. */
  readonly selected: CardCode | null;
  readonly taking: readonly CardCode[];
  selectCard(card: CardCode): void;
  toggleTaking(card: CardCode): void;
}

type Action = ReturnType<typeof listActions>[number];

/** What the player at this device may do now. */
export function openActions({ state, owner, hand }: CardTable): Action[] {
  return state && owner !== null && hand.complete ? listActions(state, owner) : [];
}

/** The play that the selection stands for, once it is one. */
export function selectedPlay(table: CardTable): Play | null {
  const { selected, taking } = table;
  const isSelected = (action: Action): action is Play =>
    action.type === "play" &&
    action.card === selected &&
    action.capture.length === taking.length &&
    action.capture.every((card) => taking.includes(card));
  return openActions(table).find(isSelected) ?? null;
}

/** Both sides' scores if the round ended now. */
export function projectedTotals(state: ChaharBargState): [number, number] {
  return [projectedTotal(state, 0), projectedTotal(state, 1)];
}

/** What a claim would bring; null while none may be made. */
export function claimOutcome(table: CardTable): "wins" | "ties" | "loses" | null {
  const { state, owner } = table;
  if (!state || !openActions(table).some(({ type }) => type === "claim")) return null;
  const side = sideOfSeat(state.players.indexOf(owner!));
  const totals = projectedTotals(state);
  const lead = totals[side] - totals[otherSide(side)];
  return lead > 0 ? "wins" : lead < 0 ? "loses" : "ties";
}
