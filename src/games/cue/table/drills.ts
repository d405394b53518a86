import type { TablePresentation } from "@/runtime/contract";
import { type DrillState, presentDrill } from "@/runtime/solo/presentDrill";
import type { CueState } from "./cueState";
import type { CueTableModule } from "./table";

/** What the screen shows around a drill with a cue; a game may say more while an attempt goes on. */
export const presentCueDrill = <State extends CueState & DrillState>(
  table: CueTableModule<State>,
  tipFor: (state: State) => string,
  hint?: (state: State) => string | null,
): TablePresentation<State> =>
  presentDrill(table, {
    worst: "scratch",
    ...(hint && { hint }),
    guidance: (state) =>
      table.canAct() && !table.dock?.isPreviewing() ? table.playTip(tipFor(state)) : null,
  });
