import { suit } from "../../../kit/cards";
import { raised } from "../../../kit/flat";
import { oval } from "../../../kit/outline";
import { group, place, type Svg } from "../../../kit/svg";
import { card, spent } from "./hand";
import { arrow, goal, lesson, verdict } from "./lesson";

const fanned = (cards: readonly Svg[], x: number, y: number, scale: number): Svg =>
  group(
    {},
    ...cards.map((drawing, i) => {
      const turn = (i - (cards.length - 1) / 2) * 11;
      return place(x, y + 420 * scale, { turn, scale }, place(0, -420, {}, drawing));
    }),
  );

export default lesson("hokm", {
  // The first five cards of the hakem include three spades, so spades become trumps.
  trump: group(
    {},
    fanned(
      [
        card("clubs", 3),
        card("hearts", 6),
        card("spades", 4),
        card("spades", 7),
        card("spades", 9),
      ],
      444,
      190,
      1.16,
    ),
    arrow([196, 180], [142, 180]),
    raised(oval(76, 180, 52), "ivory", 7),
    place(76, 180, { scale: 0.68 }, suit("spades")),
  ),
  // The first card, on the right, is a heart. So the hearts in the hand may be played, and the
  // other cards may not.
  follow: group(
    {},
    place(608, 176, { scale: 1.24 }, card("hearts", 8)),
    arrow([462, 176], [526, 176]),
    ...[card("hearts", 10), card("hearts", 5)].map((drawing, i) =>
      group(
        {},
        place(394 - i * 106, 156, { scale: 1.02 }, drawing),
        verdict(394 - i * 106, 264, true),
      ),
    ),
    ...[card("clubs", 9), card("diamonds", 4)].map((drawing, i) =>
      group(
        {},
        place(180 - i * 106, 186, { scale: 1.02 }, spent(drawing)),
        verdict(180 - i * 106, 294, false),
      ),
    ),
  ),
  // Three hearts are on the table. A low spade, the trump suit, wins the trick.
  trick: group(
    {},
    place(232, 180, { turn: -8 }, card("hearts", 10)),
    place(360, 100, { scale: 0.98, turn: 4 }, card("hearts", 7)),
    place(488, 180, { turn: 8 }, card("hearts", 9)),
    goal(360, 262, 74),
    place(360, 262, {}, card("spades", 2)),
    raised(oval(640, 74, 34), "ivory", 5),
    place(640, 74, { scale: 0.44 }, suit("spades")),
  ),
});
