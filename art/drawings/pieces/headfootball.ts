import { glow, sculpt } from "../../kit/light";
import { roundTree } from "../../kit/nature";
import { box, oval, star } from "../../kit/outline";
import { fill, linear, stroke } from "../../kit/paint";
import { chance, mountains, nightSky } from "../../kit/scenery";
import { group, place, type Svg } from "../../kit/svg";
import { type Friend, friends } from "./headfootballFriends";
import { gamePieces, type PieceFile } from "./set";

/**
 * The ground begins on this row; the game lays the pitch over it. A phone shows little more than a third
 * of the width, from 112 to 248, and what is above row 95 lies behind its texts: what makes a place stands
 * in between.
 */
const FLOOR = 260;
const [WIDTH, HEIGHT] = [360, 350];

const floor = (light: string, deep: string): Svg =>
  fill(box(0, FLOOR, WIDTH, HEIGHT - FLOOR), linear([light, deep], 90));

const crowd = (top: number, rows: number, seed: number): Svg => {
  const next = chance(seed);
  const shirts = ["#e0454f", "#4a63e0", "#1fab74", "#e6a828", "#f4f1ff", "#a24bd1"];
  return group(
    {},
    ...Array.from({ length: rows }, (_, row) =>
      group(
        {},
        ...Array.from({ length: 26 }, (_, i) => {
          const x = i * 14.5 + (row % 2) * 7 + next() * 3 - 4;
          const y = top + row * 21 - next() * 5;
          const shirt = shirts[Math.floor(next() * shirts.length)]!;
          return fill(box(x - 6, y + 4, 12, 14, 5), shirt) + fill(oval(x, y, 5), "#e8b088");
        }),
        fill(box(0, top + row * 21 + 14, WIDTH, 8), "#232c5c"),
      ),
    ),
  );
};

const court: Svg = group(
  {},
  fill(box(0, 0, WIDTH, HEIGHT), linear(["#5fb0e8", "#d8eefa"], 90)),
  ...[
    [150, 112, 0.42],
    [222, 96, 0.5],
    [60, 70, 0.8],
    [300, 46, 0.9],
    [176, 34, 0.6],
  ].map(([x, y, scale]) =>
    place(
      x!,
      y!,
      { scale },
      fill(`${oval(-26, 4, 18)}${oval(0, -7, 24)}${oval(26, 3, 18)}M-30 22H30V4H-30z`, "#ffffff", {
        opacity: 0.85,
      }),
    ),
  ),
  ...[24, 80, 134, 180, 226, 280, 336].map((x, i) =>
    roundTree(x, 202, i % 2 ? 0.52 : 0.62, i % 2 ? "felt" : "leaf"),
  ),
  sculpt(3, fill(box(-6, 196, WIDTH + 12, 70, 4), linear(["#f3cd93", "#c98b52"], 90))),
  ...[0, 1, 2, 3, 4, 5].map((i) =>
    fill(`M${12 + i * 60} 262v-26a18 20 0 0 1 36 0v26z`, linear(["#4f9be0", "#2a5fa4"], 90)),
  ),
  floor("#c98b52", "#7a4c2a"),
);

const roof: Svg = group(
  {},
  fill(box(0, 0, WIDTH, HEIGHT), linear(["#4b3f86", "#c2587f", "#ffb070", "#ffd9a0"], 90)),
  glow(184, 168, 150, "#fff0c0", 0.8),
  fill(oval(184, 168, 22), "#fff3cf"),
  mountains(WIDTH, 224, 96, "dusk", 8, 4),
  ...Array.from({ length: 9 }, (_, i) => {
    const tall = 52 + ((i * 47) % 60);
    const windows = Array.from({ length: Math.floor(tall / 16) }, (_, row) =>
      (i + row) % 3
        ? box(i * 42 + 8, 250 - tall + row * 16, 8, 8, 1)
        : box(i * 42 + 22, 250 - tall + row * 16, 8, 8, 1),
    );
    return (
      fill(box(i * 42 - 2, 242 - tall, 39, tall + 24, 3), i % 2 ? "#2c3870" : "#232c5c") +
      fill(windows.join(""), "#ffce7a")
    );
  }),
  stroke(
    `M0 214H360M0 232H360${Array.from({ length: 13 }, (_, i) => `M${i * 30} 206V262`).join("")}`,
    "#a9b8d6",
    3,
  ),
  floor("#6a6f94", "#33385c"),
);

