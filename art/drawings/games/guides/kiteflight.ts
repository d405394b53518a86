import { bead } from "../../../kit/flat";
import { oval, polygon } from "../../../kit/outline";
import { fill, linear, stroke } from "../../../kit/paint";
import { group, place, type Svg } from "../../../kit/svg";
import { lesson, way } from "./lesson";

const corners = { top: [0, -62], right: [44, -10], foot: [0, 62], left: [-44, -10] } as const;
const { top, right, foot, left } = corners;
const kite = group(
  {},
  stroke("M0 62Q-18 84 0 104T-10 140", "#fff3da", 4),
  fill("M0 84L-14 76V92zM0 84L14 76V92zM-4 118L-18 110V126zM-4 118L10 110V126z", "#e2485a"),
  fill(polygon([top, [0, -10], left]), "#ff8d84"),
  fill(polygon([top, right, [0, -10]]), "#ffd56a"),
  fill(polygon([left, [0, -10], foot]), "#5fd0a0"),
  fill(polygon([[0, -10], right, foot]), "#7fc4f0"),
  stroke("M0-62V62M-44-10H44", "#7c4a1c", 4),
);
const cloud = (x: number, y: number, scale: number): Svg =>
  place(
    x,
    y,
    { scale },
    fill(oval(-34, 4, 28) + oval(0, -8, 36) + oval(36, 4, 26), "#f4f6ff", { opacity: 0.9 }),
  );

export default lesson("kiteflight", {
  // The kite flies straight below the next gate, and the wind carries it up between the posts.
  learn: group(
    {},
    fill("M0 0H720V360H0z", linear(["#3f8fd0", "#8fd0f5"], 90)),
    cloud(120, 100, 1),
    cloud(610, 250, 0.9),
    cloud(580, 60, 0.6),
    stroke("M180 250q30-16 60 0t60 0M420 180q30-16 60 0t60 0", "#fff", 6, { opacity: 0.6 }),
    stroke("M266 70H454", "#ffe29a", 7, { "stroke-dasharray": "3 17" }),
    bead(262, 70, 25, "ruby"),
    bead(458, 70, 25, "ruby"),
    way([360, 164], [360, 40]),
    place(360, 218, { scale: 0.92 }, kite),
  ),
});
