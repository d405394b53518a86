import { polish, sculpt } from "../../kit/light";
import { box, oval, polygon } from "../../kit/outline";
import { fill, skin, stroke } from "../../kit/paint";
import { ball } from "../../kit/pieces";
import { group, place, type Svg } from "../../kit/svg";
import { magnifier } from "../../kit/tools";
import { gamePieces } from "./set";

const sliders: Svg = group(
  {},
  ...[
    [-46, 26],
    [0, -24],
    [46, 10],
  ].map(([x, y]) =>
    group(
      {},
      sculpt(3, fill(box(x! - 6, -70, 12, 140, 6), skin("stone"))),
      polish(4, fill(oval(x!, y!, 21), skin("brass"))),
    ),
  ),
);

const power: Svg = polish(
  6,
  fill(
    polygon(
      [
        [14, -80],
        [-50, 12],
        [-8, 12],
        [-18, 80],
        [50, -18],
        [8, -18],
      ],
      9,
    ),
    skin("amber"),
  ),
);

/** The tip of the cue touches the white ball. */
const strike: Svg = group(
  {},
  place(
    -8,
    8,
    { turn: 45 },
    sculpt(5, fill(box(-8, 14, 16, 86, 4), skin("oak"))),
    fill(box(-8, 12, 16, 15, 3), "#fff6e2"),
    fill(box(-8, 4, 16, 10, 4), "#3f8fd0"),
  ),
  place(34, -34, { scale: 0.82 }, ball({ light: "#ffffff", base: "#f6ecd8", deep: "#a89878" })),
  stroke("M-22-58L-34-70M-36-34L-52-38M0-70L-4-86", "#ffe29a", 7),
);

const icons: Record<string, Svg> = { lens: magnifier(), sliders, power, strike };

/** Both cue games have the same controls beside the table. */
export default ["pool", "snooker"].flatMap((game) =>
  gamePieces(
    game,
    Object.entries(icons).map(([icon, drawing]) => ({
      file: `${icon}.webp`,
      size: [96, 96],
      view: [192, 192],
      drawing: place(96, 96, {}, drawing),
    })),
  ),
);
