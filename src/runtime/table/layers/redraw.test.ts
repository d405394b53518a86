// @vitest-environment happy-dom
import { afterEach, expect, it } from "vitest";
import { buildElement } from "../../markup";
import { TestTable, testHost } from "../testTable";

afterEach(() => document.body.replaceChildren());

const card = (html: string) =>
  buildElement(document, "div", {
    className: "qeb-results-card",
    html: `<h3>Bank</h3><div class="scroll">${html}</div><button data-action="close-sheet">x</button>`,
  });
const button = (key: string, more = "") => `<button data-key="${key}" ${more}>${key}</button>`;

async function opened(html: string) {
  const table = new TestTable();
  await table.mount(testHost().host);
  table.showPane(card(html), "bank");
  const { sheet } = table.els;
  const find = <Kind extends HTMLElement>(selector: string) =>
    sheet!.querySelector<Kind>(selector)!;
  return { table, sheet: sheet!, find };
}

it("keeps focus, scroll position and input when a pane is redrawn", async () => {
  const details = (text: string) => `<details><summary>more</summary>${text}</details>`;
  const { table, find } = await opened(`${details("old")}<input value="5">${button("sell")}`);
  const [input, sell, more] = [
    find<HTMLInputElement>("input"),
    find('[data-key="sell"]'),
    find("details"),
  ];
  input.value = "120";
  more.setAttribute("open", "");
  sell.focus();
  table.showPane(
    card(`${button("build")}${button("sell", "disabled")}${details("new")}<input value="6">`),
    "bank",
  );
  expect([find("input"), find('[data-key="sell"]')]).toEqual([input, sell]);
  expect(input.value).toBe("120");
  expect(find("details").hasAttribute("open")).toBe(true);
  expect(find("details").textContent).toBe("morenew");
  // A disabled button doesn't receive keys.
  expect(document.activeElement).toBe(find('[data-action="close-sheet"]'));
});

it("a moved button keeps its focus, and another pane starts at its top", async () => {
  const { table, sheet, find } = await opened(`${button("a")}${button("b")}`);
  const b = find('[data-key="b"]');
  b.focus();
  table.showPane(card(`${button("b", 'class="first"')}${button("a")}`), "bank");
  expect(sheet.querySelector(".scroll")!.textContent).toBe("ba");
  expect(document.activeElement).toBe(b);
  expect(b.className).toBe("first");
  table.showPane(card(button("b")), "trade");
  expect(find('[data-key="b"]')).not.toBe(b);
  table.closeSheet();
  expect(sheet.classList.contains("qeb-open")).toBe(false);
  expect(sheet.dataset.subject).toBeUndefined();
});
