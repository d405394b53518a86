import { FINISHED_PHASE } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { HeldHand } from "../../cards/heldHand";
import type { CardCode, Suit } from "../../cards/identity";
import type { HokmState, ResolvedTrick } from "../rules";
import { followCards, type Team, teamOfSeat } from "../tricks";
import type { DisplayCue } from "./cue";

/** What the parts of the table know of it. */
export interface HokmTable extends BaseGameModule<HokmState> {
  readonly hand: HeldHand;
  /** Waits for its confirmation. */
  readonly selected: CardCode | null;
  /** On its way to the referee. */
  readonly sent: CardCode | null;
  readonly cue: DisplayCue;
  /** False while the last trick is still looked at. */
  readonly windowOpen: boolean;
  selectCard(card: CardCode): void;
  refuseCard(): void;
}

/** What the player at this device can do now, or what is waited for. */
export type CommandMode =
  | "finished"
  | "resolving"
  | "waiting"
  | "pending"
  | "syncing"
  | "choose-trump"
  | "choose-card"
  | "confirm";

export function commandMode(table: HokmTable, state: HokmState): CommandMode {
  if (state.phase === FINISHED_PHASE) return "finished";
  if (!table.windowOpen) return "resolving";
  if (!table.mayMove(state)) return "waiting";
  if (table.pending) return "pending";
  if (!table.hand.complete) return "syncing";
  if (state.phase === "trump") return "choose-trump";
  return table.selected ? "confirm" : "choose-card";
}

export function mayPlayCard(table: HokmTable, state: HokmState): boolean {
  return ["choose-card", "confirm"].includes(commandMode(table, state));
}

/** The seat that is drawn nearest: a spectator's is the first. */
export function viewSeat(table: HokmTable, state: HokmState): number {
  const player = table.actingSeat(state.turn);
  return Math.max(0, player === null ? 0 : state.players.indexOf(player));
}

/** The team of whoever plays at this device. */
export function ownTeam(table: HokmTable, state: HokmState): Team | null {
  return table.spectating() ? null : teamOfSeat(viewSeat(table, state));
}

/** The trick that is decided and still lies there. */
export function resolvedTrick(
  { cue, windowOpen }: HokmTable,
  { phase, lastTrick }: HokmState,
): ResolvedTrick | null {
  if (phase === FINISHED_PHASE) return cue.kind === "trick" ? cue.resolved : lastTrick;
  return cue.kind === "trick" && !windowOpen ? cue.resolved : null;
}

/** The next hand is dealt already, and the last trick of the one before is still looked at. */
export function isHoldingLastHand(table: HokmTable, state: HokmState): boolean {
  return state.phase === "trump" && state.lastHand !== null && resolvedTrick(table, state) !== null;
}

/** The trump that counts for what is shown. */
export function shownTrump(table: HokmTable, state: HokmState): Suit | null {
  return state.trump ?? (resolvedTrick(table, state) ? (state.lastHand?.trump ?? null) : null);
}

/** The cards of the hand that may be played. */
export function openCards(table: HokmTable, state: HokmState): CardCode[] {
  return followCards(table.hand.cards, state.trick.plays);
}

/** The one card that can be played, while it can be. */
export function onlyCard(table: HokmTable, state: HokmState): CardCode | null {
  if (commandMode(table, state) !== "choose-card") return null;
  const cards = openCards(table, state);
  return cards.length === 1 ? cards[0]! : null;
}
