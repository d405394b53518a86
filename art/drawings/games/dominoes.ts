/*
 * Crosses two large dominoes, the ivory-free ruby one behind and turned the other way, and offers
 * three more as loose pieces.
 */
import { lifted } from "../../kit/light";
import { domino } from "../../kit/pieces";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

export default gameSet({
  id: "dominoes",
  loading: 3,
  ground: "night",
  motif: group(
    {},
    lifted(12, place(74, 22, { scale: 2.75, turn: 24 }, domino(6, 4, "ruby"))),
    lifted(14, place(-62, -4, { scale: 2.95, turn: -15 }, domino(5, 3))),
  ),
  loose: [domino(6, 6), domino(3, 1), domino(4, 5)],
});
