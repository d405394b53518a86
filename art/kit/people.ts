/** People from the shoulders up, for friends at a table and avatars. */
import { glow, mould, sculpt } from "./light";
import { blob, box, line, oval } from "./outline";
import { fill, linear, skin, stroke } from "./paint";
import { mix, type Tone, type ToneName, toneOf } from "./palette";
import { group, type Point, type Svg } from "./svg";

export type Hair = "short" | "curly" | "long" | "bob" | "bun" | "scarf" | "cap" | "swept" | "bald";
export type Mood = "smile" | "laugh" | "think" | "wink";

export interface Person {
  readonly skin?: "fair" | "olive" | "tan" | "brown";
  readonly hair?: Hair;
  /** Colour of the hair, scarf or cap. */
  readonly hairColour?: Tone | ToneName;
  readonly clothes?: Tone | ToneName;
  readonly mood?: Mood;
  readonly glasses?: boolean;
  readonly beard?: "full" | "moustache";
  /** Direction of the face, from -1 (left, up) to 1 (right, down). */
  readonly look?: Point;
}

export const skins: Record<NonNullable<Person["skin"]>, Tone> = {
  fair: { light: "#ffdcc2", base: "#f3b896", deep: "#b56b50" },
  olive: { light: "#f9cda6", base: "#e0a077", deep: "#9a5a3e" },
  tan: { light: "#eab88c", base: "#c98659", deep: "#80472f" },
  brown: { light: "#c98f68", base: "#9c6140", deep: "#5a3020" },
};

export const hairTones = {
  black: { light: "#4a4566", base: "#25233d", deep: "#121024" },
  brown: { light: "#8d5a42", base: "#55301f", deep: "#2a1610" },
  chestnut: { light: "#c9774a", base: "#8a4527", deep: "#4a2014" },
  grey: { light: "#eef1f8", base: "#b9c1d4", deep: "#707a96" },
} satisfies Record<string, Tone>;

/**
 * A person whose head is about 100 wide and centred on 0,0. The shoulders reach down to y 262 and
 * out to x ±100.
 */
export function person({
  skin: complexion = "olive",
  hair = "short",
  hairColour = hairTones.black,
  clothes = "jade",
  mood = "smile",
  glasses = false,
  beard,
  look = [0, 0],
}: Person): Svg {
  const flesh = skins[complexion];
  const paint = linear([flesh.light, flesh.base], 80);
  const strands = skin(hairColour, 80);
  const [dx, dy] = [look[0] * 9, look[1] * 7];
  const covered = hair === "scarf";
  const cloth = toneOf(clothes);

  const shoulders =
    "M-25 68C-52 74-78 80-88 108C-97 138-99 190-100 262H100C99 190 97 138 88 108C78 80 52 74 25 68Q0 82-25 68z";
  const head =
    "M0-60C31-60 50-38 50-6C50 14 44 30 32 43C22 54 11 59 0 59C-11 59-22 54-32 43C-44 30-50 14-50-6C-50-38-31-60 0-60z";

  return group(
    {},
    behind(hair, strands),
    mould(9, fill(shoulders, linear([cloth.light, [0.35, cloth.base], cloth.deep], 80))),
    stroke("M-66 150Q-64 200-68 262M66 150Q64 200 68 262", cloth.deep, 4, { opacity: 0.4 }),
    covered ? "" : mould(6, fill(box(-19, 34, 38, 52, 17), linear([flesh.deep, flesh.base], 90))),
    covered ? "" : mould(2.5, stroke("M-25 71Q0 98 25 71", cloth.light, 9)),
    covered
      ? ""
      : mould(4, fill(oval(-48 + dx * 0.4, 4, 9, 12) + oval(48 + dx * 0.4, 4, 9, 12), paint)),
    mould(13, fill(head, paint)),
    glow(dx - 30, 16 + dy, 14, "#ff5f5f", 0.5),
    glow(dx + 30, 16 + dy, 14, "#ff5f5f", 0.5),
    beard === "full" ? whiskers(dx, dy, strands) : "",
    face(mood, flesh, toneOf(hairColour), covered || hair === "cap", dx, dy),
    beard
      ? sculpt(
          2.5,
          fill(
            `M${dx} ${19 + dy}C${dx - 7} ${13 + dy} ${dx - 20} ${15 + dy} ${dx - 25} ${25 + dy}C${dx - 15} ${27 + dy} ${dx - 6} ${26 + dy} ${dx} ${22 + dy}C${dx + 6} ${26 + dy} ${dx + 15} ${27 + dy} ${dx + 25} ${25 + dy}C${dx + 20} ${15 + dy} ${dx + 7} ${13 + dy} ${dx} ${19 + dy}z`,
            strands,
          ),
        )
      : "",
    glasses ? spectacles(dx, dy) : "",
    before(hair, strands, toneOf(hairColour)),
  );
}

