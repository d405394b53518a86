/*
 * Builds the names and sentences that the switch labels, the table module and the voice share, so
 * that the same thing is called the same everywhere. Roads are named by what a train meets next:
 * `stopName` follows them through joins to a station, a buffer or a switch. The functions only
 * read the state and the level, and take their wording from the table.
 */
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { railLevel } from "../levels";
import {
  type Destination,
  outgoingRoads,
  type RailEdge,
  type RailLevel,
  type RailNode,
} from "../network";
import type { RailState, RailTrain } from "../state";
import { explainFailure } from "../witness";

/** The same symbols as on trains and stations. */
const SYMBOLS: Readonly<Record<Destination, string>> = { sun: "✦", leaf: "♣", diamond: "◆" };

/** Empty without trains. */
export function destinationNames(
  table: BaseGameModule,
  { departures }: RailLevel,
  trains: readonly RailTrain[],
): string {
  // A train's destination is stored with its departure in the level, so each train's id must occur
  // there.
  const names = trains.map(({ id }) => {
    const { destination } = departures.find((each) => each.id === id)!;
    return table.text(`ui.destination.${destination}`);
  });
  // Callers test for the empty string to choose another text, as `activeTrainsText` does.
  return names.length > 0 ? table.listed(names) : "";
}

export function activeTrainsText(table: BaseGameModule, { level, trains }: RailState): string {
  const active = trains.filter(({ status }) => status === "active");
  const destinations = destinationNames(table, railLevel(level), active);
  return table.text(destinations ? "ui.activeTrains" : "ui.noActiveTrains", { destinations });
}

export function briefingWords(table: BaseGameModule, { tutorial, level }: RailState) {
  if (tutorial) {
    return { title: table.text("ui.tutorial"), objective: table.text("ui.tutorialObjective") };
  }
  const chapter = table.text(`ui.chapter.${railLevel(level).chapter}`);
  return {
    title: table.text("ui.levelTitle", { chapter, level: table.fmt()(level) }),
    objective: table.text(`ui.tip.${level}`),
  };
}

/**
 * The order of the nodes gives the numbers. The map's buttons filter the same list in the same
 * way, so both must keep this order to agree.
 */
const switchesOf = ({ nodes }: RailLevel) => nodes.filter(({ kind }) => kind === "switch");

/** The number shown on the switch. */
export function switchNumber(table: BaseGameModule, level: RailLevel, id: string): string {
  // The first switch is number 1. An id that is not a switch would give 0.
  return table.fmt()(switchesOf(level).findIndex((each) => each.id === id) + 1);
}

/** Name of the next station, buffer or switch at the end of the road. */
export function stopName(table: BaseGameModule, level: RailLevel, { to }: RailEdge): string {
  // Stations are recognized by their destination. Whatever is neither a station nor a buffer is
  // taken for a switch.
  const { id, kind, destination } = nextStop(level, to);
  if (destination) return table.text(`ui.destination.${destination}`);
  if (kind === "buffer") return table.text("ui.buffer");
  return table.text("ui.nextSwitch", { number: switchNumber(table, level, id) });
}

/** Skips nodes where trains have no choice. */
function nextStop(level: RailLevel, id: string): RailNode {
  const node = level.nodes.find((each) => each.id === id)!;
  const isJoin = node.kind === "merge" || node.kind === "ordinary";
  // A join has one way on, so its first road is followed until another kind of node comes. A ring
  // made only of joins would never end.
  return isJoin ? nextStop(level, outgoingRoads(level, id)[0]!.to) : node;
}

export function resultText(table: BaseGameModule, { trains, markers }: RailState): string {
  const number = table.fmt();
  // Counts each train as delivered, which holds only for a won run. The voice calls this in phase
  // "success".
  const delivered = number(trains.length);
  return table.text("ui.result", {
    delivered,
    total: delivered,
    markers: number(markers.length),
  });
}

/** Explains who caused the failure, and how to avoid it. */
export function failureText(table: BaseGameModule, state: RailState, level: RailLevel): string {
  const { failure } = state;
  const advice = table.text(`ui.failure.${failure}`);
  const witness = explainFailure(state);
  // Without a witness, the general advice has to do.
  if (!witness) return advice;
  const signed = (destination: Destination) =>
    `${SYMBOLS[destination]} ${table.text(`ui.destination.${destination}`)}`;
  // A failure may involve one train only; `b` is then empty.
  const [a = "", b = ""] = witness.trains.map((id) =>
    signed(level.departures.find((each) => each.id === id)!.destination),
  );
  // Set only if the failure happened at a station. For a leaf train at the sun's station, `a`
  // starts with ♣ and `station` with ✦.
  const wrong = level.nodes.find(({ id }) => id === witness.node)?.destination;
  const station = wrong ? signed(wrong) : "";
  return `${table.text(`ui.witness.${witness.reason}`, { a, b, train: a, station })} ${advice}`;
}
