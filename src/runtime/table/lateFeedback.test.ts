// @vitest-environment happy-dom
import { expect, it, vi } from "vitest";
import { tableLayers } from "./layers/tableLayers";
import { TestTable, testHost } from "./testTable";

type Action = (layers: typeof tableLayers) => void;

const waiting = vi.hoisted((): Action[] => []);
vi.mock(import("./layers"), async (original) => ({
  ...(await original()),
  withLayers: (_table, action) => void waiting.push(action as Action),
}));

it("when the code for notices has loaded, shows only those that are still true", async () => {
  const table = new TestTable();
  await table.mount(testHost().host);
  table.showNotice("cleared", "move");
  table.clearNotice();
  table.showError("errors.first");
  table.showError("errors.second");
  expect(waiting).toHaveLength(3);
  for (const act of waiting) act(tableLayers);
  expect(table.els.fx?.textContent).toBe("");
  expect(table.els.toast?.textContent).toBe("errors.second");
  table.unmount();
});
