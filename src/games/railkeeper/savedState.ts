import {
  allDiffer,
  between,
  entriesOf,
  fields,
  integer,
  isFlag,
  isText,
  listOf,
  nullOr,
  oneOf,
  where,
} from "@/core/checks";
import { isCount } from "@/core/numbers";
import { pick } from "@/runtime/rules/views";
import { LEVELS, railLevel } from "./levels";
import { type Departure, outgoingRoads, pointAlong, RAIL_EPSILON, type RailLevel } from "./network";
import {
  exactTravelPossible,
  markerSetPossible,
  scheduleBounds,
  shortestDistances,
} from "./schedule";
import {
  CLEARANCE,
  firstOpenLevel,
  GOLD_LINE,
  MAX_TRAINS,
  type RailState,
  type RailTrain,
  RELEASE,
  starsFor,
} from "./state";
import { explainFailure } from "./witness";

const ROUNDING = 1e-6;

const LATCH = { switch: isText, edge: isText };
const TRAIN = {
  id: isText,
  status: oneOf("queued", "active", "delivered"),
  edge: nullOr(isText),
  distance: between(0, Number.MAX_VALUE),
  latch: nullOr(fields(LATCH)),
};
const isTrain = where(fields(TRAIN), ({ status, edge, distance, latch }) =>
  status === "active" ? edge !== null : edge === null && distance === 0 && latch === null,
);

const GAME = {
  version: oneOf(1),
  contentVersion: oneOf(2),
  level: integer(0, LEVELS),
  phase: oneOf("menu", "select", "briefing", "running", "success", "failure"),
  time: between(0, Number.MAX_SAFE_INTEGER / 1000),
  departure: isCount,
  trains: listOf(isTrain),
  switches: entriesOf(oneOf(0, 1)),
  markers: where(listOf(isText), allDiffer),
  records: listOf(integer(0, 3), LEVELS),
  tutorial: isFlag,
  tutorialDone: isFlag,
  tutorialToggled: isFlag,
  failure: oneOf(null, "collision", "station", "buffer"),
  eventSeq: isCount,
  lastEvent: oneOf(
    ...([null, "switch", "locked", "dispatch", "departure"] as const),
    ...(["delivery", "pickup", "failure", "complete"] as const),
  ),
};
const isGame = fields(GAME);

/**
 * Returns a copy of the saved game, or null if the rules can't produce it. Each train must be where
 * tracks, time and switches allow.
 */
export function readRailSnapshot(value: unknown): RailState | null {
  if (!isGame(value)) return null;
  const level = railLevel(value.level);
  const isPossible =
    hasSoundRecords(value) &&
    hasSoundNetwork(value, level) &&
    hasSoundPhase(value, level) &&
    (isResting(value) || hasPossibleTraffic(value, level));
  if (!isPossible) return null;
  const trains = value.trains.map((train) => ({
    ...pick(train, TRAIN),
    latch: train.latch && pick(train.latch, LATCH),
  }));
  return structuredClone({ ...pick(value, GAME), trains });
}

/** Levels are unlocked in order. */
function hasSoundRecords({ records, level }: RailState): boolean {
  const open = firstOpenLevel(records);
  return level <= open && !records.slice(open).some(Boolean);
}

function hasSoundNetwork({ markers, switches, trains }: RailState, level: RailLevel): boolean {
  const ids = level.nodes.filter(({ kind }) => kind === "switch").map(({ id }) => id);
  const trainIds = trains.map(({ id }) => id);
  return (
    markers.every((marker) => level.markers.some(({ id }) => id === marker)) &&
    Object.keys(switches).length === ids.length &&
    ids.every((id) => id in switches) &&
    trainIds.every((id, index) => id === level.departures[index]?.id)
  );
}

const isResting = ({ phase }: RailState) =>
  phase === "menu" || phase === "select" || phase === "briefing";

