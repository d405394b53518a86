import type { CueTableSpec } from "../tablePhysics";
import type { BallAppearance } from "./ballFace";
import type { Place } from "./units";

/** The appearance of a table. Lengths are in table units. */
export interface TableLook {
  /** The key of the scene, and the prefix of its textures. */
  key: string;
  table: CueTableSpec;
  finish: "graphite" | "walnut";
  cloth: string;
  /**
   * `line` is the y of the line across the table, `semicircle` the radius of the half circle below
   * it.
   */
  line: number;
  semicircle?: number;
  spots: readonly Place[];
  ball(id: number): BallAppearance;
}
