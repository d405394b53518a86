/** Icons of toasts about events in a game. */
import { lifted, sculpt } from "../../kit/light";
import { arrow, sealed } from "../../kit/marks";
import { box, oval, star } from "../../kit/outline";
import { fill, linear, skin, stroke } from "../../kit/paint";
import { pencil, sheet } from "../../kit/papers";
import { ball, counter, die, goldStar, pawn } from "../../kit/pieces";
import { group, place } from "../../kit/svg";
import { banner, bulb, stopwatch } from "../../kit/tools";
import { crown } from "../../kit/treasure";
import { ship } from "../games/fleetduel";
import { plus, times } from "../games/math24";
import { mine } from "../games/minesweeper";
import { snake } from "../games/snakesladders";
import { flower, tile } from "../games/tilepairs";
import { smallPictures } from "./set";

/**
 * Draws toast icons for game events, partly from kit pieces and partly from drawings borrowed from
 * the games themselves, so those icons follow changes made there. Helpers above the export build
 * repeated shapes from small loops. This one makes the dark squares of the finish flag, 24 out of
 * 8 × 6: a square is kept where x + y is odd. A negative odd sum gives -1, which still counts as
 * true, and the empty array drops the others.
 */
const checks = [-3, -2, -1, 0, 1, 2, 3, 4].flatMap((x) =>
  [-4, -3, -2, -1, 0, 1].flatMap((y) =>
    (x + y) % 2 ? fill(box(x * 20, y * 20, 20, 20), "#2b3152") : [],
  ),
);
/**
 * Nine cells of 40 at steps of 46, so 6 stays free between neighbours. Where x equals y the cell
 * is gold, which marks the diagonal from top left to bottom right.
 */
const cells = [-1, 0, 1].flatMap((y) =>
  [-1, 0, 1].map((x) =>
    fill(
      box(x * 46 - 20, y * 46 - 20, 40, 40, 8),
      linear(x === y ? ["#ffd98a", "#f2a93b"] : ["#fffaf0", "#ecd8b2"], 60),
    ),
  ),
);
/**
 * The cells reach from -66 to 66 on a board from -76 to 76, which leaves a border of 10.
 */
const grid = place(
  -4,
  -4,
  {},
  sculpt(5, fill(box(-76, -76, 152, 152, 22), linear(["#5a9ee0", "#2a5fae"], 60))),
  sculpt(3, ...cells),
);
/**
 * With a radius of 15, a post covers the corner of the 18 wide frame it is placed on in `boxes`.
 */
const post = (x: number, y: number) => fill(oval(x, y, 15), skin("brass"));

/**
 * Shared by the fingers and the palm, so that their colours match where they meet.
 */
const PALM = ["#ffd2a6", "#e79a6a"];
/**
 * `x` is the middle of the finger, give or take half a unit, and `top` is its upper end; it
 * extends downwards by `length`.
 */
const finger = (x: number, top: number, length: number) =>
  fill(box(x - 12, top, 25, length, 12), linear(PALM, 60));

/**
 * This set shares the group `toast` with the one in `toastNotices.ts`, so a key used in both would
 * give two pictures one name. In `hand`, a length of 60 - y ends the four fingers at y 60 whatever
 * their height: -52 gives 112, and -52 + 112 is 60. The palm, from -4 to 80, then covers those
 * ends. The `!` marks hold because each inner pair has two numbers. In `ladder`, the rails follow
 * the rungs and hide their ends.
 */
