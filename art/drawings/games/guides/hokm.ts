import { suit } from "../../../kit/cards";
import { raised } from "../../../kit/flat";
import { oval } from "../../../kit/outline";
import { group, place, type Svg } from "../../../kit/svg";
import { card, spent } from "./hand";
import { goal, lesson, verdict, way } from "./lesson";

const fanned = (cards: readonly Svg[], x: number, y: number, scale: number): Svg =>
  group(
    {},
    ...cards.map((drawing, i) => {
      const turn = (i - (cards.length - 1) / 2) * 11;
      return place(x, y + 420 * scale, { turn, scale }, place(0, -420, {}, drawing));
    }),
  );

export default lesson("hokm", {
  // The hakem's first five cards hold three spades, so spades become trumps.
  trump: group(
    {},
    fanned(
      [
        card("spades", 9),
        card("spades", 7),
        card("spades", 4),
        card("hearts", 6),
        card("clubs", 3),
      ],
      276,
      190,
      1.1,
    ),
    way([516, 180], [572, 180]),
    raised(oval(638, 180, 52), "ivory", 7),
    place(638, 180, { scale: 0.68 }, suit("spades")),
  ),
  // A heart leads: the hearts in the hand may be played, the other cards may not.
  follow: group(
    {},
    place(112, 176, { scale: 1.16 }, card("hearts", 8)),
    way([190, 176], [258, 176]),
    ...[card("hearts", 10), card("hearts", 5)].map((drawing, i) =>
      group(
        {},
        place(332 + i * 100, 158, { scale: 0.98 }, drawing),
        verdict(332 + i * 100, 262, true),
      ),
    ),
    ...[card("clubs", 9), card("diamonds", 4)].map((drawing, i) =>
      group(
        {},
        place(540 + i * 100, 190, { scale: 0.98 }, spent(drawing)),
        verdict(540 + i * 100, 294, false),
      ),
    ),
  ),
  // Three hearts lie on the table; a small spade, the trump, takes them all.
  trick: group(
    {},
    place(238, 180, { turn: -8 }, card("hearts", 10)),
    place(360, 104, { scale: 0.94, turn: 4 }, card("hearts", 7)),
    place(482, 180, { turn: 8 }, card("hearts", 9)),
    goal(360, 254, 66),
    place(360, 254, { scale: 0.98 }, card("spades", 2)),
    raised(oval(640, 74, 34), "ivory", 5),
    place(640, 74, { scale: 0.44 }, suit("spades")),
  ),
});
