import { buildElement } from "@/runtime/markup";
import type { PanelAction, PanelPage } from "@/runtime/solo/runPanel";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { kiteLevel, LEVELS } from "../levels";
import { journeyStars, type KiteState } from "../session";
import { KITE_ASSETS } from "./marks";

/** The last picture of a flight is looked at first. */
const FINALE_MS = 1000;

export const STAR =
  '<svg viewBox="0 0 24 24" aria-hidden="true" class="kite-star"><path d="m12 2.6 2.9 5.9 6.5.9-4.7 4.6 ' +
  '1.1 6.5-5.8-3.1-5.8 3.1 1.1-6.5-4.7-4.6 6.5-.9z"/></svg>';

/** What covers the sky between flights: menu, levels, and how a flight ended. */
export function createPages(table: BaseGameModule): (state: KiteState) => PanelPage {
  const page = table.doc();
  const button = (action: string, key: string): PanelAction => ({ action, label: table.text(key) });
  const line = (text = "") => buildElement(page, "p", { text });
  const number = table.fmt();
  const score = ({ records }: KiteState) =>
    table.text("ui.score", { score: number(journeyStars(records)), max: number(3 * LEVELS) });
  const nameOf = (level: number) =>
    table.text("ui.selected", {
      n: number(level),
      name: table.text(`ui.environment.${kiteLevel(level).environment}`),
    });

  const hero = buildElement(page, "img", {
    className: "kite-hero",
    attrs: { src: `${KITE_ASSETS}kite.webp`, alt: "", width: 120, height: 168, draggable: false },
  });
  hero.addEventListener("error", () => hero.remove());
  const chosen = line();
  const menuBody = buildElement(page, "div", {
    className: "kite-menu",
    children: [hero, chosen, line(table.text("ui.intro"))],
  });

  function entry(state: KiteState): PanelPage {
    chosen.textContent = nameOf(state.selectedLevel);
    return {
      name: "entry",
      title: table.text("ui.title"),
      note: score(state),
      body: menuBody,
      actions: [
        button("play", state.records.some(Boolean) ? "ui.continue" : "ui.play"),
        button("select", "ui.select"),
        button("practice", "ui.practice"),
        button("tutorial", "ui.learn"),
      ],
    };
  }

  const levels = Array.from({ length: LEVELS }, (_, index) => {
    const stars = buildElement(page, "span", {
      className: "kite-stars",
      attrs: { dir: "ltr" },
      html: STAR.repeat(3),
    });
    const element = buildElement(page, "button", {
      className: "kite-level",
      attrs: { type: "button", "data-action": "choose", "data-level": index + 1 },
      children: [buildElement(page, "strong", { text: number(index + 1) }), stars],
    });
    return { id: index + 1, element, stars };
  });
  const selectBody = buildElement(page, "div", {
    className: "kite-levels",
    children: [1, 9, 17].flatMap((first) => [
      buildElement(page, "h3", {
        text: table.text(`ui.environment.${kiteLevel(first).environment}`),
      }),
      buildElement(page, "div", {
        className: "kite-level-grid",
        children: levels.slice(first - 1, first + 7).map(({ element }) => element),
      }),
    ]),
  });

  function select(state: KiteState): PanelPage {
    for (const { id, element, stars } of levels) {
      const won = state.records[id - 1]!;
      element.disabled = id > state.unlocked;
      element.toggleAttribute("data-first", id === state.selectedLevel);
      const key = element.disabled ? "ui.lockedLevel" : "ui.levelRecord";
      element.setAttribute("aria-label", table.text(key, { n: number(id), stars: number(won) }));
      light(stars, won);
    }
    return {
      name: "select",
      title: table.text("ui.select"),
      note: score(state),
      body: selectBody,
      actions: [button("menu", "ui.menu")],
    };
  }

  const earned = buildElement(page, "div", {
    className: "kite-stars kite-stars--big",
    attrs: { role: "img", dir: "ltr" },
    html: STAR.repeat(3),
  });
  const told = line();
  const endBody = buildElement(page, "div", { className: "kite-menu", children: [earned, told] });

  function ended(state: KiteState): PanelPage {
    const { phase, activity, stars, flight, records, levelId } = state;
    const isFinished = phase === "finished";
    const isCampaign = activity === "campaign";
    const isComplete = isFinished && !records.includes(0);
    earned.hidden = !isFinished;
    earned.setAttribute("aria-label", table.counted("ui.earnedLabel", stars));
    light(earned, stars);
    const values = { stars: number(stars), markers: number(flight.collected.length) };
    told.textContent = isFinished
      ? table.counted(isCampaign ? "ui.result" : "ui.practiceResult", stars, values)
      : table.text(`ui.crash.${flight.crash ?? "obstacle"}`);
    const again = button("retry", "ui.retry");
    const goesOn = isFinished && isCampaign && !isComplete && levelId < LEVELS;
    const title = isComplete ? "complete" : phase;
    return {
      name: "end",
      title: table.text(`ui.${title}`),
      note: activity === "tutorial" ? "" : nameOf(levelId),
      body: endBody,
      finaleMs: FINALE_MS,
      actions: [
        ...(goesOn ? [button("next", "ui.next"), again] : [again]),
        button("select", "ui.select"),
        button("menu", "ui.menu"),
      ],
    };
  }

  return (state) => {
    if (state.phase === "select") return select(state);
    return state.phase === "entry" ? entry(state) : ended(state);
  };
}

function light(row: HTMLElement, stars: number): void {
  [...row.children].forEach((star, index) => {
    star.toggleAttribute("data-on", index < stars);
  });
}
