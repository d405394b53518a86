import type { TextOptions } from "@/runtime/contract";
import type { PlayerId } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { ActionType, BankLineType, PropertyState } from "../state";

/**
 * What every pane and every piece of advice is made from. Their builders are pure: they take it first,
 * and answer elements whose buttons the table routes by `data-mp`.
 *
 *     const pane = auctionPane(context);
 */
export interface PaneContext {
  /** Without `choices` and `bankOrder` where this device does not play for whoever is on turn. */
  state: PropertyState;
  doc: Document;
  /** A text of the game. */
  t(key: string, options?: TextOptions): string;
  name(player: PlayerId): string;
  /** A whole number in the language's digits. */
  num(value: number): string;
  /** Whom this device plays for now: on a shared one whoever is on turn, for a spectator nobody. */
  mySeat: PlayerId | null;
  /** Joins what there is to say into one line; empty parts fall away. */
  join(...parts: unknown[]): string;
  /** Whoever presses a button now makes a move. */
  enabled: boolean;
  /** `data-identity` of the button that waits for its second tap. */
  armed: string | null;
  /** Cash of the open offer that has been typed, but not sent. */
  tradeDraft: TradeCashDraft | null;
  /** The deed picked to go back in the opening draft. */
  draftChoice: number | null;
}

export interface TradeCashDraft {
  /** The offer's. */
  id: number;
  payer: "sender" | "recipient";
  amount: number;
}

/** A suggestion with the numbers behind it. */
export interface TableAdvice {
  title: string;
  reason: string;
  /** The space that it is about. */
  position?: number;
  /** The line that it recommends; absent when it is to wait. */
  action?: BankLineType | "claim";
  /** The button in the dock that it is for. */
  purchaseAction?: Extract<ActionType, "buy" | "decline">;
}

/** What the player has begun in a pane and not yet played; the table holds it. */
export type Unsent = Pick<PaneContext, "armed" | "tradeDraft" | "draftChoice">;

export const NOTHING_UNSENT: Unsent = { armed: null, tradeDraft: null, draftChoice: null };

/** `isWaiting`: the table still awaits its own view of an offer. */
export function paneContext(
  table: BaseGameModule<PropertyState>,
  state: PropertyState,
  unsent: Unsent = NOTHING_UNSENT,
  isWaiting = false,
): PaneContext {
  const acts = table.mayMove(state);
  return {
    state: acts ? state : { ...state, choices: [], bankOrder: null },
    doc: table.doc(),
    t: (key, options) => table.text(key, options),
    name: (player) => table.isolatedName(player),
    num: table.fmt(),
    mySeat: table.actingSeat(state.turn),
    join: (...parts) => table.joined(...parts),
    enabled: acts && !table.pending && !isWaiting,
    ...unsent,
  };
}
