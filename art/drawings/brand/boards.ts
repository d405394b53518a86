/** The eight games on the table of the launch pictures, seen from the viewer's seat. */
import { ground, lifted, sculpt } from "../../kit/light";
import { box, line, oval, polygon } from "../../kit/outline";
import { fill, linear, matter, skin, stroke } from "../../kit/paint";
import { type ToneName, tones } from "../../kit/palette";
import { type ChessPiece, chessPiece, counter, die, domino, pawn } from "../../kit/pieces";
import { block, disc, laid, patch, type Stage, stage } from "../../kit/stage";
import { group, type Point, place, type Svg } from "../../kit/svg";

/**
 * Shared by all the boards that lie flat. The origin is the middle of the board, x grows to the
 * right and y away from the viewer, so negative y is the near side.
 */
const board = stage({ unit: 86, tilt: 40, far: 15 });

/** Places an upright piece on a field, scaled for its distance. */
function standing(on: Stage, x: number, y: number, scale: number, piece: Svg, z = 0): Svg {
  const [px, py] = on.at(x, y, z);
  // The 86 repeats the stage's unit and has to change with it. Where the stage scale is 64.5, a
  // piece with scale 0.92 is drawn at 0.75 * 0.92 = 0.69.
  const size = (on.scale(x, y) / 86) * scale;
  return group(
    {},
    ground(px + 6 * size, py, 50 * size, 15 * size),
    place(px, py, { scale: size }, piece),
  );
}

/**
 * The top lies at height 0, where fields and pieces are placed. Half a side of 4.4 leaves a rim of
 * 0.4 around eight fields.
 */
const plate = (tone: ToneName, half = 4.4) =>
  lifted(14, block(board, [-half, -half, half, half], [-0.35, 0], tone, 0.06));

const chequer = (dark: string, pale: string) =>
  Array.from({ length: 64 }, (_, i) => {
    // Both run from -4 to 3, row by row starting at the near left corner.
    const [x, y] = [(i % 8) - 4, Math.floor(i / 8) - 4];
    // The remainder of a negative odd sum is -1, which still counts as true, so colours alternate
    // across the middle too. The near left field has the sum -8 and is dark.
    return fill(patch(board, x, y, x + 1, y + 1), (x + y) % 2 ? pale : dark);
  });

export function chessBoard(): Svg {
  // Column and row from 0 to 7, with row 0 nearest. The list runs from the far row to the near
  // one, because later pieces are painted over earlier ones; a new piece belongs at its row's
  // place.
  const men: [ChessPiece, ToneName, number, number][] = [
    ["rook", "ebony", 0, 7],
    ["king", "ebony", 6, 7],
    ["pawn", "ebony", 1, 6],
    ["pawn", "ebony", 5, 6],
    ["pawn", "ebony", 6, 6],
    ["bishop", "ebony", 2, 5],
    ["knight", "ebony", 5, 5],
    ["pawn", "ebony", 3, 4],
    ["pawn", "ivory", 4, 3],
    ["knight", "ivory", 2, 2],
    ["queen", "ivory", 5, 2],
    ["pawn", "ivory", 0, 1],
    ["pawn", "ivory", 6, 1],
    ["rook", "ivory", 3, 0],
    ["king", "ivory", 6, 0],
  ];
  return group(
    {},
    plate("walnut"),
    ...chequer("#7c4a2c", "#f0d3a0"),
    ...men.map(([kind, tone, x, y]) =>
      standing(board, x - 3.5, y - 3.4, 0.92, chessPiece(kind, tone)),
    ),
  );
}

export function checkersBoard(): Svg {
  // Column and row again. Their sum is even for each man, which keeps all of them on the dark
  // fields.
  const men: [ToneName, number, number][] = [
    ["ebony", 1, 7],
    ["ebony", 3, 7],
    ["ebony", 7, 7],
    ["ebony", 2, 6],
    ["ebony", 6, 6],
    ["ebony", 3, 5],
    ["ebony", 5, 5],
    ["ruby", 2, 2],
    ["ruby", 4, 2],
    ["ruby", 1, 1],
    ["ruby", 5, 1],
    ["ruby", 7, 1],
    ["ruby", 2, 0],
    ["ruby", 6, 0],
  ];
  // The last two discs make a king: the upper one starts at 0.28, just above the 0.26 of the one
  // below.
  return group(
    {},
    plate("walnut"),
    ...chequer("#24505c", "#f3dfb8"),
    ...men.map(([tone, x, y]) => disc(board, x - 3.5, y - 3.5, 0.4, 0.26, tone)),
    disc(board, 1.5, -0.5, 0.4, 0.26, "ruby"),
    disc(board, 1.5, -0.5, 0.4, 0.26, "ruby", 0.28),
  );
}

