// @vitest-environment happy-dom
import { expect, it } from "vitest";
import { expectEveryMomentSaved } from "@/runtime/solo/testRuns";
import { railLevel } from "./levels";
import { makeRailEdge, outgoingRoads, pointAlong } from "./network";
import { readRailSnapshot } from "./savedState";
import { RailSession } from "./session";
import solo from "./solo";
import { initialRailState, type RailState } from "./state";
import { crashShare, type RailPlay, replay, shortestNotice } from "./testPlays";
import { explainFailure } from "./witness";

/** A winning play of each level, starting with the tutorial. */
const PLAYS: readonly RailPlay[] = [
  [[5, "S"]],
  [
    [14.1, "S"],
    [23.85, "S"],
  ],
  [
    [4.5, "S"],
    [15.25, "T"],
    [21.5, "T"],
    [23.25, "S"],
  ],
  [
    [11.4, "S"],
    [23.1, "T"],
    [23.9, "S"],
  ],
  [
    [11.55, "S"],
    [17.2, "T"],
    [23.45, "T"],
    [24.05, "S"],
  ],
  [
    [14.25, "S"],
    [22, "S"],
  ],
  [
    [3.3, "S"],
    [26.85, "T"],
    [32.35, "T"],
    [37.85, "T"],
  ],
  [[26.65, "S"]],
  [
    [6.4, "T"],
    [10.65, "S"],
    [12.9, "T"],
    [17.9, "S"],
  ],
  [
    [3.45, "S"],
    [11.2, "S"],
    [18.05, "T"],
    [19, "S"],
    [23.25, "T"],
  ],
  [
    [12.8, "T"],
    [16.65, "U"],
    [24.15, "S"],
    [25.15, "U"],
    [25.8, "T"],
    [37.1, "T"],
    [40.95, "U"],
  ],
  [
    [2.9, "S"],
    [17.3, "T"],
    [19.65, "S"],
    [21.8, "T"],
    [26.3, "T"],
    [29.55, "T"],
  ],
  [
    [13.4, "S"],
    [18.1, "S"],
    [21.6, "S"],
  ],
  [
    [3.15, "S"],
    [14.75, "T"],
    [19.25, "T"],
    [23.75, "T"],
    [28.25, "T"],
  ],
  [
    [7.25, "T"],
    [13.5, "U"],
    [19.5, "U"],
  ],
  [
    [7.5, "S"],
    [15.25, "T"],
    [24.25, "T"],
    [29.75, "T"],
    [30.75, "S"],
    [47.35, "S"],
    [50.6, "T"],
  ],
  [
    [4.85, "T"],
    [9.1, "S"],
    [10.85, "T"],
    [16.55, "S"],
    [16.55, "T"],
  ],
  [
    [6.1, "S"],
    [21, "T"],
    [31.5, "T"],
    [41.8, "T"],
  ],
  [
    [3.05, "S"],
    [6.55, "T"],
    [16.6, "U"],
    [26.55, "V"],
    [27.1, "U"],
    [30.85, "U"],
    [34.05, "V"],
    [37.8, "V"],
  ],
  [
    [7.45, "T"],
    [12.05, "T"],
    [21, "U"],
    [21.8, "T"],
    [32.75, "U"],
  ],
  [
    [3.05, "S"],
    [6.8, "S"],
    [6.85, "U"],
    [10.55, "S"],
    [14.35, "U"],
    [18.05, "S"],
    [18.1, "U"],
    [21.8, "S"],
    [25.6, "U"],
  ],
  [
    [8.5, "S"],
    [15.95, "U"],
    [21.65, "S"],
    [22.1, "U"],
  ],
  [
    [7.35, "S"],
    [9.9, "S"],
    [15.1, "S"],
    [20.85, "T"],
    [25.3, "T"],
    [28.35, "T"],
  ],
  [
    [6.05, "T"],
    [9.35, "U"],
    [16.05, "T"],
    [18.85, "U"],
    [19.55, "V"],
    [22.1, "U"],
    [25.45, "V"],
    [29.4, "V"],
    [30.25, "U"],
    [34.35, "U"],
    [37.65, "V"],
  ],
  [
    [5.8, "T"],
    [9.55, "S"],
    [18.05, "U"],
    [18.2, "V"],
    [30.7, "W"],
    [31.55, "V"],
    [34.9, "S"],
    [35.55, "V"],
    [38.7, "W"],
    [47, "W"],
    [48.75, "V"],
    [54.55, "V"],
    [57.7, "W"],
  ],
];

/**
 * Least number of seconds that a switch is free before it must be changed, by the last level of
 * each chapter.
 */
