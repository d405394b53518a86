// @vitest-environment happy-dom
import { expect, it, vi } from "vitest";
import { tableLayers } from "./layers/tableLayers";
import { TestTable, testHost } from "./testTable";

type Action = (layers: typeof tableLayers) => void;

const waiting = vi.hoisted((): Action[] => []);
vi.mock("./lateLayers", () => ({
  withLayers: (_table: unknown, action: Action) => waiting.push(action),
}));

it("shows only the lines that still hold when the code for them comes", async () => {
  const table = new TestTable();
  await table.mount(testHost().host);
  table.showNotice("cleared", "move");
  table.clearNotice();
  table.showError("errors.first");
  table.showError("errors.second");
  for (const act of waiting) act(tableLayers);
  expect(table.els.fx?.textContent).toBe("");
  expect(table.els.toast?.textContent).toBe("errors.second");
  table.unmount();
});
