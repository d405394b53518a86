/*
 * Simulates a fixed series of strikes on a pool table and a snooker table and returns every result
 * in order. Each shot starts from the balls that the one before left behind, so the shots can't be
 * reordered or run separately.
 */
import { type ShotResult, simulateStrike } from "../src/games/cue/shot";
import type { BallPosition, CueTableSpec } from "../src/games/cue/tablePhysics";
import { rackedBalls } from "../src/games/pool/opening";
import { poolTable } from "../src/games/pool/poolTable";
import { snookerOpening, snookerTable } from "../src/games/snooker/snookerTable";

const SHOTS = 40;
const SOLIDS_THEN_STRIPES = Array.from({ length: 15 }, (_, index) => index + 1);

/**
 * A break on each table, followed by more shots. Small differences in the physics would grow from
 * shot to shot.
 */
export const playShots = (): ShotResult[] => [
  ...playOn(poolTable, rackedBalls(SOLIDS_THEN_STRIPES)),
  ...playOn(snookerTable, snookerOpening()),
];

function playOn(table: CueTableSpec, opening: readonly BallPosition[]): ShotResult[] {
  const shots: ShotResult[] = [];
  let balls = opening;
  for (let shot = 0; shot < SHOTS; shot += 1) {
    // The values depend on the shot number alone, so each run repeats the same strikes. Shot 5 has
    // aim 9995 % 8192 = 1803, power 95, follow 1 and side 2.
    const strike = { aim: (shot * 1999) % 8192, power: 100 - shot, follow: (shot % 9) - 4 };
    const played = simulateStrike(table, balls, { ...strike, side: (shot % 7) - 3 });
    shots.push(played);
    // Without the ball with ID 0 there is nothing to strike, so the next shot starts from the
    // opening again.
    const isWhiteLeft = played.balls.some(([id]) => id === 0);
    balls = isWhiteLeft ? played.balls : opening;
  }
  return shots;
}
