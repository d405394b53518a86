/*
 * Moves the trains along their roads by changing the shared `RailState` in place. `advance`
 * alternates two halves: it settles everything due at the current time, then finds the nearest
 * next event, shortens that step if two trains touch first, and moves the active trains by it.
 * Within a step each train runs straight at constant speed, so collisions can be solved by formula
 * instead of by sampling. Both halves share `active`, the position in each entry and `door`, so
 * functions that read them depend on an earlier call having filled them.
 */
import {
  type Departure,
  newPosition,
  pointAlong,
  RAIL_EPSILON,
  type RailEdge,
  type RailLevel,
  type RailNode,
  type RailPosition,
} from "./network";
import {
  CLEARANCE,
  GOLD_LINE,
  MAX_TRAINS,
  type RailEvent,
  type RailFailure,
  type RailState,
  type RailTrain,
  RELEASE,
  starsFor,
} from "./state";

/**
 * Simulates the trains from event to event, each at its exact time: the end of a straight piece, a
 * gold line, a badge, a departure or a collision. So the same flips at the same times always have
 * the same result, whatever the frame rate.
 */
export interface Traffic {
  /** Records an event. Observers compare `eventSeq`. */
  recordEvent(event: RailEvent): void;
  advance(seconds: number): void;
}

const MAX_SECONDS = 60;
const RELEASED = RELEASE - RAIL_EPSILON;

interface Moving {
  train: RailTrain;
  edge: RailEdge;
  departure: Departure;
  /**
   * Scratch space. `secondsToNextEvent` fills in position and velocity; `isClear` overwrites them
   * using speed 0, so the velocity doesn't outlast a step.
   */
  at: RailPosition;
}

