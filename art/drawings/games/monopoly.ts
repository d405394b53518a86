import { ground, lifted, sculpt } from "../../kit/light";
import { roundTree } from "../../kit/nature";
import { box, polygon } from "../../kit/outline";
import { fill, linear } from "../../kit/paint";
import { type ToneName, toneOf } from "../../kit/palette";
import { coin, die } from "../../kit/pieces";
import { mountains } from "../../kit/scenery";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

/** A little house that stands on 0,0, 120 wide. */
export const house = (tone: ToneName, floors = 1) => {
  const tall = 62 * floors + 8;
  const { light, deep } = toneOf(tone);
  const windows = Array.from(
    { length: floors },
    (_, i) => box(-36, -52 - i * 62, 24, 28, 5) + box(12, -52 - i * 62, 24, 28, 5),
  ).join("");
  return group(
    {},
    ground(0, 0, 84, 18),
    sculpt(7, fill(box(-54, -tall, 108, tall, 8), linear([light, toneOf(tone).base], 60))),
    fill(windows, linear(["#fff0b8", "#ffb84a"], 90)),
    sculpt(
      7,
      fill(
        polygon(
          [
            [-74, -tall + 8],
            [0, -tall - 58],
            [74, -tall + 8],
          ],
          12,
        ),
        linear([toneOf(tone).base, deep], 60),
      ),
    ),
  );
};

export default gameSet({
  id: "monopoly",
  loading: 1,
  ground: "sky",
  scene: group(
    {},
    place(-520, 0, {}, mountains(1040, 170, 330, "dusk", 5, 5)),
    place(-430, 108, { scale: 0.9 }, house("sky", 3)),
    place(420, 112, { scale: 0.9 }, house("plum", 2)),
    fill("M-540 130Q0 70 540 130V810H-540z", linear(["#6fc28c", "#1f6f56", "#0f3f3c"], 90)),
    roundTree(-318, 132, 1),
    place(-400, 196, { scale: 1.06 }, house("rose")),
    roundTree(-486, 190, 1.2, "felt"),
    roundTree(322, 140, 1.1, "felt"),
    place(408, 200, { scale: 1.06 }, house("copper")),
    roundTree(498, 190, 1.2),
  ),
  motif: group(
    {},
    place(8, 106, { scale: 1.22 }, house("ruby", 3)),
    place(-122, 146, { scale: 1.22 }, house("jade")),
    place(128, 146, { scale: 1.22 }, house("amber", 2)),
    lifted(6, place(-34, 172, { scale: 0.66 }, coin()), place(24, 182, { scale: 0.66 }, coin())),
  ),
  loose: [place(0, 50, { scale: 0.8 }, house("jade")), coin(), die([3, 5])],
});