export function othelloBoard(): Svg {
  const men = [
    "........",
    "..I.....",
    "..IEE...",
    "..EIEI..",
    "...EII..",
    "..EEEI..",
    ".....E..",
    "........",
  ];
  return group(
    {},
    plate("ebony"),
    fill(patch(board, -4, -4, 4, 4), linear(["#3fae80", "#12694f"], 80)),
    ...[-3, -2, -1, 0, 1, 2, 3].flatMap((i) => [
      stroke(polygon([board.at(i, -4), board.at(i, 4)]), "#0a4038", 3),
      stroke(polygon([board.at(-4, i), board.at(4, i)]), "#0a4038", 3),
    ]),
    ...men.flatMap((row, y) =>
      [...row].map((man, x) =>
        man === "."
          ? ""
          : disc(board, x - 3.5, 3.5 - y, 0.41, 0.2, man === "I" ? "ivory" : "ebony"),
      ),
    ),
  );
}

/** A cross of forty fields, a coloured home lane for each seat, and four yards. */
export function ludoBoard(): Svg {
  // The two signs choose the quadrant: -1, 1 is the far left yard.
  const seats: [ToneName, number, number][] = [
    ["jade", -1, 1],
    ["amber", 1, 1],
    ["sky", 1, -1],
    ["ruby", -1, -1],
  ];
  // Distance between fields. The outermost centre lies at 5 * 0.735 = 3.675, inside the plate's
  // 4.4.
  const step = 0.735;
  // Takes grid steps, not board units. Its height of 0.06 keeps it just above the yards, which end
  // at 0.05.
  const field = (x: number, y: number, tone?: ToneName) =>
    laid(
      board,
      [x * step, y * step, 0.06],
      0.62,
      0,
      fill(oval(0, 0, 50), tone ? tones[tone].base : "#fff8e8"),
      stroke(oval(0, 0, 50), tone ? tones[tone].deep : "#c9a071", 8),
    );
  const man = (x: number, y: number, tone: ToneName) =>
    standing(board, x * step, y * step - 0.1, 1.02, pawn(tone));
  // The eight rows beside the lanes give 40 fields, but the four corners next to the centre are
  // drawn twice, which leaves 36. The uncoloured fifth field of each lane brings the track back to
  // forty.
  const arm = [1, 2, 3, 4, 5];
  return group(
    {},
    plate("sand"),
    ...seats.map(([tone, x, y]) => {
      const [near, far] = [1.62 * step, 5.45 * step];
      // For a negative sign near and far swap places, so the smaller edge comes first: about -4.01
      // to -1.19 instead of 1.19 to 4.01.
      const [x0, x1] = x < 0 ? [-far, -near] : [near, far];
      const [y0, y1] = y < 0 ? [-far, -near] : [near, far];
      return block(board, [x0, y0, x1, y1], [0, 0.05], tone);
    }),
    ...seats.flatMap(([, x, y]) =>
      [2.7, 4.3].flatMap((dx) => [2.7, 4.3].map((dy) => field(x * dx, y * dy))),
    ),
    ...arm.flatMap((i) => [
      field(-1, i, i === 5 ? "jade" : undefined),
      field(1, i),
      field(i, 1, i === 5 ? "amber" : undefined),
      field(-i, 1),
      field(1, -i, i === 5 ? "sky" : undefined),
      field(-1, -i),
      field(-i, -1, i === 5 ? "ruby" : undefined),
      field(i, -1),
      field(0, i, i < 5 ? "jade" : undefined),
      field(i, 0, i < 5 ? "amber" : undefined),
      field(0, -i, i < 5 ? "sky" : undefined),
      field(-i, 0, i < 5 ? "ruby" : undefined),
    ]),
    man(-4.3, 4.3, "jade"),
    man(-2.7, 4.3, "jade"),
    man(4.3, 4.3, "amber"),
    man(1, 3, "amber"),
    man(-3, 1, "jade"),
    man(4, -1, "ruby"),
    man(-4.3, -2.7, "ruby"),
    man(-2.7, -4.3, "ruby"),
    man(2.7, -2.7, "sky"),
    man(4.3, -4.3, "sky"),
    lifted(8, place(...board.at(0, 0, 0.5), { scale: 0.9 }, die([6, 5]))),
  );
}