export function createTraffic(state: RailState, level: RailLevel): Traffic {
  const nodes = new Map(level.nodes.map((node) => [node.id, node]));
  const edges = new Map(level.edges.map((edge) => [edge.id, edge]));
  const departures = new Map(level.departures.map((departure) => [departure.id, departure]));
  // Outgoing edges by node, in the level's order. A switch setting is an index into this list;
  // other nodes use entry 0.
  const roads = new Map(
    level.nodes.map(({ id }) => [id, level.edges.filter(({ from }) => from === id)]),
  );
  /** Reused from step to step, by train id. */
  const cache = new Map<string, Moving>();
  /** Sorted by train id. */
  const active: Moving[] = [];
  const door = newPosition();

  function recordEvent(event: RailEvent): void {
    state.eventSeq += 1;
    state.lastEvent = event;
  }

  // Reuses the train's entry and refreshes it once the train has changed to another edge. Throws
  // for a train without a known edge or departure, so call it for active trains only.
  function movingOf(train: RailTrain): Moving {
    const known = cache.get(train.id);
    if (known && known.edge.id === train.edge) return known;
    const edge = edges.get(train.edge ?? "");
    const departure = departures.get(train.id);
    if (!edge || !departure) throw new Error("Invalid internal train");
    const moving = known ?? { train, edge, departure, at: newPosition() };
    moving.edge = edge;
    moving.train = train;
    cache.set(train.id, moving);
    return moving;
  }

  function gatherActive(): void {
    let count = 0;
    for (const train of state.trains) {
      if (train.status !== "active") continue;
      const moving = movingOf(train);
      let at = count;
      // Insertion sort in place: with a and c stored, b shifts c to index 2 and takes index 1.
      // Sorting by id keeps ties independent of the order in `state.trains`.
      for (; at > 0 && active[at - 1]!.train.id > train.id; at--) active[at] = active[at - 1]!;
      active[at] = moving;
      count += 1;
    }
    active.length = count;
  }

  /** Handles all events that are due now. */
  function handleDueEvents(): void {
    gatherActive();
    let failure: RailFailure | null = null;
    for (const { train } of active) {
      // The other trains are still updated after a failure, so markers reached at the same moment
      // count. The reason kept is that of the lowest failing train id.
      const reason = updateTrain(train);
      failure ??= reason;
    }
    if (failure) {
      fail(failure);
      return;
    }
    // Needs departures sorted by time, as it stops at the first that isn't due. Trains are
    // appended in the same order, so `state.trains[i]` belongs to `level.departures[i]`;
    // `startTrains` relies on this.
    while (state.departure < level.departures.length) {
      const { id, at } = level.departures[state.departure]!;
      if (at > state.time + RAIL_EPSILON) break;
      state.trains.push({ id, status: "queued", edge: null, distance: 0, latch: null });
      state.departure += 1;
    }
    startTrains();
    const isAllOut = state.departure === level.departures.length;
    if (isAllOut && state.trains.every(isDelivered)) complete();
  }

  function updateTrain(train: RailTrain): RailFailure | null {
    const edge = edges.get(train.edge!)!;
    const end = nodes.get(edge.to)!;
    // The latch of the switch behind must go first, because a train that still holds one can't
    // take the next.
    if (train.latch?.switch === edge.from && train.distance >= RELEASED) train.latch = null;
    if (!train.latch && end.kind === "switch") {
      // From here on later flips no longer affect this train. On an edge of length 10 with a
      // `GOLD_LINE` of 2, that would be at distance 8. A switch without an entry in
      // `state.switches` counts as 0.
      if (train.distance >= edge.length - GOLD_LINE - RAIL_EPSILON) {
        const road = roads.get(end.id)![state.switches[end.id] ?? 0]!;
        train.latch = { switch: end.id, edge: road.id };
      }
    }
    for (const marker of level.markers) {
      const isHere = marker.edge === edge.id && train.distance >= marker.distance - RAIL_EPSILON;
      if (!isHere || state.markers.includes(marker.id)) continue;
      state.markers.push(marker.id);
      state.markers.sort();
      recordEvent("pickup");
    }
    return train.distance >= edge.length - RAIL_EPSILON ? arrive(train, end) : null;
  }

  // Delivers the train or puts it at the start of its next road. On failure the train stays
  // unchanged at the end of its edge, where `explainFailure` looks for it.
  function arrive(train: RailTrain, { id, kind, destination }: RailNode): RailFailure | null {
    if (kind === "station") {
      if (destination !== departures.get(train.id)!.destination) return "station";
      Object.assign(train, { status: "delivered", edge: null, distance: 0, latch: null });
      recordEvent("delivery");
      return null;
    }
    const next = kind === "switch" ? train.latch?.edge : roads.get(id)![0]?.id;
    if (!next) return "buffer";
    train.edge = next;
    // The latch stays and names the switch just passed until the train is `RELEASE` along the new
    // road.
    train.distance = 0;
    return null;
  }

  /** Trains leave each depot in order, once the track in front of it is clear. */
  function startTrains(): void {
    gatherActive();
    for (let index = 0; index < state.trains.length; index++) {
      if (active.length >= MAX_TRAINS) return;
      const { depot, radius } = level.departures[index]!;
      const train = state.trains[index];
      const road = roads.get(depot)?.[0];
      if (train?.status !== "queued" || !road || isBehind(index, depot)) continue;
      pointAlong(road, 0, 0, door);
      if (!isClear(radius)) continue;
      train.status = "active";
      train.edge = road.id;
      train.distance = 0;
      recordEvent("departure");
      // Includes the train just started, so the next one in the loop sees it for both the limit
      // and the clearance.
      gatherActive();
    }
  }

  function isBehind(index: number, depot: string): boolean {
    for (let before = 0; before < index; before++) {
      const isQueued = state.trains[before]?.status === "queued";
      if (isQueued && level.departures[before]!.depot === depot) return true;
    }
    return false;
  }

  // Measures from `door`, which the caller must set first. The tolerance accepts a train that
  // `secondsUntilClear` stopped right at the edge of the circle; without it, rounding could keep
  // the depot blocked.
  function isClear(radius: number): boolean {
    for (const { train, edge, departure, at } of active) {
      pointAlong(edge, train.distance, 0, at);
      const room = radius + departure.radius + CLEARANCE - RAIL_EPSILON;
      if (Math.hypot(at.x - door.x, at.y - door.y) < room) return false;
    }
    return true;
  }

  function fail(reason: RailFailure): void {
    state.phase = "failure";
    state.failure = reason;
    recordEvent("failure");
  }

  function complete(): void {
    state.phase = "success";
    if (state.tutorial) {
      state.tutorialDone = true;
    } else {
      // Levels count from 1, records from 0. A worse replay changes nothing: 3 stars before and 2
      // now stay 3.
      const record = state.level - 1;
      const stars = starsFor(state.markers.length);
      state.records[record] = Math.max(state.records[record]!, stars);
    }
    recordEvent("complete");
  }

  /** Seconds until the next event, apart from collisions. */
  function secondsToNextEvent(most: number): number {
    let seconds = most;
    const next = level.departures[state.departure];
    if (next) seconds = Math.min(seconds, Math.max(0, next.at - state.time));
    for (const { train, edge, departure, at } of active) {
      // Must run before `secondsUntilClear` and `firstContact`, which read position and velocity
      // from `at`.
      pointAlong(edge, train.distance, departure.speed, at);
      const way = nextEventDistance(train, edge, at.next) - train.distance;
      seconds = Math.min(seconds, way / departure.speed);
    }
    // With all places taken no waiting train could start, so a depot becoming clear is no event.
    return active.length < MAX_TRAINS ? secondsUntilClear(seconds) : seconds;
  }

  /** Distance along the road up to the train's next event. */
  function nextEventDistance(
    { distance, latch }: RailTrain,
    edge: RailEdge,
    straight: number,
  ): number {
    let horizon = straight;
    const gold = edge.length - GOLD_LINE;
    const isBeforeSwitch = !latch && nodes.get(edge.to)!.kind === "switch";
    // A train already at the line, within the tolerance, must not get it as its horizon again, or
    // the step would shrink to nothing.
    if (isBeforeSwitch && distance < gold - RAIL_EPSILON) horizon = Math.min(horizon, gold);
    if (latch?.switch === edge.from && distance < RELEASED) horizon = Math.min(horizon, RELEASE);
    for (const marker of level.markers) {
      const isAhead = marker.edge === edge.id && marker.distance > distance + RAIL_EPSILON;
      if (isAhead && !state.markers.includes(marker.id)) {
        horizon = Math.min(horizon, marker.distance);
      }
    }
    return horizon;
  }

  /** Seconds until a train leaves the area in front of a depot with a waiting train. */
  function secondsUntilClear(most: number): number {
    let seconds = most;
    for (const train of state.trains) {
      if (train.status !== "queued") continue;
      const { depot, radius } = departures.get(train.id)!;
      const road = roads.get(depot)?.[0];
      if (!road) continue;
      pointAlong(road, 0, 0, door);
      for (const { departure, at } of active) {
        const room = radius + departure.radius + CLEARANCE;
        const leaves = exitSeconds(at.x - door.x, at.y - door.y, at.vx, at.vy, room);
        if (leaves > RAIL_EPSILON) seconds = Math.min(seconds, leaves);
      }
    }
    return seconds;
  }

  function advance(seconds: number): void {
    if (state.phase !== "running" || !(seconds > 0 && seconds <= MAX_SECONDS)) return;
    const target = state.time + seconds;
    // Settles what is due at the start, such as a departure at time 0, before anything moves.
    handleDueEvents();
    while (state.phase === "running" && state.time < target - RAIL_EPSILON) {
      gatherActive();
      let step = secondsToNextEvent(target - state.time);
      const contact = firstContact(active, step);
      if (contact !== null) step = contact;
      for (const { train, edge, departure } of active) {
        train.distance = Math.min(edge.length, train.distance + departure.speed * step);
      }
      state.time += step;
      // A collision takes precedence: deliveries, pickups and departures due at the same moment
      // are no longer handled.
      if (contact !== null) {
        fail("collision");
        return;
      }
      // A step of 0 would repeat the loop forever. The check comes after the collision, for which
      // 0 is valid.
      if (!(step > 0 && step < Infinity)) throw new Error("Unresolved chronological boundary");
      handleDueEvents();
    }
  }

  return { recordEvent, advance };
}

