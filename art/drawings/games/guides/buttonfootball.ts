import { raised } from "../../../kit/flat";
import { box, oval, polygon, regular } from "../../../kit/outline";
import { fill, linear, stroke } from "../../../kit/paint";
import { group, type Point, place, type Svg } from "../../../kit/svg";
import { seats } from "../../pieces/set";
import { arrow, lesson } from "./lesson";

/** The emblems of the discs on the table, in a square of 24. */
const EMBLEMS = {
  red: "M14 2 5 13.5h6L9 22l10-12h-6z",
  blue: "M9.5 3h4L7 21H3zM17.5 3h4L15 21h-4z",
};

const disc = (x: number, y: number, side: keyof typeof EMBLEMS, isKeeper = false): Svg =>
  place(
    x,
    y,
    {},
    raised(oval(0, 0, 33), seats[side], 5),
    stroke(oval(0, 0, 30), seats[side].light, 3),
    isKeeper ? stroke(oval(0, 0, 24), "#fff", 3.5) : "",
    place(-19, -19, { scale: 1.58 }, fill(EMBLEMS[side], "#fff")),
  );

const ball = (x: number, y: number): Svg =>
  place(
    x,
    y,
    {},
    fill(oval(2, 4, 19), "#04120c", { opacity: 0.4 }),
    fill(oval(0, 0, 19), "#f6f8ff"),
    fill(regular(0, 0, 7.5, 5, 1), "#151820"),
    ...Array.from({ length: 5 }, (_, side) =>
      place(0, 0, { turn: 36 + 72 * side }, fill(regular(0, -14, 4.4, 5, 1), "#151820")),
    ),
    stroke(oval(0, 0, 19), "#151820", 2),
  );

/** The half of the pitch with the blue goal. Its corners are cut off. */
const PITCH: Point[] = [
  [-20, 30],
  [590, 30],
  [634, 74],
  [634, 286],
  [590, 330],
  [-20, 330],
];
const GOAL = box(634, 118, 52, 124, 6);

export default lesson("buttonfootball", {
  // The disc is pulled back. A dotted line shows that it will hit the ball towards the goal.
  learn: group(
    {},
    raised(box(-40, 6, 740, 340, 22), "walnut", 6),
    fill(polygon(PITCH), linear(["#2a8a63", "#17553f"], 50)),
    fill("M100 30H200V330H100zM300 30H400V330H300zM500 30H590L600 40V320L590 330H500z", "#fff", {
      opacity: 0.05,
    }),
    stroke(polygon(PITCH), "#fff", 4, { opacity: 0.85 }),
    stroke(`M80 30V330${oval(80, 180, 62)}M634 84H524V276H634M634 130H586V230H634`, "#fff", 3.5, {
      opacity: 0.7,
    }),
    fill(GOAL, "#123f30"),
    stroke(
      "M647 118V242M660 118V242M673 118V242M634 143H686M634 168H686M634 193H686M634 218H686",
      "#fff",
      1.5,
      { opacity: 0.5 },
    ),
    stroke(GOAL, "#fff", 5),
    stroke("M274 222L424 190", "#fff6e2", 8, { "stroke-dasharray": "1 19" }),
    stroke("M470 184L650 160", "#ffd56a", 7, { "stroke-dasharray": "1 17" }),
    arrow([214, 234], [96, 258]),
    disc(238, 228, "red"),
    ball(446, 186),
    disc(470, 86, "blue"),
    disc(456, 288, "blue"),
    disc(598, 220, "blue", true),
    disc(250, 92, "red"),
  ),
});
