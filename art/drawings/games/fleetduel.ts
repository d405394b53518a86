import { glow, polish, sculpt } from "../../kit/light";
import { box, line, oval, polygon } from "../../kit/outline";
import { fill, linear, skin, stroke } from "../../kit/paint";
import { moon } from "../../kit/scenery";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

/** A warship from the side, 300 wide, with its waterline at y 0. */
export const ship = group(
  {},
  sculpt(3, fill("M-6-156L34-144L-6-132z", skin("ruby"))),
  sculpt(4, stroke("M-6-158V-92M-6-106L14-120", skin("steel"), 7)),
  polish(5, fill(box(30, -118, 34, 56, 6), skin("ruby"))),
  sculpt(
    6,
    fill(
      polygon(
        [
          [-58, -96],
          [26, -96],
          [36, -62],
          [-70, -62],
        ],
        8,
      ),
      skin("ivory"),
    ),
  ),
  sculpt(
    7,
    fill(
      polygon(
        [
          [-88, -66],
          [92, -66],
          [104, -34],
          [-100, -34],
        ],
        9,
      ),
      skin("steel"),
    ),
  ),
  sculpt(
    4,
    stroke("M-112-52L-158-68", skin("stone"), 12),
    fill(box(-122, -62, 34, 28, 9), skin("stone")),
  ),
  ...[-42, -20, 2].map((x) => fill(oval(x, -79, 6), "#ffc860")),
  sculpt(
    9,
    fill(
      "M-172-40H168C166-10 150 26 132 36H-118C-146 26-164-8-172-40z",
      linear(["#8aa2d4", "#465c94", "#24305c"], 80),
    ),
  ),
  fill("M-163-16H162L158-4H-159z", "#d3324a"),
);

const wave = (y: number, from: string, to: string, shift: number) =>
  fill(
    `${line(
      Array.from(
        { length: 20 },
        (_, i) => [-540 + i * 58 + shift, y + (i % 2 ? 13 : -13)] as const,
      ),
      1.1,
    )}V810H-560z`,
    linear([from, to], 90),
  );

/** Outside the icon's area; only wide pictures show it. */
const lighthouse = group(
  {},
  fill(
    polygon([
      [396, -128],
      [284, -172],
      [284, -100],
    ]),
    linear(
      [
        [0, "#fff0b0", 0],
        [1, "#fff0b0", 0.5],
      ],
      0,
    ),
  ),
  sculpt(9, fill("M330 70Q360 22 400 26Q446 22 480 70z", skin("stone"))),
  sculpt(6, fill("M374 36L384-104H414L424 36z", skin("ivory"))),
  fill("M377 0L380-34H418L421 0zM382-68L384-98H414L416-68z", "#d3324a"),
  fill(box(384, -142, 30, 38, 5), "#fff3b0"),
  sculpt(
    4,
    fill("M376-140L399-172L422-140z", skin("ruby")),
    fill(box(374, -108, 50, 9, 4), skin("ebony")),
  ),
  glow(399, -124, 90, "#fff0b0", 0.8),
);

export default gameSet({
  id: "fleetduel",
  loading: 3,
  ground: "dusk",
  scene: group(
    {},
    moon(118, -128, 66),
    fill(
      [-470, -400, -330, -290, 290, 350, 430, 490]
        .map((x, i) => oval(x, -190 + ((i * 67) % 150), 3))
        .join(""),
      "#fff3cc",
    ),
    lighthouse,
    place(-392, 26, { scale: 0.66, flip: true }, ship),
    wave(46, "#4f9be0", "#1d4a94", 0),
  ),
  motif: group(
    {},
    place(-4, 92, { scale: 1.36, turn: -5 }, ship),
    wave(104, "#6cbcf2", "#153c80", 30),
    wave(160, "#4a9ae0", "#0f2c66", 8),
  ),
  loose: [
    place(0, 20, { scale: 0.4 }, ship),
    place(0, 20, { scale: 0.4 }, ship),
    place(0, 20, { scale: 0.4 }, ship),
  ],
});
