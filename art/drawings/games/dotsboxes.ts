/*
 * Draws a board of four by four pegs with some boxes already closed. Pegs, bars and coloured fills
 * use the same grid lines, -156, -52, 52 and 156. Fills are painted first, bars over them and pegs
 * last, so the pegs hide the ends and joins of the bars.
 */
import { lifted, sculpt } from "../../kit/light";
import { box, oval } from "../../kit/outline";
import { fill, linear, skin, stroke } from "../../kit/paint";
import { group } from "../../kit/svg";
import { gameSet } from "./set";

const at = [-156, -52, 52, 156];
const peg = (x: number, y: number, r = 17) => fill(oval(x, y, r), skin("brass"));
const bar = (d: string, tone: "ruby" | "sky") => lifted(4, sculpt(4, stroke(d, skin(tone), 17)));
/**
 * Takes the upper left peg of a box. Lines are 104 apart, so a fill of 92 set in by 6 is centred
 * between them.
 */
const claimed = (x: number, y: number, paint: string) => fill(box(x + 6, y + 6, 92, 92, 14), paint);
const RUBY = linear(["#ff8d84", "#c02a44"], 60);
const SKY = linear(["#8fd0f5", "#2f78bc"], 60);

/**
 * A filled box must have four bars around it. The sky path adds an inner bar at y -52 because it
 * encloses two boxes. The ruby bar at the lower left closes nothing, so no fill goes with it.
 */
export default gameSet({
  id: "dotsboxes",
  loading: 3,
  ground: "dusk",
  motif: group(
    {},
    lifted(10, sculpt(6, fill(box(-206, -206, 412, 412, 44), linear(["#fff8e6", "#ecd8b2"], 60)))),
    claimed(-156, -156, RUBY),
    claimed(-52, -156, SKY),
    claimed(-52, -52, SKY),
    claimed(52, 52, RUBY),
    bar("M-156-156H-52V-52H-156z", "ruby"),
    bar("M-52-156H52V52H-52z M-52-52H52", "sky"),
    bar("M52 52H156V156H52z", "ruby"),
    bar("M-156 52V156", "ruby"),
    sculpt(5, ...at.flatMap((y) => at.map((x) => peg(x, y)))),
  ),
  loose: [
    sculpt(4, fill(box(-45, -45, 90, 90, 16), skin("ruby"))),
    sculpt(4, fill(box(-45, -45, 90, 90, 16), skin("sky"))),
    sculpt(7, peg(0, 0, 34)),
  ],
});
