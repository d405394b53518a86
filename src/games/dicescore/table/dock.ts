/*
 * Builds the controls of the score card and brings them up to date with the match. `DOCK` is the
 * fixed markup with empty buttons, and `updateDock` fills it through `table.els`. Tabs and action
 * buttons stay the same elements, while the category cells are made anew on each update, so the
 * focus has to be carried over. No clicks are handled here: the buttons only name their action in
 * `data-action`.
 */
import { writeText } from "@/runtime/markup";
import type { PlayerId } from "@/runtime/rules/state";
import { holdFocus } from "@/runtime/table/dockFocus";
import { type Category, MAX_ROLLS } from "../card";
import { ALL_HELD, type DiceScoreState } from "../state";
import { progressLine, type Table } from "./words";

/** The categories shown on each page of the card. */
export const CATEGORY_PAGES: readonly (readonly Category[])[] = [
  ["ones", "twos", "threes", "fours", "fives", "sixes"],
  ["threeKind", "fourKind", "fullHouse", "fiveKind"],
  ["smallStraight", "largeStraight", "chance"],
];

/**
 * The button starts without a label, which the update functions write later. `attrs` goes into the
 * tag as it stands, so it must be complete attribute text.
 */
const button = (action: string, attrs: string) =>
  `<button type="button" class="qeb-btn qeb-btn--ghost" data-action="${action}" ${attrs}></button>`;

/**
 * The index in `CATEGORY_PAGES` links a tab's `data-el`, its `ui.pages` text and its categories,
 * so reordering the pages means reordering those texts too.
 */
export const DOCK = `<div class="ds-score-controls" data-el="controls">
<p class="ds-score-progress" data-el="progress"></p>
<div class="ds-score-tabs">${CATEGORY_PAGES.map((_, page) =>
  button("page", `data-page="${page}" data-el="page-${page}"`),
).join("")}</div>
<div class="ds-score-grid" data-el="categories"></div>
<div class="ds-score-actions">${button("roll", 'data-el="roll" data-play="" data-meaning=""')}${button("commit", 'data-el="commit" data-play=""')}${button("review", 'data-el="review"')}</div>
</div>`;

export interface DockView {
  state: DiceScoreState;
  /** The player whose card is shown. */
  owner: PlayerId;
  /**
   * Points that the dice would score in each allowed category; empty when the viewer can't choose.
   */
  previews: ReadonlyMap<Category, number>;
  /**
   * May name a category that has no preview; the commit button is then disabled.
   */
  selected: Category | null;
  /**
   * Must be a valid index in `CATEGORY_PAGES`, since the lookup isn't checked.
   */
  page: number;
  keepMask: number;
  mayRoll: boolean;
}

/**
 * The order matters: the focused category is read and the focus held before the cells are
 * replaced, and the focus is passed on only after every button has its new disabled state.
 */
export function updateDock(table: Table, view: DockView): void {
  const { state, owner, page } = view;
  const { progress, review, controls } = table.els;
  if (!progress || !review || !controls) return;
  // The focused cell is about to be removed, so its category is remembered to find its successor.
  const { category } = (table.doc().activeElement as HTMLElement | null)?.dataset ?? {};
  const passFocus = holdFocus(table, controls);
  writeText(progress, progressLine(table, state, owner));
  writeText(review, table.text("ui.review"));
  for (const [index, categories] of CATEGORY_PAGES.entries()) {
    updateTab(table, index, categories, view);
  }
  const boxes = CATEGORY_PAGES[page]!.map((category) => cell(table, category, view));
  table.els.categories?.replaceChildren(...boxes);
  updateActions(table, view);
  const cells = [
    ...controls.querySelectorAll<HTMLButtonElement>("[data-category]:not([disabled])"),
  ];
  const same = cells.find(({ dataset }) => dataset.category === category);
  // The focus prefers the new cell of the same category, then the roll button, then the first cell
  // that can be chosen. Disabled buttons are passed over because they can't take the focus.
  const steps = [same, table.els.roll, cells[0]] as (HTMLButtonElement | undefined)[];
  passFocus(steps.find((step) => step && !step.disabled));
}

