import { glow, polish, sculpt, soft } from "../../kit/light";
import { roundTree } from "../../kit/nature";
import { box, oval, polygon } from "../../kit/outline";
import { fill, linear, radial, skin, stroke } from "../../kit/paint";
import { mountains } from "../../kit/scenery";
import { group, place } from "../../kit/svg";
import { house } from "./monopoly";
import { gameSet } from "./set";

/** A small engine from the front, 200 wide, standing on 0,0. */
export const engine = group(
  {},
  sculpt(8, fill(box(-78, -216, 156, 130, 26), skin("sky"))),
  fill(box(-62, -194, 56, 46, 10) + box(6, -194, 56, 46, 10), linear(["#fff0b8", "#ffb84a"], 80)),
  sculpt(6, fill(box(-92, -232, 184, 26, 13), skin("amber"))),
  polish(
    6,
    fill(
      polygon(
        [
          [-26, -262],
          [26, -262],
          [17, -160],
          [-17, -160],
        ],
        6,
      ),
      skin("ebony"),
    ),
  ),
  sculpt(14, fill(oval(0, -92, 82), skin("ruby"))),
  sculpt(6, fill(oval(0, -90, 58), skin("ebony"))),
  stroke("M-40-90H40", "#6c78a8", 6),
  polish(4, fill(oval(0, -90, 11), skin("brass"))),
  polish(5, fill(oval(0, -160, 27), skin("brass"))),
  fill(oval(0, -160, 19), radial(["#ffffff", "#fff0b0", "#ffc850"])),
  sculpt(7, fill(box(-104, -40, 208, 28, 12), skin("ruby"))),
  sculpt(5, fill(oval(-74, -26, 17) + oval(74, -26, 17), skin("brass"))),
  sculpt(
    6,
    fill(
      polygon(
        [
          [-66, -16],
          [66, -16],
          [94, 22],
          [-94, 22],
        ],
        9,
      ),
      skin("steel"),
    ),
  ),
  ...[-44, -15, 15, 44].map((x) => stroke(`M${x}-10L${x * 1.36} 16`, "#4a5a80", 5)),
);

const track = group(
  {},
  ...[0, 1, 2, 3, 4, 5, 6, 7].map((i) => {
    const y = 74 + i * i * 9 + i * 14;
    const half = 62 + i * 34;
    return fill(box(-half, y, half * 2, 11 + i * 3, 5), linear(["#a8683c", "#5b2f1a"], 90));
  }),
  stroke("M-34 40L-336 810M34 40L336 810", "#dfe8fa", 11),
);

const station = group(
  {},
  place(-386, 138, { scale: 1.2 }, house("amber", 2)),
  sculpt(5, fill(box(-476, 134, 190, 18, 6), skin("stone"))),
);

/** On the left, because a button covers the right side on phones. */
const signal = place(
  -601,
  0,
  {},
  sculpt(3, fill(box(306, -86, 11, 220, 4), skin("steel"))),
  sculpt(5, fill(box(286, -124, 51, 92, 18), skin("ebony"))),
  fill(oval(311, -100, 14), "#5a2438"),
  fill(oval(311, -58, 14), "#6ff0a8"),
  glow(311, -58, 52, "#6ff0a8", 0.6),
);

export default gameSet({
  id: "railkeeper",
  loading: 1,
  ground: "sky",
  scene: group(
    {},
    place(-520, 0, {}, mountains(1040, 90, 250, "felt", 7, 5)),
    fill("M-540 60Q0 20 540 60V810H-540z", linear(["#a8cc62", "#3c8048", "#164638"], 90)),
    roundTree(-480, 120, 1.3, "felt"),
    station,
    signal,
    roundTree(318, 112, 0.9),
    roundTree(420, 116, 1.1),
    roundTree(498, 150, 1.5, "felt"),
    track,
  ),
  motif: group(
    {},
    soft(
      7,
      fill(oval(34, -206, 30) + oval(74, -224, 38) + oval(122, -220, 27), "#fff6e2", {
        opacity: 0.75,
      }),
    ),
    place(0, 138, { scale: 1.26 }, engine),
    glow(0, 22, 120, "#fff0b0", 0.6),
  ),
  hero: group(
    {},
    soft(7, fill(oval(34, -176, 26) + oval(76, -192, 34), "#fff6e2", { opacity: 0.75 })),
    place(0, 190, { scale: 1.3 }, engine),
  ),
  loose: [
    place(0, 55, { scale: 0.45 }, engine),
    place(0, 55, { scale: 0.45 }, engine),
    place(0, 55, { scale: 0.45 }, engine),
  ],
});
