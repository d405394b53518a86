/*
 * Draws a snake curled on a grid with an apple, and hands the parts to gameSet. The module-level
 * path is stroked twice, once wide for the body and once dashed for the scales, so both follow the
 * same bends. SNAKE holds the colours for the body, the head and the loose disc.
 */
import { lifted, sculpt } from "../../kit/light";
import { box, oval } from "../../kit/outline";
import { fill, linear, radial, skin, stroke } from "../../kit/paint";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

export const apple = group(
  {},
  sculpt(
    12,
    fill(
      "M0-30C14-46 50-42 50-4C50 30 26 54 10 50C4 48-4 48-10 50C-26 54-50 30-50-4C-50-42-14-46 0-30z",
      radial(["#ff9a84", "#e23a44", "#9a1a34"], 0.35, 0.3, 0.8),
    ),
  ),
  stroke("M0-30Q2-48 12-58", "#6e3a20", 7),
  sculpt(3, fill("M8-48C18-70 44-66 48-58C38-42 20-40 8-48z", skin("leaf"))),
);

/** Skin from light to dark, and the colour of the scales. The same as on the table. */
export const SNAKE = { skin: ["#c4f5d9", "#5ad2a0", "#1d7a58"], scales: "#14523e" };

/**
 * Distance between cell centres, which fall at -168, -84, 0, 84 and 168. The numbers in path are
 * these centres written by hand, so a new STEP means a new path too.
 */
const STEP = 84;
const grid = Array.from({ length: 25 }, (_, i) =>
  fill(
    box(((i % 5) - 2.5) * STEP + 4, (Math.floor(i / 5) - 2.5) * STEP + 4, STEP - 8, STEP - 8, 12),
    "#163a4a",
    { opacity: 0.55 },
  ),
);
/** The snake turns at right angles, from cell to cell. */
const path = "M-168 168H0Q84 168 84 84V84Q84 0 0 0H-84Q-168 0-168-84Q-168-168-84-168H-20";

/** Curled around its apple. */
const winding = group(
  {},
  lifted(
    8,
    sculpt(
      17,
      stroke(path, linear(SNAKE.skin, 60), 66),
      fill(box(-50, -212, 108, 88, 40), linear(SNAKE.skin.slice(0, 2), 70)),
    ),
  ),
  stroke(path, SNAKE.scales, 13, { "stroke-dasharray": "1 46", opacity: 0.75 }),
  fill(oval(22, -192, 17) + oval(22, -146, 17), "#fffdf2"),
  fill(oval(27, -191, 9) + oval(27, -147, 9), "#10132a"),
  lifted(7, place(150, -160, { scale: 0.98 }, apple)),
);

/**
 * The grid comes first and lies under the snake, while hero takes the snake and its apple without
 * the grid.
 */
export default gameSet({
  id: "snake",
  loading: 1,
  ground: "ebony",
  motif: group({}, ...grid, winding),
  hero: winding,
  loose: [apple, sculpt(10, fill(oval(0, 0, 42), linear(SNAKE.skin, 70))), apple],
});
