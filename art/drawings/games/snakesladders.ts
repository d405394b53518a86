/*
 * Draws a snake lying over a leaning ladder, with a die and two pawns as loose pieces. The body
 * line is computed once and stroked twice, for the skin and for its pattern.
 */
import { lifted, sculpt } from "../../kit/light";
import { line, oval } from "../../kit/outline";
import { fill, linear, skin, stroke } from "../../kit/paint";
import { die, pawn } from "../../kit/pieces";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

const rungs = [-170, -112, -54, 4, 62, 120, 178].map((y) => `M-56 ${y}H56`).join("");
/**
 * The rungs end at 56 either side and the rails, 27 wide around 62, cover from 48.5 outwards.
 * Painted after the rungs, they hide the rung ends.
 */
const ladder = sculpt(
  6,
  stroke(rungs, skin("oak"), 19),
  stroke("M-62-214V214M62-214V214", linear(["#ffe0a8", "#c98a4a"], 0), 27),
);

/**
 * Runs from the tail to the neck. The last point, at x -50, lies inside the head shape, which is
 * filled later and hides the end.
 */
const body = line(
  [
    [176, 150],
    [84, 186],
    [-52, 168],
    [-104, 98],
    [-24, 42],
    [96, 10],
    [128, -70],
    [52, -122],
    [-50, -120],
  ],
  1,
);
export const snake = group(
  {},
  sculpt(
    19,
    stroke(body, linear(["#a8ea78", "#2f9a5c", "#0e5a48"], 60), 70),
    fill("M-30-172C-112-200-192-160-188-112C-184-62-100-54-30-86z", skin("jade")),
  ),
  stroke(body, "#ffe29a", 17, { "stroke-dasharray": "1 44", opacity: 0.9 }),
  stroke("M-186-104L-216-96M-216-96L-228-108M-216-96L-226-82", "#d3324a", 8),
  fill(oval(-116, -138, 23), "#fffdf2"),
  fill(oval(-123, -137, 12), "#10132a"),
  fill(oval(-127, -143, 4), "#fff"),
);

export default gameSet({
  id: "snakesladders",
  loading: 3,
  ground: "amber",
  motif: group(
    {},
    lifted(12, place(60, 0, { turn: 18 }, ladder)),
    lifted(10, place(12, 0, { scale: 0.95 }, snake)),
  ),
  loose: [die([4, 2]), place(0, 45, {}, pawn("ruby")), place(0, 45, {}, pawn("sky"))],
});
