import type { TablePresentation } from "@/runtime/contract";
import { drillTable } from "@/runtime/solo/drillTable";
import { aimedAside, presentCueDrill } from "../../cue/table/drills";
import type { CueTableModule } from "../../cue/table/table";
import type { SnookerState } from "../state";
import { SnookerModule } from "../table/table";
import { BLUE, DRILLS, type SnookerDrillState } from "./session";

export class SnookerDrillModule extends drillTable(SnookerModule, DRILLS) {
  override aimingRules() {
    return aimedAside(super.aimingRules());
  }

  override present(): TablePresentation<SnookerState> {
    const table = this as unknown as CueTableModule<SnookerDrillState>;
    const isBlueNext = ({ drill, on, feedback }: SnookerDrillState) =>
      drill === "red_colour" && on === "colour" && feedback === "ready";
    const isChosen = () => this.chosen === BLUE;
    return presentCueDrill(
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