function face(mood: Mood, flesh: Tone, hair: Tone, covered: boolean, dx: number, dy: number): Svg {
  const ink = "#2a1a2e";
  const eye = (side: number, open: boolean) => {
    const x = side * 18 + dx;
    const y = 0 + dy;
    return open
      ? fill(oval(x, y, 5.6, 7.2), ink) +
          fill(oval(x - 1.8, y - 2.8, 2.1) + oval(x + 1.8, y + 2.6, 1), "#fff")
      : stroke(`M${x - 7} ${y + 2}Q${x} ${y - 7} ${x + 7} ${y + 2}`, ink, 3.6);
  };
  const brow = covered ? mix(flesh.deep, "#1a1020", 0.5) : hair.base;
  const lift = mood === "think" ? -4 : 0;
  const mouths: Record<Mood, Svg> = {
    smile: stroke(`M${dx - 12} ${26 + dy}Q${dx} ${37 + dy} ${dx + 12} ${26 + dy}`, "#8d3040", 3.6),
    wink: stroke(
      `M${dx - 10} ${28 + dy}Q${dx + 3} ${37 + dy} ${dx + 13} ${24 + dy}`,
      "#8d3040",
      3.6,
    ),
    think: stroke(
      `M${dx - 6} ${29 + dy}Q${dx + 3} ${32 + dy} ${dx + 10} ${27 + dy}`,
      "#8d3040",
      3.6,
    ),
    laugh:
      fill(
        `M${dx - 15} ${24 + dy}Q${dx} ${28 + dy} ${dx + 15} ${24 + dy}C${dx + 13} ${44 + dy} ${dx - 13} ${44 + dy} ${dx - 15} ${24 + dy}z`,
        "#7a2236",
      ) +
      fill(
        `M${dx - 12} ${26 + dy}Q${dx} ${29 + dy} ${dx + 12} ${26 + dy}L${dx + 10} ${31 + dy}H${dx - 10}z`,
        "#fff8ec",
      ),
  };
  return group(
    {},
    eye(-1, mood !== "laugh"),
    eye(1, mood === "smile" || mood === "think"),
    stroke(
      `M${dx - 26} ${dy - 13 + lift}Q${dx - 18} ${dy - 18 + lift} ${dx - 10} ${dy - 14}`,
      brow,
      4,
    ),
    stroke(
      `M${dx + 26} ${dy - 13}Q${dx + 18} ${dy - 18} ${dx + 10} ${dy - 14 + lift / 2}`,
      brow,
      4,
    ),
    mould(2.6, fill(oval(dx * 1.25, 11.5 + dy, 6.4, 5.4), mix(flesh.base, "#f08a78", 0.3))),
    mouths[mood],
  );
}

const whiskers = (dx: number, dy: number, paint: string): Svg =>
  mould(
    5,
    fill(
      `M-49 2C-48 36-32 66 0 68C32 66 48 36 49 2C44 14 38 20 ${28 + dx} ${20 + dy}C${14 + dx} ${14 + dy} ${dx - 14} ${14 + dy} ${dx - 28} ${20 + dy}C-38 20-44 14-49 2z`,
      paint,
    ),
  );

const spectacles = (dx: number, dy: number): Svg =>
  group(
    {},
    fill(oval(dx - 18, dy, 14) + oval(dx + 18, dy, 14), "#cfe4ff", { opacity: 0.16 }),
    stroke(
      `${oval(dx - 18, dy, 14)}${oval(dx + 18, dy, 14)}M${dx - 4} ${dy - 2}Q${dx} ${dy - 5} ${dx + 4} ${dy - 2}M${dx - 32} ${dy - 2}L-48 ${dy - 5}M${dx + 32} ${dy - 2}L48 ${dy - 5}`,
      "#d9a648",
      3,
    ),
    stroke(
      `M${dx - 25} ${dy - 6}L${dx - 20} ${dy - 10}M${dx + 11} ${dy - 6}L${dx + 16} ${dy - 10}`,
      "#fff",
      2.4,
      { opacity: 0.8 },
    ),
  );

