import { sculpt } from "../../kit/light";
import { box, oval, star } from "../../kit/outline";
import { fill, linear, stroke } from "../../kit/paint";
import { group, place } from "../../kit/svg";
import { ARENA, arenas } from "./headfootballArenas";
import { type Friend, friends } from "./headfootballFriends";
import { gamePieces, type PieceFile } from "./set";

const cloth = ({ shirt }: Friend): string => linear([shirt.light, shirt.base], 70);
const coat = ({ fur }: Friend): string => linear([fur.light, fur.base], 70);

/** Each body part has its own picture, centred on the joint around which the game rotates it. */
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
  ...arenas.map((drawing, arena) => ({
    file: `arena-${arena}.webp`,
    size: [2 * ARENA.width, 2 * ARENA.height] as const,
    view: [ARENA.width, ARENA.height] as const,
    drawing,
    full: true,
    quality: 74,
  })),
  ...friends.flatMap(parts),
]);
