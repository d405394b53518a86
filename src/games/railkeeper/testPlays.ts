import { railLevel } from "./levels";
import { outgoingRoads, type RailLevel } from "./network";
import { RailSession } from "./session";
import { GOLD_LINE, initialRailState, type RailState, switchLocked } from "./state";

/** The moments at which switches are flipped, in seconds after the start. */
export type RailPlay = readonly (readonly [seconds: number, id: string])[];

/** Coarse, so that nobody needs the reflexes of a machine. */
const TICK = 0.05;
const LONGEST = 150;

function start(level: number): RailState {
  return { ...initialRailState(level), phase: "running", eventSeq: 1, lastEvent: "dispatch" };
}

/** For tests: plays the flips on a level, and answers how it ended. */
export function replay(level: number, play: RailPlay): RailState {
  const session = RailSession(start(level));
  const state = session.state() as RailState;
  for (const [seconds, id] of play) {
    while (state.phase === "running" && state.time < seconds - 1e-7) {
      session.advance!(Math.min(TICK, seconds - state.time));
    }
    session.dispatch({ type: "toggle", switch: id });
  }
  while (state.phase === "running" && state.time < LONGEST) session.advance!(TICK);
  return state;
}

/**
 * For whoever builds levels: looks for a play that wins with all badges. It branches wherever a train is about
 * to reach a gold line, and leaves out what can't end well.
 *
 *     findPlay(12)
 */
export function findPlay(id: number, badges = 3): RailPlay | null {
  const level = railLevel(id);
  const leads = reachable(level);
  /** `sent`: trains whose road is settled, though they have not passed the line yet. */
  const waiting: { state: RailState; flips: RailPlay; sent: string[] }[] = [
    { state: start(id), flips: [], sent: [] },
  ];
  let looked = 0;
  for (let next = waiting.pop(); next && looked < 60_000; next = waiting.pop()) {
    looked += 1;
    const session = RailSession(structuredClone(next.state));
    const state = session.state() as RailState;
    while (state.phase === "running" && state.time < LONGEST) {
      const sent = next.sent.filter((train) =>
        state.trains.some(({ id: each, latch }) => each === train && !latch),
      );
      const choice = trainAtLine(level, state, sent);
      if (choice) {
        const { train, at, cargo } = choice;
        const isFree = !switchLocked(state, at);
        for (const setting of [0, 1]) {
          const road = outgoingRoads(level, at)[setting]!;
          const isFlip = setting !== state.switches[at];
          if ((isFlip && !isFree) || !leads(road.to, cargo)) continue;
          const flips = isFlip ? [...next.flips, [state.time, at] as const] : next.flips;
          const changed = structuredClone(state);
          changed.switches[at] = setting;
          waiting.push({ state: changed, flips, sent: [...sent, train] });
        }
        break;
      }
      session.advance!(TICK);
      next.sent = sent;
    }
    if (state.phase === "success" && state.markers.length >= badges) {
      return next.flips.map(([seconds, at]) => [Math.round(seconds * 100) / 100, at]);
    }
  }
  return null;
}

function trainAtLine(level: RailLevel, { trains }: RailState, sent: readonly string[]) {
  for (const train of trains) {
    if (train.status !== "active" || train.latch || sent.includes(train.id)) continue;
    const edge = level.edges.find(({ id }) => id === train.edge)!;
    const isSwitch = level.nodes.some(({ id, kind }) => id === edge.to && kind === "switch");
    const { speed, destination } = level.departures.find(({ id }) => id === train.id)!;
    const left = edge.length - GOLD_LINE - train.distance;
    if (isSwitch && left <= speed * TICK * 1.01)
      return { train: train.id, at: edge.to, cargo: destination };
  }
  return null;
}

/** Whether a train for that station still gets there from that node. */
function reachable(level: RailLevel) {
  const known = new Map<string, boolean>();
  const leads = (node: string, cargo: string): boolean => {
    const key = `${node}/${cargo}`;
    const before = known.get(key);
    if (before !== undefined) return before;
    known.set(key, false);
    const place = level.nodes.find(({ id }) => id === node)!;
    const isThere = place.destination === cargo;
    const result = isThere || outgoingRoads(level, node).some(({ to }) => leads(to, cargo));
    known.set(key, result);
    return result;
  };
  return leads;
}
