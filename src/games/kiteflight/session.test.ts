// @vitest-environment happy-dom
import { expect, it } from "vitest";
import { expectEveryMomentSaved } from "@/runtime/solo/testRuns";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { freshFlight, newScratch, stepKiteFlight } from "./flight";
import {
  gustBlowing,
  gustSecondsLeft,
  KITE_LEVELS,
  KITE_TUTORIAL,
  kiteLevel,
  windForce,
} from "./levels";
import { readKiteState } from "./savedState";
import { createKiteState, KiteSession, type KiteState, levelOfState } from "./session";
import solo from "./solo";
import { createHud } from "./table/hud";
import { steeringOf } from "./table/steering";

/** Steers to the next gate or marker, whichever comes first. */
function steerFor(state: KiteState): number {
  const { flight } = state;
  const { gates, markers } = levelOfState(state);
  const marker = markers.find(({ y }) => y > flight.y);
  const gate = gates[flight.gates];
  // After the last gate and marker the target is 240.
  const target = marker && (!gate || marker.y < gate.y) ? marker.x : (gate?.x ?? 240);
  // The distance pulls and the present speed brakes. A target 15 to the right at a speed of 45
  // gives 0.5 - 0.5 = 0, so the kite coasts towards it.
  const wanted = (target - flight.x) / 30 - flight.vx / 90;
  return Math.min(Math.max(wanted, -1), 1);
}

/**
 * Opens a session on a new state with some fields replaced. `state` is the live object that the
 * session changes, so tests can read it after each move without fetching it again. `fly` returns
 * when the flight has ended for any reason.
 */
function open(changes: Partial<KiteState> = {}) {
  const session = KiteSession({ ...createKiteState(), ...changes });
  const state = session.state() as KiteState;
  const send = (type: string, more: object = {}) => session.dispatch({ type, ...more });
  const fly = (steer: (state: KiteState) => number = steerFor) => {
    while (state.phase === "flying") {
      send("steer", { value: steer(state) });
      session.advance!(1 / 60);
    }
  };
  return { session, state, send, fly };
}

/**
 * Without this, "play" starts the tutorial instead of a campaign flight.
 */
const trained = { tutorialDone: true };

it("builds the courses from the table of gates", () => {
  const [first, , third] = KITE_LEVELS;
  expect(first!.gates.map(({ x, y, width }) => [x, y, width])).toEqual([
    [240, 620, 210],
    [210, 1340, 210],
    [280, 2060, 210],
    [230, 2780, 210],
    [240, 3500, 210],
  ]);
  expect([first!.obstacles.length, first!.winds.length, first!.finish]).toEqual([8, 0, 4020]);
  expect(third!.winds.map(({ force }) => force)).toEqual([30, -30, 30]);
  expect(kiteLevel(9).winds.map(({ force, gust }) => [force, !!gust])).toEqual([
    [-43, true],
    [-43, true],
  ]);
  const pair = kiteLevel(17);
  expect(pair.gates.map(({ x, y }) => [x, y])).toEqual([
    [280, 620],
    [150, 1340],
    [250, 1680],
    [200, 2400],
    [330, 3120],
  ]);
  expect(pair.markers[1]).toEqual({ id: 1, x: 200, y: 1490 });
  expect(kiteLevel(24).winds.map(({ force }) => force)).toEqual([74, -74, 74]);
  // Ids outside 1 to 24 fall back to level 1.
  expect([kiteLevel(0).id, kiteLevel(25).id]).toEqual([1, 1]);
});

it("a gust blows for a while and then pauses", () => {
  const gust = kiteLevel(9).winds[0]!;
  // The gust blows for 2.5 seconds and pauses for 2.5. At 7.4 the second round is 2.4 seconds old,
  // so the answers equal those for 2.4.
  const gusts = [2.4, 2.5, 7.4].map((time) => [
    gustBlowing(gust, time),
    gustSecondsLeft(gust, time)!.toFixed(1),
  ]);
  expect(gusts).toEqual([
    [true, "0.1"],
    [false, "2.5"],
    [true, "0.1"],
  ]);
  expect([windForce(KITE_TUTORIAL, 240, 560, 9), windForce(KITE_TUTORIAL, 240, 1061, 9)]).toEqual([
    22, 0,
  ]);
});

it.each(KITE_LEVELS)("level $id can be completed with all its markers", ({ id }) => {
  // Each earlier level has one star and the rest have none. For level 5 the first zero is at index
  // 4, which agrees with `unlocked: 5`.
  const records = Array.from({ length: 24 }, (_, index) => (index + 1 < id ? 1 : 0));
  const { state, send, fly } = open({
    ...trained,
    records,
    unlocked: id,
    levelId: id,
    selectedLevel: id,
  });
  send("play");
  fly();
  expect([state.phase, state.stars, state.records[id - 1], state.unlocked]).toEqual([
    "finished",
    3,
    3,
    Math.min(24, id + 1),
  ]);
});

// Each row puts the kite just before the thing it is about to meet, so that a single step decides
// the outcome.
it.each<[string, Partial<ReturnType<typeof freshFlight>>, number, string | null]>([
  ["passes a gate at its flags", { x: 305, y: 2155.9, gates: 2 }, 0, null],
  ["misses one beside them", { x: 346.1, y: 2155.9, gates: 2 }, 0, "gate"],
  ["hits the block beside it", { x: 371, y: 2080.9, gates: 2 }, 0, "obstacle"],
  ["is stopped at the edge", { x: 13.5, y: 100, vx: -170 }, -1, "boundary"],
])("a kite %s", (_, changes, steering, crash) => {
  const flight = { ...freshFlight(), ...changes };
  // The step returns the new phase and writes the cause of a crash into `flight`, which is why
  // both are compared.
  const result = stepKiteFlight(flight, kiteLevel(3), steering, 1 / 120, newScratch());
  expect([result, flight.crash]).toEqual([crash ? "crashed" : "flying", crash]);
});

