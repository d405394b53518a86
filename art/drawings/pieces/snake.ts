/*
 * Builds one opaque background: a dark gradient, then 84 leaves scattered inwards from the four
 * edges, then `lamplight` over both.
 */
import { box } from "../../kit/outline";
import { fill, linear, stroke } from "../../kit/paint";
import { chance } from "../../kit/scenery";
import { group, place, type Svg } from "../../kit/svg";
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

/** Leaves around an empty centre, through which the board is visible. */
function garden(): Svg {
  const next = chance(8);
  const leaves = Array.from({ length: 84 }, (_, i) => {
    const share = i / 84;
    // Sides 0 to 3 are left, right, top and bottom. Leaf 42 has side 2 and share 0.5, so it hangs
    // from the top at x 384.
    const side = i % 4;
    // The power crowds leaves towards the edge: a draw of 0.25 gives a depth of 13.75 instead of
    // 27.5.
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

export default gamePieces("snake", [
  {
    file: "page.webp",
    size: [WIDTH, HEIGHT],
    view: [WIDTH, HEIGHT],
    drawing: garden(),
    full: true,
    quality: 64,
  },
]);