function hasSoundPhase(state: RailState, level: RailLevel): boolean {
  const { phase, time, departure, trains, markers, switches, lastEvent, eventSeq } = state;
  const isSet = Object.values(switches).some(Boolean);
  if (state.tutorial !== (state.level === 0)) return false;
  if ((phase === "failure") !== (state.failure !== null)) return false;
  if (!state.tutorial && state.tutorialToggled) return false;
  if (isResting(state)) {
    const isUntouched =
      time === 0 && departure === 0 && trains.length === 0 && markers.length === 0;
    return isUntouched && !isSet && !state.tutorialToggled && lastEvent === null;
  }
  if (state.tutorial && isSet && !state.tutorialToggled) return false;
  if (eventSeq === 0) return false;
  const isDone =
    departure === level.departures.length && trains.every(({ status }) => status === "delivered");
  if (phase === "running") {
    return !isDone && lastEvent !== null && lastEvent !== "complete" && lastEvent !== "failure";
  }
  if (phase === "failure") return lastEvent === "failure";
  const hasStars = state.tutorial
    ? state.tutorialDone
    : state.records[state.level - 1]! >= starsFor(markers.length);
  return isDone && hasStars && lastEvent === "complete";
}

function hasPossibleTraffic(state: RailState, level: RailLevel): boolean {
  const { phase, time, departure, trains, markers, failure } = state;
  const { departures } = level;
  const [last, next] = [departures[departure - 1], departures[departure]];
  const isOnTime =
    departure === trains.length &&
    (!last || last.at <= time + RAIL_EPSILON) &&
    (!next || next.at > time - RAIL_EPSILON);
  if (!isOnTime) return false;
  const active = trains.filter(({ status }) => status === "active");
  const bounds = scheduleBounds(level);
  const latest = Math.max(...bounds.map(({ finish }) => finish));
  if (phase === "success" && time > latest + ROUNDING) return false;
  return (
    active.length <= MAX_TRAINS &&
    trains.every((train, index) => isPossibleTrain(state, level, train, index, bounds[index]!)) &&
    hasPossibleQueues(state, level, active) &&
    hasPossibleBadges(state, level) &&
    hasPossibleContacts(state, level, active) &&
    (phase !== "failure" || explainFailure(state) !== null) &&
    markerSetPossible(level, trains, time, { markers, hasCrashed: failure === "collision" })
  );
}

function isPossibleTrain(
  state: RailState,
  level: RailLevel,
  train: RailTrain,
  index: number,
  { release, finish }: { release: number; finish: number },
): boolean {
  const { time, markers, failure } = state;
  const { at, depot, speed, destination } = level.departures[index]!;
  const travelled = (time - at) * speed;
  const hasCrashed = failure === "collision";
  const cannotWait = index === 0 || release === at;
  const ways = shortestDistances(level, depot);
  switch (train.status) {
    case "queued":
      // A train that is due at exactly this time may still be queued.
      return time <= release + ROUNDING && (!cannotWait || time <= at + ROUNDING);
    case "delivered":
      return level.nodes.some(
        (node) =>
          node.destination === destination &&
          (ways.get(node.id) ?? Infinity) <= travelled + ROUNDING,
      );
    case "active": {
      const road = level.edges.find(({ id }) => id === train.edge);
      if (!road || time > finish + ROUNDING || train.distance > road.length + ROUNDING)
        return false;
      const isMoving = state.phase !== "running" || train.distance < road.length - RAIL_EPSILON;
      const way = (ways.get(road.from) ?? Infinity) + train.distance;
      return (
        isMoving &&
        way <= travelled + ROUNDING &&
        hasPossibleLatch(state, level, train, hasCrashed) &&
        (!cannotWait ||
          exactTravelPossible(level, depot, train, travelled, { markers, hasCrashed }))
      );
    }
  }
}

/**
 * A train holds a switch from the gold line before it until the release point behind it, and only
 * there.
 */
