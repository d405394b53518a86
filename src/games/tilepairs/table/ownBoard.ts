import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { TilePairsState } from "../state";
import { hasOwnBoard } from "./picks";

/**
 * Public states don't have the player's board. If one follows the player's own view, this adds the
 * known board.
 */
export function withOwnBoard(held: TilePairsState | null, next: TilePairsState): TilePairsState {
  if (!held || held.myPlayer === null || next.myPlayer === held.myPlayer) return next;
  const isSameRace =
    next.phase !== "starting" &&
    next.round === held.round &&
    next.players.every((player, seat) => player === held.players[seat]);
  if (!isSameRace) return next;
  const { privateBoard, myPlayer, myHint, myHintsUsed, secret } = held;
  return { ...next, privateBoard, myPlayer, myHint, myHintsUsed, secret };
}

/**
 * Requests the state again if the player's own board is missing or doesn't match their number of
 * pairs.
 */
export interface BoardReader {
  readonly isReading: boolean;
  /** The last request didn't bring a matching board. */
  readonly hasFailed: boolean;
  /** Requests the state if necessary, once for each sequence number. */
  check(seq: number): void;
  read(): void;
}

export function createBoardReader(
  table: BaseGameModule<TilePairsState>,
  onChange: () => void,
): BoardReader {
  let askedAt = -1;
  let isReading = false;
  let hasFailed = false;
  const isMissing = ({ state } = table) =>
    !!state && state.phase !== "starting" && !table.spectating() && !hasOwnBoard(state);

  async function read(): Promise<void> {
    const { host } = table;
    if (isReading || !host?.resync) return;
    isReading = true;
    onChange();
    await host.resync().catch(() => {});
    isReading = false;
    hasFailed = isMissing();
    if (table.host) onChange();
  }

  return {
    get isReading() {
      return isReading;
    },
    get hasFailed() {
      return hasFailed;
    },
    check(seq) {
      if (!isMissing()) {
        if (!hasFailed) return;
        hasFailed = false;
        onChange();
      } else if (seq !== askedAt) {
        askedAt = seq;
        void read();
      }
    },
    read: () => void read(),
  };
}
