import { railLevel } from "./levels";
import { outgoingRoads, type RailLevel } from "./network";
import { RailSession } from "./session";
import { GOLD_LINE, initialRailState, type RailState, switchLocked } from "./state";

/** Times at which switches are flipped, in seconds after the start. */
export type RailPlay = readonly (readonly [seconds: number, id: string])[];

/** Coarse, so that the found plays don't need superhuman reflexes. */
const TICK = 0.05;
const LONGEST = 150;

function start(level: number): RailState {
  return { ...initialRailState(level), phase: "running", eventSeq: 1, lastEvent: "dispatch" };
}

/** For tests: plays these flips and returns the final state. */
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
 * For tests: the shortest time the player had to change a switch, from when the previous train
 * released it until the next train fixed its road.
 */
export function shortestNotice(level: number, play: RailPlay): number {
  const session = RailSession(start(level));
  const state = session.state() as RailState;
  const flips = [...play];
  const switches = Object.keys(state.switches).map((id) => ({ id, train: "", set: 0, freeAt: 0 }));
  let shortest = Infinity;
  while (state.phase === "running" && state.time < LONGEST) {
    while (flips[0] && flips[0][0] <= state.time + 1e-7) {
      session.dispatch({ type: "toggle", switch: flips.shift()![1] });
    }
    session.advance!(TICK);
    for (const each of switches) {
      const train = state.trains.find(({ latch }) => latch?.switch === each.id)?.id ?? "";
      if (train && train !== each.train) {
        const set = state.switches[each.id]!;
        const notice = each.train ? 0 : state.time - each.freeAt;
        if (set !== each.set) shortest = Math.min(shortest, notice);
        each.set = set;
      }
      if (each.train && !train) each.freeAt = state.time;
      each.train = train;
    }
  }
  return shortest;
}

/** For level design: finds a play that wins with this many badges. */
export function findPlay(level: number, badges = 3): RailPlay | null {
  for (const { state, flips } of endsOf(level)) {
    if (state.phase === "success" && state.markers.length >= badges) {
      return flips.map(([seconds, at]) => [Math.round(seconds * 100) / 100, at]);
    }
  }
  return null;
}

/**
 * Fraction of plays that end in a collision, among those that lead each train to its own station.
 */
export function crashShare(level: number): number {
  const ends = [...endsOf(level)];
  return ends.filter(({ state }) => state.failure === "collision").length / ends.length;
}

interface Way {
  state: RailState;
  flips: RailPlay;
  /** Trains whose road was chosen, although they haven't crossed the gold line yet. */
  sent: string[];
  /**
   * Pairs of a train and a road behind a switch. A train never takes the same road twice, so none
   * runs in circles.
   */
  taken: string[];
}

/** Tries all plays of a level. It branches whenever a train reaches a gold line. */
function* endsOf(id: number): Generator<Way> {
  const level = railLevel(id);
  const leads = reachable(level);
  const waiting: Way[] = [{ state: start(id), flips: [], sent: [], taken: [] }];
  for (let way = waiting.pop(); way; way = waiting.pop()) {
    const session = RailSession(structuredClone(way.state));
    const state = session.state() as RailState;
    let choice: ReturnType<typeof trainAtLine> = null;
    while (state.phase === "running" && state.time < LONGEST) {
      way.sent = way.sent.filter((train) =>
        state.trains.some(({ id: each, latch }) => each === train && !latch),
      );
      choice = trainAtLine(level, state, way.sent);
      if (choice) break;
      session.advance!(TICK);
    }
    if (!choice) {
      yield { ...way, state };
      continue;
    }
    const { train, at, cargo } = choice;
    for (const setting of [0, 1]) {
      const road = outgoingRoads(level, at)[setting]!;
      const taken = `${train} ${road.id}`;
      const isFlip = setting !== state.switches[at];
      const isOpen = !isFlip || !switchLocked(state, at);
      if (!isOpen || !leads(road.to, cargo) || way.taken.includes(taken)) continue;
      waiting.push({
        state: { ...state, switches: { ...state.switches, [at]: setting } },
        flips: isFlip ? [...way.flips, [state.time, at]] : way.flips,
        sent: [...way.sent, train],
        taken: [...way.taken, taken],
      });
    }
  }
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

/** Whether a train can still reach its station from a node. */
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
