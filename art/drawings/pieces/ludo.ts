/*
 * Makes one pawn picture per seat, named after the seat's key, with a shadow below and an edge in
 * the deep shade of the same tone.
 */
import { ground } from "../../kit/light";
import { pawn } from "../../kit/pieces";
import { group, place } from "../../kit/svg";
import { edged } from "./edged";
import { gamePieces, seats } from "./set";

export default gamePieces(
  "ludo",
  Object.entries(seats).map(([colour, tone]) => ({
    file: `pawn-${colour}.webp`,
    size: [192, 192],
    view: [140, 140],
    drawing: group(
      {},
      ground(74, 126, 46, 11, 0.6),
      edged(1.2, tone.deep, place(70, 126, { scale: 1.06 }, pawn(tone))),
    ),
  })),
);