export function backgammonBoard(): Svg {
  const points = Array.from({ length: 24 }, (_, i) => {
    const column = i % 12;
    // The extra 0.6 from the seventh column on makes room for the bar: column 5 lies at -0.9 and
    // column 6 at 0.5.
    const x = -4.9 + column * 0.8 + (column > 5 ? 0.6 : 0);
    const side = i < 12 ? 1 : -1;
    // The near side is shifted by one, so points facing each other differ in colour.
    const paint = (column + (i < 12 ? 0 : 1)) % 2 ? "#f0c98e" : "#a83a34";
    return fill(
      polygon(
        [board.at(x - 0.38, side * 3.5), board.at(x + 0.38, side * 3.5), board.at(x, side * 0.5)],
        2,
      ),
      paint,
    );
  });
  const stack = (column: number, side: 1 | -1, count: number, tone: ToneName) => {
    // Has to stay the same formula as for the points, or the stacks slide off them.
    const x = -4.9 + column * 0.8 + (column > 5 ? 0.6 : 0);
    // The first disc lies at the rim and the rest move towards the middle; a fifth one ends at
    // 3.12 - 2.64 = 0.48.
    return Array.from({ length: count }, (_, i) =>
      disc(board, x, side * (3.12 - i * 0.66), 0.36, 0.16, tone),
    );
  };
  // On the near side stacks grow away from the viewer, so they are reversed to paint the farthest
  // disc first. Far stacks already have that order.
  return group(
    {},
    lifted(14, block(board, [-5.7, -4, 5.7, 4], [-0.35, 0.12], "walnut")),
    fill(patch(board, -5.35, -3.6, -0.3, 3.6), linear(["#5d3322", "#3f2118"], 90)),
    fill(patch(board, 0.3, -3.6, 5.35, 3.6), linear(["#5d3322", "#3f2118"], 90)),
    ...points,
    ...stack(0, 1, 5, "ebony"),
    ...stack(4, 1, 2, "ivory"),
    ...stack(7, 1, 3, "ivory"),
    ...stack(11, 1, 5, "ebony"),
    ...stack(0, -1, 4, "ivory").reverse(),
    ...stack(5, -1, 5, "ebony").reverse(),
    ...stack(8, -1, 2, "ivory").reverse(),
    ...stack(11, -1, 4, "ivory").reverse(),
    lifted(8, place(...board.at(1.8, -0.1, 0.4), { scale: 0.8 }, die([6, 4]))),
    lifted(8, place(...board.at(3.2, 0.2, 0.4), { scale: 0.8, turn: 12 }, die([6, 5]))),
  );
}

export function dominoTable(): Svg {
  // Position, turn and the two halves. Touching halves show the same number; the last tile lies in
  // the row running back to the left, so its 4 is the second half and meets the 4 of the tile
  // before.
  const chain: [number, number, number, number, number][] = [
    [-4.1, 1.2, -90, 2, 5],
    [-2.05, 1.2, -90, 5, 6],
    [-0.5, 1.2, 0, 6, 6],
    [1.05, 1.2, -90, 6, 3],
    [3.1, 1.2, -90, 3, 1],
    [3.7, -0.35, 0, 1, 4],
    [2.15, -0.9, -90, 2, 4],
  ];
  // The x also sets the tilt, from -4.8 to 1.92 degrees, which fans out the hand.
  const hand: [number, number, number][] = [
    [-3, 6, 2],
    [-1.6, 3, 3],
    [-0.2, 5, 1],
    [1.2, 4, 6],
  ];
  return group(
    {},
    ...chain.map(([x, y, turn, a, b]) =>
      lifted(5, laid(board, [x, y, 0.2], 1.6, turn, domino(a, b))),
    ),
    ...hand.map(([x, a, b]) =>
      lifted(9, place(...board.at(x, -3.2, 0.6), { scale: 1.25, turn: x * 1.6 }, domino(a, b))),
    ),
  );
}

