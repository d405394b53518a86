/** Playing cards for diagrams: 100 by 141, centred on 0,0. */
import type { Suit } from "../../../kit/cards";
import type { Rank } from "../../../kit/digits";
import { box } from "../../../kit/outline";
import { fill } from "../../../kit/paint";
import { group, place, type Svg } from "../../../kit/svg";
import { playingCard } from "../../pieces/cards";

export const card = (kind: Suit, rank: Rank): Svg =>
  place(0, 0, { scale: 100 / 112 }, playingCard(kind, rank));

/** Darkens a card that can't be played now. */
export const spent = (drawing: Svg): Svg =>
  group({}, drawing, fill(box(-50, -70.5, 100, 141, 10), "#1c2858", { opacity: 0.62 }));
