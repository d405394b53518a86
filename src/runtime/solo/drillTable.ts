import type { Engine } from "@/runtime/engine/engine";
import type { GameEvent, ShellConfig, StateMeta } from "../contract";
import type { GameMove, GameState } from "../rules/state";
import type { BaseGameModule } from "../table/baseGameModule";
import { addDrillMenu, type DrillMenu, type DrillRun, withPracticeDock } from "./drillMenu";

/** A game's own table; what it does with states and clicks is what drills change. */
interface OwnTable extends BaseGameModule {
  shellConfig(): ShellConfig;
  createGame(parent: HTMLElement): Engine.Game;
  handleState(state: GameState, meta: StateMeta): void;
  handleEvent(event: GameEvent): void;
  play(move: GameMove): boolean;
}

/**
 * A game's own table, with drills to choose from in its dock:
 *
 *     export class PoolDrillModule extends drillTable(PoolModule, DRILLS) { … }
 */
export function drillTable<Table extends BaseGameModule, Drill extends string>(
  Own: new () => Table,
  drills: readonly Drill[],
): new () => Table {
  class DrillTable extends (Own as unknown as new () => OwnTable) {
    private menu: DrillMenu<Drill> | null = null;

    override shellConfig(): ShellConfig {
      return withPracticeDock(super.shellConfig());
    }

    override afterLayout(): void {
      super.afterLayout();
      this.menu = addDrillMenu(this, drills, (drill) => this.play({ type: "practice", drill }));
    }

    override handleState(state: GameState & Partial<DrillRun<Drill>>, meta: StateMeta): void {
      this.menu?.update(state as GameState & DrillRun<Drill>);
      super.handleState(state, meta);
    }

    override handleClick(target: Element): void {
      if (!this.menu?.click(target)) super.handleClick(target);
    }
  }
  return DrillTable as unknown as new () => Table;
}
