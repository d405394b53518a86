/*
 * Draws two brick storeys in different colours and one wider shopfront. `bricks` lays the wall
 * first, and windows, door and trim are painted over it. `facade` then wraps each drawing as an
 * opaque picture for `gamePieces`.
 */
import { sculpt } from "../../kit/light";
import { box } from "../../kit/outline";
import { fill, linear, stroke } from "../../kit/paint";
import { type Tone, tones } from "../../kit/palette";
import { group, place, type Svg } from "../../kit/svg";
import { gamePieces } from "./set";

const lamplit = linear(["#fff6c8", "#ffc05a", "#e88a34"], 80);

/** Rows of bricks, with every other row shifted by half a brick. */
function bricks(width: number, height: number, { light, base, deep }: Tone): Svg {
  const courses = Array.from({ length: Math.ceil(height / 9) }, (_, row) => {
    // The extra joint serves the shifted rows. At width 246, 14 joints would end at x 225 there,
    // and the one at 243 would be absent.
    const joints = Array.from({ length: Math.ceil(width / 18) + 1 }, (_, i) => {
      return `M${i * 18 - (row % 2) * 9} ${row * 9}v9`;
    });
    return `M0 ${row * 9}H${width}${joints.join("")}`;
  });
  return group(
    {},
    fill(box(0, 0, width, height), linear([light, base, base], 80)),
    stroke(courses.join(""), deep, 1.1, { opacity: 0.42 }),
  );
}

const archedWindow = (x: number, trim: string): Svg =>
  place(
    x,
    0,
    {},
    sculpt(1.5, fill("M-17 60V28A17 17 0 0 1 17 28V60z", trim)),
    fill("M-12.500 56V28A12.500 12.500 0 0 1 12.500 28V56z", lamplit),
    stroke("M0 16V56M-12 36H12", trim, 2),
    sculpt(1.5, fill(box(-20, 57, 40, 6, 2), trim)),
  );

/** One floor. The game adds its player's colour. */
const storey = (wall: Tone, trim: string): Svg =>
  group(
    {},
    bricks(246, 73, wall),
    ...[47, 123, 199].map((x) => archedWindow(x, trim)),
    sculpt(1.5, fill(box(0, 66, 246, 7), trim)),
  );

/**
 * The awning is painted last, over the top of the window. Its six stripes run from -60 to 60, so
 * it overhangs the frame by 8 on each side.
 */
const shopWindow = (x: number): Svg =>
  place(
    x,
    0,
    {},
    fill(box(-52, 30, 104, 44, 4), "#4a2c1c"),
    fill(box(-48, 34, 96, 36, 3), lamplit),
    stroke("M-16 34V70M16 34V70", "#4a2c1c", 3),
    sculpt(
      2,
      ...[0, 1, 2, 3, 4, 5].map((i) =>
        fill(`M${-60 + i * 20} 14h20v14a10 9 0 0 1-20 0z`, i % 2 ? "#fff3dc" : "#d3324a"),
      ),
    ),
  );

const shopfront: Svg = group(
  {},
  bricks(396, 79, tones.stone),
  shopWindow(82),
  shopWindow(314),
  sculpt(2, fill("M168 79V36A30 26 0 0 1 228 36V79z", tones.walnut.base)),
  fill("M175 79V38A23 20 0 0 1 221 38V79z", lamplit),
  stroke("M198 18V79", tones.walnut.base, 4),
  sculpt(1.5, fill(box(0, 0, 396, 8), tones.ivory.base)),
);

/**
 * One drawing unit equals one pixel, because size and view are the same. `as const` keeps the
 * pairs as tuples, which `PieceFile` requires; plain arrays would be typed as `number[]`.
 */
const facade = (file: string, width: number, height: number, drawing: Svg) => ({
  file,
  size: [width, height] as const,
  view: [width, height] as const,
  drawing,
  full: true,
  quality: 88,
});

export default gamePieces("wobblytower", [
  facade("storey-v1.webp", 246, 73, storey(tones.copper, tones.ivory.base)),
  facade("gold-storey-v1.webp", 246, 73, storey(tones.brass, "#fff3d0")),
  facade("shopfront-v1.webp", 396, 79, shopfront),
]);
