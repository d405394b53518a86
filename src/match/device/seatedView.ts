import type { TablePresentation } from "@/runtime/contract";
import type { GameState, PlayerId } from "@/runtime/rules/state";
import type { LocalResult } from "./localTable";
import type { TableStanding } from "./tableKind";

/** Everything the screen shows of a table with several seats. */
export interface SeatedView extends TableStanding {
  /** What the game draws around its board; a new one when it says something new of the same state. */
  presentation: TablePresentation | null;
  state: GameState | null;
  seq: number;
  /** The seat that holds the turn, or held it last. */
  turnSeat: PlayerId | null;
  /** Null while the game runs. */
  result: LocalResult | null;
  /** Seats that a bot is thinking for. */
  thinking: readonly PlayerId[];
  /** End of the running turn by the table's time, where there is a turn clock. */
  deadline: number | null;
  /** How far the table's time is behind the device's. */
  restedMs: number;
  missedTurns: Readonly<Record<PlayerId, number>>;
  /** The device goes to this player; the board stays covered until they have it. */
  handoff: { seat: PlayerId; taken(): void } | null;
  /** Choices made in secret are being shown before the device goes on. */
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
  handoff: null,
  revealing: false,
};
