import type { ShellConfig, StateMeta, TablePresentation } from "@/runtime/contract";
import { addDrillMenu, type DrillMenu, withPracticeDock } from "@/runtime/solo/drillMenu";
import { presentDrill } from "../../cue/table/drills";
import type { CueTableModule } from "../../cue/table/table";
import type { PoolState } from "../state";
import { PoolModule } from "../table/table";
import { DRILLS, type Drill } from "./drills";
import type { PoolDrillState } from "./session";

/** The pool table with drills to choose from. */
export class PoolDrillModule extends PoolModule {
  private menu: DrillMenu<Drill> | null = null;

  override shellConfig(): ShellConfig {
    return withPracticeDock(super.shellConfig());
  }

  override afterLayout(): void {
    super.afterLayout();
    this.menu = addDrillMenu(this, DRILLS, (drill) => this.play({ type: "practice", drill }));
  }

  override handleState(state: PoolState, meta: StateMeta): void {
    this.menu?.update(state as PoolDrillState);
    super.handleState(state, meta);
  }

  override handleClick(target: Element): void {
    if (!this.menu?.click(target)) super.handleClick(target);
  }

  override present(): TablePresentation<PoolState> {
    const table = this as unknown as CueTableModule<PoolDrillState>;
    return presentDrill(table, ({ drill }) => drill) as TablePresentation<PoolState>;
  }
}
