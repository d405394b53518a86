import { raised } from "../../../kit/flat";
import { box, oval } from "../../../kit/outline";
import { fill, stroke } from "../../../kit/paint";
import { group, place } from "../../../kit/svg";
import { lesson, way } from "./lesson";

const bend = "M120 400V250Q120 120 260 120H760";

/** Seen from above, its nose to the right. */
const car = group(
  {},
  fill(box(-40, -30, 24, 60, 6) + box(18, -30, 24, 60, 6), "#14182e"),
  raised(box(-58, -25, 116, 50, 20), "ruby", 4),
  fill(box(-30, -18, 18, 36, 7) + box(12, -18, 20, 36, 8), "#bfe0f8"),
  fill(box(-56, -4, 112, 8), "#fff3da", { opacity: 0.85 }),
);

export default lesson("drift", {
  // The car steers into the bend and slides through it, its tail swinging out.
  learn: group(
    {},
    fill(box(0, 0, 720, 360), "#2f7a56"),
    stroke(bend, "#fff3da", 158),
    stroke(bend, "#e2485a", 158, { "stroke-dasharray": "26 26", "stroke-linecap": "butt" }),
    stroke(bend, "#4a5478", 136),
    stroke(bend, "#fff3da", 5, { "stroke-dasharray": "26 24", opacity: 0.6 }),
    stroke("M84 330C84 230 110 160 176 132M140 330C138 250 160 200 210 170", "#1b2140", 10, {
      opacity: 0.65,
    }),
    fill(oval(130, 194, 24) + oval(104, 226, 19) + oval(96, 258, 13), "#f4f6ff", { opacity: 0.55 }),
    place(206, 142, { turn: -6, scale: 1.24 }, car),
    way([310, 118], [470, 118]),
  ),
});
