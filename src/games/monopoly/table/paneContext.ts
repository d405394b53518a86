import type { TextOptions } from "@/runtime/contract";
import type { PlayerId } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { ActionType, BankLineType, PropertyState } from "../state";

/**
 * Everything that panes and advice need. The functions that build panes take it as their first
 * argument and return elements. The table handles clicks on their buttons by `data-mp`.
 */
export interface PaneContext {
  /** `choices` and `bankOrder` are empty if this device doesn't play for the player on turn. */
  state: PropertyState;
  doc: Document;
  t(key: string, options?: TextOptions): string;
  /** For texts with a number, which selects the plural form. */
  counted(key: string, count: number): string;
  name(player: PlayerId): string;
  /** Formats an integer in the digits of the language. */
  num(value: number): string;
  /**
   * The player that this device plays for: on a shared device the player on turn. Null for
   * spectators, and while the device is being passed on.
   */
  mySeat: PlayerId | null;
  /** Joins the non-empty parts into one line. */
  join(...parts: unknown[]): string;
  /** Whether this device can make a move now. */
  enabled: boolean;
  /** The `data-identity` of the button that needs a second tap. */
  armed: string | null;
  /** Cash that has been entered for the open offer but not sent yet. */
  tradeDraft: TradeCashDraft | null;
  /** The deed selected for return in the opening draft. */
  draftChoice: number | null;
}

export interface TradeCashDraft {
  /** The id of the offer. */
  id: number;
  payer: "sender" | "recipient";
  amount: number;
}

export interface TableAdvice {
  title: string;
  reason: string;
  /** The space that the advice is about. */
  position?: number;
  /** The recommended line. Missing if the advice is to wait. */
  action?: BankLineType | "claim";
  /** The recommended purchase decision in the dock. */
  purchaseAction?: Extract<ActionType, "buy" | "decline">;
}

/** Input that hasn't been sent as a move yet. The desk stores it. */
export type Unsent = Pick<PaneContext, "armed" | "tradeDraft" | "draftChoice">;

export const NOTHING_UNSENT: Unsent = { armed: null, tradeDraft: null, draftChoice: null };

/** `isWaiting`: the player's view of an offer hasn't arrived yet. */
export function paneContext(
  table: BaseGameModule<PropertyState>,
  state: PropertyState,
  unsent: Unsent = NOTHING_UNSENT,
  isWaiting = false,
): PaneContext {
  const isPassedOn = table.isPassedOn();
  const acts = table.isOwnTurn(state) && !isPassedOn;
  return {
    state: acts ? state : { ...state, choices: [], bankOrder: null },
    doc: table.doc(),
    t: (key, options) => table.text(key, options),
    counted: (key, count) => table.counted(key, count),
    name: (player) => table.isolatedName(player),
    num: table.fmt(),
    mySeat: isPassedOn ? null : table.actingSeat(state.turn),
    join: (...parts) => table.joined(...parts),
    enabled: acts && !table.pending && !isWaiting,
    ...unsent,
  };
}
