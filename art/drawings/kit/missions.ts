/** Icons of the daily and weekly missions. */
import { flame } from "../../kit/household";
import { lifted, sculpt } from "../../kit/light";
import { arrow } from "../../kit/marks";
import { oval, star } from "../../kit/outline";
import { fill, linear, skin } from "../../kit/paint";
import { calendar } from "../../kit/papers";
import { peak } from "../../kit/peak";
import { die, goldStar, pawn } from "../../kit/pieces";
import { group, place } from "../../kit/svg";
import { banner } from "../../kit/tools";
import { chest, cup, medal } from "../../kit/treasure";
import { smallPictures } from "./set";

const sun = sculpt(
  5,
  fill(star(0, 0, 62, 44, 12, 3), skin("amber")),
  fill(oval(0, 0, 40), linear(["#fff0a8", "#ffc23e"], 60)),
);

export default smallPictures(
  { group: "mission" },
  {
    "daily-play": group(
      {},
      place(-32, -30, { scale: 0.88 }, sun),
      lifted(4, place(22, 22, { scale: 1.04 }, die([5, 6]))),
    ),
    "daily-win": group(
      {},
      place(-38, -34, { scale: 0.8 }, sun),
      lifted(4, place(14, 12, { scale: 0.88 }, cup())),
    ),
    comeback: group(
      {},
      place(-34, 74, { scale: 1.06 }, pawn("ruby")),
      lifted(4, place(38, 0, { turn: -90, scale: 1.1 }, arrow("jade"))),
    ),
    chest: chest({}),
    "weekly-play": group({}, calendar(), lifted(4, place(4, 26, { scale: 0.66 }, die([4, 6])))),
    "weekly-win": group(
      {},
      place(-32, -4, { scale: 0.82, turn: 8 }, medal("steel", "sky")),
      lifted(
        4,
        place(
          26,
          4,
          { scale: 0.92, turn: -6 },
          medal("brass", "ruby", place(0, 0, { scale: 0.5 }, goldStar())),
        ),
      ),
    ),
    summit: place(
      -4,
      6,
      { scale: 0.92 },
      place(0, 12, { scale: 0.94 }, peak()),
      place(22, -58, { scale: 0.5 }, banner()),
    ),
    streak: flame(),
  },
);