const stadium: Svg = group(
  {},
  nightSky(WIDTH, HEIGHT, 9),
  ...[60, 136, 224, 300].map((x) =>
    group(
      {},
      stroke(`M${x} 170V118`, "#8f9cba", 3),
      glow(x, 112, 56, "#f4f6ff", 0.7),
      fill(box(x - 15, 104, 30, 16, 3), "#fffdf0"),
      stroke(`M${x - 5} 104v16M${x + 5} 104v16M${x - 15} 112h30`, "#8f9cba", 1.3),
    ),
  ),
  fill(box(0, 152, WIDTH, 110), linear(["#39457f", "#1d2654"], 90)),
  crowd(166, 3, 6),
  sculpt(2, fill(box(-4, 232, WIDTH + 8, 30, 3), linear(["#f4f6ff", "#b9c6e4"], 90))),
  ...[0, 1, 2, 3, 4, 5].map((i) =>
    fill(box(i * 62 + 6, 239, 46, 14, 4), i % 2 ? "#e0454f" : "#1fab74"),
  ),
  floor("#5ab06a", "#246a4a"),
);

const cloth = ({ shirt }: Friend): string => linear([shirt.light, shirt.base], 70);
const coat = ({ fur }: Friend): string => linear([fur.light, fur.base], 70);

/** Each part lies in a picture of its own, around the joint by which the game turns it. */
const parts = (friend: Friend, look: number): PieceFile[] => [
  {
    file: `head-${look}.webp`,
    size: [192, 192],
    view: [132, 132],
    drawing: place(66, 80, { scale: 0.98 }, friend.head),
  },
  {
    file: `body-${look}.webp`,
    size: [128, 136],
    view: [64, 68],
    drawing: group(
      {},
      sculpt(4, fill("M10 45Q32 50 54 45L57 62Q46 68 35 65L32 57L29 65Q18 68 7 62z", "#f4f6ff")),
      sculpt(
        6,
        fill(
          "M17 3Q32 9 47 3C56 8 58 24 58 38Q57 50 52 51Q32 56 12 51Q7 50 6 38C6 24 8 8 17 3z",
          cloth(friend),
        ),
      ),
      fill("M6 35Q32 43 58 35V42Q32 50 6 42z", "#fff8ea", { opacity: 0.9 }),
      sculpt(1.5, stroke("M19 4Q32 15 45 4", "#fff8ea", 4)),
      fill(star(32, 24, 8, 4, 5, 1), "#fff8ea"),
    ),
  },
  {
    file: `arm-${look}.webp`,
    size: [64, 84],
    view: [32, 42],
    drawing: group(
      {},
      sculpt(4, fill(box(7, 2, 18, 26, 9), cloth(friend))),
      sculpt(4, fill(oval(16, 31, 9), coat(friend))),
    ),
  },
  {
    file: `boot-${look}.webp`,
    size: [84, 84],
    view: [42, 42],
    drawing: group(
      {},
      sculpt(3, fill(box(8, 1, 16, 20, 6), "#f4f6ff")),
      fill(box(8, 6, 16, 4), friend.shirt.base),
      fill("M7 35H14L13 40H8zM19 35H26L25 40H20zM31 35H37L36 40H32z", "#2b3152"),
      sculpt(
        4,
        fill("M7 16Q16 20 25 16C28 22 41 23 41 31Q41 36 35 36H11Q5 36 5 28z", cloth(friend)),
      ),
      fill("M6 32H41Q40 36 35 36H11Q7 36 6 32z", "#fff8ea"),
      stroke("M24 21L29 18M28 24L33 21", "#fff8ea", 2),
    ),
  },
];

export default gamePieces("headfootball", [
  ...[court, roof, stadium].map((drawing, arena) => ({
    file: `arena-${arena}.webp`,
    size: [1080, 1050] as const,
    view: [WIDTH, HEIGHT] as const,
    drawing,
    full: true,
    quality: 74,
  })),
  ...friends.flatMap(parts),
]);
