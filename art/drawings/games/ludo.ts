import { ground, lifted } from "../../kit/light";
import { polygon } from "../../kit/outline";
import { fill } from "../../kit/paint";
import { die, pawn } from "../../kit/pieces";
import { block, patch, stage } from "../../kit/stage";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

const on = stage({ y: 60, unit: 58, tilt: 36, turn: 45, far: 14 });
const yards = [
  ["jade", 0.6, 0.6],
  ["sky", 0.6, -2.4],
  ["ruby", -2.4, 0.6],
  ["amber", -2.4, -2.4],
] as const;

export default gameSet({
  id: "ludo",
  loading: 3,
  ground: "dusk",
  motif: group(
    {},
    lifted(
      10,
      block(on, [-2.6, -2.6, 2.6, 2.6], [-0.4, 0], "ivory"),
      ...yards.map(([tone, x, y]) => block(on, [x, y, x + 1.8, y + 1.8], [0, 0.06], tone)),
      fill(patch(on, -0.5, -0.5, 0.5, 0.5, 0.02), "#d9a648"),
      fill(polygon([on.at(0, 0), on.at(-0.5, -0.5), on.at(0.5, -0.5)]), "#b3203a"),
    ),
    ground(0, -12, 52, 15),
    place(0, -14, { scale: 1.35 }, pawn("jade")),
    ground(-106, 66, 58, 16),
    place(-108, 66, { scale: 1.6 }, pawn("ruby")),
    ground(110, 66, 58, 16),
    place(108, 66, { scale: 1.6 }, pawn("sky")),
    ground(4, 150, 74, 20),
    place(0, 150, { scale: 1.9 }, pawn("amber")),
  ),
  loose: [die([5, 3]), place(0, 45, {}, pawn("ruby")), place(0, 45, {}, pawn("jade"))],
});
