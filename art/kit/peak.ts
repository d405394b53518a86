/** The mountain of the seasons: a lone cone with snow in its gullies. */
import { sculpt } from "./light";
import { polygon } from "./outline";
import { fill, linear, skin } from "./paint";
import type { ToneName } from "./palette";
import { clip, group, type Point, type Svg } from "./svg";

/** About 170 wide, from y -72 to its foot at y 70. */
export const peak = (colour: ToneName = "jade"): Svg =>
  group(
    {},
    sculpt(
      8,
      fill(
        "M-13-66Q0-76 13-66C36-26 62 26 84 58Q90 70 76 70H-76Q-90 70-84 58C-62 26-36-26-13-66z",
        skin(colour),
      ),
    ),
    sculpt(
      5,
      fill(
        "M-13-66Q0-76 13-66C24-46 34-26 45-6Q40 6 32-6Q24-16 19 2Q12 22 4 4Q-3-12-10 4Q-18 16-24-2Q-30-12-38 2Q-46 4-42-10C-32-30-22-50-13-66z",
        linear(["#fffdf2", "#e6ecfa"], 60),
      ),
    ),
  );

/**
 * The same mountain as a landscape. Its slopes are straight, so that figures can be placed at any
 * height.
 */
export function greatPeak(summit: Point, halfWidth: number, height: number): Svg {
  const [x, top] = summit;
  const at = (across: number, down: number): Point => [x + across * halfWidth, top + down * height];
  const body = polygon([at(0, 0), at(1, 1), at(-1, 1)]);
  /** A strip of snow or shadow that runs down a gully. */
  const gully = (from: number, to: number, width: number, paint: string, opacity: number) =>
    fill(
      polygon([
        at(from * 0.1, 0.08),
        at(from, to),
        at(from + width, to - 0.07),
        at(from * 0.1, 0.02),
      ]),
      paint,
      { opacity },
    );
  return clip(
    body,
    fill(body, linear(["#8fa6ee", [0.45, "#5269b8"], "#26357c"], 40)),
    fill(
      polygon([at(0, 0), at(1, 1), at(0.16, 1), at(0.24, 0.72), at(0.08, 0.5), at(0.12, 0.26)]),
      "#1b2a66",
      { opacity: 0.5 },
    ),
    ...[-0.62, -0.44, -0.3, 0.3, 0.46, 0.64].map((from, i) =>
      gully(from, 0.86 - (i % 3) * 0.08, 0.05, i < 3 ? "#c8d6ff" : "#7f93d8", 0.35),
    ),
    fill(
      polygon(
        [
          at(0, -0.02),
          at(0.4, 0.38),
          at(0.34, 0.5),
          at(0.27, 0.4),
          at(0.2, 0.56),
          at(0.11, 0.4),
          at(0.02, 0.62),
          at(-0.08, 0.42),
          at(-0.17, 0.54),
          at(-0.25, 0.4),
          at(-0.36, 0.52),
          at(-0.44, 0.4),
        ],
        height * 0.03,
      ),
      linear(["#ffffff", "#cfdcfa"], 30),
    ),
    fill(
      polygon(
        [
          at(0, 0),
          at(0.4, 0.38),
          at(0.34, 0.5),
          at(0.27, 0.4),
          at(0.2, 0.56),
          at(0.13, 0.42),
          at(0.1, 0.2),
        ],
        height * 0.02,
      ),
      "#7f9ae0",
      { opacity: 0.5 },
    ),
  );
}