const isDelivered = ({ status }: RailTrain) => status === "delivered";

/**
 * Seconds until a moving point leaves the circle around the origin; 0 if it is outside or doesn't
 * move.
 */
function exitSeconds(x: number, y: number, vx: number, vy: number, radius: number): number {
  const speed = vx * vx + vy * vy;
  const inside = x * x + y * y - radius * radius;
  if (speed < RAIL_EPSILON || inside >= 0) return 0;
  const closing = x * vx + y * vy;
  // The later of the two times at which the path crosses the circle. `speed` is squared: from the
  // centre at velocity (2, 0) with radius 3, this gives √36 / 4 = 1.5.
  return (-closing + Math.sqrt(closing * closing - speed * inside)) / speed;
}

/** Seconds until the first collision within this time; null if there is none. */
function firstContact(trains: readonly Moving[], seconds: number): number | null {
  let first: number | null = null;
  for (let one = 0; one < trains.length; one++) {
    for (let other = one + 1; other < trains.length; other++) {
      const touch = contactSeconds(trains[one]!, trains[other]!, first ?? seconds);
      if (touch !== null && (first === null || touch < first)) first = touch;
    }
  }
  return first;
}

/**
 * Treats `one` as standing still and solves for the time when the centres are `reach` apart. With
 * 10 between them, closing at 2, and a reach of 4, `apart` is 84, `closing` −20 and `root` 64, so
 * they touch after (20 − 8) / 4 = 3.
 */
function contactSeconds(one: Moving, other: Moving, within: number): number | null {
  const x = other.at.x - one.at.x;
  const y = other.at.y - one.at.y;
  const vx = other.at.vx - one.at.vx;
  const vy = other.at.vy - one.at.vy;
  const reach = one.departure.radius + other.departure.radius;
  const apart = x * x + y * y - reach * reach;
  // Trains that already touch collide at once, even if they are moving apart.
  if (apart <= RAIL_EPSILON) return 0;
  const speed = vx * vx + vy * vy;
  const closing = x * vx + y * vy;
  if (speed < RAIL_EPSILON || closing >= 0) return null;
  const root = closing * closing - speed * apart;
  if (root < 0) return null;
  const touch = (-closing - Math.sqrt(root)) / speed;
  return touch >= -RAIL_EPSILON && touch <= within + RAIL_EPSILON ? Math.max(0, touch) : null;
}
