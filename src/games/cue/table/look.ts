import type { CueTableSpec } from "../approach";
import type { BallAppearance } from "./ballFace";
import type { Place } from "./units";

/** What a table of its game looks like. Lengths are in table units. */
export interface TableLook {
  /** The scene's own name. */
  key: string;
  table: CueTableSpec;
  /** What the rails are made of. */
  finish: "graphite" | "walnut";
  cloth: string;
  /** The line across the table, and the half circle below it. */
  line: number;
  semicircle?: number;
  spots: readonly Place[];
  ball(id: number): BallAppearance;
}
