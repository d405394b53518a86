/** Parts of places: night sky, mountains, windows, lamps, tables, tea. */
import { glow, ground, polish, sculpt, soft } from "./light";
import { blob, box, line, oval, polygon } from "./outline";
import { fill, linear, matter, radial, skin, stroke } from "./paint";
import { LAMP, mix, SHADE, type Tone, type ToneName, toneOf } from "./palette";
import { clip, group, n, type Point, place, type Svg } from "./svg";

/** A seeded random generator, so that a drawing is the same in every build. */
export function chance(seed: number): () => number {
  let state = seed * 2654435761;
  return () => {
    state = (Math.imul(state ^ (state >>> 15), 0x2c1b3c6d) + 0x6d2b79f5) | 0;
    return ((state ^ (state >>> 13)) >>> 0) / 4294967296;
  };
}

/**
 * The background of most pictures: a colour lit from the upper left that gets darker towards the
 * edges.
 */
export function backdrop(width: number, height: number, colour: Tone | ToneName = "night"): Svg {
  const { light, base, deep } = toneOf(colour);
  return group(
    {},
    fill(
      box(0, 0, width, height),
      radial(
        [
          mix(light, base, 0.45),
          [0.36, base],
          [0.78, mix(base, deep, 0.8)],
          [1, mix(deep, SHADE, 0.4)],
        ],
        0.32,
        0.2,
        0.98,
      ),
    ),
    glow(width * 0.28, height * 0.12, Math.max(width, height) * 0.45, LAMP, 0.32),
  );
}

/** Blurred lights in the distance, `count` of them over the whole area. */
export function farLights(
  width: number,
  height: number,
  count = 9,
  seed = 3,
  strength = 0.22,
): Svg {
  const next = chance(seed);
  return group(
    {},
    ...Array.from({ length: count }, () => {
      const r = (0.02 + next() * 0.05) * Math.max(width, height);
      return fill(
        oval(next() * width, next() * height, r),
        radial([
          [0, LAMP, strength],
          [0.85, LAMP, strength * 0.7],
          [1, LAMP, 0],
        ]),
      );
    }),
  );
}

export function nightSky(width: number, height: number, seed = 1): Svg {
  const next = chance(seed);
  const stars = Array.from({ length: Math.round((width * height) / 5200) }, () =>
    fill(oval(next() * width, next() ** 1.6 * height * 0.85, 0.6 + next() ** 3 * 2.2), "#fff6dc", {
      opacity: n(0.3 + next() * 0.7),
    }),
  );
  return group(
    {},
    fill(box(0, 0, width, height), linear(["#0b1230", "#1b2f66", "#4a5aa0", "#c07f86"], 90)),
    ...stars,
  );
}

export const moon = (x: number, y: number, r: number): Svg =>
  group(
    {},
    glow(x, y, r * 4, "#ffeec4", 0.4),
    fill(oval(x, y, r), radial(["#fffdf0", "#ffe9b4", "#e9bf78"], 0.38, 0.32, 0.75)),
    fill(
      oval(x + r * 0.3, y + r * 0.2, r * 0.2) +
        oval(x - r * 0.25, y + r * 0.42, r * 0.13) +
        oval(x - r * 0.1, y - r * 0.35, r * 0.15),
      "#d9a860",
      { opacity: 0.35 },
    ),
  );