function updateTab(
  table: Table,
  index: number,
  categories: readonly Category[],
  { previews, page }: DockView,
): void {
  const tab = table.els[`page-${index}`]!;
  const label = table.text(`ui.pages.${index}`);
  // Categories without a preview vanish through the empty list, but a preview of 0 stays, so a
  // page that can only score zero still shows its 0.
  const open = categories.flatMap((category) => previews.get(category) ?? []);
  tab.setAttribute("aria-pressed", String(index === page));
  const parts = [table.el("span", { text: label })];
  if (open.length > 0) {
    const points = table.fmt()(Math.max(...open));
    parts.push(table.el("b", { className: "ds-score-best", text: points }));
    tab.setAttribute("aria-label", table.text("ui.pageBest", { page: label, points }));
  } else {
    // The tab is reused, so a label from an earlier update must go when the page has no previews
    // left.
    tab.removeAttribute("aria-label");
  }
  tab.replaceChildren(...parts);
}

function cell(
  table: Table,
  category: Category,
  { state, owner, previews, selected }: DockView,
): HTMLButtonElement {
  const recorded = state.cards[owner]![category];
  const preview = previews.get(category);
  // Compared with null, because a recorded 0 is a filled category and must not look open.
  const status = recorded !== null ? "recorded" : preview !== undefined ? "preview" : "empty";
  const points = recorded ?? preview;
  const value = points === undefined ? table.text("ui.empty") : table.fmt()(points);
  // The dash is only what the eye sees; the spoken label uses the text in `value`.
  const shown = { recorded: `✓ ${value}`, preview: value, empty: "—" }[status];
  const name = table.text(`ui.categories.${category}`);
  const facts = { category: name, value, status: table.text(`ui.${status}`) };
  const element = table.el("button", {
    className: "qeb-btn qeb-btn--ghost ds-score-cell",
    attrs: {
      type: "button",
      "data-action": "select",
      "data-category": category,
      "data-status": status,
      "aria-pressed": category === selected,
      "aria-label": table.text("ui.categoryLabel", facts),
    },
    children: [table.el("span", { text: name }), table.el("b", { text: shown })],
  });
  // Only a category with a preview can be chosen, and nothing can while a move is pending.
  element.disabled = preview === undefined || table.pending;
  return element;
}

function updateActions(table: Table, view: DockView): void {
  const { state, previews, selected, mayRoll, keepMask } = view;
  const roll = table.els.roll as HTMLButtonElement;
  const commit = table.els.commit as HTMLButtonElement;
  const number = table.fmt();
  // Null without a selection and undefined if the selection has no preview. A valid score can be
  // 0, so the checks below ask for the type and not for truth.
  const points = selected && previews.get(selected);
  // With every die held there would be nothing to roll.
  const canRoll = mayRoll && keepMask !== ALL_HELD;
  roll.disabled = !canRoll || table.pending;
  roll.textContent =
    state.rolls === 0
      ? table.text("ui.roll")
      : table.text("ui.reroll", { left: number(MAX_ROLLS - state.rolls) });
  commit.disabled = typeof points !== "number" || table.pending;
  if (typeof points !== "number") {
    writeText(commit, table.text("ui.selectCategory"));
  } else {
    const facts = { category: table.text(`ui.categories.${selected}`), points: number(points) };
    writeText(commit, table.text(points === 0 ? "ui.confirmZero" : "ui.confirmScore", facts));
  }
  // Highlights the button for the next step.
  const rollFirst = canRoll && selected === null;
  // At most one button is highlighted: rolling while it is possible and nothing is selected,
  // otherwise recording if there are previews.
  for (const [element, isNext] of [
    [roll, rollFirst],
    [commit, !rollFirst && previews.size > 0],
  ] as const) {
    element.classList.toggle("qeb-btn--primary", isNext);
    element.classList.toggle("qeb-btn--ghost", !isNext);
  }
}
