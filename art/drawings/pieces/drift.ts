import { lifted, sculpt } from "../../kit/light";
import { boulder } from "../../kit/nature";
import { onCircle, oval, star } from "../../kit/outline";
import { fill, linear, skin, stroke } from "../../kit/paint";
import type { ToneName } from "../../kit/palette";
import { chance } from "../../kit/scenery";
import { group, n, place, type Svg } from "../../kit/svg";
import { buggy, car, coupe } from "../games/drift";
import { gamePieces } from "./set";

/** Seen from above, like the road. */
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

/** Bare twigs that cross around their root. */
const dryBush: Svg = (() => {
  const next = chance(12);
  const twigs = (count: number) =>
    Array.from({ length: count }, (_, i) => {
      const turn = i / count + next() * 0.06;
      const side = i % 2 ? 1 : -1;
      const reach = 34 + next() * 22;
      const [x, y] = onCircle(0, 0, next() * 12, turn);
      const [bendX, bendY] = onCircle(0, 0, reach * 0.75, turn + side * (0.04 + next() * 0.05));
      const [endX, endY] = onCircle(0, 0, reach, turn - side * 0.05);
      return `M${n(x)} ${n(y)}Q${n(bendX)} ${n(bendY)} ${n(endX)} ${n(endY)}`;
    }).join("");
  return group(
    {},
    fill(star(0, 0, 44, 30, 11, 3), "#5e3d20", { opacity: 0.7 }),
    sculpt(2, stroke(twigs(19), "#7d5329", 4.5)),
    sculpt(2, stroke(twigs(17), "#b98a4e", 3.4)),
    stroke(twigs(11), "#ecd09a", 2),
  );
})();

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

/** Three for the pine valley and three for the desert. The evening road uses some of both. */
const props = [pine("felt"), rock("stone"), pine("jade"), cactus, rock("sand"), dryBush];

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
