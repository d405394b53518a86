import { perft } from "../src/games/chess/perft";
import { parseFen, START_FEN } from "../src/games/chess/position";
import { printRow, printTitle } from "./print";

/* Compares the speed of the chess move generator with that of a common package. */

const POSITIONS: [name: string, fen: string, depth: number][] = [
  ["opening", START_FEN, 4],
  [
    "middle game with castling",
    "r3k2r/p1ppqpb1/bn2pnp1/3PN3/1p2P3/2N2Q1p/PPPBBPPP/R3K2R w KQkq - 0 1",
    3,
  ],
  ["ending with rooks", "8/2p5/3p4/KP5r/1R3p1k/8/4P1P1/8 w - - 0 1", 4],
];
const ROUNDS = 3;

type OtherChess = new (fen: string) => { perft(depth: number): number };

/** Typed as `string`, so that type checking doesn't need the package. */
const OTHER_PACKAGE: string = "chess.js";
const { Chess }: { Chess: OtherChess } = await import(OTHER_PACKAGE);

printTitle("Chess moves, positions counted in a second");
for (const [name, fen, depth] of POSITIONS) {
  const ours = speedOf(() => perft(parseFen(fen)!, depth));
  const theirs = speedOf(() => new Chess(fen).perft(depth));
  if (ours.count !== theirs.count) throw new Error(`${name}: ${ours.count}, not ${theirs.count}`);
  printRow(name, `ours ${ours.text}, chess.js ${theirs.text}`);
}

/** The best of several rounds, so that the code is warmed up. */
function speedOf(countPositions: () => number): { count: number; text: string } {
  let best = Number.POSITIVE_INFINITY;
  let count = 0;
  for (let round = 0; round < ROUNDS; round++) {
    const startedAt = performance.now();
    count = countPositions();
    best = Math.min(best, performance.now() - startedAt);
  }
  return { count, text: `${(count / best / 1000).toFixed(2)} million` };
}
