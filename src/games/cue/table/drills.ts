import type { TablePresentation } from "@/runtime/contract";
import { type DrillState, presentDrill } from "@/runtime/solo/presentDrill";
import { AIM_COUNT } from "../../rolling/aim";
import { type AimingRules, nearestAim } from "./aiming";
import type { CueState } from "./cueState";
import type { CueTableModule } from "./table";

/** A sixteenth of a turn. */
const ASIDE = AIM_COUNT / 16;

/** In drills the aim begins well beside the ball: to turn it is what they teach. */
export const aimedAside = <State extends CueState>(
  rules: AimingRules<State>,
): AimingRules<State> => ({
  ...rules,
  opening: () => null,
  initialAim: (state, from) => (nearestAim(state, from) + ASIDE) % AIM_COUNT,
});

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
