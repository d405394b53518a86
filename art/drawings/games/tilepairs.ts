/*
 * Draws two raised flower tiles, a matching pair, in front of three others. Pictures are drawn
 * around 0,0 and passed to tile, which puts them on the ivory face. The same tiles return at a
 * smaller scale as the loose pieces.
 */
import { lifted, sculpt } from "../../kit/light";
import { box, oval } from "../../kit/outline";
import { fill, linear, skin, stroke } from "../../kit/paint";
import { type ToneName, toneOf } from "../../kit/palette";
import { group, place, type Svg } from "../../kit/svg";
import { gameSet } from "./set";

/** A thick ivory tile with a jade back, about 130 by 170. */
export const tile = (picture: Svg) =>
  group(
    {},
    sculpt(5, fill(box(-54, -68, 128, 172, 20), linear(["#4cc79a", "#11684f"], 60))),
    sculpt(5, fill(box(-66, -84, 128, 172, 20), linear(["#fffaf0", "#ecd9b6"], 60))),
    place(-2, 2, {}, picture),
  );

/**
 * One petal above the centre is turned about 0,0 in steps of 60 degrees. The petals reach in to 5
 * from the middle, and the amber disc of radius 15 covers those inner ends.
 */
export const flower = (tone: ToneName) =>
  group(
    {},
    sculpt(
      5,
      ...[0, 60, 120, 180, 240, 300].map((turn) =>
        place(0, 0, { turn }, fill(oval(0, -30, 17, 25), skin(tone))),
      ),
    ),
    sculpt(4, fill(oval(0, 0, 15), skin("amber"))),
  );
/**
 * Three columns of two canes. The middle one, i = 1, is red and sits 8 lower than its neighbours.
 */
const bamboo = sculpt(
  4,
  ...[-26, 0, 26].map((x, i) =>
    fill(
      box(x - 9, -54 + (i % 2) * 8, 18, 48, 8) + box(x - 9, 2 + (i % 2) * 8, 18, 48, 8),
      skin(i % 2 ? "ruby" : "jade"),
    ),
  ),
);
/**
 * The ring at index 2 is the middle one and takes the ruby tone, so the order of the list matters.
 */
const rings = group(
  {},
  ...[
    [-26, -36],
    [26, -36],
    [0, 4],
    [-26, 44],
    [26, 44],
  ].map(([x, y], i) =>
    group(
      {},
      stroke(oval(x!, y!, 15), toneOf(i === 2 ? "ruby" : "sky").base, 8),
      fill(oval(x!, y!, 5), toneOf("night").base),
    ),
  ),
);

export default gameSet({
  id: "tilepairs",
  loading: 1,
  ground: "leaf",
  motif: group(
    {},
    lifted(9, place(-132, 70, { scale: 1.08 }, tile(bamboo))),
    lifted(9, place(132, 70, { scale: 1.08 }, tile(rings))),
    lifted(9, place(0, 104, { scale: 1.08 }, tile(bamboo))),
    lifted(12, place(-76, -82, { scale: 1.25, turn: -6 }, tile(flower("ruby")))),
    lifted(12, place(84, -82, { scale: 1.25, turn: 6 }, tile(flower("ruby")))),
  ),
  loose: [
    place(0, 0, { scale: 0.6 }, tile(flower("ruby"))),
    place(0, 0, { scale: 0.6 }, tile(rings)),
    place(0, 0, { scale: 0.6 }, tile(bamboo)),
  ],
});
