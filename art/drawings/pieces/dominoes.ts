import { eightStar } from "../../kit/cards";
import { box } from "../../kit/outline";
import { stroke } from "../../kit/paint";
import { group } from "../../kit/svg";
import { cloth } from "./materials";
import { gamePieces } from "./set";

export default gamePieces("dominoes", [
  {
    file: "table-felt-v1.webp",
    size: [720, 560],
    view: [720, 560],
    drawing: group(
      {},
      cloth(720, 560, { light: "#4fae86", base: "#175a4a", deep: "#062a28" }),
      stroke(box(16, 16, 688, 528, 22), "#d7b978", 2, { opacity: 0.4 }),
      stroke(box(24, 24, 672, 512, 16), "#d7b978", 1, { opacity: 0.25 }),
      ...[
        [24, 24],
        [696, 24],
        [24, 536],
        [696, 536],
      ].map(([x, y]) => stroke(eightStar(x!, y!, 9), "#d7b978", 1.5, { opacity: 0.45 })),
    ),
    full: true,
    quality: 74,
  },
]);
