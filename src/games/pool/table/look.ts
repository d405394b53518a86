import type { BallAppearance } from "../../cue/table/ballFace";
import type { TableLook } from "../../cue/table/look";
import { EIGHT } from "../judgement";
import { FOOT_SPOT } from "../opening";
import { headStringY, poolTable } from "../poolTable";

/** The cue ball, the solids and the eight. A stripe has the colour of the solid eight below it. */
const COLORS = [
  "#f2ead8",
  "#f0b429",
  "#2b49c4",
  "#d5333f",
  "#7a3fa8",
  "#ef7b22",
  "#1b9460",
  "#8a2f2a",
  "#15171d",
];

export const poolBall = (id: number): BallAppearance => ({
  color: COLORS[id > EIGHT ? id - EIGHT : id]!,
  marking: id,
});

export const POOL_LOOK: TableLook = {
  key: "pool-table",
  table: poolTable,
  finish: "graphite",
  cloth: "#2a74b4",
  line: headStringY,
  spots: [
    [poolTable.width / 2, headStringY],
    [FOOT_SPOT.x, FOOT_SPOT.y],
  ],
  ball: poolBall,
};
