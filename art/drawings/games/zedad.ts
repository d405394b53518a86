/*
 * Draws four earth tiles on which a channel runs from a round pool to a garden with cypresses.
 * Each tile is drawn around 0,0 with its own piece of water and then placed. The pool, waves and
 * trees are laid over them in the coordinates of the whole picture.
 */
import { ground, lifted, sculpt } from "../../kit/light";
import { blob, box, oval } from "../../kit/outline";
import { fill, linear, radial, skin, stroke } from "../../kit/paint";
import { group, place, type Svg } from "../../kit/svg";
import { gameSet } from "./set";

/** A cypress standing on 0,0. */
const cypress = group(
  {},
  ground(0, 0, 34, 10),
  fill(box(-6, -22, 12, 24, 4), "#6e3a20"),
  sculpt(
    10,
    fill(
      blob(
        [
          [0, -150],
          [19, -96],
          [25, -46],
          [0, -12],
          [-25, -46],
          [-19, -96],
        ],
        0.9,
      ),
      skin("felt"),
    ),
  ),
);

/**
 * One path in three widths gives bank, water and shine. Butt ends stop the channel exactly at the
 * tile's edge instead of running past it.
 */
const water = (d: string): Svg =>
  group(
    {},
    stroke(d, "#7c4a2c", 78, { "stroke-linecap": "butt" }),
    stroke(d, "#3fa2e6", 56, { "stroke-linecap": "butt" }),
    stroke(d, "#8fdcff", 26, { "stroke-linecap": "butt", opacity: 0.6 }),
  );
/**
 * Two bends, 26 wide in all and centred on x; the t command mirrors the first bend, so the second
 * dips.
 */
const wave = (x: number, y: number) =>
  stroke(`M${x - 13} ${y}q6.5-7 13 0t13 0`, "#fff", 4.5, { opacity: 0.9 });
const earth = (d: string, garden = false) =>
  group(
    {},
    sculpt(
      6,
      fill(
        box(-97, -97, 194, 194, 26),
        linear(garden ? ["#c8ec84", "#5c9a3c"] : ["#ffe0a8", "#d49a58"], 60),
      ),
    ),
    water(d),
  );
const bend = earth("M0-97Q0 0 97 0");

/**
 * Tiles are 194 wide and 204 apart, which leaves a gap of 10. The channel must meet across it: the
 * upper left tile ends at -102,-5 and the lower left one starts at -102,5. The open end in the
 * upper left tile is hidden by the pool.
 */
export default gameSet({
  id: "zedad",
  loading: 3,
  ground: "copper",
  motif: group(
    {},
    lifted(9, place(-102, 102, {}, earth("M0-97Q0 0 97 0"))),
    lifted(9, place(102, 102, {}, earth("M-97 0Q0 0 0-97"))),
    lifted(9, place(-102, -102, {}, earth("M0 97V0"))),
    lifted(9, place(102, -102, {}, earth("M0 97V20", true))),
    lifted(6, sculpt(8, fill(oval(-102, -112, 64), skin("stone")))),
    fill(oval(-102, -112, 46), radial(["#e8fbff", "#4fb0ea"], 0.4, 0.35, 0.7)),
    ...[
      [-102, -122],
      [-92, -102],
      [-102, 18],
      [-66, 92],
      [0, 102],
      [64, 92],
      [102, 20],
    ].map(([x, y]) => wave(x!, y!)),
    place(36, -64, { scale: 0.95 }, cypress),
    place(102, -98, { scale: 0.95 }, cypress),
    place(168, -64, { scale: 0.95 }, cypress),
  ),
  loose: [
    place(0, 0, { scale: 0.5 }, bend),
    place(0, 60, { scale: 0.8 }, cypress),
    place(0, 0, { scale: 0.5 }, bend),
  ],
});
