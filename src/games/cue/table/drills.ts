import type { TablePresentation } from "@/runtime/contract";
import type { CueState } from "./cueState";
import type { CueTableModule } from "./table";

/** What every cue game's drills tell of an attempt. */
export interface DrillState extends CueState {
  drill: string;
  mastered: readonly string[];
  feedback: "ready" | "success" | "miss" | "scratch";
}

/** What the screen shows around a drill; a game may say more while an attempt goes on. */
export function presentDrill<State extends DrillState>(
  table: CueTableModule<State>,
  tipFor: (state: State) => string,
  hintFor: (state: State) => string | null = () => null,
): TablePresentation<State> {
  const textOf = ({ drill, feedback }: State) =>
    table.text(`practice.${feedback}`, {
      name: table.text(`practice.${drill}.name`),
      goal: table.text(`practice.${drill}.goal`),
    });
  return {
    ...table.presentationBase(),
    seats: ({ mastered }) => [
      { seat: 0, playerId: 1, detail: table.counted("practice.mastered", mastered.length) },
    ],
    activeSeats: () => [],
    outcome: () => null,
    status: (state) => ({
      text: hintFor(state) ?? textOf(state),
      tone: state.feedback === "scratch" ? "alert" : "idle",
    }),
    guidance: (state) =>
      table.canAct() && !table.dock?.isPreviewing() ? table.playTip(tipFor(state)) : null,
  };
}
