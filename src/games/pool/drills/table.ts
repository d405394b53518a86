import type { TablePresentation } from "@/runtime/contract";
import { drillTable } from "@/runtime/solo/drillTable";
import { aimedAside, presentCueDrill } from "../../cue/table/drills";
import type { CueTableModule } from "../../cue/table/table";
import type { PoolState } from "../state";
import { PoolModule } from "../table/table";
import { DRILLS } from "./drills";
import type { PoolDrillState } from "./session";

export class PoolDrillModule extends drillTable(PoolModule, DRILLS) {
  override aimingRules() {
    return aimedAside(super.aimingRules());
  }

  override present(): TablePresentation<PoolState> {
    const table = this as unknown as CueTableModule<PoolDrillState>;
    return presentCueDrill(table, ({ drill }) => drill) as TablePresentation<PoolState>;
  }
}
