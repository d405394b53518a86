/**
 * Pieces that several games use. Standing pieces are about 160 high, with the centre of their foot
 * at 0,0.
 */
import { glint, polish, sculpt } from "./light";
import { box, line, onCircle, oval, polygon, regular, star } from "./outline";
import { fill, linear, radial, skin, stroke } from "./paint";
import { type Tone, type ToneName, toneOf } from "./palette";
import { clip, group, n, type Point, place, type Svg } from "./svg";

export type ChessPiece = "pawn" | "rook" | "knight" | "bishop" | "queen" | "king";

/**
 * A chess piece in any colour. Wide, with a large head, so that it can be recognised at 40 pixels.
 */
export function chessPiece(kind: ChessPiece, colour: Tone | ToneName): Svg {
  const paint = skin(colour, 80);
  const { deep, light } = toneOf(colour);
  const foot = group(
    {},
    sculpt(5, fill(box(-46, -17, 92, 18, 8), paint)),
    sculpt(4, fill(box(-36, -28, 72, 14, 7), paint)),
  );
  const stem = (height: number, foot = 29, top = 15) =>
    sculpt(
      8,
      fill(
        turned([
          [foot, -26],
          [top + 4, -44],
          [top, -height + 12],
          [top + 3, -height],
        ]),
        paint,
      ),
    );
  const collar = (y: number, half: number) =>
    group(
      {},
      sculpt(3.5, fill(box(-half, y - 6, half * 2, 12, 6), paint)),
      stroke(`M${6 - half} ${y + 7}Q0 ${y + 12} ${half - 6} ${y + 7}`, deep, 2.5, { opacity: 0.4 }),
    );

  switch (kind) {
    case "pawn":
      return group({}, foot, stem(66), collar(-64, 27), sculpt(10, fill(oval(0, -93, 27), paint)));
    case "rook":
      return group(
        {},
        foot,
        stem(88, 34, 23),
        sculpt(
          5,
          fill(
            "M-37-126H-20V-113H-9V-126H9V-113H20V-126H37V-97Q36-84 24-82H-24Q-36-84-37-97z",
            paint,
          ),
        ),
        stroke("M-31-97H31", deep, 3, { opacity: 0.35 }),
      );
    case "bishop":
      return group(
        {},
        foot,
        stem(84),
        sculpt(
          9,
          fill(
            "M0-151C12-140 29-125 29-107C29-94 20-85 0-85C-20-85-29-94-29-107C-29-125-12-140 0-151z",
            paint,
          ),
        ),
        collar(-81, 28),
        sculpt(3.5, fill(oval(0, -151, 8.5), paint)),
        stroke("M5-134L17-114", deep, 6.5, { opacity: 0.8 }),
      );
    case "queen": {
      const tips: Point[] = [
        [-42, -122],
        [-22, -135],
        [0, -139],
        [22, -135],
        [42, -122],
      ];
      return group(
        {},
        foot,
        stem(80, 31, 17),
        sculpt(
          6,
          fill(
            "M-25-78L-42-122L-25-104L-22-135L-9-107L0-139L9-107L22-135L25-104L42-122L25-78z",
            paint,
          ),
        ),
        sculpt(3, fill(tips.map(([x, y]) => oval(x, y, 7.5)).join(""), paint)),
        collar(-76, 31),
      );
    }
    case "king":
      return group(
        {},
        foot,
        stem(80, 31, 17),
        sculpt(4, fill(box(-7, -164, 14, 46, 3.5) + box(-20, -153, 40, 14, 3.5), paint)),
        sculpt(
          8,
          fill(
            "M-24-78C-34-90-49-110-37-124C-27-134-9-130 0-119C9-130 27-134 37-124C49-110 34-90 24-78z",
            paint,
          ),
        ),
        collar(-76, 31),
      );
    case "knight": {
      const head =
        "M-32-24C-32-46-14-57-8-74C-15-72-22-65-29-59C-37-52-53-60-51-74C-48-88-31-98-26-115" +
        "C-24-126-21-134-14-144C-7-139-2-133 0-127C33-119 47-88 41-58C38-43 34-34 32-24Z";
      return group(
        {},
        foot,
        sculpt(9, fill(head, paint)),
        stroke("M3-122C25-110 35-88 30-62C29-50 26-42 24-34", deep, 4, { opacity: 0.45 }),
        stroke("M12-105C21-97 24-88 24-78M15-85C19-79 20-73 19-64", light, 3, { opacity: 0.45 }),
        fill(oval(-19, -101, 5.2, 5.8), deep),
        fill(oval(-20.6, -103, 1.8), "#fff"),
        fill(oval(-43, -74, 3, 2.2), deep, { opacity: 0.7 }),
      );
    }
  }
}

