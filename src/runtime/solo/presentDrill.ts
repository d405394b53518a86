import type { PlayTip, TablePresentation } from "../contract";
import type { GameState } from "../rules/state";
import type { BaseGameModule } from "../table/baseGameModule";
import type { DrillRun } from "./drillMenu";

export interface DrillState extends GameState, DrillRun<string> {}

interface DrillWords<State> {
  /** The feedback that is shown as an alert. */
  worst: string;
  /** Replaces the drill's goal during an attempt. */
  hint?(state: State): string | null;
  guidance(state: State): PlayTip | null;
}

/** The text around a drill's board: its goal, then the result of the attempt. */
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