const NOTICE = [
  [8, 3],
  [16, 1.5],
  [24, 1],
] as const;
/**
 * On a screen of 320 × 568: pixels per map unit. Then the size of a switch's button in pixels, and
 * the radius of a station's sign in map units.
 */
const SMALLEST_MAP = 0.63;
/**
 * A button's size stays in pixels, whereas SIGN is in map units and must be multiplied by
 * SMALLEST_MAP before the two can be added.
 */
const BUTTON = 48;
const SIGN = 15;

it.each(PLAYS.map((play, level) => ({ level, play })))(
  "level $level can be won with every badge, but not without changing switches",
  ({ level, play }) => {
    // The index in PLAYS is the level number, so a new play must be inserted at the position of
    // its level.
    const end = replay(level, play);
    // The tutorial has two badges to collect, the other levels three.
    expect([end.phase, end.markers.length]).toEqual(["success", level === 0 ? 2 : 3]);
    // With no toggles every switch stays on road 0, so this fails for a level whose starting
    // position already leads to a win.
    expect(replay(level, []).phase).not.toBe("success");
    // Takes the first group whose last level is not below this one, so NOTICE must stay in
    // ascending order. Level 10 skips [8, 3] and gets 1.5 seconds from [16, 1.5].
    const [, least] = NOTICE.find(([last]) => level <= last)!;
    expect(shortestNotice(level, play)).toBeGreaterThanOrEqual(least);
  },
);

/** Level 24 has thousands of plays, too many for a test. Its share is 0.21. */
it.each([6, 9, 13, 17, 18, 22, 23])(
  "in level %i, at least a fifth of all ways to play end in a crash",
  (level) => expect(crashShare(level)).toBeGreaterThanOrEqual(0.2),
);

it.each(PLAYS.map((_, level) => level))(
  "in level %i, the switches don't overlap anything on the smallest phone",
  (level) => {
    const { nodes } = railLevel(level);
    for (const { id, kind, at } of nodes) {
      if (kind !== "switch") continue;
      for (const other of nodes) {
        if (other.id === id || other.kind === "merge" || other.kind === "ordinary") continue;
        // Map units become pixels here, since the button does not shrink with the map.
        const apart = Math.hypot(at[0] - other.at[0], at[1] - other.at[1]) * SMALLEST_MAP;
        // Buttons count as circles with a radius of 24 pixels. Two switches must therefore be more
        // than 48 pixels apart, about 76 map units. A station's sign has a radius of 15 * 0.63 =
        // 9.45 pixels, so 33.45 pixels must separate it from a switch.
        const reach = other.kind === "switch" ? BUTTON / 2 : SIGN * SMALLEST_MAP;
        expect(apart, `${id} and ${other.id}`).toBeGreaterThan(BUTTON / 2 + reach);
      }
    }
  },
);

it("measures tracks along their curves", () => {
  // The first piece is 50 long (a 30-40-50 triangle) and the second 20, so the track measures 70.
  const straight = makeRailEdge("a", "A", "B", [
    [0, 0],
    [30, 40],
    [30, 60],
  ]);
  // Distance 50 falls exactly on the corner, where `next` is already the end of the second piece.
  // Distance 99 lies past the end and must stop at the last point.
  expect([straight.length, pointAlong(straight, 50), pointAlong(straight, 99).y]).toMatchObject([
    70,
    { x: 30, y: 40, next: 70 },
    60,
  ]);
  const level = railLevel(7);
  expect(level.edges.map(({ id, points }) => [id, points.length])).toContainEqual(["S>M", 29]);
  expect(railLevel(9).edges.map(({ id }) => id)).toContain("S>M:1");
});

it("a switch is locked from the gold line in front of it until the train has passed", () => {
  // Starts in the running phase because toggles are ignored in every other phase.
  const session = RailSession({ ...initialRailState(1), phase: "running", eventSeq: 1 });
  // This is the live object that the session changes in place, so the later checks see new values
  // without asking again. A snapshot would stay as it was.
  const state = session.state() as RailState;
  const [road] = outgoingRoads(railLevel(1), "D");
  // Advances in small steps until the first train has come this far or has entered S>A. Before the
  // departure there is no train, which counts as distance 0 and keeps the loop going.
  const until = (distance: number) => {
    while (state.trains[0]?.edge !== "S>A" && (state.trains[0]?.distance ?? 0) < distance) {
      session.advance!(0.05);
    }
  };
  // 24 is GOLD_LINE, so the train has just reached the point where its road is fixed.
  until(road!.length - 24);
  session.dispatch({ type: "toggle", switch: "S" });
  // A refused toggle still records an event, but the switch keeps its road.
  expect([state.lastEvent, state.switches.S]).toEqual(["locked", 0]);
  // No distance reaches Infinity, so only entering S>A ends this loop.
  until(Infinity);
  // 28 is RELEASE. At 30 units per second the train covers it in about 0.93 seconds, and the
  // additional 0.05 takes it past the limit.
  session.advance!(28 / 30 + 0.05);
  session.dispatch({ type: "toggle", switch: "S" });
  expect([state.lastEvent, state.switches.S]).toEqual(["switch", 1]);
  // Zero, negative, invalid and very long steps must not carry the train off its road.
  for (const seconds of [0, -1, Number.NaN, 61]) session.advance!(seconds);
  expect(state.trains[0]!.edge).toBe("S>A");
});

