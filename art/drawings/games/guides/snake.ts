import { GAME_COLORS } from "../../../../src/runtime/tokens";
import { box, oval } from "../../../kit/outline";
import { fill, stroke } from "../../../kit/paint";
import { group, type Point } from "../../../kit/svg";
import { arrow, lesson } from "./lesson";

const SIZE = 64;
const [LEFT, TOP] = [136, 20];
const at = (column: number, row: number): Point => [
  LEFT + (column + 0.5) * SIZE,
  TOP + (row + 0.5) * SIZE,
];
const { lcdScreen, lcdInk, lcdGrid } = GAME_COLORS;
const block = ([x, y]: Point, width: number, height = width): string =>
  box(x - width / 2, y - height / 2, width, height);

const body: Point[] = [at(1, 4), at(1, 3), at(1, 2), at(2, 2), at(3, 2), at(4, 2)];
const joints = body.slice(1).map(([x, y], index): string => {
  const [fromX, fromY] = body[index]!;
  const middle: Point = [(x + fromX) / 2, (y + fromY) / 2];
  return fromY === y ? block(middle, 34, 41) : block(middle, 41, 34);
});
const [headX, headY] = at(4, 2);
const [appleX, appleY] = at(4, 0);

export default lesson("snake", {
  // Drawn like the game's default appearance, an old LCD screen. The snake turns towards the apple.
  learn: group(
    {},
    fill(box(LEFT - 12, TOP - 12, SIZE * 7 + 24, SIZE * 5 + 24, 10), lcdInk),
    fill(box(LEFT - 6, TOP - 6, SIZE * 7 + 12, SIZE * 5 + 12, 5), lcdScreen),
    stroke(
      Array.from({ length: 8 }, (_, i) => `M${LEFT + i * SIZE} ${TOP}v${SIZE * 5}`).join("") +
        Array.from({ length: 6 }, (_, i) => `M${LEFT} ${TOP + i * SIZE}h${SIZE * 7}`).join(""),
      lcdGrid,
      2,
      { opacity: 0.4 },
    ),
    fill(body.map((place) => block(place, 49)).join("") + joints.join(""), lcdInk),
    fill(oval(headX + 13, headY - 12, 8) + oval(headX + 13, headY + 12, 8), lcdScreen),
    fill(block([appleX, appleY + 4], 40) + block([appleX + 5, appleY - 22], 9, 13), lcdInk),
    fill(block([appleX - 8, appleY - 5], 9), lcdScreen),
    arrow([headX, headY - 32], [headX, appleY + 34]),
  ),
});
