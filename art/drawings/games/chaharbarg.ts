/*
 * Fans four playing cards around the centre, one per suit, by turning the same upright placement
 * through four angles.
 */
import { cardFace, type Suit } from "../../kit/cards";
import { lifted } from "../../kit/light";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

/** Four cards arranged like the leaves of a clover. */
const leaves: [Suit, number][] = [
  ["spades", 45],
  ["hearts", 135],
  ["clubs", 225],
  ["diamonds", 315],
];

/**
 * The inner place moves a card up 118, then the outer one turns it about the centre: 45 degrees
 * takes the spades to about 83, -83.
 */
export default gameSet({
  id: "chaharbarg",
  loading: 3,
  ground: "leaf",
  motif: group(
    {},
    ...leaves.map(([kind, turn]) =>
      lifted(8, place(0, 0, { turn }, place(0, -118, { scale: 1.2 }, cardFace(kind)))),
    ),
  ),
  loose: [
    place(0, 0, { scale: 0.7 }, cardFace("clubs")),
    place(0, 0, { scale: 0.7 }, cardFace("diamonds")),
    place(0, 0, { scale: 0.7 }, cardFace("hearts")),
  ],
});
