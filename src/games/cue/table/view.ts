import type { AimGuide } from "./aimGuide";
import type { Place } from "./units";

export interface TableView {
  /** `place`: the cue ball is in hand. `watch`: this player can't aim now. */
  mode: "place" | "aim" | "watch";
  /** Where the cue ball is, or where it will be placed. */
  cue: Place | null;
  placeable: boolean;
  aim: number;
  /** How far the cue is drawn back, 0 to 1. */
  draw: number;
  guide: AimGuide | null;
  /** The called pocket, and whether the player must call one. */
  pocket: number | null;
  callPockets: boolean;
  /** Whether to magnify the contact, for fine adjustments. */
  magnify: boolean;
  /** The balls that can be nominated, the nominated one, and whether to ring the choices. */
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
