import { eightStar } from "../../kit/cards";
import { box, oval } from "../../kit/outline";
import { fill, linear, stroke } from "../../kit/paint";
import { chance } from "../../kit/scenery";
import { group, place, type Svg } from "../../kit/svg";
import { sail } from "../games/kiteflight";
import { gamePieces } from "./set";
import { wrapped } from "./skyline";

const WIDTH = 480;
const HEIGHT = 780;

/** Without a blur: where the sky is laid end to end, its edge would show as a line. */
const cloud = (paint: string): Svg =>
  fill(`${oval(-50, 6, 34)}${oval(-8, -14, 46)}${oval(44, 2, 36)}M-62 40H62V8H-62z`, paint);

const bird: Svg = stroke("M-18-6Q-8-12 0 0Q8-12 18-6", "#2b3152", 4.5);

const blossom: Svg = group(
  {},
  ...[0, 1, 2, 3, 4].map((i) =>
    place(0, 0, { turn: i * 72 }, fill("M0 0C-11-9-8-23 0-20C8-23 11-9 0 0z", "#ffd0dc")),
  ),
  fill(oval(0, 0, 4), "#f2a93b"),
);

const tileStar: Svg =
  stroke(eightStar(0, 0, 26), "#fff6e2", 3) + stroke(eightStar(0, 0, 15), "#fff6e2", 2);

interface Sky {
  /** From the top to the middle; then back again, because the sky is as high as the flight. */
  readonly colours: readonly [string, string];
  readonly cloud: string;
  readonly adrift: Svg;
}

const skies: Record<string, Sky> = {
  courtyard: { colours: ["#4f9be0", "#a8daf6"], cloud: "#ffffff", adrift: tileStar },
  garden: { colours: ["#58b4b0", "#c8ecc8"], cloud: "#fbfff0", adrift: blossom },
  sunset: { colours: ["#7a4f9e", "#ff9a6a"], cloud: "#ffd9b8", adrift: bird },
};

function sky({ colours: [high, low], cloud: white, adrift }: Sky, seed: number): Svg {
  const next = chance(seed);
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

export default gamePieces("kiteflight", [
  {
    file: "kite.webp",
    size: [240, 336],
    view: [250, 350],
    // The table draws the tail, which waves.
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
