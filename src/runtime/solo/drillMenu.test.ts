// @vitest-environment happy-dom
import { afterEach, expect, it } from "vitest";
import { TestTable, testHost } from "../table/testTable";
import { addDrillMenu, withPracticeDock } from "./drillMenu";

afterEach(() => document.body.replaceChildren());

class DrillTable extends TestTable {
  override shellConfig() {
    return withPracticeDock(super.shellConfig());
  }
}

it("offers the drills, and the last one again once it was tried", async () => {
  const table = new DrillTable();
  await table.mount(testHost().host);
  const played: string[] = [];
  const menu = addDrillMenu(table, ["cut", "bank"], (drill) => played.push(drill));
  const press = (selector: string) => menu.click(table.root!.querySelector(selector)!);
  const retry = table.root!.querySelector<HTMLElement>('[data-action="drill-retry"]')!;
  expect(press('[data-action="drill-list"]')).toBe(false);

  menu.update({ drill: "cut", feedback: "ready" });
  expect(retry.hidden).toBe(true);
  expect(press('[data-action="drill-list"]')).toBe(true);
  expect(table.root!.querySelector('[aria-pressed="true"]')!.textContent).toBe("practice.cut.name");
  press('[data-drill="bank"]');
  expect(table.overlayOpen()).toBe(false);

  menu.update({ drill: "bank", feedback: "miss" });
  expect(retry.hidden).toBe(false);
  press('[data-action="drill-retry"]');
  expect(played).toEqual(["bank", "bank"]);
  expect(press('[data-action="resign"]')).toBe(false);
});
