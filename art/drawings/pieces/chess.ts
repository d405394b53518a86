import { ground } from "../../kit/light";
import { type ChessPiece, chessPiece } from "../../kit/pieces";
import { group, place } from "../../kit/svg";
import { edged } from "./edged";
import { grain } from "./materials";
import { gamePieces } from "./set";

/** Smaller pieces are scaled up, so that pawns are easy to see on phones. */
const kinds: Record<string, { kind: ChessPiece; scale: number }> = {
  P: { kind: "pawn", scale: 1.22 },
  R: { kind: "rook", scale: 1.22 },
  N: { kind: "knight", scale: 1.14 },
  B: { kind: "bishop", scale: 1.1 },
  Q: { kind: "queen", scale: 1.2 },
  K: { kind: "king", scale: 1.07 },
};

const sides = {
  w: { light: "#fffaf0", base: "#f1e2c4", deep: "#7d5f38", edge: "#6e5c40" },
  b: { light: "#71769a", base: "#34374d", deep: "#0d0e1a", edge: "#0b0c16" },
};

export default gamePieces("chess", [
  ...Object.entries(sides).flatMap(([side, tone]) =>
    Object.entries(kinds).map(([code, { kind, scale }]) => ({
      file: `${side}${code}.webp`,
      size: [256, 256] as const,
      view: [200, 200] as const,
      drawing: group(
        {},
        ground(104, 181, 62, 13, 0.55),
        edged(1.6, tone.edge, place(100, 180, { scale }, chessPiece(kind, tone))),
      ),
    })),
  ),
  {
    file: "walnut-frame-v1.webp",
    size: [1024, 1024],
    view: [556, 556],
    drawing: grain(556, 556, "walnut"),
    full: true,
    quality: 70,
  },
]);
