import { oval } from "../../../kit/outline";
import { fill, linear, stroke } from "../../../kit/paint";
import { group, place, type Svg } from "../../../kit/svg";
import pieces from "../../pieces/kiteflight";
import { arrow, lesson, tablePieces } from "./lesson";

const piece = tablePieces(pieces);
const cloud = (x: number, y: number, scale: number): Svg =>
  place(
    x,
    y,
    { scale },
    fill(oval(-34, 4, 28) + oval(0, -8, 36) + oval(36, 4, 26), "#f4f6ff", { opacity: 0.9 }),
  );

/** A bow on the kite's tail. */
const bow = (x: number, y: number, colour: string): Svg =>
  fill(`M${x - 14} ${y - 9}L${x + 14} ${y + 9}V${y - 9}L${x - 14} ${y + 9}z`, colour);

/** A flag as on the table, one on each side of a gate. */
const flag = (x: number): Svg =>
  group(
    {},
    stroke(`M${x} 24V96`, "#7a4b2f", 9),
    fill(`M${x + 4} 24L${x + 48} 40L${x + 4} 58z`, "#f2c14e"),
  );

export default lesson(
  "kiteflight",
  {
    // The kite is right below the next gate, and the wind lifts it up between the posts.
    learn: group(
      {},
      fill("M0 0H720V360H0z", linear(["#3f8fd0", "#8fd0f5"], 90)),
      cloud(120, 100, 1),
      cloud(610, 250, 0.9),
      cloud(580, 60, 0.6),
      stroke("M180 250q30-16 60 0t60 0M420 180q30-16 60 0t60 0", "#fff", 6, { opacity: 0.6 }),
      stroke("M266 84H454", "#65e1b1", 7),
      flag(266),
      flag(454),
      arrow([360, 140], [360, 36]),
      stroke("M360 266Q376 282 362 296T366 322T360 350", "#20304f", 4),
      bow(367, 284, "#e0454f"),
      bow(364, 306, "#f2c14e"),
      bow(365, 328, "#e0454f"),
      piece("kiteflight/kite", [360, 214], 108),
    ),
  },
  pieces,
);
