import type { TablePresentation } from "@/runtime/contract";
import { type DrillState, presentDrill } from "@/runtime/solo/presentDrill";
import { AIM_COUNT } from "../../rolling/aim";
import { type AimingRules, nearestAim } from "./aiming";
import type { CueState } from "./cueState";
import type { CueTableModule } from "./table";

/** A sixteenth of a turn. */
const ASIDE = AIM_COUNT / 16;

/** In drills the first aim is well beside the ball, because they teach players to turn it. */
export const aimedAside = <State extends CueState>(
  rules: AimingRules<State>,
): AimingRules<State> => ({
  ...rules,
  initialAim: (state, from) => (nearestAim(state, from) + ASIDE) % AIM_COUNT,
});

/** `hint` can add a text during an attempt. */
export const presentCueDrill = <State extends CueState & DrillState>(
  table: CueTableModule<State>,
  tipFor: (state: State) => string,
  hint?: (state: State) => string | null,
): TablePresentation<State> =>
  presentDrill(table, {
    worst: "scratch",
    ...(hint && { hint }),
    guidance: (state) =>
      table.canAct() && !table.dock?.isSettingPower() ? table.playTip(tipFor(state)) : null,
  });
