import { ground, lifted, sculpt } from "../../kit/light";
import { box, oval } from "../../kit/outline";
import { fill, linear, matter, stroke } from "../../kit/paint";
import { type ToneName, toneOf } from "../../kit/palette";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

/** A two-sided stone: the other colour shows as a rim. */
const stone = (face: ToneName, back: ToneName) =>
  group(
    {},
    fill(oval(3, 9, 50), toneOf(back).base),
    sculpt(9, fill(oval(0, 0, 50), linear([toneOf(face).light, toneOf(face).base], 60))),
  );
const dark = stone("ebony", "ivory");
const pale = stone("ivory", "ebony");

const cells = [-1, 0, 1].flatMap((y) => [-1, 0, 1].map((x) => [x * 126, y * 126] as const));
const stones = [pale, dark, "", dark, "", pale, "", pale, dark];

export default gameSet({
  id: "othello",
  loading: 3,
  ground: "walnut",
  motif: group(
    {},
    lifted(10, sculpt(7, fill(box(-210, -210, 420, 420, 34), matter("ebony")))),
    fill(box(-190, -190, 380, 380, 18), linear(["#3fae80", "#12694f"], 60)),
    stroke("M-63-190V190M63-190V190M-190-63H190M-190 63H190", "#0a4038", 6),
    ...cells.map(([x, y], i) =>
      stones[i] ? lifted(5, place(x, y, { scale: 0.98 }, stones[i]!)) : "",
    ),
    ground(22, 44, 92, 30, 0.7),
    place(
      0,
      -14,
      { turn: -28 },
      fill(oval(0, 13, 92, 50), linear(["#5b6488", "#10132a"], 80)),
      sculpt(12, fill(oval(0, -4, 92, 50), linear(["#fffdf4", "#ecd8b2"], 60))),
    ),
  ),
  loose: [dark, pale, dark],
});
