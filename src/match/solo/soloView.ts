import type { SoloGame } from "@/runtime/solo/soloGame";
import type { TableStanding } from "../device/tableKind";

/** How a run stands, for the screen as a whole: seldom anything new, while `board` tells each move. */
export interface SoloView extends TableStanding {
  /** What the game says of its screen; null until it is there. */
  game: Pick<SoloGame, "layout" | "pausePrompt" | "best" | "daily" | "freeRestart"> | null;
  paused: boolean;
  /** The player may pause the run. */
  pausable: boolean;
  /** Coming back later continues the run. */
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

/** What there is to beat, which grows with each move of a run that beats it. */
export interface SoloRecord {
  /** Null while there is none. */
  best: number | null;
  /** The run on show has set it. */
  isNew: boolean;
}

export const NO_RECORD: SoloRecord = { best: null, isNew: false };
