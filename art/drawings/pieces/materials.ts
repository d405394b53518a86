/** Surfaces of tables. */
import { box, line } from "../../kit/outline";
import { fill, linear, radial, stroke } from "../../kit/paint";
import { mix, SHADE, type Tone, type ToneName, toneOf } from "../../kit/palette";
import { chance } from "../../kit/scenery";
import { el, group, type Point, type Svg } from "../../kit/svg";

/** Wood with long, slightly wavy fibres, a few of them dark. */
export function grain(width: number, height: number, wood: Tone | ToneName, seed = 7): Svg {
  // Takes a tone or its name, so callers can pass either.
  const { light, base, deep } = toneOf(wood);
  const random = chance(seed);
  // One fibre for about every 7 units of height, so a floor 150 high gets 21. Each starts at a
  // random place within its own strip, which spreads them evenly.
  const fibres = Array.from({ length: Math.round(height / 7) }, (_, i) => {
    const y = (i + random()) * 7;
    const sway = 3 + random() * 7;
    // Seven points run from edge to edge. The small shift per fibre lets neighbours bend alike
    // without being copies.
    const points = Array.from(
      { length: 7 },
      (_, step): Point => [(step / 6) * width, y + Math.sin(step * 1.3 + i * 0.35) * sway],
    );
    // A little over half the fibres take the deep tone. The order of the random calls is part of
    // the pattern: one more call here would change every fibre that follows.
    const dark = random() < 0.55;
    return stroke(line(points, 0.9), dark ? deep : light, 0.8 + random() * 2.6, {
      opacity: 0.1 + random() * 0.28,
    });
  });
  return group(
    {},
    fill(box(0, 0, width, height), linear([mix(light, base, 0.4), base, mix(base, deep, 0.5)], 60)),
    ...fibres,
  );
}

/** Cloth with a fine weave, brighter under the lamp. */
export function cloth(width: number, height: number, colour: Tone | ToneName): Svg {
  const { light, base, deep } = toneOf(colour);
  const random = chance(3);
  // The number follows the area, one thread per 420 square units, so large and small cloths look
  // equally dense.
  const threads = Array.from({ length: Math.round((width * height) / 420) }, () => {
    const x = random() * width;
    const y = random() * height;
    const turned = random() < 0.5;
    return `M${x.toFixed(1)} ${y.toFixed(1)}l${turned ? "3 2" : "3-2"}`;
  });
  // Joining the threads into two strokes avoids an element for each. Their places are random, so
  // both halves cover the whole cloth.
  const half = Math.ceil(threads.length / 2);
  return group(
    {},
    fill(box(0, 0, width, height), base),
    stroke(threads.slice(0, half).join(""), light, 1, { opacity: 0.16 }),
    stroke(threads.slice(half).join(""), deep, 1, { opacity: 0.3 }),
    lamplight(width, height, light),
  );
}

/** The light of the lamp at the upper left, with the other corners darkened. */
export const lamplight = (width: number, height: number, colour: string): Svg =>
  group(
    {},
    el("rect", {
      width,
      height,
      fill: radial(
        [
          [0, colour, 0.34],
          [0.5, colour, 0.06],
          [1, colour, 0],
        ],
        0.34,
        0.26,
        0.75,
      ),
    }),
    el("rect", {
      width,
      height,
      fill: radial(
        [
          [0, SHADE, 0],
          [0.6, SHADE, 0.04],
          [1, SHADE, 0.5],
        ],
        0.45,
        0.42,
        0.78,
      ),
    }),
  );
