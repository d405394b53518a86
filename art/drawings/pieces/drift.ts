import { lifted, sculpt } from "../../kit/light";
import { boulder } from "../../kit/nature";
import { oval, star } from "../../kit/outline";
import { fill, linear, skin } from "../../kit/paint";
import type { ToneName } from "../../kit/palette";
import { group, place, type Svg } from "../../kit/svg";
import { buggy, car, coupe } from "../games/drift";
import { gamePieces } from "./set";

/** The road is seen from above, and so is all that stands beside it. */
const pine = (tone: ToneName): Svg =>
  group(
    {},
    ...[1, 0.72, 0.44].map((size, i) =>
      place(
        -3 * i,
        -4 * i,
        { scale: size, turn: i * 19 },
        sculpt(5, fill(star(0, 0, 56, 35, 9, 5), skin(tone))),
      ),
    ),
  );

const rock = (tone: ToneName): Svg => place(0, 0, { scale: 0.54 }, boulder(tone));

const bush = (tone: ToneName): Svg =>
  sculpt(
    9,
    fill(
      oval(-20, -12, 26) + oval(18, -18, 25) + oval(26, 14, 23) + oval(-8, 22, 27) + oval(0, 0, 28),
      skin(tone),
    ),
  );

const cactus: Svg = group(
  {},
  ...[0, 1, 2, 3, 4].map((i) =>
    place(
      28 * Math.sin(i * 1.257),
      -28 * Math.cos(i * 1.257),
      {},
      sculpt(6, fill(oval(0, 0, 19), skin("felt"))),
    ),
  ),
  sculpt(8, fill(oval(0, 0, 25), skin("jade"))),
  fill(star(0, 0, 11, 5, 6, 2), linear(["#ffd0d4", "#ee7f93"])),
);

/** Valley, valley, evening; then the desert. */
const props = [pine("felt"), rock("stone"), pine("jade"), cactus, rock("sand"), bush("oak")];

export default gamePieces("drift", [
  ...[coupe("jade"), car("ruby"), buggy("amber")].map((drawing, i) => ({
    file: `car-${i}.webp`,
    size: [156, 288] as const,
    view: [117, 216] as const,
    drawing: place(58.5, 108, { scale: 0.96 }, drawing),
  })),
  ...props.map((prop, i) => ({
    file: `prop-${i}.webp`,
    size: [144, 144] as const,
    view: [130, 130] as const,
    drawing: lifted(5, place(63, 62, {}, prop)),
  })),
]);