it("shows the lesson once, and keeps a level's best stars", () => {
  const { state, send, fly } = open();
  send("play");
  expect([state.activity, state.levelId]).toEqual(["tutorial", 1]);
  // Finishing the tutorial leads back to the entry screen and gives no stars.
  fly();
  expect([state.phase, state.tutorialDone, state.records[0]]).toEqual(["entry", true, 0]);
  send("play");
  fly();
  send("retry");
  // Flies from gate to gate and ignores the markers.
  fly(({ flight }) => {
    const gate = kiteLevel(1).gates[flight.gates];
    // Flies 60 to the side while the gate is more than 330 away, then turns to its middle.
    const beside = gate && gate.y - flight.y > 330 ? 60 : 0;
    return Math.min(Math.max(((gate?.x ?? 300) + beside - flight.x) / 30 - flight.vx / 90, -1), 1);
  });
  expect([state.phase, state.records[0], state.unlocked]).toEqual(["finished", 3, 2]);
  // The menu selects the first level without stars, which is level 2 by now, so practice takes
  // place there.
  send("menu");
  send("practice");
  fly();
  expect([state.levelId, state.counted, state.records[1]]).toEqual([2, false, 0]);
  // "next" needs a finished campaign flight; after practice it does nothing.
  send("next");
  expect(state.phase).toBe("finished");
});

it("shows each step of the lesson once, and only during a flight", () => {
  const spoken: string[] = [];
  const text = (key: string) => key;
  // The HUD also speaks an empty line when the lesson disappears; those are left out.
  const speak = (line: string) => line && spoken.push(line);
  const table = { doc: () => document, fmt: () => String, text, counted: text, speak };
  const hud = createHud(table as unknown as BaseGameModule);
  const { session, state, send, fly } = open();
  // Painting in the menu changes nothing and speaks nothing.
  hud.paint(state);
  send("play");
  // The first two values leave the tutorial mask at 0, so the first line must not be repeated.
  // Steering left makes it 1 and steering right makes it 3, each with a new line.
  for (const value of [0, 0, -1, 1]) {
    send("steer", { value });
    hud.paint(state);
    // One call advances at most 0.1 seconds, so two are needed to exceed the HUD's repaint
    // interval of 0.15.
    for (let tenth = 0; tenth < 2; tenth++) session.advance!(0.1);
  }
  hud.paint(state);
  expect(spoken).toEqual(["ui.lessonSteer", "ui.lessonOther", "ui.lessonGate"]);
  expect(hud.lesson.hidden).toBe(false);
  // Steering right all the time ends in a crash, which must hide the lesson.
  fly(() => 1);
  hud.paint(state);
  expect([state.phase, hud.lesson.hidden]).toEqual(["crashed", true]);
});

it("ignores invalid steering", () => {
  const { state, send } = open(trained);
  // Before the flight, steering is not a known move and has no effect.
  send("steer", { value: 1 });
  send("play");
  for (const value of [1.5, Number.NaN, "1"]) send("steer", { value });
  expect(state.steering).toBe(0);
  // Opposite inputs cancel out, and 0.4 together with 1 stays at the limit of 1.
  expect([[-1, 1], [0.4, 1], [-0.4], []].map(steeringOf)).toEqual([0, 1, -0.4, 0]);
});

it("can be restored at every moment, including crashes and the end", () => {
  expectEveryMomentSaved(solo, {
    runs: 60,
    seconds: 60,
    every: 31,
    act(random, session) {
      // About three in ten inputs are disturbed by up to 2 either way, enough to turn full right
      // into full left. This brings the kite to places that careful steering avoids.
      const noise = random() < 0.3 ? 4 * random() - 2 : 0;
      const value = Math.min(Math.max(steerFor(session.state() as KiteState) + noise, -1), 1);
      return { type: "steer", value };
    },
  });
});

it("keeps the progress of a save from before the courses changed", () => {
  // `flight` is not even an object here, which shows that the upgrade doesn't read it.
  const old = {
    contentVersion: 1,
    records: createKiteState().records.with(0, 2),
    unlocked: 2,
    tutorialDone: true,
    levelId: 2,
    flight: "gone",
  };
  expect(readKiteState(old)).toMatchObject({ phase: "entry", levelId: 2, unlocked: 2 });
  // Only level 1 has stars, so 2 levels are unlocked and a claim of 3 is refused.
  expect(readKiteState({ ...old, unlocked: 3 })).toBeNull();
});

/**
 * One short real flight provides the valid save that the cases below change.
 */
const flown = open(trained);
flown.send("play");
flown.session.advance!(0.1);
const saved = flown.session.snapshot() as KiteState;

it.each<[string, object]>([
  ["a kite that moved sideways at time 0", { flight: { ...freshFlight(), x: 240.5 } }],
  ["a kite higher than its time allows", { flight: { ...saved.flight, y: 400 } }],
  ["a collected marker out of reach", { flight: { ...saved.flight, collected: [0] } }],
  ["a gap in the records", { records: saved.records.with(1, 3) }],
  ["stars before the lesson", { tutorialDone: false }],
  ["stars during a flight", { stars: 3 }],
  ["an unknown field", { more: 1 }],
])("refuses %s", (_, changes) => {
  // The unchanged save must be accepted first; otherwise a refusal could have another cause than
  // the change.
  expect(readKiteState(saved)).toEqual(saved);
  expect(readKiteState({ ...saved, ...changes })).toBeNull();
});
