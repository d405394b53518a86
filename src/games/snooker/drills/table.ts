import type { ShellConfig, StateMeta, TablePresentation } from "@/runtime/contract";
import { addDrillMenu, type DrillMenu, withPracticeDock } from "@/runtime/solo/drillMenu";
import { presentDrill } from "../../cue/table/drills";
import type { CueTableModule } from "../../cue/table/table";
import type { SnookerState } from "../state";
import { SnookerModule } from "../table/table";
import { BLUE, DRILLS, type Drill, type SnookerDrillState } from "./session";

/** The snooker table with drills to choose from. */
export class SnookerDrillModule extends SnookerModule {
  private menu: DrillMenu<Drill> | null = null;

  override shellConfig(): ShellConfig {
    return withPracticeDock(super.shellConfig());
  }

  override afterLayout(): void {
    super.afterLayout();
    this.menu = addDrillMenu(this, DRILLS, (drill) => this.play({ type: "practice", drill }));
  }

  override handleState(state: SnookerState, meta: StateMeta): void {
    this.menu?.update(state as SnookerDrillState);
    super.handleState(state, meta);
  }

  override handleClick(target: Element): void {
    if (!this.menu?.click(target)) super.handleClick(target);
  }

  override present(): TablePresentation<SnookerState> {
    const table = this as unknown as CueTableModule<SnookerDrillState>;
    const isBlueNext = ({ drill, on, feedback }: SnookerDrillState) =>
      drill === "red_colour" && on === "colour" && feedback === "ready";
    const isChosen = () => this.chosen === BLUE;
    return presentDrill(
      table,
      (state) => {
        if (state.drill !== "red_colour") return state.drill;
        return !isBlueNext(state) ? "red" : isChosen() ? "potBlue" : "chooseBlue";
      },
      (state) => {
        if (!isBlueNext(state)) return null;
        return this.text(isChosen() ? "practice.playBlue" : "practice.nextBlue");
      },
    ) as TablePresentation<SnookerState>;
  }
}
