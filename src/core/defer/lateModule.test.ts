/*
 * Checks on a manual clock that late modules, including nested ones, arrive once downloads stop
 * failing.
 */
import { expect, it } from "vitest";
import { createManualClock } from "../manualClock";
import { fetchLateModules, lateModule } from "./lateModule";

it("loads all declared modules, and those that they declare, when the network is back", async () => {
  const clock = createManualClock();
  let offline = true;
  const load = <Module>(module: Module) => {
    return lateModule(async () => {
      if (offline) throw new TypeError("Failed to fetch dynamically imported module");
      return module;
    }, clock);
  };
  const inner: ReturnType<typeof load<string>>[] = [];
  const outer = lateModule(async () => {
    inner.push(load("inner"));
    return "outer";
  }, clock);
  const heard: string[] = [];
  // `use` requests this module itself, so `fetchLateModules` has only `outer` and what that
  // declares left.
  load("result").use((module) => heard.push(module));

  void fetchLateModules();
  await clock.advance(3000);
  expect([outer.get(), inner[0]?.get()]).toEqual(["outer", null]);
  offline = false;
  // Loads failed at 0, 150 and 1150 ms. The wait then doubles to 2 s, so the next is due at 3150
  // ms.
  await clock.advance(10_000);
  expect([heard, inner[0]?.get()]).toEqual([["result"], "inner"]);
});
