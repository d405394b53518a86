// @vitest-environment happy-dom
import { afterEach, expect, it } from "vitest";
import { TestTable, testHost } from "../table/testTable";
import { addDrillMenu, withPracticeDock } from "./drillMenu";

afterEach(() => document.body.replaceChildren());

/**
 * Without the dock slot, `table.els.drills` would be missing. `addDrillMenu` would then skip
 * appending its buttons, and the queries below would find null.
 */
class DrillTable extends TestTable {
  override shellConfig() {
    return withPracticeDock(super.shellConfig());
  }
}

it("offers all drills, and the last one again after an attempt", async () => {
  const table = new DrillTable();
  await table.mount(testHost().host);
  const played: string[] = [];
  const menu = addDrillMenu(table, ["cut", "bank"], (drill) => played.push(drill));
  const press = (selector: string) => menu.click(table.root!.querySelector(selector)!);
  const retry = table.root!.querySelector<HTMLElement>('[data-action="drill-retry"]')!;
  // No state has reached the menu yet, so even its own button reports false and the click would go
  // on to the table.
  expect(press('[data-action="drill-list"]')).toBe(false);

  menu.update({ drill: "cut", feedback: "ready", mastered: ["bank"] });
  expect(retry.hidden).toBe(true);
  expect(press('[data-action="drill-list"]')).toBe(true);
  expect(table.root!.querySelector('[aria-pressed="true"]')!.textContent).toBe("practice.cut.name");
  press('[data-drill="bank"]');
  expect(table.overlayOpen()).toBe(false);

  // The retry plays the drill of the latest state, so `played` gets a second "bank" after the one
  // chosen in the list.
  menu.update({ drill: "bank", feedback: "miss", mastered: [] });
  expect(retry.hidden).toBe(false);
  press('[data-action="drill-retry"]');
  expect(played).toEqual(["bank", "bank"]);
  expect(press('[data-action="resign"]')).toBe(false);

  const next = table.root!.querySelector<HTMLElement>('[data-action="drill-next"]')!;
  expect(next.hidden).toBe(true);
  // "bank" is last in the list, so the search wraps around to the start and finds "cut", which
  // isn't mastered.
  menu.update({ drill: "bank", feedback: "success", mastered: ["bank"] });
  expect(next.hidden).toBe(false);
  press('[data-action="drill-next"]');
  expect(played.at(-1)).toBe("cut");
  // The only other drill is mastered already, so there is nothing to go on to, even after a
  // success.
  menu.update({ drill: "cut", feedback: "success", mastered: ["bank", "cut"] });
  expect(next.hidden).toBe(true);
  press('[data-action="drill-list"]');
  expect(table.root!.querySelectorAll("[data-drill] > i")).toHaveLength(2);
});
