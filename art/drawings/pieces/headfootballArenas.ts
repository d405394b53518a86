/**
 * Arenas of head football, as wide as the field and as high as a phone. Players' feet are at y 500,
 * and texts cover everything above y 90. Things behind the players are smaller and paler than they
 * are.
 */
import { glow, mould, sculpt, soft } from "../../kit/light";
import { roundTree } from "../../kit/nature";
import { box, oval, ring } from "../../kit/outline";
import { fill, linear, stroke } from "../../kit/paint";
import { mix } from "../../kit/palette";
import { chance, mountains, nightSky } from "../../kit/scenery";
import { group, place, type Svg } from "../../kit/svg";
import { tower } from "./tehran";

export const ARENA = { width: 360, height: 740 } as const;
const { width: WIDTH, height: HEIGHT } = ARENA;
const FLOOR = 500;
/** The colour of the pitch that the game draws over the ground. It gets darker further down. */
const GRASS = "#268565";

const grass: Svg = group(
  {},
  fill(
    box(0, FLOOR - 12, WIDTH, HEIGHT - FLOOR + 12),
    linear([GRASS, [0.24, GRASS], "#12493f"], 90),
  ),
  ...[0, 1, 2].map((stripe) => {
    const top = FLOOR + 52 + stripe * (44 + stripe * 14);
    return fill(box(0, top, WIDTH, 24 + stripe * 10), "#7be0b4", { opacity: 0.06 });
  }),
);

/** Houses with flat roofs standing on y `foot`. Some of their windows are lit. */
function houses(foot: number, tall: number, seed: number, wall: string, pane: string): Svg {
  const next = chance(seed);
  const walls: string[] = [];
  const panes: string[] = [];
  for (let x = -10; x < WIDTH; ) {
    const width = 30 + Math.round(next() * 3) * 9;
    const height = tall * (0.5 + next() * 0.5);
    walls.push(box(x, foot - height, width - 1, height + 4, 2));
    if (next() < 0.5) walls.push(box(x + 5, foot - height - 6, 11, 8, 1));
    for (let column = x + 6; column + 8 < x + width; column += 9) {
      for (let row = foot - height + 9; row < foot - 8; row += 14) {
        if (next() < 0.62) panes.push(box(column, row, 4.5, 7, 1));
      }
    }
    x += width;
  }
  return fill(walls.join(""), wall) + fill(panes.join(""), pane);
}

const cloud = (x: number, y: number, scale: number): Svg =>
  place(
    x,
    y,
    { scale },
    fill(
      "M-46 16a17 17 0 0 1 2-34a27 27 0 0 1 50-9a21 21 0 0 1 34 14a15 15 0 0 1 4 29z",
      linear(["#ffffff", "#e4f1fb"], 90),
      { opacity: 0.85 },
    ),
  );

/** A brick courtyard in the morning: blind arches, geraniums, trees behind the wall. */
const court: Svg = group(
  {},
  fill(box(0, 0, WIDTH, FLOOR), linear(["#5aa9e2", "#a9d8f4", [0.72, "#fbeed6"]], 90)),
  cloud(84, 142, 0.9),
  cloud(276, 196, 0.66),
  cloud(190, 108, 0.42),
  group({ opacity: 0.42 }, mountains(WIDTH, 372, 118, "sky", 8, 3)),
  houses(388, 74, 11, "#ecd9bd", "#a9bccb"),
  ...[
    [22, 0.62, "felt"],
    [50, 0.78, "leaf"],
    [82, 0.58, "felt"],
    [226, 0.6, "leaf"],
    [252, 0.74, "felt"],
    [284, 0.62, "leaf"],
  ].map(([x, scale, tone]) =>
    roundTree(x as number, 398, scale as number, tone as "felt" | "leaf"),
  ),
  fill(box(0, 386, WIDTH, 106), linear(["#eccb9e", "#dcb184"], 90)),
  stroke(
    Array.from({ length: 9 }, (_, i) => `M0 ${402 + i * 10}H${WIDTH}`).join("") +
      Array.from({ length: 9 * 15 }, (_, i) => {
        const row = Math.floor(i / 15);
        return `M${(i % 15) * 25 + (row % 2) * 12} ${402 + row * 10}v10`;
      }).join(""),
    "#c99a6c",
    0.8,
    { opacity: 0.5 },
  ),
  mould(2, fill(box(-6, 380, WIDTH + 12, 12, 3), "#f6e2c0")),
  ...[0, 1, 2, 3, 4].map((i) => {
    const arch = (x: number, grow: number) =>
      `M${x - 22 - grow} 494V${438 - grow}Q${x - 22 - grow} ${420 - grow} ${x} ${408 - grow * 1.4}Q${x + 22 + grow} ${420 - grow} ${x + 22 + grow} ${438 - grow}V494z`;
    const x = 36 + i * 72;
    return fill(arch(x, 4), "#f3dab4") + fill(arch(x, 0), linear(["#c99f78", "#d9b48c"], 90));
  }),
  ...[72, 144, 216, 288].map((x, i) =>
    group(
      {},
      fill(`${oval(x - 6, 470, 6)}${oval(x + 6, 470, 6)}${oval(x, 464, 7)}`, "#6ba77a"),
      fill(
        `${oval(x - 5, 464, 2.6)}${oval(x + 5, 467, 2.6)}${oval(x + 1, 459, 2.6)}`,
        i % 2 ? "#ee8f9c" : "#e2737f",
      ),
      fill(`M${x - 9} 474H${x + 9}L${x + 6} 490H${x - 6}z`, "#c47f58"),
    ),
  ),
  grass,
);