/** A range of snow-capped mountains across the full width, standing on `y`. */
export function mountains(
  width: number,
  y: number,
  height: number,
  colour: Tone | ToneName = "night",
  seed = 2,
  peaks = 4,
): Svg {
  const { light, base, deep } = toneOf(colour);
  const next = chance(seed);
  const step = width / peaks;
  return group(
    {},
    ...Array.from({ length: peaks + 1 }, (_, i) => {
      const x = (i + (next() - 0.5) * 0.5) * step;
      const top = y - height * (0.55 + next() * 0.45);
      const half = step * (0.75 + next() * 0.35);
      const slope = (share: number, sway: number): Point => [
        x + half * share + sway * half * 0.08,
        top + (y - top) * Math.abs(share),
      ];
      const ridge: Point[] = [
        [x, top],
        slope(0.3, 1),
        slope(0.55, -1),
        slope(1, 0),
        [x - half, y],
        slope(-0.6, 1),
        slope(-0.3, -0.6),
      ];
      const shade: Point[] = [
        [x, top],
        slope(0.3, 1),
        slope(0.55, -1),
        slope(1, 0),
        [x + half * 0.1, y],
        slope(0.16, -1.4),
        slope(0.02, 1),
      ];
      const snow: Point[] = [
        [x, top],
        slope(0.2, 0.7),
        slope(0.13, 0.2),
        slope(0.1, -0.4),
        slope(0.0, 0.2),
        slope(-0.1, -0.4),
        slope(-0.15, -0.2),
        slope(-0.22, -0.4),
      ];
      snow[4] = [x, top + (y - top) * 0.24];
      return group(
        {},
        fill(polygon(ridge, step * 0.04), linear([light, [0.5, base], deep], 75)),
        clip(
          polygon(ridge, step * 0.04),
          fill(polygon(shade, step * 0.04), deep, { opacity: 0.5 }),
          fill(polygon(snow, step * 0.03), linear(["#ffffff", "#bcd0f5"], 20), { opacity: 0.92 }),
        ),
      );
    }),
  );
}

/** A window at night with a view of moon and mountains. */
export function nightWindow(x: number, y: number, width: number, height: number, seed = 1): Svg {
  const opening = box(0, 0, width, height, width * 0.08);
  const frame = width * 0.045;
  return place(
    x,
    y,
    {},
    sculpt(
      frame * 0.4,
      fill(
        box(-frame, -frame, width + 2 * frame, height + 2 * frame, width * 0.1),
        matter("walnut"),
      ),
    ),
    clip(
      opening,
      nightSky(width, height, seed),
      moon(width * 0.72, height * 0.24, width * 0.075),
      mountains(width, height * 0.92, height * 0.42, "dusk", seed + 4, 3),
      mountains(width, height * 1.04, height * 0.26, "night", seed + 9, 4),
      fill(
        box(0, 0, width, height),
        linear(
          [
            [0, "#ffffff", 0.16],
            [0.35, "#ffffff", 0],
            [1, "#ffffff", 0],
          ],
          35,
        ),
      ),
    ),
    sculpt(
      frame * 0.3,
      fill(
        box(width / 2 - frame / 2, 0, frame, height) +
          box(0, height * 0.5 - frame / 2, width, frame),
        matter("walnut"),
      ),
    ),
    sculpt(
      frame * 0.35,
      fill(
        box(-frame * 2, height + frame * 0.4, width + 4 * frame, frame * 1.3, frame * 0.5),
        matter("oak"),
      ),
    ),
  );
}

/** A hanging lamp with its bulb at x, y. `reach` is the radius of its light. */
export function lamp(
  x: number,
  y: number,
  size: number,
  colour: Tone | ToneName = "brass",
  reach = size * 6,
): Svg {
  return group(
    {},
    glow(x, y + size * 0.2, reach, LAMP, 0.62),
    place(
      x,
      y,
      { scale: size / 100 },
      stroke("M0-900V-92", "#2a2140", 5),
      polish(6, fill(box(-13, -104, 26, 26, 8), skin("brass"))),
      fill(oval(0, 4, 58, 13), "#fff3cf"),
      polish(
        11,
        fill("M-84 6C-84-48-44-84 0-84C44-84 84-48 84 6C60-8-60-8-84 6z", skin(colour, 80)),
      ),
      fill("M-80 6C-56-8 56-8 80 6C56 18-56 18-80 6z", linear(["#fff8dd", "#ffd27a"], 90)),
      soft(6, fill(oval(0, 10, 46, 16), "#fffbe8")),
    ),
  );
}

