import { SYMBOLS, type TileSymbol } from "../../../../src/games/tilepairs/symbols";
import { SEAT_PALETTE } from "../../../../src/runtime/tokens";
import { raised } from "../../../kit/flat";
import { box, oval } from "../../../kit/outline";
import { fill, linear, stroke } from "../../../kit/paint";
import { group, place, type Svg } from "../../../kit/svg";
import { arrow, lesson, verdict } from "./lesson";

/** A symbol in the colour that it has on the table. */
function emblem(name: keyof typeof SYMBOLS): Svg {
  const { color, dark, soft } =
    SEAT_PALETTE[Object.keys(SYMBOLS).indexOf(name) % SEAT_PALETTE.length]!;
  const { solid = "", details = "" }: TileSymbol = SYMBOLS[name];
  const lit = linear([soft, [0.35, color], [0.75, color], dark], 60);
  return group({}, stroke(solid, dark, 5), fill(solid, lit), stroke(details, dark, 2.5));
}

const flower = group(
  {},
  emblem("flower"),
  fill(oval(0, 0, 9), "#83601a"),
  fill(oval(0, 0, 7), "#d7b978"),
);

const IVORY = { light: "#fffaf0", base: "#ecd9b6", deep: "#a98a55" };
const shackle = "M-6-2v-5a6 6 0 0 1 12 0v5";

const tile = (column: number, picture: Svg, free = false): Svg =>
  place(
    102 + column * 103,
    170,
    {},
    raised(box(-49, -42, 98, 100, 13), "jade", 5),
    raised(box(-49, -52, 98, 98, 13), IVORY, 3),
    place(0, -5, { scale: 1.15 }, picture),
    free
      ? stroke(box(-49, -52, 98, 104, 13), "#ffd46a", 6)
      : group(
          {},
          fill(box(-49, -52, 98, 101, 13), "#261e16", { opacity: 0.45 }),
          place(32, 32, {}, stroke(shackle, "#fffaf0", 4), fill(box(-9, -3, 18, 14, 4), "#fffaf0")),
        ),
  );

export default lesson("tilepairs", {
  // The two flowers at the ends of the row are free on one side, so they can be removed as a pair.
  learn: group(
    {},
    tile(1, emblem("heart")),
    tile(2, emblem("drop")),
    tile(3, emblem("crown")),
    tile(4, emblem("star")),
    tile(0, flower, true),
    tile(5, flower, true),
    arrow([52, 268], [18, 268]),
    arrow([668, 268], [702, 268]),
    verdict(102, 268, true),
    verdict(617, 268, true),
  ),
});