function hasPossibleLatch(
  { switches }: RailState,
  level: RailLevel,
  { edge, distance, latch }: RailTrain,
  hasCrashed: boolean,
): boolean {
  const road = level.edges.find(({ id }) => id === edge)!;
  const isSwitch = (node: string) =>
    level.nodes.some(({ id, kind }) => id === node && kind === "switch");
  const gold = road.length - GOLD_LINE;
  const isAhead = isSwitch(road.to) && distance >= gold - RAIL_EPSILON;
  const isBehind = isSwitch(road.from) && distance < RELEASE - RAIL_EPSILON;
  if (!latch) {
    const isAtLine = isAhead && distance <= gold + ROUNDING;
    return (!isAhead && !isBehind) || (hasCrashed && isAtLine);
  }
  const selected = outgoingRoads(level, latch.switch)[switches[latch.switch] ?? 0];
  if (!isSwitch(latch.switch) || selected?.id !== latch.edge) return false;
  if (latch.switch === road.to) return distance >= gold - ROUNDING;
  const isJustFree = distance <= RELEASE + (hasCrashed ? ROUNDING : RAIL_EPSILON);
  return latch.switch === road.from && latch.edge === edge && isJustFree;
}

/** Trains leave each depot in order, as soon as there is room. */
function hasPossibleQueues(
  { phase, trains }: RailState,
  level: RailLevel,
  active: readonly RailTrain[],
): boolean {
  return trains.every(({ status }, index) => {
    if (status !== "queued") return true;
    const { depot, radius } = level.departures[index]!;
    const isOvertaken = trains.some(
      (later, place) =>
        place > index && later.status !== "queued" && level.departures[place]!.depot === depot,
    );
    if (isOvertaken) return false;
    if (phase !== "running" || active.length >= MAX_TRAINS) return true;
    const [road] = outgoingRoads(level, depot);
    const door = pointAlong(road!, 0);
    return active.some((train) => {
      const { x, y } = placeOf(level, train);
      const room = radius + departureOf(level, train).radius + CLEARANCE;
      return Math.hypot(x - door.x, y - door.y) < room;
    });
  });
}

const departureOf = ({ departures }: RailLevel, { id }: RailTrain): Departure =>
  departures.find((each) => each.id === id)!;

const placeOf = ({ edges }: RailLevel, { edge, distance }: RailTrain) =>
  pointAlong(edges.find(({ id }) => id === edge)!, distance);

function hasPossibleBadges(state: RailState, level: RailLevel): boolean {
  const { trains, markers, time, failure } = state;
  return level.markers.every((marker) => {
    const road = level.edges.find(({ id }) => id === marker.edge)!;
    const isTaken = markers.includes(marker.id);
    const comes = (train: RailTrain) => {
      const { at, depot, speed } = departureOf(level, train);
      const way = (shortestDistances(level, depot).get(road.from) ?? Infinity) + marker.distance;
      return (time - at) * speed >= way - ROUNDING;
    };
    if (isTaken) return trains.some((train) => train.status !== "queued" && comes(train));
    const reach = failure === "collision" ? marker.distance + ROUNDING : marker.distance;
    return trains.every((train) => train.edge !== marker.edge || train.distance <= reach);
  });
}

function hasPossibleContacts(
  { phase, failure }: RailState,
  level: RailLevel,
  active: readonly RailTrain[],
): boolean {
  const gaps = active.flatMap((one, index) =>
    active.slice(index + 1).map((other) => {
      const [from, to] = [placeOf(level, one), placeOf(level, other)];
      const reach = departureOf(level, one).radius + departureOf(level, other).radius;
      return Math.hypot(to.x - from.x, to.y - from.y) - reach;
    }),
  );
  if (phase === "running" && gaps.some((gap) => gap <= 0)) return false;
  if (gaps.some((gap) => gap < -ROUNDING)) return false;
  return failure !== "collision" || gaps.some((gap) => gap <= ROUNDING);
}
