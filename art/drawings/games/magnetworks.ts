import { lifted, polish, sculpt } from "../../kit/light";
import { box, oval, star } from "../../kit/outline";
import { fill, linear, skin, stroke } from "../../kit/paint";
import type { ToneName } from "../../kit/palette";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

export const cog = (tone: ToneName) =>
  polish(
    3.5,
    fill(star(0, 0, 56, 42, 8, 7) + oval(0, 0, 17), skin(tone), { "fill-rule": "evenodd" }),
  );

/** A horseshoe magnet with its poles at the bottom. */
export const magnet = group(
  {},
  sculpt(
    13,
    fill(
      "M-100 74V-10C-100-132 100-132 100-10V74H44V-10C44-62-44-62-44-10V74z",
      linear(["#ff8d84", "#d3324a", "#a01e3c"], 60),
    ),
  ),
  polish(7, fill(box(-101, 62, 58, 50, 5) + box(43, 62, 58, 50, 5), skin("steel"))),
);

export default gameSet({
  id: "magnetworks",
  loading: 1,
  ground: "stone",
  motif: group(
    {},
    lifted(10, place(6, -92, { scale: 1.34, turn: 10 }, magnet)),
    stroke("M-118 70L-122 84M-84 76L-86 90M56 96L54 110M92 102L92 116", "#ffe29a", 9),
    lifted(8, place(-94, 158, { scale: 1.35, turn: 8 }, cog("brass"))),
    lifted(8, place(70, 168, { scale: 1, turn: 20 }, cog("copper"))),
  ),
  loose: [cog("brass"), place(0, 0, { scale: 0.5 }, magnet), cog("steel")],
});
