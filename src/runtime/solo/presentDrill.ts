import type { PlayTip, TablePresentation } from "../contract";
import type { GameState } from "../rules/state";
import type { BaseGameModule } from "../table/baseGameModule";
import type { DrillRun } from "./drillMenu";

export interface DrillState extends GameState, DrillRun<string> {}

interface DrillWords<State> {
  /** The feedback that is shown as an alarm. */
  worst: string;
  /** Takes the place of the drill's goal while an attempt goes on. */
  hint?(state: State): string | null;
  guidance(state: State): PlayTip | null;
}

/** What the screen shows around a drill: its goal, and what came of the attempt. */
export function presentDrill<State extends DrillState>(
  table: BaseGameModule,
  { worst, hint, guidance }: DrillWords<State>,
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
      text: hint?.(state) ?? textOf(state),
      tone: state.feedback === "success" ? "done" : state.feedback === worst ? "alert" : "idle",
    }),
    guidance,
  };
}
