import type { BoardModule } from "@/runtime/table/boardModule";
import { runInSlices, type TickByTick, warmUpShots } from "../../rolling/warmUp";
import type { BallPosition } from "../tablePhysics";
import type { TableShots } from "../tableShots";
import { originOf } from "./aiming";
import type { CueState } from "./cueState";
import type { AimingDock } from "./dock";
import type { CueTableScene } from "./scene";
import type { TableView } from "./view";

/**
 * Simulates shots while the player aims. Otherwise the cue would have to wait for the simulation.
 */
export interface ShotsAhead {
  /** Called when the player can aim, and after each change of the aim. */
  aimed(): void;
  prepare(power?: number): void;
}

interface AimedTable<State extends CueState> extends BoardModule<State, CueTableScene<State>> {
  canAct(): boolean;
  hintsFor(state: State): TableView;
}

/** An aim that hasn't changed for this long is simulated. */
const LET_BE_MS = 100;

export function playShotsAhead<State extends CueState>(
  table: AimedTable<State>,
  dock: AimingDock<State>,
  shots: TableShots,
): ShotsAhead {
  let isWarmedUp = false;
  let cancelShot = () => {};
  table.unsubscribers.push(() => cancelShot());

  function foresee(power?: number): TickByTick {
    const { state } = table;
    const white = originOf(dock.aiming);
    if (!state || !white) return () => false;
    const balls: BallPosition[] = [[0, ...white], ...state.balls.filter(([id]) => id !== 0)];
    const { strike } = dock.aiming;
    return shots.playAhead(balls, { ...strike, power: power ?? strike.power });
  }

  /** Warms up the simulation while the player looks for the first aim. */
  function warmUp(): void {
    if (isWarmedUp) return;
    isWarmedUp = true;
    const cancel = warmUpShots(
      (number) => foresee(100 - number),
      () => {
        const { state, scene } = table;
        if (state && table.canAct()) scene?.warmUp(table.hintsFor(state));
      },
    );
    table.unsubscribers.push(cancel);
  }

  function prepare(power?: number): void {
    cancelShot();
    cancelShot = runInSlices(foresee(power));
  }

  return {
    aimed() {
      warmUp();
      cancelShot();
      // The dock is updated only when the aim is steady.
      cancelShot = table.later(LET_BE_MS, () => {
        dock.show();
        prepare();
      });
    },
    prepare,
  };
}