export default smallPictures(
  { group: "toast" },
  {
    bounce: group(
      {},
      stroke("M-84-14Q-66-8-58 54Q-40-64-8-52", "#ffe29a", 9, { "stroke-dasharray": "1 17" }),
      place(40, -32, { scale: 0.84 }, ball("ruby")),
      sculpt(4, fill(box(-84, 66, 168, 15, 7), skin("jade"))),
    ),
    boxes: group(
      {},
      fill(box(-54, -54, 108, 108, 8), linear(["#ff8d84", "#c02a44"], 60)),
      sculpt(5, stroke("M-58-58H58V58H-58z", skin("ruby"), 18)),
      sculpt(4, post(-58, -58), post(58, -58), post(58, 58), post(-58, 58)),
    ),
    capture: group(
      {},
      sculpt(5, fill(star(4, 4, 86, 54, 10, 5), skin("amber"))),
      lifted(3, place(-24, 22, { scale: 0.78 }, counter("ivory"))),
      lifted(6, place(20, -14, { scale: 0.94 }, counter("ruby"))),
    ),
    "dice-score": group(
      {},
      place(-14, 16, { scale: 1.2 }, die([5, 3])),
      lifted(4, place(50, -46, { scale: 0.68 }, goldStar())),
    ),
    finish: banner("ivory", group({}, ...checks)),
    flag: banner("ruby"),
    "grid-check": sealed(grid, "tick"),
    "grid-cross": sealed(grid, "cross"),
    // An open palm, for choices that both players reveal at once.
    hand: place(
      4,
      8,
      { scale: 0.95 },
      sculpt(
        5,
        place(-44, 20, { turn: -42 }, finger(0, -66, 80)),
        ...[
          [-34, -52],
          [-9, -78],
          [16, -72],
          [41, -44],
        ].map(([x, y]) => finger(x!, y!, 60 - y!)),
        fill(box(-47, -4, 101, 84, 38), linear(PALM, 60)),
      ),
    ),
    hint: bulb(),
    king: group(
      {},
      place(0, 34, { scale: 1 }, counter("ruby")),
      lifted(5, place(0, -30, { scale: 0.9 }, crown())),
    ),
    ladder: place(
      0,
      0,
      { turn: 14 },
      sculpt(
        5,
        stroke("M-30-54H30M-30-18H30M-30 18H30M-30 54H30", skin("oak"), 15),
        stroke("M-32-78V78M32-78V78", linear(["#ffe0a8", "#c98a4a"], 0), 19),
      ),
    ),
    math: group(
      {},
      place(-26, -26, { scale: 0.6, turn: -6 }, plus),
      lifted(4, place(30, 30, { scale: 0.6, turn: 6 }, times)),
    ),
    mill: group(
      {},
      sculpt(4, fill(box(-82, -9, 164, 18, 9), skin("oak"))),
      ...[-56, 0, 56].map((x) => place(x, 0, { scale: 0.52 }, counter("ruby"))),
      ...[-56, 0, 56].map((x) => fill(star(x, -56, 15, 5, 4, 1), "#ffe9b0")),
    ),
    mine: place(0, 0, { scale: 1.25 }, mine),
    // A counter, which stands for a move in any game.
    move: group(
      {},
      stroke(oval(-44, 34, 34), "#ffe29a", 8, { "stroke-dasharray": "1 15.7" }),
      place(30, -22, { scale: 1.02 }, counter("ivory")),
      lifted(4, place(-30, 22, { scale: 0.56, turn: -38 }, arrow("jade"))),
    ),
    notes: place(-8, 0, { scale: 0.9 }, sheet(), lifted(4, place(36, 58, { turn: 34 }, pencil()))),
    "player-out": sealed(place(-22, 70, { turn: -16, scale: 1.3 }, pawn("stone")), "cross"),
    ship: place(2, 50, { scale: 0.56 }, ship),
    snake: place(8, 0, { scale: 0.4 }, snake),
    tiles: group(
      {},
      place(-30, -6, { scale: 0.7, turn: -8 }, tile(flower("ruby"))),
      lifted(4, place(36, 6, { scale: 0.7, turn: 8 }, tile(flower("ruby")))),
    ),
    turn: stopwatch(),
    watch: group(
      {},
      sculpt(7, fill("M-84 0C-50-64 50-64 84 0C50 64-50 64-84 0z", skin("ivory"))),
      sculpt(7, fill(oval(0, 0, 37), skin("jade"))),
      fill(oval(0, 0, 19), "#14233f"),
      fill(oval(-11, -13, 9), "#fff"),
    ),
  },
);
