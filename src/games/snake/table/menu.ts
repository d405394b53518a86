/*
 * Builds the menu page shown before a run, with choices for arena and appearance, a start picture
 * and the player's record. The elements are created once; each call of `page` writes the current
 * state into them and returns the same body again. Buttons hold no click handlers: they carry
 * `data-action` and `data-value`, which the table turns into commands. The changed state then
 * comes back through `page`.
 */
import { buildElement } from "@/runtime/markup";
import type { PanelPage } from "@/runtime/solo/runPanel";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { ARENAS } from "../arena";
import { type Appearance, nextGoal, type SnakeState } from "../run";
import { createStartPicture } from "./startPicture";

const APPEARANCES: readonly Appearance[] = ["retro", "color"];

export function createMenu(table: BaseGameModule): { page(state: SnakeState): PanelPage } {
  const page = table.doc();
  const line = (className = "") => buildElement(page, "p", { className });

  // Builds one group of buttons and returns it with `press`, which marks the chosen button. The
  // action name also selects the text keys, so every value needs a text under `ui.arena` or
  // `ui.appearance`.
  function choices<Value extends string>(action: "arena" | "appearance", values: readonly Value[]) {
    const buttons = values.map((value) =>
      buildElement(page, "button", {
        className: "snake-choice",
        attrs: { type: "button", "data-action": action, "data-value": value },
        children: [
          buildElement(page, "span", {
            className: "snake-preview",
            attrs: { "data-preview": value, "aria-hidden": "true" },
          }),
          table.text(`ui.${action}.${value}`),
        ],
      }),
    );
    const label = table.text(action === "arena" ? "ui.chooseArena" : "ui.chooseAppearance");
    const element = buildElement(page, "div", {
      className: "snake-choices",
      attrs: { role: "group", "aria-label": label },
      children: buttons,
    });
    const press = (chosen: Value) => {
      // Buttons were mapped from `values`, so the same index belongs to both. Every button is set,
      // which clears the earlier choice.
      for (const [index, button] of buttons.entries()) {
        button.setAttribute("aria-pressed", `${values[index] === chosen}`);
      }
    };
    return { element, press };
  }

  const start = createStartPicture(page);
  const arenas = choices("arena", ARENAS);
  const appearances = choices("appearance", APPEARANCES);
  const arenaHint = line("snake-quiet");
  const personal = line("snake-record");
  const goal = line("snake-quiet");
  const about = buildElement(page, "div", {
    className: "snake-about",
    children: [start.element, buildElement(page, "div", { children: [arenaHint, personal, goal] })],
  });
  const controls = buildElement(page, "p", {
    className: "snake-quiet snake-controls",
    text: table.text("ui.controls"),
  });
  const body = buildElement(page, "div", {
    className: "snake-menu",
    children: [arenas.element, about, appearances.element, controls],
  });

  return {
    page({ arena, appearance, best }) {
      const number = table.fmt();
      const names = { arena: table.text(`ui.arena.${arena}`) };
      // Null means that no goal is left in this arena; the goal line then shows the text for all
      // goals.
      const next = nextGoal(best[arena]);
      arenas.press(arena);
      appearances.press(appearance);
      start.paint(arena);
      // A best score of 0 counts as no record, so the line is hidden, although its text is still
      // written below.
      personal.hidden = best[arena] === 0;
      arenaHint.textContent = table.text(`ui.arenaHint.${arena}`);
      personal.textContent = table.text("ui.personal", { ...names, score: number(best[arena]) });
      goal.textContent =
        next === null
          ? table.text("ui.allGoals", names)
          : table.text("ui.nextGoal", { score: number(next) });
      return {
        name: "menu",
        title: table.text("ui.title"),
        note: table.text("ui.tagline"),
        body,
        actions: [
          { action: "start", label: table.text("ui.start") },
          { action: "rules", label: table.text("ui.introduction") },
        ],
      };
    },
  };
}
