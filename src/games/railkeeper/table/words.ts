import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { Destination, RailLevel } from "../network";
import type { RailState, RailTrain } from "../state";
import { explainFailure } from "../witness";

/** As trains and stations carry them. */
const SYMBOLS: Readonly<Record<Destination, string>> = { sun: "✦", leaf: "♣", diamond: "◆" };

/** Where these trains want to go, in words; nothing where there are none. */
export function destinationNames(
  table: BaseGameModule,
  { departures }: RailLevel,
  trains: readonly RailTrain[],
): string {
  const names = trains.map(({ id }) => {
    const { destination } = departures.find((each) => each.id === id)!;
    return table.text(`ui.destination.${destination}`);
  });
  return names.length > 0 ? table.listed(names) : "";
}

/** Who is to blame, and what to do next time. */
export function failureText(table: BaseGameModule, state: RailState, level: RailLevel): string {
  const { failure } = state;
  const advice = table.text(`ui.failure.${failure}`);
  const witness = explainFailure(state);
  if (!witness) return advice;
  const signed = (destination: Destination) =>
    `${SYMBOLS[destination]} ${table.text(`ui.destination.${destination}`)}`;
  const [a = "", b = ""] = witness.trains.map((id) =>
    signed(level.departures.find((each) => each.id === id)!.destination),
  );
  const wrong = level.nodes.find(({ id }) => id === witness.node)?.destination;
  const station = wrong ? signed(wrong) : "";
  return `${table.text(`ui.witness.${witness.reason}`, { a, b, train: a, station })} ${advice}`;
}
