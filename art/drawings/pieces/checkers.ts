import { box, oval, polygon } from "../../kit/outline";
import { fill, linear, radial, stroke } from "../../kit/paint";
import { mix } from "../../kit/palette";
import { group, type Point, place, type Svg } from "../../kit/svg";
import { gamePieces } from "./set";

interface Disc {
  readonly face: string;
  readonly rim: string;
  readonly side: string;
  readonly ring: string;
  readonly crownLight: string;
  readonly crownShadow: string;
}

const discs: Record<string, Disc> = {
  red: {
    face: "#9e3630",
    rim: "#69211d",
    side: "#4d1714",
    ring: "#c4655b",
    crownLight: "#e0ae9c",
    crownShadow: "#461210",
  },
  charcoal: {
    face: "#35312d",
    rim: "#1d1a17",
    side: "#141210",
    ring: "#5c554d",
    crownLight: "#a79d92",
    crownShadow: "#100e0c",
  },
};

const crownTips: Point[] = [
  [-21, 7.1],
  [-16, -9.2],
  [-6.3, 0.8],
  [0, -14.3],
  [6.3, 0.8],
  [16, -9.2],
  [21, 7.1],
];
const crownOutline = polygon(crownTips) + box(-21, 7.1, 42, 5.5, 2.1);

/** A crown engraved in the disc, with a shadow above and light below. */
const crown = ({ face, crownLight, crownShadow }: Disc): Svg =>
  place(
    50,
    49,
    { scale: 1.22 },
    place(0, -1.4, {}, fill(crownOutline, crownShadow)),
    place(0, 1.5, {}, fill(crownOutline, crownLight)),
    fill(crownOutline, linear([mix(crownLight, "#ffffff", 0.25), mix(face, crownLight, 0.75)], 60)),
  );

const disc = (look: Disc, king: boolean): Svg =>
  group(
    {},
    fill(
      oval(51, 55, 46, 43),
      radial([
        [0, "#000000", 0.5],
        [0.82, "#000000", 0.4],
        [1, "#000000", 0],
      ]),
    ),
    fill(oval(50, 52, 42, 41.5), look.side),
    fill(oval(50, 48, 42), linear([look.ring, look.rim, look.side], 60)),
    fill(
      oval(50, 48, 37),
      radial([mix(look.face, "#ffffff", 0.22), [0.55, look.face], look.side], 0.34, 0.28, 0.85),
    ),
    stroke(oval(50, 48, 29), look.ring, 1.8, { opacity: 0.55 }),
    king ? crown(look) : "",
    fill(
      "M17 40A34 34 0 0 1 56 15C40 18 27 26 17 40z",
      linear([
        [0, "#ffffff", 0.42],
        [1, "#ffffff", 0.04],
      ]),
    ),
  );

export default gamePieces(
  "checkers",
  Object.entries(discs).flatMap(([colour, look]) =>
    [false, true].map((king) => ({
      file: `piece-${colour}${king ? "-king" : ""}.svg`,
      size: [256, 256],
      view: [100, 100],
      drawing: disc(look, king),
    })),
  ),
);
