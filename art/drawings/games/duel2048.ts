/*
 * Draws number tiles on a two by two board, with the newest value glowing. The digits come from a
 * writer that the caller supplies, so the set is built inside a callback and not as a plain
 * object. That writer is bound to the tile function once, and the motif and the loose pieces both
 * use the result.
 */
import type { WriteDigit } from "../../kit/digits";
import { glow, lifted, sculpt } from "../../kit/light";
import { box } from "../../kit/outline";
import { fill, linear, skin } from "../../kit/paint";
import type { ToneName } from "../../kit/palette";
import { group, place } from "../../kit/svg";
import { gameSetWithDigits } from "./set";

/**
 * Digits are spaced 62 apart around the middle: for 6 and 4 the offsets are -31 and 31, for a
 * single digit 0. A lone digit is also drawn larger, 1.15 against 0.9.
 */
const tileIn =
  (write: WriteDigit) =>
  (tone: ToneName, digits: readonly number[], ink = "#fff8e8") =>
    group(
      {},
      sculpt(6, fill(box(-86, -86, 172, 172, 30), skin(tone))),
      ...digits.map((value, i) =>
        place(
          (i - (digits.length - 1) / 2) * 62,
          4,
          { scale: digits.length > 1 ? 0.9 : 1.15 },
          write(value, ink),
        ),
      ),
    );

/**
 * Tiles of 172 centred on 98 leave a gap of 24 between them. The glow comes before the ruby tile,
 * so it lights the neighbours but stays behind the tile itself.
 */
export default gameSetWithDigits((write) => {
  const tile = tileIn(write);
  return {
    id: "duel2048",
    loading: 4,
    ground: "sand",
    motif: group(
      {},
      lifted(9, sculpt(6, fill(box(-206, -206, 412, 412, 46), linear(["#8a6a58", "#4c3430"], 60)))),
      place(-98, -98, {}, tile("ivory", [2], "#6a4632")),
      place(98, -98, {}, tile("copper", [1, 6])),
      place(-98, 98, {}, tile("amber", [8])),
      glow(98, 98, 190, "#ffd060", 0.8),
      lifted(12, place(98, 98, { scale: 1.14, turn: -5 }, tile("ruby", [6, 4]))),
    ),
    loose: [
      place(0, 0, { scale: 0.6 }, tile("amber", [8])),
      place(0, 0, { scale: 0.6 }, tile("ruby", [6, 4])),
      place(0, 0, { scale: 0.6 }, tile("ivory", [2], "#6a4632")),
    ],
  };
});