/** A glass of tea with its saucer, standing on x, y. */
export const tea = (x: number, y: number, scale = 1): Svg =>
  place(
    x,
    y,
    { scale },
    ground(4, 2, 52, 14, 0.5),
    sculpt(3, fill(oval(0, -3, 42, 11), skin("ivory"))),
    fill(oval(0, -4, 27, 6), "#c9a071", { opacity: 0.6 }),
    fill(
      "M-17-6C-24-20-10-32-13-46C-15-56-20-60-20-70H20C20-60 15-56 13-46C10-32 24-20 17-6Q0 0-17-6z",
      linear(
        [
          [0, "#ffb04a"],
          [0.5, "#c4501c"],
          [1, "#7a2412"],
        ],
        20,
      ),
    ),
    fill("M-20-70H20L19-62Q0-57-19-62z", "#fff", { opacity: 0.35 }),
    fill(oval(0, -70, 20, 4.5), "#ffd9a0", { opacity: 0.75 }),
    stroke("M-13-60C-8-48-14-36-15-18", "#fff", 3.4, { opacity: 0.7 }),
    soft(
      3,
      stroke(
        line(
          [
            [-4, -82],
            [4, -94],
            [-4, -108],
            [3, -122],
          ],
          1,
        ),
        "#fff",
        4,
        { opacity: 0.35 },
      ),
    ),
  );

/** A potted plant with round leaves, standing on x, y. */
export function plant(x: number, y: number, scale = 1, pot: Tone | ToneName = "copper"): Svg {
  const leaves: [number, number, number][] = [
    [-50, -96, -52],
    [48, -100, 50],
    [-26, -132, -24],
    [28, -136, 24],
    [0, -150, 0],
    [-64, -62, -78],
    [62, -66, 76],
  ];
  return place(
    x,
    y,
    { scale },
    ...leaves.map(([lx, ly, turn], i) =>
      group(
        {},
        stroke(`M0-50Q${lx * 0.3} ${ly * 0.7} ${lx} ${ly}`, "#2b6a4a", 4),
        place(
          lx,
          ly,
          { turn },
          sculpt(
            4,
            fill(
              blob(
                [
                  [0, -34],
                  [17, -10],
                  [12, 16],
                  [0, 24],
                  [-12, 16],
                  [-17, -10],
                ],
                0.9,
              ),
              skin(i % 2 ? "jade" : "felt"),
            ),
          ),
        ),
      ),
    ),
    sculpt(7, fill("M-36-54H36L27-4Q0 6-27-4z", skin(pot))),
    sculpt(3.5, fill(box(-41, -62, 82, 17, 7), skin(pot))),
  );
}

/** The far edge of a table, as an open path from left to right. */
const tableEdge = (width: number, height: number, top: number): string =>
  `M${n(-width * 0.15)} ${n(top + (height - top) * 0.5)}C${n(width * 0.02)} ${n(top)} ${n(width * 0.25)} ${n(top)} ${n(width / 2)} ${n(top)}S${n(width * 0.98)} ${n(top)} ${n(width * 1.15)} ${n(top + (height - top) * 0.5)}`;

/** The area that a table covers. */
export const onTable = (width: number, height: number, top: number): string =>
  `${tableEdge(width, height, top)}V${n(height + 60)}H${n(-width * 0.15)}z`;

/** The area behind a table. */
export const behindTable = (width: number, height: number, top: number): string =>
  `${tableEdge(width, height, top)}V${-height}H${n(-width * 0.15)}z`;

/** A round wooden table across the bottom of a picture, with its top lit by the lamp. */
export function table(
  width: number,
  height: number,
  top: number,
  colour: Tone | ToneName = "walnut",
): Svg {
  const { light, base, deep } = toneOf(colour);
  const plate = onTable(width, height, top);
  const next = chance(Math.round(width));
  const grain = Array.from({ length: 9 }, (_, i) => {
    const y = top + ((height - top) * (i + 1)) / 9;
    return stroke(
      line(
        [
          [0, y + next() * 14],
          [width * 0.3, y - 8 * next()],
          [width * 0.62, y + 10 * next()],
          [width, y],
        ],
        1,
      ),
      deep,
      1.5 + next() * 3,
      { opacity: 0.22 },
    );
  });
  return group(
    {},
    fill(
      plate,
      radial([mix(light, LAMP, 0.3), [0.35, light], [0.7, base], deep], 0.45, 0.25, 0.75),
    ),
    clip(plate, ...grain),
    stroke(plate, mix(light, LAMP, 0.5), Math.max(3, width * 0.005), { opacity: 0.75 }),
  );
}
