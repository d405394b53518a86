import { lifted, sculpt } from "../../kit/light";
import { box, oval } from "../../kit/outline";
import { fill, linear, stroke } from "../../kit/paint";
import { chance } from "../../kit/scenery";
import { group, place, type Svg } from "../../kit/svg";
import { apple, SNAKE } from "../games/snake";
import { lamplight } from "./materials";
import { gamePieces } from "./set";

const [WIDTH, HEIGHT] = [768, 1152];

const leaf: Svg = group(
  {},
  fill("M0-64C34-34 34 26 0 62C-34 26-34-34 0-64z", linear(["#6fc47c", "#1f6a4c"], 50)),
  stroke(
    "M0-52V56M0-24L15-38M0-24L-15-38M0 4L18-12M0 4L-18-12M0 30L13 16M0 30L-13 16",
    "#a8e0a0",
    2.5,
    {
      opacity: 0.6,
    },
  ),
);

/** Leaves around a dark clearing: the board shines through, and nothing disturbs it. */
function garden(): Svg {
  const next = chance(8);
  const leaves = Array.from({ length: 84 }, (_, i) => {
    const share = i / 84;
    const side = i % 4;
    const depth = next() ** 1.5 * 110;
    const x = side === 0 ? depth : side === 1 ? WIDTH - depth : share * WIDTH;
    const y = side === 2 ? depth : side === 3 ? HEIGHT - depth : share * HEIGHT;
    return place(x, y, { scale: 0.7 + next() * 0.9, turn: next() * 360 }, leaf);
  });
  return group(
    {},
    fill(box(0, 0, WIDTH, HEIGHT), linear(["#1a5a50", "#0f3a40", "#0a2230"], 70)),
    ...leaves,
    lamplight(WIDTH, HEIGHT, "#d8f0a0"),
  );
}

const curl = "M54 262H196Q252 262 252 215Q252 168 196 168H124Q68 168 68 115Q68 62 124 62H168";

const cover: Svg = group(
  {},
  fill(box(0, 0, 320, 320), linear(["#2a7a68", "#123f48"], 60)),
  ...[0, 1, 2, 3].flatMap((row) =>
    [0, 1, 2, 3].map((column) =>
      fill(box(column * 80 + 4, row * 80 + 4, 72, 72, 12), "#ffffff", {
        opacity: (row + column) % 2 ? 0.05 : 0.09,
      }),
    ),
  ),
  lifted(
    7,
    sculpt(
      13,
      stroke(curl, linear(SNAKE.skin, 60), 46),
      fill(oval(180, 62, 40, 32), linear(SNAKE.skin.slice(0, 2), 70)),
    ),
  ),
  stroke(curl, SNAKE.scales, 9, { "stroke-dasharray": "1 34", opacity: 0.6 }),
  fill(oval(190, 46, 11) + oval(190, 78, 11), "#fffdf2"),
  fill(oval(194, 46, 5.5) + oval(194, 78, 5.5), "#10132a"),
  stroke("M218 62H234L244 55M234 62L244 69", "#e0454f", 4.5),
  lifted(5, place(272, 84, { scale: 0.66 }, apple)),
);

export default gamePieces("snake", [
  {
    file: "page.webp",
    size: [WIDTH, HEIGHT],
    view: [WIDTH, HEIGHT],
    drawing: garden(),
    full: true,
    quality: 64,
  },
  { file: "cover.webp", size: [320, 320], view: [320, 320], drawing: cover, full: true },
]);
