import type { TablePresentation } from "@/runtime/contract";
import type { GameState, PlayerId } from "@/runtime/rules/state";
import type { LocalResult } from "./localTable";
import type { TableViewBase } from "./tableKind";

export interface SeatedView extends TableViewBase {
  /** Replaced by a new object when its texts change, even if the state is the same. */
  presentation: TablePresentation | null;
  state: GameState | null;
  seq: number;
  /** The seat whose turn it is, or was last. */
  turnSeat: PlayerId | null;
  /** Null until the game is over. */
  result: LocalResult | null;
  thinking: readonly PlayerId[];
  /** End of the current turn in the table's own time; null without a turn clock. */
  deadline: number | null;
  /**
   * Total time for which the table's clock was stopped. Add it to `deadline` to get device time.
   */
  restedMs: number;
  missedTurns: Readonly<Record<PlayerId, number>>;
  /** Players who have missed too many turns. The others play on. */
  forfeited: readonly PlayerId[];
  /** The next player to take the device. The board stays covered until `taken` is called. */
  handoff: { seat: PlayerId; taken(): void } | null;
  /** Simultaneous choices are being revealed before the device is passed on. */
  revealing: boolean;
}

export const FIRST_SEATED_VIEW: SeatedView = {
  status: "loading",
  save: "saved",
  presentation: null,
  state: null,
  seq: 0,
  turnSeat: null,
  result: null,
  thinking: [],
  deadline: null,
  restedMs: 0,
  missedTurns: {},
  forfeited: [],
  handoff: null,
  revealing: false,
};
