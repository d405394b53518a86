import { glint, ground, lifted, polish, sculpt } from "../../kit/light";
import { box, line, oval, star } from "../../kit/outline";
import { fill, radial, skin, stroke } from "../../kit/paint";
import { type ToneName, toneOf } from "../../kit/palette";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

const balloon = (tone: ToneName) => {
  const { light, base, deep } = toneOf(tone);
  return group(
    {},
    sculpt(4, fill("M-11 60L11 60L17 76Q0 70-17 76z", skin(tone))),
    sculpt(
      14,
      fill(
        "M0-66C40-66 62-36 60 0C58 34 24 60 0 64C-24 60-58 34-60 0C-62-36-40-66 0-66z",
        radial([light, [0.5, base], deep], 0.35, 0.3, 0.85),
      ),
    ),
    glint(-26, -34, 15, 10),
  );
};

/** A pressure dial whose hand stands just before the red. */
const dial = group(
  {},
  polish(6, fill(oval(0, 0, 62), skin("brass"))),
  fill(oval(0, 0, 49), "#fff6e2"),
  stroke("M-33 18A38 38 0 0 1 18-33", "#2fa37c", 12),
  stroke("M22-31A38 38 0 0 1 33 18", "#d3324a", 12),
  stroke("M0 4L14-28", "#1c2450", 8),
  fill(oval(0, 4, 8), "#1c2450"),
);

export default gameSet({
  id: "balloon",
  loading: 1,
  ground: "sky",
  motif: group(
    {},
    ...[-170, 176].map((x, i) => fill(star(x, -120 + i * 26, 30, 9, 4), "#fff", { opacity: 0.8 })),
    ground(0, 206, 130, 22),
    stroke(
      line(
        [
          [0, 96],
          [16, 120],
          [2, 150],
          [0, 176],
        ],
        1,
      ),
      "#8d1a38",
      9,
    ),
    place(0, -48, { scale: 2.36 }, balloon("ruby")),
    sculpt(6, fill(box(-36, 150, 72, 56, 14), skin("steel"))),
    lifted(8, place(124, 136, { scale: 1.08 }, dial)),
  ),
  loose: [
    place(0, 0, { scale: 0.8 }, balloon("amber")),
    place(0, 0, { scale: 0.8 }, balloon("jade")),
    place(0, 0, { scale: 0.8 }, balloon("ruby")),
  ],
});
