/**
 * Playing cards for card tables: 112 by 158, centred on 0,0, with rank and suit at the top and the
 * suit large below.
 */
import { type Suit, suit, suitEmblem } from "../../kit/cards";
import { type Rank, rankSign } from "../../kit/digits";
import { box } from "../../kit/outline";
import { fill, linear, stroke } from "../../kit/paint";
import { SHADE } from "../../kit/palette";
import { group, place, type Svg } from "../../kit/svg";

const INKS = {
  red: { light: "#e0394c", base: "#c4273c", deep: "#9a1a30" },
  black: { light: "#2c3350", base: "#1a2038", deep: "#101426" },
};

export function playingCard(kind: Suit, rank: Rank): Svg {
  const ink = INKS[kind === "hearts" || kind === "diamonds" ? "red" : "black"];
  return group(
    {},
    fill(box(-53, -74, 112, 158, 11), SHADE, { opacity: 0.4 }),
    fill(box(-56, -79, 112, 158, 11), linear(["#fffdf8", "#ebe3d2"], 70)),
    stroke(box(-56, -79, 112, 158, 11), "#b9ac94", 1.4),
    place(-25, -47, { scale: rank === 10 ? 0.34 : 0.39 }, rankSign(rank, ink.base)),
    place(28, -46, { scale: 0.45 }, suit(kind, ink)),
    place(0, 25, { scale: 0.74 }, suitEmblem(kind, ink)),
  );
}