/** The part of the hair behind head and shoulders. */
function behind(hair: Hair, paint: string): Svg {
  switch (hair) {
    case "long":
      return sculpt(
        9,
        fill(
          blob(
            [
              [0, -70],
              [50, -50],
              [62, 10],
              [70, 80],
              [54, 112],
              [0, 100],
              [-54, 112],
              [-70, 80],
              [-62, 10],
              [-50, -50],
            ],
            0.9,
          ),
          paint,
        ),
      );
    case "bob":
      return sculpt(
        9,
        fill(
          blob(
            [
              [0, -70],
              [52, -48],
              [64, 6],
              [60, 46],
              [40, 58],
              [-40, 58],
              [-60, 46],
              [-64, 6],
              [-52, -48],
            ],
            0.9,
          ),
          paint,
        ),
      );
    case "bun":
      return sculpt(8, fill(oval(6, -82, 27, 25), paint));
    case "scarf":
      return sculpt(
        9,
        fill(
          "M0-74C44-74 66-42 64 6C63 40 68 80 74 104Q0 128-74 104C-68 80-63 40-64 6C-66-42-44-74 0-74z",
          paint,
        ),
      );
    default:
      return "";
  }
}

/** The part of the hair around the forehead. */
function before(hair: Hair, paint: string, colour: Tone): Svg {
  const crown = (fringe: string) =>
    `M-54 6C-62-40-40-72 0-73C40-72 62-40 54 6C50-2 48-10 46-18${fringe}C-48-10-50-2-54 6z`;
  const shine = stroke(
    line(
      [
        [-34, -50],
        [-16, -61],
        [4, -64],
      ],
      0.9,
    ),
    colour.light,
    5,
    { opacity: 0.5 },
  );
  switch (hair) {
    case "short":
      return sculpt(6, fill(crown("C40-34 20-40 4-38C-14-32-32-34-46-18"), paint)) + shine;
    case "swept":
      return (
        sculpt(
          7,
          fill(
            "M-53 2C-60-34-48-66-12-78C24-90 62-66 55 4C50-6 48-14 44-24C16-18-20-26-34-44C-38-30-48-14-53 2z",
            paint,
          ),
        ) + shine
      );
    case "curly": {
      const curls: Point[] = [
        [-50, -12],
        [-50, -36],
        [-36, -56],
        [-16, -68],
        [6, -71],
        [28, -64],
        [45, -48],
        [52, -26],
        [51, -8],
        [-26, -42],
        [-4, -48],
        [20, -45],
        [36, -32],
      ];
      return sculpt(6, fill(curls.map(([x, y]) => oval(x, y, 15.5)).join(""), paint));
    }
    case "long":
      return (
        sculpt(
          6,
          fill(
            "M-56 34C-66-34-42-72 0-73C42-72 66-34 56 34C46 14 42-10 26-36C6-14-34-16-46-14C-46 6-50 22-56 34z",
            paint,
          ),
        ) + shine
      );
    case "bob":
      return (
        sculpt(
          6,
          fill(
            "M-58 26C-66-34-42-72 0-73C42-72 66-34 58 26C48 12 46-10 42-22C20-30-20-30-42-22C-46-10-48 12-58 26z",
            paint,
          ),
        ) + shine
      );
    case "bun":
      return sculpt(6, fill(crown("C36-40 14-46 0-46C-16-46-38-38-46-18"), paint)) + shine;
    case "cap":
      return group(
        {},
        sculpt(7, fill("M-54-14C-58-58-32-78 0-78C32-78 58-58 54-14C24-26-24-26-54-14z", paint)),
        sculpt(
          3.5,
          fill(
            "M-56-12C-24-30 24-30 56-12C66-4 62 2 52-2C22-16-22-16-52-2C-62 2-66-4-56-12z",
            linear([colour.base, colour.deep], 80),
          ),
        ),
      );
    case "scarf": {
      const veil =
        "M0-72C42-72 64-40 62 8C60 44 46 70 26 82C10 92-10 92-26 82C-46 70-60 44-62 8C-64-40-42-72 0-72z";
      const window = "M0-46C-28-46-43-24-43 2C-43 34-24 58 0 58C24 58 43 34 43 2C43-24 28-46 0-46z";
      return group(
        {},
        sculpt(5.5, fill(veil + window, paint, { "fill-rule": "evenodd" })),
        sculpt(
          6,
          fill(
            "M-58 62C-30 84 34 80 60 54C72 78 74 98 58 112C20 124-34 122-66 108C-72 92-68 76-58 62z",
            paint,
          ),
        ),
        stroke("M-52 78C-20 96 30 92 58 72M-46 94C-14 106 26 104 52 92", colour.deep, 3, {
          opacity: 0.3,
        }),
      );
    }
    case "bald":
      return "";
  }
}
