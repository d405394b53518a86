import { bead, raised } from "../../../kit/flat";
import { box, oval } from "../../../kit/outline";
import { fill, linear, stroke } from "../../../kit/paint";
import type { ToneName } from "../../../kit/palette";
import { group, place, type Svg } from "../../../kit/svg";
import { lesson } from "./lesson";

const track = (d: string): Svg =>
  group(
    {},
    stroke(d, "#7c4a2c", 40, { "stroke-dasharray": "8 14", "stroke-linecap": "butt" }),
    stroke(d, "#dfe6f2", 26, { "stroke-linecap": "butt" }),
    stroke(d, "#3f7a54", 17, { "stroke-linecap": "butt" }),
  );
const station = (y: number, tone: ToneName, sign: Svg): Svg =>
  place(
    626,
    y,
    {},
    raised(box(-56, -20, 112, 62, 8), "ivory", 6),
    raised("M-70-18L-46-48H46L70-18z", tone, 4),
    place(0, 12, {}, sign),
  );
/** The same signs as on the table. */
const sign = (colour: string, d: string): Svg =>
  group({}, fill(oval(0, 0, 19), colour), fill(d, "#f6f8ff"));
const diamond = sign("#4a63e0", "M0-13L10 0L0 13L-10 0z");
const sun = sign("#e6a828", "M0-14L3.6-3.6L14 0L3.6 3.6L0 14L-3.6 3.6L-14 0L-3.6-3.6z");

export default lesson("railkeeper", {
  // A train with a sun approaches a junction. The lit rails lead to the station with the same sign.
  learn: group(
    {},
    fill(box(0, 0, 720, 360), linear(["#4f9a62", "#1f5a44"], 70)),
    track("M330 180C420 180 440 276 560 276"),
    track("M-10 180H330C420 180 440 92 560 92"),
    stroke("M330 180C420 180 440 92 560 92", "#65e1b1", 10),
    stroke(oval(330, 180, 34), "#0d1522", 11, { opacity: 0.5 }),
    stroke(oval(330, 180, 34), "#65e1b1", 6),
    place(
      386,
      156,
      { turn: -42 },
      fill("M18 0L-12-17V17z", "#65e1b1"),
      stroke("M18 0L-12-17V17z", "#0d1522", 2.5),
    ),
    station(92, "amber", sun),
    station(276, "sky", diamond),
    place(
      156,
      180,
      {},
      raised(box(-96, -26, 84, 50, 10), "amber", 6),
      raised(box(-2, -28, 100, 54, 18), "amber", 6),
      stroke("M-14 0H0", "#14182e", 8),
      bead(72, -2, 13, "ivory"),
      place(-54, -1, { scale: 0.9 }, sun),
      fill(box(8, -16, 34, 28, 8), "#ffe29a"),
    ),
  ),
});
