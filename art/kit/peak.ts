/** The mountain that every season climbs: a lone cone with snow in its gullies. */
import { sculpt } from "./light";
import { fill, linear, skin } from "./paint";
import type { ToneName } from "./palette";
import { group, type Svg } from "./svg";

/** About 170 wide, from y -72 down to its foot on y 70. */
export const peak = (colour: ToneName = "jade"): Svg =>
  group(
    {},
    sculpt(
      8,
      fill(
        "M-13-66Q0-76 13-66C36-26 62 26 84 58Q90 70 76 70H-76Q-90 70-84 58C-62 26-36-26-13-66z",
        skin(colour),
      ),
    ),
    sculpt(
      5,
      fill(
        "M-13-66Q0-76 13-66C24-46 34-26 45-6Q40 6 32-6Q24-16 19 2Q12 22 4 4Q-3-12-10 4Q-18 16-24-2Q-30-12-38 2Q-46 4-42-10C-32-30-22-50-13-66z",
        linear(["#fffdf2", "#e6ecfa"], 60),
      ),
    ),
  );
