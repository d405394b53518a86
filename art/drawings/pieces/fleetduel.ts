import { bead } from "../../kit/flat";
import { box, oval } from "../../kit/outline";
import { fill, linear, stroke } from "../../kit/paint";
import { group, n, type Svg } from "../../kit/svg";
import { gamePieces } from "./set";

const CELL = 62;

/** Turrets in front of the funnels aim forward, those behind aim backward. */
const turret = (x: number, r: number, aim = -1): Svg =>
  group(
    {},
    stroke(
      `M${n(x + aim * r * 2.1)} 27.5H${n(x)}M${n(x + aim * r * 2.1)} 34.5H${n(x)}`,
      "#2c3a5c",
      3.4,
    ),
    bead(x, 31, r, "steel"),
  );

/** Superstructures by the ship's length in cells. */
const superstructures: Record<number, (length: number) => Svg> = {
  2: () => turret(44, 8) + cabin(62, 24),
  3: () => turret(46, 8.5) + cabin(72, 38) + funnel(122) + turret(148, 7.5, 1),
  4: () =>
    turret(46, 9) + turret(76, 9) + cabin(96, 46) + funnel(154) + funnel(172) + turret(204, 8, 1),
};

const cabin = (x: number, width: number): Svg =>
  group(
    {},
    fill(box(x, 19, width, 24, 7), linear(["#fff6e2", "#c9bfa8"], 60)),
    fill(box(x + 5, 23, 6, 16, 3), "#2f78bc"),
    fill(box(x + 16, 24, width - 22, 14, 5), linear(["#d8cdb4", "#fff6e2"], 60)),
  );

const funnel = (x: number): Svg =>
  group(
    {},
    fill(oval(x, 31, 8, 9), linear(["#ff8d84", "#a01e3c"], 60)),
    fill(oval(x, 31, 4.5, 5.5), "#2b1020"),
  );

/** A ship from above with its bow to the left, as long as the cells that it covers. */
function ship(cells: number): Svg {
  const end = cells * CELL - 5;
  const hull = (inset: number) =>
    `M${5 + inset * 2.2} 31C${20 + inset} ${14 + inset} ${36 + inset} ${8 + inset} ${52 + inset} ${8 + inset}H${end - 12}Q${end - inset} ${9 + inset} ${end - inset} 31Q${end - inset} ${53 - inset} ${end - 12} ${54 - inset}H${52 + inset}C${36 + inset} ${54 - inset} ${20 + inset} ${48 - inset} ${5 + inset * 2.2} 31z`;
  return group(
    {},
    fill(hull(0), linear(["#dfe8fa", "#6c7ea8", "#26335a"], 60)),
    fill(hull(4), linear(["#e2b27c", "#b07a48"], 75)),
    stroke(
      [17, 24, 31, 38, 45].map((y) => `M${y === 31 ? 24 : 36} ${y}H${end - 8}`).join(""),
      "#7a4c2a",
      0.9,
      { opacity: 0.4 },
    ),
    stroke("M17 31C27 20 38 14.500 52 14.500", "#fff6e2", 2.2, { opacity: 0.6 }),
    superstructures[cells]!(end),
  );
}

export default gamePieces(
  "fleetduel",
  [2, 3, 4].map((cells) => ({
    file: `ship-${cells}.svg`,
    size: [cells * CELL * 2, CELL * 2],
    view: [cells * CELL, CELL],
    drawing: ship(cells),
  })),
);
