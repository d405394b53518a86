/** Trees that stand on x, y, and a boulder. */
import { mould, sculpt } from "./light";
import { blob, box, oval, polygon } from "./outline";
import { fill, linear, skin } from "./paint";
import { type ToneName, toneOf } from "./palette";
import { clip, group, type Point, place, type Svg } from "./svg";

/** About 100 high. */
export const pine = (x: number, y: number, scale: number, tone: ToneName = "felt"): Svg =>
  place(
    x,
    y,
    { scale },
    fill(box(-6, -14, 12, 18, 4), "#6e3a20"),
    sculpt(6, fill("M0-104L26-58H14L34-10H-34L-14-58H-26z", skin(tone))),
  );

/** About 110 high, with a round crown. */
export const roundTree = (x: number, y: number, scale: number, tone: ToneName = "leaf"): Svg =>
  place(
    x,
    y,
    { scale },
    fill(box(-6, -40, 12, 42, 4), "#6e3a20"),
    sculpt(10, fill(oval(0, -68, 36, 40), skin(tone))),
  );

/** About 300 high. */
export const cypress = (x: number, y: number, scale: number): Svg =>
  place(
    x,
    y,
    { scale },
    mould(
      16,
      fill(
        "M0-300C26-240 46-150 44-80C42-30 22-4 0 0C-22-4-42-30-44-80C-46-150-26-240 0-300z",
        linear(["#2f8a6c", "#0f4a48"], 60),
      ),
    ),
  );

/** The ridge separates the lit face from the dark one. */
const BOULDER: readonly Point[] = [
  [-86, 30],
  [-76, -34],
  [-26, -74],
  [40, -68],
  [88, -18],
  [84, 44],
  [30, 76],
  [-46, 72],
];

/** A boulder with rough faces, 180 wide, centred on 0,0. */
export function boulder(
  tone: ToneName = "stone",
  lit: (d: string, paint: string) => Svg = hewn,
): Svg {
  const { light, base, deep } = toneOf(tone);
  const outline = blob(BOULDER, 0.6);
  const face = (points: Point[], paint: string, opacity: number) =>
    fill(polygon(points, 7), paint, { opacity });
  return group(
    {},
    lit(outline, linear([light, [0.55, base], deep], 60)),
    clip(
      outline,
      face(
        [
          [-100, -40],
          [-26, -90],
          [44, -80],
          [12, -22],
          [-46, -8],
        ],
        "#ffffff",
        0.3,
      ),
      face(
        [
          [12, -22],
          [44, -80],
          [110, -20],
          [100, 60],
          [46, 26],
        ],
        deep,
        0.34,
      ),
      face(
        [
          [-46, -8],
          [12, -22],
          [46, 26],
          [28, 90],
          [-60, 90],
        ],
        base,
        0.28,
      ),
      face(
        [
          [46, 26],
          [100, 56],
          [30, 96],
          [22, 80],
        ],
        deep,
        0.5,
      ),
    ),
  );
}

const hewn = (d: string, paint: string): Svg => sculpt(11, fill(d, paint));