/** A cone-shaped pawn with a round head, about 110 high. */
export const pawn = (colour: Tone | ToneName): Svg =>
  group(
    {},
    sculpt(
      10,
      fill(
        turned([
          [36, 0],
          [37, -9],
          [25, -22],
          [11, -62],
          [13, -74],
        ]),
        skin(colour, 80),
      ),
    ),
    sculpt(10, fill(oval(0, -84, 25), skin(colour, 80))),
  );

/**
 * A ball with radius 50, centred on 0,0. `stripe` is the colour of a band, `spot` adds a light disc
 * on its front.
 */
export function ball(
  colour: Tone | ToneName,
  { stripe, spot }: { stripe?: Tone | ToneName; spot?: boolean } = {},
): Svg {
  const { light, base, deep } = toneOf(colour);
  const round = (tone: { light: string; base: string; deep: string }) =>
    radial(
      [
        [0, tone.light],
        [0.42, tone.base],
        [1, tone.deep],
      ],
      0.36,
      0.3,
      0.78,
    );
  const band = stripe
    ? fill(
        "M-47-17C-20-30 26-27 48-13A50 50 0 0 1 46 20C22 6-22 4-46 19A50 50 0 0 1-47-17z",
        round(toneOf(stripe)),
      )
    : "";
  return group(
    {},
    fill(oval(0, 0, 50), round({ light, base, deep })),
    band,
    spot ? fill(oval(4, -3, 19, 18), radial(["#fffdf4", "#e6d6ba"], 0.4, 0.35, 0.7)) : "",
    stroke("M40 24A47 47 0 0 1 2 47", "#8fa6ff", 4, { opacity: 0.35 }),
    glint(-19, -25, 15, 9),
  );
}

/** A leather football with radius 50, centred on 0,0. */
export function football(): Svg {
  const seams: Svg[] = [];
  const patches = [0, 1, 2, 3, 4].map((i) => {
    const share = i / 5;
    const [x, y] = onCircle(0, 0, 47, share);
    const [fromX, fromY] = onCircle(0, 0, 17, share);
    const [toX, toY] = onCircle(0, 0, 36, share);
    seams.push(stroke(`M${n(fromX)} ${n(fromY)}L${n(toX)} ${n(toY)}`, "#56628a", 2.6));
    return fill(regular(x, y, 15, 5, 3, 2.5 + i), "#2b3152");
  });
  return group(
    {},
    clip(
      oval(0, 0, 50),
      fill(oval(0, 0, 50), "#f7f0e2"),
      ...seams,
      fill(regular(0, 0, 18, 5, 3), "#2b3152"),
      ...patches,
      fill(
        oval(0, 0, 50),
        radial(
          [
            [0, "#ffffff", 0.25],
            [0.5, "#8a94b8", 0.05],
            [1, "#1b2450", 0.75],
          ],
          0.36,
          0.3,
          0.78,
        ),
      ),
    ),
    glint(-19, -26, 13, 8),
  );
}

/** A flat counter from above with radius 50, centred on 0,0. */
export const counter = (colour: Tone | ToneName): Svg => {
  const { light, base, deep } = toneOf(colour);
  return group(
    {},
    sculpt(5, fill(oval(0, 0, 50), linear([light, base], 60))),
    fill(oval(0, 0, 36), linear([deep, base], 60)),
    sculpt(4, fill(oval(0, 0, 32.5), linear([base, light], 60))),
  );
};

/** A cut gem, about 100 wide, centred on 0,0. */
export function gem(colour: Tone | ToneName): Svg {
  const { light, base, deep } = toneOf(colour);
  const facet = (points: Point[], paint: string) => fill(polygon(points), paint);
  return group(
    {},
    polish(
      3,
      fill(
        polygon(
          [
            [-28, -34],
            [28, -34],
            [50, -8],
            [0, 46],
            [-50, -8],
          ],
          6,
        ),
        base,
      ),
    ),
    facet(
      [
        [-27, -33],
        [-18, -8],
        [-48, -8],
      ],
      light,
    ),
    facet(
      [
        [-27, -33],
        [0, -33],
        [-18, -8],
      ],
      linear(["#ffffff", light]),
    ),
    facet(
      [
        [0, -33],
        [27, -33],
        [18, -8],
      ],
      light,
    ),
    facet(
      [
        [-18, -8],
        [0, -33],
        [18, -8],
      ],
      linear([light, base]),
    ),
    facet(
      [
        [27, -33],
        [48, -8],
        [18, -8],
      ],
      base,
    ),
    facet(
      [
        [-48, -8],
        [-18, -8],
        [0, 44],
      ],
      linear([base, deep], 30),
    ),
    facet(
      [
        [-18, -8],
        [18, -8],
        [0, 44],
      ],
      linear([light, base], 80),
    ),
    facet(
      [
        [48, -8],
        [18, -8],
        [0, 44],
      ],
      deep,
    ),
    glint(-22, -22, 9, 5),
  );
}

/** A rounded star with radius 50, centred on 0,0. */
export const goldStar = (colour: Tone | ToneName = "brass"): Svg =>
  polish(8, fill(star(0, 0, 52, 27, 5, 9), skin(colour)));