export function snakesBoard(): Svg {
  const colours = ["#f6c766", "#7cc9a0", "#f0a08c", "#8fc4ec", "#f8ecd0"];
  const fields = Array.from({ length: 100 }, (_, i) => {
    const [column, row] = [i % 10, Math.floor(i / 10)];
    const [x, y] = [column * 0.8 - 4, row * 0.8 - 4];
    // The margin of 0.03 leaves gaps of 0.06. The colour index moves by 2 per column and 1 per
    // row, so neighbours never match, not even diagonally.
    return fill(
      patch(board, x + 0.03, y + 0.03, x + 0.77, y + 0.77, 0, 4),
      colours[(column * 2 + row) % 5]!,
    );
  });
  const ladder = (from: Point, to: Point) => {
    const [a, b] = [board.at(...from, 0.15), board.at(...to, 0.15)];
    // Fractions of the way between the projected ends. Rungs are level on the screen, and the
    // rails painted afterwards at 21 cover their tips at 19.
    const rungs = [0.1, 0.26, 0.42, 0.58, 0.74, 0.9].map((s) => {
      const [x, y] = [a[0] + (b[0] - a[0]) * s, a[1] + (b[1] - a[1]) * s];
      return `M${x - 19} ${y}H${x + 19}`;
    });
    const rail = (dx: number) => `M${a[0] + dx} ${a[1]}L${b[0] + dx} ${b[1]}`;
    return lifted(
      5,
      sculpt(
        3,
        stroke(rungs.join(""), skin("oak"), 8),
        stroke(rail(-21) + rail(21), "#d9974e", 11),
      ),
    );
  };
  const snake = (points: Point[], tone: ToneName) => {
    // The first point is the head, so the list must not be empty. The curve is drawn through
    // projected points with a constant width.
    const body = points.map(([x, y]) => board.at(x, y, 0.1));
    const [hx, hy] = body[0]!;
    return lifted(
      5,
      sculpt(8, stroke(line(body, 1), skin(tone), 30), fill(oval(hx, hy, 27, 21), skin(tone))),
      fill(oval(hx - 9, hy - 7, 7) + oval(hx + 9, hy - 7, 7), "#fff"),
      fill(oval(hx - 9, hy - 6, 3.6) + oval(hx + 9, hy - 6, 3.6), "#10132a"),
    );
  };
  return group(
    {},
    plate("oak"),
    ...fields,
    ladder([-2.5, -2.6], [-1.4, 2.5]),
    ladder([1.6, -3.4], [2.6, 0.2]),
    snake(
      [
        [2.6, 3.3],
        [1.2, 2.4],
        [2.3, 1.5],
        [0.6, 0.7],
        [0.9, -0.6],
      ],
      "jade",
    ),
    snake(
      [
        [-3.2, 1.4],
        [-3.5, 0.2],
        [-2.9, -0.8],
        [-3.6, -2],
        [-2.9, -3],
      ],
      "ruby",
    ),
    standing(board, 0.2, -2.2, 1.2, pawn("sky")),
    standing(board, -1.2, -3.2, 1.2, pawn("amber")),
    lifted(8, place(...board.at(3.2, -3.1, 0.5), { scale: 0.95 }, die([4, 5]))),
  );
}

/** Stands upright on the table, between its players. */
export function fourBoard(): Svg {
  const columns = [-3, -2, -1, 0, 1, 2, 3].map((x) => x * 88);
  // Centres from -492 to -52, counted upwards from the foot at 0, with the top row first as in the
  // chip strings.
  const rows = [-6, -5, -4, -3, -2, -1].map((y) => y * 88 + 36);
  // Chips fall, so each one needs another beneath it in the next string, except in the bottom row.
  const chips = [".......", ".......", "...A...", "..RRA..", ".ARAR..", "ARRARA."];
  // The holes are ovals inside the same path as the box; the even-odd rule used below cuts them
  // out.
  const frame =
    box(-322, -554, 644, 566, 40) +
    rows.flatMap((y) => columns.map((x) => oval(x, y, 35))).join("");
  // Back panel, chips and frame follow in this order, so the chips show through the holes. The
  // last counter hangs above the fifth column, clear of the frame's top at -554.
  return group(
    {},
    ground(0, 26, 410, 56, 0.6),
    sculpt(6, fill(box(-372, -12, 744, 50, 22), matter("walnut"))),
    fill(box(-310, -542, 620, 548, 26), "#142454"),
    ...chips.flatMap((row, y) =>
      [...row].map((chip, x) =>
        chip === "."
          ? ""
          : place(columns[x]!, rows[y]!, { scale: 0.75 }, counter(chip === "R" ? "ruby" : "amber")),
      ),
    ),
    sculpt(
      6,
      fill(frame, linear(["#6ea8f5", "#2c62c8", "#1c3f94"], 60), { "fill-rule": "evenodd" }),
    ),
    place(88, -594, { scale: 0.75 }, counter("ruby")),
  );
}
