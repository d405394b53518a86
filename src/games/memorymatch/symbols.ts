import { GAME_COLORS, SEAT_PALETTE } from "@/runtime/tokens";

interface CardSymbol {
  tones: readonly [light: string, deep: string];
  /** An SVG path centred on 0,0 and about 64 units wide. */
  outline: string;
  /** An SVG path drawn in a lighter colour inside the outline. */
  accent: string;
}

const [red, blue, green, amber] = SEAT_PALETTE;

const circle = (x: number, y: number, radius: number) =>
  `M${x - radius} ${y}a${radius} ${radius} 0 1 0 ${2 * radius} 0a${radius} ${radius} 0 1 0 ${-2 * radius} 0Z`;

/** Evenly spaced points on a circle around 0,0, beginning at the top. */
const around = (count: number, radius: number, turn = 0) =>
  Array.from({ length: count }, (_, index) => {
    const angle = 2 * Math.PI * ((index + turn) / count - 0.25);
    return [radius * Math.cos(angle), radius * Math.sin(angle)] as const;
  });

const star = around(5, 32)
  .flatMap((point, index) => [point, around(5, 15, 0.5)[index]!])
  .join("L");

/** Indexed by face. Every symbol has its own shape, so that players don't depend on the colours. */
export const SYMBOLS: readonly CardSymbol[] = [
  {
    tones: [red.color, red.dark],
    outline: "M0-33L27 0 0 33-27 0Z",
    accent: "M-3-13H3V-3H12V3H3V13H-3V3H-12V-3H-3Z",
  },
  {
    tones: [blue.color, blue.dark],
    // The inner circle runs in the opposite direction, which cuts a hole.
    outline: `${circle(0, 0, 30)}M-14 0a14 14 0 1 1 28 0a14 14 0 1 1 -28 0Z`,
    accent: "",
  },
  {
    tones: [amber.color, amber.dark],
    outline: "M0-30L31 24H-31Z",
    accent: "M0-7L12 14H-12Z",
  },
  {
    tones: [green.color, green.dark],
    outline: around(6, 19)
      .map(([x, y]) => circle(x, y, 12))
      .join(""),
    accent: circle(0, 0, 8),
  },
  { tones: [blue.soft, blue.color], outline: `M${star}Z`, accent: circle(0, 1, 5) },
  {
    tones: [red.soft, red.color],
    outline:
      "M0 30C-14 18-33 4-33-12C-33-24-24-31-15-31C-8-31-3-27 0-21C3-27 8-31 15-31C24-31 33-24 33-12C33 4 14 18 0 30Z",
    accent: "M-22-13C-22-19-18-22-14-22",
  },
  {
    tones: [GAME_COLORS.action, GAME_COLORS.actionEdge],
    outline: "M8-31A31 31 0 1 0 30 14A25 25 0 0 1 8-31Z",
    accent: circle(17, -9, 5),
  },
  {
    tones: [GAME_COLORS.boardLight, GAME_COLORS.boardDark],
    outline: "M0-35C4-10 10-4 35 0C10 4 4 10 0 35C-4 10-10 4-35 0C-10-4-4-10 0-35Z",
    accent: circle(0, 0, 5),
  },
];
