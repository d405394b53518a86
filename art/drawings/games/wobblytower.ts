/*
 * Draws a leaning tower of brick floors on a shop, with the top floor hanging from lines. Every
 * floor comes from storey, which stands on 0,0, so the motif sets its lean by position and turn
 * alone. The shop stands on the same kind of base line.
 */
import { ground, sculpt } from "../../kit/light";
import { box, oval } from "../../kit/outline";
import { fill, linear, skin, stroke } from "../../kit/paint";
import { type ToneName, toneOf } from "../../kit/palette";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

/** One brick floor with arched windows, 200 by 76, standing on 0,0. */
export const storey = (tone: ToneName) => {
  const { light, base, deep } = toneOf(tone);
  const courses = [0, 1, 2, 3].map((row) => {
    // Odd rows move 14 to the right, half a brick, so that joints do not line up from row to row.
    const joints = Array.from(
      { length: 8 },
      (_, i) => `M${-98 + i * 28 + (row % 2) * 14} ${-74 + row * 16}v16`,
    );
    // In even rows the first joint, at -98, would lie on the wall's edge and is dropped. Index 7
    // is dropped in both cases: it would fall at 98 or, in odd rows, at 112, outside the wall.
    return `M-98 ${-58 + row * 16}H98${joints.slice(row % 2 ? 0 : 1, 7).join("")}`;
  });
  return group(
    {},
    sculpt(5, fill(box(-100, -76, 200, 76, 5), linear([light, base], 70))),
    stroke(courses.join(""), deep, 2, { opacity: 0.4 }),
    ...[-62, 0, 62].map((x) =>
      group(
        {},
        fill(`M${x - 20}-10V-44A20 20 0 0 1 ${x + 20}-44V-10z`, "#fff6e2"),
        fill(`M${x - 14}-10V-43A14 14 0 0 1 ${x + 14}-43V-10z`, linear(["#fff3c0", "#ffa83e"], 80)),
        stroke(`M${x}-56V-12M${x - 13}-34H${x + 13}`, "#fff6e2", 2.6),
      ),
    ),
    sculpt(2.5, fill(box(-106, -12, 212, 13, 4), skin("ivory"))),
  );
};

/**
 * Seven awning stripes of 37.7 run from -132 to about 132. The arc's radius of 18.85 is half a
 * stripe, so each ends in one round scallop.
 */
const shop = group(
  {},
  ground(0, 4, 170, 26),
  sculpt(6, fill(box(-122, -92, 244, 94, 8), skin("walnut"))),
  fill(box(-100, -58, 92, 60, 6) + box(14, -58, 84, 38, 6), linear(["#fff3c0", "#ffb84a"], 80)),
  sculpt(
    5,
    ...[0, 1, 2, 3, 4, 5, 6].map((i) =>
      fill(`M${-132 + i * 37.7}-100h37.7v34a18.85 15 0 0 1-37.7 0z`, i % 2 ? "#fff3dc" : "#e2485a"),
    ),
  ),
);

/**
 * Painted from the ground up. A floor is 76 × 1.04, about 79 high, which is the step from 98 to 19
 * and on to -60. The top one follows after 66 and is painted over the lines that hold it.
 */
export default gameSet({
  id: "wobblytower",
  loading: 1,
  ground: "dusk",
  motif: group(
    {},
    fill(oval(-168, -156, 40), "#ffe9b4"),
    place(0, 206, { scale: 1.08 }, shop),
    place(-12, 98, { turn: -2, scale: 1.04 }, storey("sky")),
    place(12, 19, { turn: 3, scale: 1.04 }, storey("rose")),
    place(-14, -60, { turn: -4, scale: 1.04 }, storey("jade")),
    stroke("M36-400L40-222M40-222L-50-202M40-222L134-188", "#ffe9b0", 5),
    place(44, -126, { turn: 10, scale: 1.04 }, storey("amber")),
  ),
  loose: [
    place(0, 25, { scale: 0.62 }, storey("amber")),
    place(0, 25, { scale: 0.62 }, storey("rose")),
    place(0, 25, { scale: 0.62 }, storey("sky")),
  ],
});
