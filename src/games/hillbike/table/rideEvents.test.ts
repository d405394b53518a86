// @vitest-environment happy-dom
import { beforeEach, expect, it } from "vitest";
import { TestTable, testHost } from "@/runtime/table/testTable";
import { createHillState, type HillState, startCourse } from "../state";
import type { HillTable } from "./hillTable";
import { createHud } from "./hud";
import { createLastEvents, reportEvents } from "./rideEvents";

let table: HillTable;
let log: string[];
let race: HillState;

beforeEach(async () => {
  log = [];
  const record = (what: string) => void log.push(what);
  const base = Object.assign(new TestTable(), {
    cue: record,
    say: record,
    showPop: () => record("pop"),
  });
  await base.mount(testHost().host);
  table = base as unknown as HillTable;
  race = createHillState();
  startCourse(race, 1, "race");
  race.phase = "racing";
});

it("a restored race doesn't announce old overtakings", () => {
  const news = createLastEvents();
  reportEvents(table, race, news);
  expect(log).toEqual([]);
  race.bikes[0].x += 100;
  reportEvents(table, race, news);
  race.bikes[1].x += 200;
  reportEvents(table, race, news);
  expect(log).toEqual(["ui.overtaken"]);
});

it("announces what happens in the last frame of a race", () => {
  const news = createLastEvents();
  reportEvents(table, race, news);
  race.popSeq += 1;
  race.phase = "finished";
  reportEvents(table, race, news);
  expect(log).toEqual(["sfx-pop", "pop", "sfx-finish"]);
});

it("starts a lesson without the last message of the previous one", () => {
  const hud = createHud(table);
  const pads = document.createElement("div");
  const said = hud.element.querySelector(".hill-said")!;
  startCourse(race, 0, "intro");
  hud.say("Lean back", 2.6, 60);
  hud.paint({ ...race, elapsed: 60.1 }, pads);
  expect(said.textContent).toBe("Lean back");
  hud.paint(race, pads);
  expect(said.textContent).toBe("");
  hud.say("Lean forward", 2.6, 3);
  expect(said.textContent).toBe("Lean forward");
});

it("marks the lesson's last goal as reached", () => {
  const hud = createHud(table);
  const goal = hud.element.querySelector(".hill-goal")!;
  startCourse(race, 0, "intro");
  const goalAt = (beat: number) => {
    hud.refresh();
    hud.paint({ ...race, beat }, document.createElement("div"));
    return goal.textContent;
  };
  expect([goalAt(2), goalAt(3)]).toEqual(["ui.lessonGoal.2", "✓ ui.lessonGoal.2"]);
});
