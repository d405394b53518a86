import type { TickByTick } from "../rolling/warmUp";
import { openSimulation, playNextTick, playToEnd, type ShotResult, type Simulation } from "./shot";
import { encodeStrike, type Strike } from "./strike";
import type { BallPosition, CueTableSpec } from "./tablePhysics";

/**
 * Simulates the shots of one table. The latest shot that was simulated ahead is reused when the
 * rules play it.
 */
export interface TableShots {
  play(balls: readonly BallPosition[], strike: Strike): ShotResult;
  /** Starts a simulation that runs tick by tick. `play` continues it from where it is. */
  playAhead(balls: readonly BallPosition[], strike: Strike): TickByTick;
}

export function openTableShots(table: CueTableSpec): TableShots {
  /** The latest simulation, until `play` or `playAhead` takes it. */
  let ahead: { key: string; simulation: Simulation } | null = null;

  function simulationOf(balls: readonly BallPosition[], strike: Strike): Simulation {
    if (!ahead || ahead.key !== keyOf(balls, strike)) return openSimulation(table, balls, strike);
    const { simulation } = ahead;
    // The caller may change the result, so it must not be reused.
    ahead = null;
    return simulation;
  }

  return {
    play: (balls, strike) => playToEnd(simulationOf(balls, strike)),
    playAhead(balls, strike) {
      const simulation = simulationOf(balls, strike);
      ahead = { key: keyOf(balls, strike), simulation };
      return () => {
        if (!simulation.result) playNextTick(simulation);
        return !simulation.result;
      };
    },
  };
}

const keyOf = (balls: readonly BallPosition[], strike: Strike) =>
  [encodeStrike(strike), ...[...balls].sort()].join();
