/** Chess pieces as plain vectors, standing on 0,0 and about 100 high. */
import { oval, polygon } from "../../../kit/outline";
import { fill, linear, stroke } from "../../../kit/paint";
import { type Tone, type ToneName, toneOf } from "../../../kit/palette";
import { group, type Svg } from "../../../kit/svg";

const FOOT = "M-33 2C-35-12-24-15-20-25H20C24-15 35-12 33 2Q0 10-33 2z";
const STEM = "M-19-24L-11-66H11L19-24z";
const shapes = {
  pawn: `${FOOT}M-17-24L-10-52H10L17-24z${oval(0, -64, 19)}`,
  rook: `${FOOT}M-20-24L-15-66H15L20-24zM-24-66V-96H-13V-86H-6V-96H6V-86H13V-96H24V-66z`,
  queen: `${FOOT}${STEM}M-17-62L-30-100L-14-86L0-106L14-86L30-100L17-62z`,
  king: `${FOOT}${STEM}${polygon(
    [
      [-16, -62],
      [-25, -88],
      [0, -95],
      [25, -88],
      [16, -62],
    ],
    6,
  )}M-4-92V-101H-11V-109H-4V-117H4V-109H11V-101H4V-92z`,
  knight:
    "M-33 2C-35-12-24-15-20-25C-20-46-8-54-4-68C-12-64-18-58-24-54C-32-48-42-54-40-64C-37-76-24-84-20-98C-18-106-14-112-8-120L4-106C28-98 38-70 32-44C30-34 24-28 20-25C24-15 35-12 33 2Q0 10-33 2z",
} as const;

export const chessman = (kind: keyof typeof shapes, colour: Tone | ToneName): Svg => {
  const { light, base, deep } = toneOf(colour);
  const d = shapes[kind];
  return group(
    {},
    stroke(d, deep, 5),
    fill(d, linear([light, [0.6, base], deep], 20)),
    kind === "knight" ? fill(oval(-14, -86, 4), deep) : "",
  );
};
