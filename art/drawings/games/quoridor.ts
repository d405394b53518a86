import { ground, lifted } from "../../kit/light";
import { pawn } from "../../kit/pieces";
import { block, stage } from "../../kit/stage";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

const on = stage({ y: 38, unit: 96, tilt: 46, turn: 34, far: 12 });
const steps = [1, 0, -1];
const tiles = steps.flatMap((y) =>
  steps.map((x) => block(on, [x - 0.4, y - 0.4, x + 0.4, y + 0.4], [0, 0.1], "ivory", 0.03)),
);
const across = (x: number, y: number) =>
  block(on, [x - 0.93, y - 0.09, x + 0.93, y + 0.09], [0, 0.62], "jade", 0.04);
const along = (x: number, y: number) =>
  block(on, [x - 0.09, y - 0.93, x + 0.09, y + 0.93], [0, 0.62], "jade", 0.04);
const [farX, farY] = on.at(0, 1, 0.1);
const [nearX, nearY] = on.at(-1, -1, 0.1);

export default gameSet({
  id: "quoridor",
  loading: 4,
  ground: "sky",
  motif: group(
    {},
    lifted(10, block(on, [-1.62, -1.62, 1.62, 1.62], [-0.34, 0], "copper")),
    ...tiles,
    ground(farX, farY, 56, 16),
    place(farX, farY, { scale: 1.6 }, pawn("ivory")),
    along(0.5, 0.5),
    across(-0.5, 0.5),
    across(0.5, -0.5),
    ground(nearX, nearY, 70, 20),
    place(nearX, nearY + 8, { scale: 2 }, pawn("ruby")),
  ),
  loose: [
    place(0, 45, {}, pawn("ruby")),
    place(0, 45, {}, pawn("ivory")),
    place(0, 45, {}, pawn("ruby")),
  ],
});
