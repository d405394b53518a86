/**
 * Flat discs for diagrams of boards that draw their own pieces, in the same colours. `r` is the
 * radius, x, y the centre.
 */
import { oval, polygon } from "../../kit/outline";
import { fill, linear, radial, stroke } from "../../kit/paint";
import { SHADE, type Tone } from "../../kit/palette";
import { group, type Point, place, type Svg } from "../../kit/svg";

const lying = (x: number, y: number, r: number): Svg =>
  fill(oval(x + r * 0.06, y + r * 0.14, r * 1.02), SHADE, { opacity: 0.4 });

const STONES = {
  white: { face: ["#ffffff", "#efece2", "#c7c2b4"], rim: "#b9b3a4", line: "#8f8877" },
  black: { face: ["#5c6678", "#333a49", "#16191f"], rim: "#10131a", line: "#6e7889" },
};

/** An Othello disc, or with `engraved` a piece of nine men's morris with two rings. */
export function stone([x, y]: Point, r: number, side: keyof typeof STONES, engraved = false): Svg {
  const { face, rim, line } = STONES[side];
  return group(
    {},
    lying(x, y, r),
    fill(oval(x, y, r), rim),
    fill(oval(x, y - r * 0.03, r * 0.91), radial(face, 0.34, 0.28, 0.85)),
    engraved ? stroke(oval(x, y, r * 0.66), line, r * 0.07, { opacity: 0.45 }) : "",
    engraved ? stroke(oval(x, y, r * 0.46), line, r * 0.05, { opacity: 0.35 }) : "",
  );
}

const CHIPS = {
  red: { light: "#ff9aa4", face: "#ff5c6c", edge: "#c92843", rim: "#8d1c34" },
  gold: { light: "#ffeeb0", face: "#ffd65a", edge: "#d99c13", rim: "#9d6b08" },
};

/** A chip of four in a row. Red ones have a dot, golden ones a diamond. */
export function chip([x, y]: Point, r: number, colour: keyof typeof CHIPS): Svg {
  const { light, face, edge, rim } = CHIPS[colour];
  const h = r * 0.42;
  const diamond: Point[] = [
    [x, y - h],
    [x + h, y],
    [x, y + h],
    [x - h, y],
  ];
  return group(
    {},
    fill(oval(x, y, r), radial([light, [0.5, face], edge], 0.34, 0.28, 0.85)),
    stroke(oval(x, y, r * 0.95), rim, r * 0.1),
    colour === "red"
      ? fill(oval(x, y, r * 0.24), rim)
      : stroke(polygon(diamond), rim, r * 0.13, { "stroke-linejoin": "round" }),
  );
}

/** A pawn of snakes and ladders. The ring is the first player's mark. */
export const runner = ([x, y]: Point, r: number, { light, base, deep }: Tone): Svg =>
  place(
    x,
    y,
    {},
    lying(0, 0, r),
    fill(oval(0, r * 0.1, r), deep),
    fill(oval(0, -r * 0.06, r * 0.9), linear([light, [0.5, base]], 60)),
    stroke(oval(0, -r * 0.06, r * 0.32), "#fff", r * 0.18),
  );
