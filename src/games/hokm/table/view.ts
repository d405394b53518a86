import { FINISHED_PHASE } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { HeldHand } from "../../cards/heldHand";
import type { CardCode, Suit } from "../../cards/identity";
import type { HokmState, ResolvedTrick } from "../rules";
import { followCards, type Team, teamOfSeat } from "../tricks";
import type { DisplayCue } from "./cue";

/** What the parts of the table can access. */
export interface HokmTable extends BaseGameModule<HokmState> {
  readonly hand: HeldHand;
  /** The selected card, not confirmed yet. */
  readonly selected: CardCode | null;
  /** The card sent to the server, not acknowledged yet. */
  readonly sent: CardCode | null;
  readonly cue: DisplayCue;
  /** False while the last trick is still shown. */
  readonly isTableClear: boolean;
  /** True until the winning card of a finished trick is highlighted. No text may name it earlier. */
  readonly isRevealing: boolean;
  selectCard(card: CardCode): void;
  refuseCard(): void;
}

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
  if (!table.isTableClear || table.hidesEnd()) return "resolving";
  if (state.phase === FINISHED_PHASE) return "finished";
  if (!table.isOwnTurn(state)) return "waiting";
  if (table.pending) return "pending";
  if (!table.hand.complete) return "syncing";
  if (state.phase === "trump") return "choose-trump";
  return table.selected ? "confirm" : "choose-card";
}

export function mayPlayCard(table: HokmTable, state: HokmState): boolean {
  return ["choose-card", "confirm"].includes(commandMode(table, state));
}

/** The seat drawn nearest to the viewer; the first seat for spectators. */
export function viewSeat(table: HokmTable, state: HokmState): number {
  const player = table.actingSeat(state.turn);
  return Math.max(0, player === null ? 0 : state.players.indexOf(player));
}

export function ownTeam(table: HokmTable, state: HokmState): Team | null {
  return table.spectating() ? null : teamOfSeat(viewSeat(table, state));
}

/** Returns the finished trick that is still shown. */
export function resolvedTrick(
  { cue, isTableClear }: HokmTable,
  { phase, lastTrick }: HokmState,
): ResolvedTrick | null {
  if (phase === FINISHED_PHASE) return cue.kind === "trick" ? cue.resolved : lastTrick;
  return cue.kind === "trick" && !isTableClear ? cue.resolved : null;
}

/**
 * True if the next hand is already dealt, but the last trick of the previous one is still shown.
 */
export function isHoldingLastHand(table: HokmTable, state: HokmState): boolean {
  return state.phase === "trump" && state.lastHand !== null && resolvedTrick(table, state) !== null;
}

/** The trump of the trick on display, which may belong to the previous hand. */
export function shownTrump(table: HokmTable, state: HokmState): Suit | null {
  return state.trump ?? (resolvedTrick(table, state) ? (state.lastHand?.trump ?? null) : null);
}

export function openCards(table: HokmTable, state: HokmState): CardCode[] {
  return followCards(table.hand.cards, state.trick.plays);
}

/** Returns the card if exactly one can be played now. */
export function onlyCard(table: HokmTable, state: HokmState): CardCode | null {
  if (commandMode(table, state) !== "choose-card") return null;
  const cards = openCards(table, state);
  return cards.length === 1 ? cards[0]! : null;
}