/** A roof at sunset, with a net that keeps balls from the street. */
const roof: Svg = group(
  {},
  fill(box(0, 0, WIDTH, FLOOR), linear(["#4b3f86", "#a9527f", "#f08d70", [0.8, "#ffd9a0"]], 90)),
  glow(118, 262, 170, "#fff0c0", 0.7),
  fill(oval(118, 262, 25), "#fff3cf"),
  ...[
    [250, 150, 74],
    [70, 186, 52],
    [300, 214, 44],
  ].map(([x, y, half]) =>
    fill(`${oval(x!, y!, half!, 5)}${oval(x! + 18, y! - 5, half! * 0.5, 5)}`, "#ffc9a8", {
      opacity: 0.4,
    }),
  ),
  group({ opacity: 0.75 }, mountains(WIDTH, 400, 128, "dusk", 8, 3)),
  group({ opacity: 0.8 }, place(282, 410, { scale: 0.56 }, tower)),
  houses(424, 92, 4, "#8a5f94", "#f6b98c"),
  houses(460, 84, 9, "#6a4f8c", "#f2b083"),
  houses(486, 66, 21, "#54457f", "#e8a47c"),
  stroke(
    Array.from(
      { length: 40 },
      (_, i) => `M${i * 20 - 200} 476l140-140M${i * 20 - 200} 336l140 140`,
    ).join(""),
    "#e9d5ea",
    0.7,
    { opacity: 0.2 },
  ),
  stroke(
    `M0 336H${WIDTH}${[0, 1, 2, 3, 4].map((i) => `M${i * 90} 336V480`).join("")}`,
    "#cdb6d6",
    2.4,
    { opacity: 0.7 },
  ),
  mould(2, fill(box(-6, 466, WIDTH + 12, 30, 3), linear(["#b693a8", "#86688c"], 90))),
  fill(box(0, 474, WIDTH, 2), "#6d5580", { opacity: 0.5 }),
  grass,
);

const STAND = "#2b3670";
const SHIRTS = ["#e0454f", "#4a63e0", "#1fab74", "#e6a828", "#f4f1ff", "#a24bd1"];

/** Rows of spectators that get smaller and darker towards the roof. */
function crowd(): Svg {
  const next = chance(6);
  const ROWS = 11;
  return group(
    {},
    ...Array.from({ length: ROWS }, (_, row) => {
      const near = row / (ROWS - 1);
      const [size, y] = [3.1 + near * 1.5, 262 + row * 15 + near * row * 2.4];
      const fade = 0.74 - 0.2 * near;
      const bodies = SHIRTS.map(() => "");
      const heads = ["", ""];
      for (let x = (row % 2) * size * 1.5; x < WIDTH + size; x += size * 3) {
        if (next() < 0.08) continue;
        const [at, up] = [x + next() * 2 - 1, y - next() * 3];
        bodies[Math.floor(next() * SHIRTS.length)] += box(
          at - size * 1.25,
          up + size * 0.8,
          size * 2.5,
          size * 3.4,
          size,
        );
        heads[next() < 0.5 ? 0 : 1] += oval(at, up, size);
      }
      return (
        bodies.map((d, i) => (d ? fill(d, mix(SHIRTS[i]!, STAND, fade)) : "")).join("") +
        heads.map((d, i) => fill(d, mix(["#e8b088", "#b97f5c"][i]!, STAND, fade - 0.08))).join("") +
        fill(box(0, y + size * 3, WIDTH, size * 2.6), mix("#4a5796", STAND, 0.4 + 0.3 * (1 - near)))
      );
    }),
  );
}

/** A stadium at night with full stands. */
const stadium: Svg = group(
  {},
  nightSky(WIDTH, 420, 9),
  fill(box(0, 236, WIDTH, 260), linear(["#1b2452", STAND], 90)),
  crowd(),
  fill(`M0 206H${WIDTH}V244H0z`, linear(["#6c7ab4", "#36427e"], 90)),
  stroke(
    Array.from({ length: 12 }, (_, i) => `M${i * 32 - 8} 243l16-36l16 36`).join(""),
    "#8f9cd0",
    1.4,
    { opacity: 0.5 },
  ),
  ...[54, 180, 306].map((x) =>
    group(
      {},
      stroke(`M${x - 12} 206V176M${x + 12} 206V176`, "#8f9cba", 2.4),
      glow(x, 160, 76, "#f4f6ff", 0.6),
      sculpt(1.5, fill(box(x - 30, 142, 60, 36, 4), "#7c88b4")),
      fill(
        [0, 1, 2]
          .flatMap((row) =>
            [0, 1, 2, 3, 4].map((i) => oval(x - 22 + i * 11, 149.5 + row * 10.5, 4)),
          )
          .join(""),
        "#fffdf0",
      ),
    ),
  ),
  soft(
    14,
    fill(`M24 180L-70 ${FLOOR}H120L84 180zM276 180L240 ${FLOOR}H430L336 180z`, "#cfdcff", {
      opacity: 0.09,
    }),
  ),
  mould(2, fill(box(-6, 462, WIDTH + 12, 34, 2), linear(["#8e9cd2", "#6371ae"], 90))),
  ...[0, 1, 2, 3].map((i) =>
    group(
      {},
      fill(box(i * 90 + 5, 467, 80, 22, 3), ["#3f6f9e", "#7a5a96"][i % 2]!),
      fill(ring(i * 90 + 45, 478, 6, 3), "#c9d4f4", { opacity: 0.5, "fill-rule": "evenodd" }),
      fill(box(i * 90 + 17, 476, 16, 4, 2) + box(i * 90 + 57, 476, 16, 4, 2), "#c9d4f4", {
        opacity: 0.5,
      }),
    ),
  ),
  grass,
);

export const arenas: readonly Svg[] = [court, roof, stadium];
