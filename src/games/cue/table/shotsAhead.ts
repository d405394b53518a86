import type { BoardModule } from "@/runtime/table/boardModule";
import { inSlices, rehearseShots, type TickByTick } from "../../rolling/rehearsal";
import type { BallPosition } from "../approach";
import type { TableShots } from "../tableShots";
import { originOf } from "./aiming";
import type { CueState } from "./cueState";
import type { AimingDock } from "./dock";
import type { CueTableScene } from "./scene";
import type { TableView } from "./view";

/** Works out shots while the player aims: what is worked out only when the cue comes holds it up. */
export interface ShotsAhead {
  /** The player may aim, or has changed the aim. */
  aimed(): void;
  /** Plays the aimed shot ahead, with its own power or with this one. */
  prepare(power?: number): void;
}

interface AimedTable<State extends CueState> extends BoardModule<State, CueTableScene<State>> {
  canAct(): boolean;
  hintsFor(state: State): TableView;
}

/** An aim that nobody has changed for so long may be meant. */
const LET_BE_MS = 100;

export function playShotsAhead<State extends CueState>(
  table: AimedTable<State>,
  dock: AimingDock<State>,
  shots: TableShots,
): ShotsAhead {
  let isRehearsed = false;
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

  /** While the player looks for a first aim. */
  function rehearse(): void {
    if (isRehearsed) return;
    isRehearsed = true;
    const cancel = rehearseShots(
      (number) => foresee(100 - number),
      () => {
        const { state, scene } = table;
        if (state && table.canAct()) scene?.rehearse(table.hintsFor(state));
      },
    );
    table.unsubscribers.push(cancel);
  }

  function prepare(power?: number): void {
    cancelShot();
    cancelShot = inSlices(foresee(power));
  }

  return {
    aimed() {
      rehearse();
      cancelShot();
      // Once the aim is let be, the dock tells it as well.
      cancelShot = table.later(LET_BE_MS, () => {
        dock.show();
        prepare();
      });
    },
    prepare,
  };
}
