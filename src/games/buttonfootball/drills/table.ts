import type { PlayTip, TablePresentation } from "@/runtime/contract";
import { drillTable } from "@/runtime/solo/drillTable";
import { presentDrill } from "@/runtime/solo/presentDrill";
import { HEADING_STEPS } from "../flickMoves";
import type { ButtonFootballState } from "../rules";
import type { PitchHints } from "../table/scene";
import { ButtonFootballModule } from "../table/table";
import { CLEAR_TARGETS, DRILLS, TASKS } from "./drills";
import type { FootballDrillState } from "./session";

export class FootballDrillModule extends drillTable(ButtonFootballModule, DRILLS) {
  /**
   * Straight ahead would score a goal at once. An eighth of a turn to the left completes no drill.
   */
  override readonly aside = (7 / 8) * HEADING_STEPS;

  override flickable(state = this.state): number[] {
    if (!state) return [];
    const { piece } = TASKS[(state as FootballDrillState).drill];
    return super.flickable(state).filter((body) => body === piece);
  }

  override hintsFor(state: ButtonFootballState): PitchHints {
    const hints = super.hintsFor(state);
    const isClearing = (state as FootballDrillState).drill === "clear";
    return {
      ...hints,
      // With only one disc, it is always selected, so a pull can begin anywhere.
      selected: hints.flickable[0] ?? null,
      ...(isClearing && { targets: CLEAR_TARGETS }),
    };
  }

  override tip(): PlayTip | null {
    if (this.isFineOpen() || !this.state) return super.tip();
    return this.playTip((this.state as FootballDrillState).drill);
  }

  override describe(): TablePresentation<ButtonFootballState> {
    return presentDrill<FootballDrillState>(this, {
      worst: "miss",
      guidance: (state) => (this.mayAct(state) ? this.tip() : null),
    }) as TablePresentation<ButtonFootballState>;
  }
}
