/** Trees that stand on x, y. */
import { mould, sculpt } from "./light";
import { box, oval } from "./outline";
import { fill, linear, skin } from "./paint";
import type { ToneName } from "./palette";
import { place, type Svg } from "./svg";

/** About 100 high. */
export const pine = (x: number, y: number, scale: number, tone: ToneName = "felt"): Svg =>
  place(
    x,
    y,
    { scale },
    fill(box(-6, -14, 12, 18, 4), "#6e3a20"),
    sculpt(6, fill("M0-104L26-58H14L34-10H-34L-14-58H-26z", skin(tone))),
  );

/** About 110 high, with a round crown. */
export const roundTree = (x: number, y: number, scale: number, tone: ToneName = "leaf"): Svg =>
  place(
    x,
    y,
    { scale },
    fill(box(-6, -40, 12, 42, 4), "#6e3a20"),
    sculpt(10, fill(oval(0, -68, 36, 40), skin(tone))),
  );

/** About 300 high: the tree of every Persian garden. */
export const cypress = (x: number, y: number, scale: number): Svg =>
  place(
    x,
    y,
    { scale },
    mould(
      16,
      fill(
        "M0-300C26-240 46-150 44-80C42-30 22-4 0 0C-22-4-42-30-44-80C-46-150-26-240 0-300z",
        linear(["#2f8a6c", "#0f4a48"], 60),
      ),
    ),
  );
