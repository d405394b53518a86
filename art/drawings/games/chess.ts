/*
 * Stands an ivory knight and an ebony king on a tilted piece of chessboard. Only the squares go
 * through the stage; the pieces are flat drawings placed by hand, so a change to the stage means
 * placing them and their ground shadows again.
 */
import { ground, lifted } from "../../kit/light";
import { chessPiece } from "../../kit/pieces";
import { block, stage } from "../../kit/stage";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

const on = stage({ y: 128, unit: 74, tilt: 30, turn: 45, far: 12 });
/**
 * The test drops just the four corners, where the sum is 2 + 2 = 4, and leaves 21 blocks. A
 * dropped square is an empty string, which draws nothing.
 */
const squares = [2, 1, 0, -1, -2].flatMap((y) =>
  [2, 1, 0, -1, -2].map((x) =>
    Math.abs(x) + Math.abs(y) > 3
      ? ""
      : block(
          on,
          [x - 0.5, y - 0.5, x + 0.5, y + 0.5],
          [-0.35, 0],
          (x + y) % 2 ? "walnut" : "sand",
          0.02,
        ),
  ),
);

/**
 * The knight comes after the king and covers it where they overlap.
 */
export default gameSet({
  id: "chess",
  loading: 3,
  ground: "night",
  motif: group(
    {},
    lifted(10, ...squares),
    ground(86, 108, 70, 20),
    place(88, 112, { scale: 1.62, flip: true }, chessPiece("king", "ebony")),
    ground(-46, 158, 100, 26),
    place(-48, 164, { scale: 2.35 }, chessPiece("knight", "ivory")),
  ),
  loose: [
    place(0, 65, { scale: 0.85 }, chessPiece("pawn", "ivory")),
    place(0, 65, { scale: 0.85 }, chessPiece("rook", "ebony")),
    place(0, 65, { scale: 0.8 }, chessPiece("bishop", "walnut")),
  ],
});
