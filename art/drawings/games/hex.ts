import { lifted, sculpt } from "../../kit/light";
import { regular } from "../../kit/outline";
import { fill, linear, skin } from "../../kit/paint";
import type { ToneName } from "../../kit/palette";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

const R = 58;
const cell = (tone?: ToneName) =>
  tone
    ? sculpt(8, fill(regular(0, 0, R - 4, 6, 10), skin(tone)))
    : fill(regular(0, 0, R - 5, 6, 9), linear(["#2c3560", "#454f86"], 60));

/** The red chain (R) connects the upper edge with the lower one. */
const rows = [".Rs", "sR.s", "..Rss", "s.R.", ".Rs"];

export default gameSet({
  id: "hex",
  loading: 3,
  ground: "ebony",
  motif: group(
    {},
    lifted(
      9,
      ...rows.flatMap((row, y) =>
        [...row].map((kind, x) =>
          place(
            (x - (row.length - 1) / 2) * R * 1.732,
            (y - 2) * R * 1.5,
            {},
            cell(kind === "R" ? "ruby" : kind === "s" ? "sky" : undefined),
          ),
        ),
      ),
    ),
  ),
  loose: [cell("ruby"), cell("sky"), cell("ruby")],
});
