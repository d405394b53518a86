import type { SoloGame } from "@/runtime/solo/soloGame";
import type { TableViewBase } from "../device/tableKind";

/**
 * The state of a run that concerns the whole screen. It rarely changes; `SoloTable.board` has the
 * updates for each move.
 */
export interface SoloView extends TableViewBase {
  /** The game's settings for the screen; null until it has loaded. */
  game: Pick<SoloGame, "layout" | "pausePrompt" | "best" | "daily" | "freeRestart"> | null;
  paused: boolean;
  pausable: boolean;
  /** The run can be continued later. */
  resumable: boolean;
  ended: boolean;
}

export const FIRST_SOLO_VIEW: SoloView = {
  status: "loading",
  game: null,
  save: "saved",
  paused: false,
  pausable: false,
  resumable: false,
  ended: false,
};

/** The best result. Rises with each move of a run that beats it. */
export interface SoloRecord {
  /** Null while there is none. */
  best: number | null;
  /** Set by the current run. */
  isNew: boolean;
}

export const NO_RECORD: SoloRecord = { best: null, isNew: false };