// Each row holds a name, a level, a play and the ids of the trains to blame. An empty list means
// that the trains are not compared.
it.each<[string, number, RailPlay, string[]]>([
  ["a wrong station", 0, [], ["train-1"]],
  [
    "a crash",
    9,
    [
      [3, "S"],
      [9, "T"],
    ],
    [],
  ],
  [
    "a dead end",
    14,
    [
      [3, "S"],
      [3.1, "T"],
    ],
    [],
  ],
])("names the cause of %s", (_, level, play, trains) => {
  const end = replay(level, play);
  const witness = explainFailure(end);
  // The explanation is worked out from the final state and must agree with the failure that the
  // run itself recorded.
  expect([end.phase, witness?.reason]).toEqual(["failure", end.failure]);
  if (trains.length > 0) expect(witness!.trains).toEqual(trains);
});

it("can be restored at every moment, including waiting trains and crashes", () => {
  for (let level = 0; level <= 24; level++) {
    // Gives one star to each level before this one, so that it is the last open one. For level 3
    // the records begin 1, 1, 0, and the first 0 makes 3 the highest level that can be chosen.
    const records = Array.from({ length: 24 }, (_, index) => (index + 1 < level ? 1 : 0));
    // The tutorial opens straight from the menu, but `choose` only works after `select`.
    const begin =
      level === 0 ? [{ type: "tutorial" }] : [{ type: "select" }, { type: "choose", level }];
    // Saved states take the same way as in the real game, including the check of the snapshot.
    // Only a new session gets the prepared records.
    const createSession = (saved?: unknown) =>
      saved === undefined ? RailSession(initialRailState(1, records)) : solo.createSession(saved);
    expectEveryMomentSaved(
      { ...solo, createSession, begin: [...begin, { type: "dispatch" }] },
      {
        runs: 4,
        seconds: 60,
        every: 97,
        act(random, session) {
          const switches = Object.keys((session.state() as RailState).switches);
          // The choice may fall on a locked switch, which covers refused toggles too.
          const id = switches[Math.floor(random() * switches.length)];
          return random() < 0.06 ? { type: "toggle", switch: id } : null;
        },
      },
    );
  }
});

/**
 * A finished run of level 1, shared by the tests below as a valid save.
 */
const won = replay(1, PLAYS[1]!);

// Each row replaces whole fields of the won state. Rows that spread `initialRailState(1)` replace
// all of them, so nothing of the win remains there. In the first row, index 2 is the record of
// level 3.
it.each<[string, object]>([
  ["stars after an unfinished level", { records: won.records.with(2, 1) }],
  [
    "a badge that no train has passed",
    {
      ...initialRailState(1),
      phase: "running",
      eventSeq: 1,
      lastEvent: "dispatch",
      markers: ["marker-1"],
    },
  ],
  [
    "a train that holds a depot as if it were a switch",
    {
      ...initialRailState(1),
      phase: "running",
      time: 2,
      departure: 1,
      eventSeq: 2,
      lastEvent: "departure",
      trains: [
        {
          id: "train-1",
          status: "active",
          edge: "D>S",
          distance: 15,
          latch: { switch: "D", edge: "D>S" },
        },
      ],
    },
  ],
  ["an end without its event", { lastEvent: "delivery" }],
  [
    "a train that is still on its way",
    { trains: won.trains.map((train) => ({ ...train, status: "queued" })) },
  ],
  ["a level that is not open", { level: 3 }],
])("refuses %s", (_, changes) => {
  // The unchanged save must be accepted, otherwise the refusal below could have another cause than
  // the changes.
  expect(readRailSnapshot(won)).toEqual(won);
  expect(readRailSnapshot({ ...won, ...changes })).toBeNull();
});

it("drops unknown fields of a save", () => {
  // Adds an unknown field to each train as well as to the save itself, since both levels have to
  // be filtered.
  const trains = won.trains.map((train) => ({ ...train, more: 1 }));
  expect(readRailSnapshot({ ...won, trains, more: 1 })).toEqual(won);
});
