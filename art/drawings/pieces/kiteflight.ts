/*
 * Draws tiled skies, side obstacles, a wreath and a kite for a flying game. Each sky scatters
 * clouds and one kind of small ornament with a seeded generator, then sends them through wrapped
 * so the picture can repeat. The obstacles begin at x -20, outside their view, so the left edge
 * cuts them off and they seem to come from beyond it. The blossom is shared by the hedge, the
 * wreath and the garden sky, so changing it alters all three.
 */
import { eightStar } from "../../kit/cards";
import { sculpt } from "../../kit/light";
import { box, oval } from "../../kit/outline";
import { fill, linear, stroke } from "../../kit/paint";
import { chance } from "../../kit/scenery";
import { group, place, type Svg } from "../../kit/svg";
import { sail } from "../games/kiteflight";
import { gamePieces } from "./set";
import { wrapped } from "./skyline";

/**
 * Both the view of a sky and the distances given to wrapped, so the tile and its repeats keep the
 * same measure.
 */
const WIDTH = 480;
const HEIGHT = 780;

/** Not blurred, because the sky is tiled and a blur would show as a line at its edges. */
const cloud = (paint: string): Svg =>
  fill(`${oval(-50, 6, 34)}${oval(-8, -14, 46)}${oval(44, 2, 36)}M-62 40H62V8H-62z`, paint);

const bird: Svg = stroke("M-18-6Q-8-12 0 0Q8-12 18-6", "#2b3152", 4.5);

/**
 * Five petals turned in steps of 72 degrees close the circle. Centred on 0,0, because callers
 * scale and turn it in place.
 */
const blossom: Svg = group(
  {},
  ...[0, 1, 2, 3, 4].map((i) =>
    place(0, 0, { turn: i * 72 }, fill("M0 0C-11-9-8-23 0-20C8-23 11-9 0 0z", "#ffd0dc")),
  ),
  fill(oval(0, 0, 4), "#f2a93b"),
);

/**
 * Svg values are joined with a plus, so two nested stars travel as a single part.
 */
const tileStar: Svg =
  stroke(eightStar(0, 0, 26), "#fff6e2", 3) + stroke(eightStar(0, 0, 15), "#fff6e2", 2);

interface Sky {
  /** From top to middle. The lower half is mirrored, because the sky is tiled. */
  readonly colours: readonly [string, string];
  readonly cloud: string;
  /**
   * Drawn around 0,0, since it is scaled before it is moved to its spot.
   */
  readonly adrift: Svg;
}

/**
 * The keys name the files and the order sets the seeds, 11, 12 and 13. An entry added in front
 * would rearrange the skies after it.
 */
const skies: Record<string, Sky> = {
  courtyard: { colours: ["#4f9be0", "#a8daf6"], cloud: "#ffffff", adrift: tileStar },
  garden: { colours: ["#58b4b0", "#c8ecc8"], cloud: "#fbfff0", adrift: blossom },
  sunset: { colours: ["#7a4f9e", "#ff9a6a"], cloud: "#ffd9b8", adrift: bird },
};

function sky({ colours: [high, low], cloud: white, adrift }: Sky, seed: number): Svg {
  // Both calls of spread draw from this one generator, clouds first. Another number of clouds
  // therefore also moves everything that drifts.
  const next = chance(seed);
  // Every part gets its own horizontal band, which prevents a crowd at one height. Six clouds have
  // bands of 130 units, and the third starts at 260 and is shifted by up to 91 within its band.
  // The scale adds up to 0.6 to the smallest value.
  const spread = (count: number, part: Svg, smallest: number, opacity: number) =>
    Array.from({ length: count }, (_, i) =>
      group(
        { opacity },
        place(
          next() * WIDTH,
          ((i + next() * 0.7) / count) * HEIGHT,
          { scale: smallest + next() * 0.6 },
          part,
        ),
      ),
    );
  // The gradient returns to its first colour, so the lower edge meets the upper edge of the next
  // tile. Only the scattered parts need wrapping; the background already fills the tile.
  return group(
    {},
    fill(box(0, 0, WIDTH, HEIGHT), linear([high, low, high], 90)),
    wrapped(
      WIDTH,
      HEIGHT,
      group({}, ...spread(6, cloud(white), 0.6, 0.8), ...spread(7, adrift, 0.7, 0.75)),
    ),
  );
}

/*
 * Obstacles reach in from the side. Each picture ends at the right, at the gate, and fills its full
 * height there, because touching the block counts as a crash.
 */
const BLOCK = [300, 132] as const;
/**
 * Left edges of the five windows: 26, 84, 142, 200 and 258. The last frame ends at 288, inside the
 * block's 300 units.
 */
const shelf = Array.from({ length: 5 }, (_, i) => 26 + i * 58);