/** A coin with a raised star and radius 50, centred on 0,0. */
export const coin = (colour: Tone | ToneName = "brass"): Svg => {
  const { light, base, deep } = toneOf(colour);
  return group(
    {},
    polish(5, fill(oval(0, 0, 50), linear([light, base]))),
    fill(oval(0, 0, 38), linear([deep, base])),
    fill(oval(0.8, 1.5, 36.5), linear([base, light])),
    polish(3, fill(star(0, 0, 25, 12, 5, 4), light)),
  );
};

/** An upright domino, 60 by 116, centred on 0,0. */
export function domino(top: number, bottom: number, colour: Tone | ToneName = "ivory"): Svg {
  const dots = (value: number, y: number) =>
    pipPlaces(value).map(([x, dy]) => pip(x * 15, y + dy * 15, 5.2));
  return group(
    {},
    sculpt(4, fill(box(-30, -58, 60, 116, 10), skin(colour))),
    stroke("M-21 0H21", toneOf(colour).deep, 3),
    fill(oval(0, 0, 4), linear(["#ffe9b0", "#a86f28"])),
    ...dots(top, -29),
    ...dots(bottom, 29),
  );
}

/** A dot, as on dice and dominoes. */
export const pip = (x: number, y: number, r: number, colour = "#1c2450"): Svg =>
  group(
    {},
    fill(oval(x, y, r), linear(["#080c24", colour], 70)),
    stroke(
      `M${n(x + r * 0.75)} ${n(y + r * 0.45)}A${n(r)} ${n(r)} 0 0 1 ${n(x - r * 0.3)} ${n(y + r * 0.9)}`,
      "#fff",
      r * 0.22,
      { opacity: 0.5 },
    ),
  );

/** Positions of the dots of a value, from -1 to 1 on both axes. */
export function pipPlaces(value: number): Point[] {
  const corner: Point[] = [
    [-1, -1],
    [1, 1],
    [1, -1],
    [-1, 1],
  ];
  const middle: Point[] = [
    [-1, 0],
    [1, 0],
  ];
  return [
    ...(value % 2 ? [[0, 0] as Point] : []),
    ...corner.slice(0, value >= 4 ? 4 : value >= 2 ? 2 : 0),
    ...(value === 6 ? middle : []),
  ];
}

/**
 * The value on a die's right face. It follows from the top and left one, because all dice have the
 * same arrangement.
 */
function thirdFace(top: number, left: number): number {
  const axis = (value: number) => Math.min(value, 7 - value) - 1;
  const side = (value: number) => (value < 4 ? 1 : -1);
  const [a, b] = [axis(top), axis(left)];
  const third = 3 - a - b;
  const onward = (b - a + 3) % 3 === 1 ? 1 : -1;
  return side(top) * side(left) * onward > 0 ? third + 1 : 6 - third;
}

/**
 * A die seen from a corner, about 100 wide, centred on 0,0. Takes the values of its top and left
 * face.
 */
export function die(
  [top, left]: readonly [number, number],
  colour: Tone | ToneName = "ivory",
  pips = "#1c2450",
): Svg {
  const right = thirdFace(top, left);
  const { light, base, deep } = toneOf(colour);
  const face = (matrix: string, value: number, paint: string) =>
    group(
      { transform: `matrix(${matrix})` },
      fill(box(-23.5, -23.5, 47, 47, 10), paint),
      ...pipPlaces(value).map(([x, y]) => pip(x * 13, y * 13, 5.4, pips)),
    );
  const corners: Point[] = [
    [0, -54],
    [47, -27],
    [47, 27],
    [0, 54],
    [-47, 27],
    [-47, -27],
  ];
  return group(
    {},
    sculpt(4, fill(polygon(corners, 13), linear([light, base], 50))),
    face("0.93 0.52 -0.93 0.52 0 -27", top, linear([light, light], 0)),
    face("0.93 0.52 0 1.06 -23.5 13.5", left, linear([light, base], 70)),
    face("0.93 -0.52 0 1.06 23.5 13.5", right, linear([base, deep], 40)),
  );
}

/** The outline of a turned piece, from half widths and heights, starting at its foot. */
export function turned(profile: readonly Point[]): string {
  const left = profile.map(([half, y]): Point => [-half, y]);
  const right = [...profile].reverse();
  const [half, y] = profile[0]!;
  return `${line(left, 0.9)}L${line(right, 0.9).slice(1)}Q0 ${n(y + half * 0.36)} ${n(-half)} ${n(y)}z`;
}

/** Repeats a part at several places: `scatter([[0, 0], [40, 10]], () => pawn("ruby"), 0.5)`. */
export const scatter = (
  places: readonly (readonly [x: number, y: number, turn?: number])[],
  draw: (index: number) => Svg,
  scale = 1,
): Svg => group({}, ...places.map(([x, y, turn], i) => place(x, y, { scale, turn }, draw(i))));
