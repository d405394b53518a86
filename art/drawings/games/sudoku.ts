/*
 * Draws one sudoku box of nine tiles around a chosen centre tile. The digits come from the write
 * function that gameSetWithDigits passes in, so the tiles are built inside that callback and not
 * when the module loads.
 */
import type { WriteDigit } from "../../kit/digits";
import { lifted, sculpt } from "../../kit/light";
import { box } from "../../kit/outline";
import { fill, linear, skin } from "../../kit/paint";
import { group, place } from "../../kit/svg";
import { gameSetWithDigits } from "./set";

const tileIn =
  (write: WriteDigit) =>
  (value: number | undefined, chosen = false) =>
    group(
      {},
      chosen
        ? lifted(7, sculpt(5, fill(box(-60, -60, 120, 120, 20), skin("amber"))))
        : sculpt(4, fill(box(-57, -57, 114, 114, 16), linear(["#fff8e6", "#e9d4ae"], 60))),
      value === undefined
        ? ""
        : place(0, 0, { scale: 0.82 }, write(value, chosen ? "#6a2a14" : "#24377a")),
    );

/**
 * Read row by row, with undefined for an empty tile. No digit may appear twice, as in a real box.
 * Index 4, the 7, is the centre: the loop leaves it out and it is drawn last as the chosen tile,
 * above its neighbours.
 */
const values = [5, undefined, 1, 8, 7, undefined, undefined, 2, 9];

export default gameSetWithDigits((write) => {
  const tile = tileIn(write);
  return {
    id: "sudoku",
    loading: 3,
    ground: "jade",
    motif: group(
      {},
      lifted(
        10,
        sculpt(6, fill(box(-208, -208, 416, 416, 40), linear(["#2b8f7a", "#0c4a48"], 60))),
      ),
      ...values.map((value, i) =>
        place(((i % 3) - 1) * 126, (Math.floor(i / 3) - 1) * 126, {}, i === 4 ? "" : tile(value)),
      ),
      tile(values[4], true),
    ),
    loose: [
      place(0, 0, { scale: 0.85 }, tile(3)),
      place(0, 0, { scale: 0.85 }, tile(7, true)),
      place(0, 0, { scale: 0.85 }, tile(9)),
    ],
  };
});
