import type { AimGuide } from "./aimGuide";
import type { Place } from "./units";

/** What the table shows beside its balls: where the white may go, and what a strike would do. */
export interface TableView {
  /** `place`: the white is in hand. `watch`: nobody aims here now. */
  mode: "place" | "aim" | "watch";
  /** Where the white lies, or would be put. */
  cue: Place | null;
  placeable: boolean;
  aim: number;
  /** How far the cue is drawn back, 0 to 1. */
  draw: number;
  guide: AimGuide | null;
  /** The pocket that is named for the last ball, and whether one is to be named. */
  pocket: number | null;
  callPockets: boolean;
  /** The finger is too coarse for what it does: the touch is shown larger. */
  magnify: boolean;
  /** Balls that can be named, the one that is, and whether they are ringed. */
  nominations?: readonly number[];
  nominated?: number | null;
  showNominations?: boolean;
}

export const WATCH_VIEW: TableView = {
  mode: "watch",
  cue: null,
  placeable: true,
  aim: 0,
  draw: 0,
  guide: null,
  pocket: null,
  callPockets: false,
  magnify: false,
};