/** Brick houses with lit windows below a tiled roof. */
const roofs: Svg = group(
  {},
  sculpt(6, fill(box(-20, 14, 316, 114, 7), linear(["#e0a070", "#b5643c", "#7c3a2a"], 75))),
  stroke([44, 62, 80, 98, 116].map((y) => `M-10 ${y}H292`).join(""), "#6a2f22", 1.5, {
    opacity: 0.35,
  }),
  ...shelf.map((x) =>
    group(
      {},
      fill(`M${x - 4} 112V70a17 17 0 0 1 34 0V112z`, "#6a2f22"),
      fill(`M${x} 110V71a13 13 0 0 1 26 0V110z`, linear(["#fff3bc", "#ffb84a"], 90)),
      stroke(`M${x + 13} 58V110M${x} 84H${x + 26}`, "#8a4a2c", 2.5),
    ),
  ),
  sculpt(5, fill(box(-20, 3, 320, 32, 9), linear(["#6fe0d0", "#1f9d98", "#116068"], 80))),
  ...Array.from({ length: 13 }, (_, i) =>
    fill(eightStar(8 + i * 24, 19, 8), "#fff6e2", { opacity: 0.85 }),
  ),
);

/** A clipped hedge in blossom. */
const hedge: Svg = group(
  {},
  sculpt(
    12,
    fill(
      `M-24 22${"a17 18 0 0 1 34 0".repeat(9)}${"a15 15 0 0 1 0 30".repeat(3)}${"a17 18 0 0 1-34 0".repeat(9)}z`,
      linear(["#8fdc7a", "#2f9a5c", "#125a48"], 70),
    ),
  ),
  ...Array.from({ length: 22 }, (_, i) =>
    place(
      10 + ((i * 0.618) % 1) * 262,
      20 + (i / 22) * 94,
      { scale: 0.34 + (i % 3) * 0.1, turn: i * 40 },
      blossom,
    ),
  ),
);

/** A ledge of layered rock with grass on it. */
const cliff: Svg = group(
  {},
  sculpt(
    10,
    fill(
      "M-20 14L60 8L150 14L240 6L292 12L298 42L290 66L298 92L291 127L200 122L110 128L20 122L-20 127z",
      linear(["#f0a878", "#b8607a", "#5a2f62"], 75),
    ),
  ),
  stroke("M-20 50L70 44L170 52L294 44M-20 88L90 94L200 84L294 92", "#4a2452", 4, { opacity: 0.4 }),
  fill("M-20 58L80 53L160 60L120 78L30 74L-20 80zM190 60L286 54L280 76L220 80z", "#ffd0a0", {
    opacity: 0.35,
  }),
  sculpt(
    5,
    fill(
      "M-20 4H286Q300 6 298 22Q280 34 262 22Q240 36 218 23Q190 38 164 24Q132 38 104 23Q74 36 48 24Q20 36-20 24z",
      linear(["#b8d070", "#5a8a48"], 90),
    ),
  ),
);

/**
 * Obstacles are saved at two pixels per unit, 600 by 264, and their keys become file names. On the
 * wreath, twelve blossoms stand 30 degrees apart on a radius of 42, large and small in turn. The
 * fourth lands at 60,102, so the bow has to come last to cover it.
 */
export default gamePieces("kiteflight", [
  ...Object.entries({ roof: roofs, tree: hedge, rock: cliff }).map(([kind, drawing]) => ({
    file: `${kind}.webp`,
    size: [2 * BLOCK[0], 2 * BLOCK[1]] as const,
    view: BLOCK,
    drawing,
  })),
  {
    file: "wreath.webp",
    size: [240, 240],
    view: [120, 120],
    drawing: group(
      {},
      sculpt(4, stroke(oval(60, 60, 42), linear(["#8fdc7a", "#1f7a58"], 60), 17)),
      ...Array.from({ length: 12 }, (_, i) =>
        place(
          60 + 42 * Math.cos((i * Math.PI) / 6),
          60 + 42 * Math.sin((i * Math.PI) / 6),
          { scale: i % 2 ? 0.42 : 0.56, turn: i * 30 },
          blossom,
        ),
      ),
      sculpt(
        3,
        fill("M60 100L36 88V112zM60 100L84 88V112z", "#e0454f"),
        fill(oval(60, 100, 7), "#f3c969"),
      ),
    ),
  },
  {
    file: "kite.webp",
    size: [240, 336],
    view: [250, 350],
    // Without the tail, which the game draws and animates.
    drawing: place(125, 154, { scale: 1.36 }, sail),
  },
  ...Object.entries(skies).map(([name, look], i) => ({
    file: `${name}.webp`,
    size: [WIDTH, HEIGHT] as const,
    view: [WIDTH, HEIGHT] as const,
    drawing: sky(look, 11 + i),
    full: true,
    quality: 72,
  })),
]);
