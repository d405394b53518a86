import { shade } from "../../../kit/flat";
import { box, line, oval } from "../../../kit/outline";
import { fill, linear, stroke } from "../../../kit/paint";
import { group, place } from "../../../kit/svg";
import pieces from "../../pieces/headfootball";
import { arrow, lesson, tablePieces } from "./lesson";

const piece = tablePieces(pieces);
/** The same ball as on the table. */
const ball = group(
  {},
  fill(oval(0, 0, 32), "#0b0e1c"),
  fill(oval(0, 0, 28), "#f4f6ff"),
  fill("M-12-12L6-18L18 0L3 15L-15 6z", "#0b0e1c"),
);

export default lesson(
  "headfootball",
  {
    // The player runs towards the ball and jumps to head it into the goal.
    learn: group(
      {},
      // The courtyard, where a player's first match takes place.
      fill(box(0, 0, 720, 360), linear(["#6fb8ee", "#cfe9fa"], 90)),
      fill(box(0, 168, 720, 120), linear(["#f6d9a4", "#eeb878"], 90)),
      fill(
        [0, 1, 2, 3, 4]
          .map(
            (i) =>
              `M${28 + i * 144} 284V224Q${28 + i * 144} 198 ${72 + i * 144} 182Q${116 + i * 144} 198 ${116 + i * 144} 224V284z`,
          )
          .join(""),
        "#dba876",
      ),
      fill(box(0, 160, 720, 12, 3), "#fbe9c4"),
      fill(box(0, 282, 720, 78), linear(["#2f8f5c", "#1f6a48"], 90)),
      stroke("M0 284H720", "#f4f6ff", 4),
      stroke(
        line(
          [
            [716, 104],
            [626, 104],
            [626, 282],
          ],
          0,
        ),
        "#fff3da",
        11,
      ),
      stroke(
        "M644 120V276M668 120V276M692 120V276M636 146H716M636 182H716M636 218H716M636 254H716",
        "#fff3da",
        2.5,
        { opacity: 0.45 },
      ),
      shade(236, 290, 70, 12),
      shade(392, 290, 40, 8),
      piece("headfootball/arm-0", [188, 236], 40),
      piece("headfootball/arm-0", [266, 236], 40),
      piece("headfootball/boot-0", [214, 272], 54),
      piece("headfootball/boot-0", [252, 276], 54),
      piece("headfootball/body-0", [226, 236], 78),
      piece("headfootball/head-0", [230, 168], 124),
      place(388, 176, { scale: 1.05 }, ball),
      arrow([230, 92], [230, 26]),
      arrow([300, 236], [382, 236]),
      arrow([436, 168], [604, 180], 26, "#8fe8a8"),
    ),
  },
  pieces,
);
