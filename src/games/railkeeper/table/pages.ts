import { buildElement } from "@/runtime/markup";
import type { PanelAction, PanelPage } from "@/runtime/solo/runPanel";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { LEVELS, railLevel } from "../levels";
import { firstOpenLevel, type RailState, starsFor, totalStars } from "../state";
import { failureText } from "./words";

/** The last picture of a run is looked at first. */
const FINALE_MS = 1200;

const STAR =
  '<svg viewBox="0 0 24 24" aria-hidden="true" class="rail-star"><path d="m12 2.6 2.9 5.9 6.5.9-4.7 4.6 ' +
  '1.1 6.5-5.8-3.1-5.8 3.1 1.1-6.5-4.7-4.6 6.5-.9z"/></svg>';

/** What covers the map between runs: menu, levels, and how a run ended. */
export function createPages(
  table: BaseGameModule,
  spares: (state: RailState) => { top: number; bottom: number } | null,
): (state: RailState) => PanelPage {
  const page = table.doc();
  const number = table.fmt();
  const button = (action: string, key: string): PanelAction => ({ action, label: table.text(key) });
  const campaign = ({ records }: RailState) =>
    table.text("ui.campaign", { score: number(totalStars(records)), max: number(3 * LEVELS) });

  const cover = buildElement(page, "img", {
    className: "rail-cover",
    attrs: { src: "/game-assets/railkeeper/cover.webp", alt: "", width: 160, height: 160 },
  });
  cover.addEventListener("error", () => cover.remove());
  const menuBody = buildElement(page, "div", {
    className: "rail-menu",
    children: [cover, buildElement(page, "p", { text: table.text("ui.intro") })],
  });

  const levels = Array.from({ length: LEVELS }, (_, index) => {
    const stars = buildElement(page, "span", {
      className: "rail-stars",
      attrs: { dir: "ltr" },
      html: STAR.repeat(3),
    });
    const element = buildElement(page, "button", {
      className: "rail-level",
      attrs: { type: "button", "data-action": "choose", "data-level": index + 1 },
      children: [buildElement(page, "strong", { text: number(index + 1) }), stars],
    });
    return { id: index + 1, element, stars };
  });
  const levelsBody = buildElement(page, "div", {
    className: "rail-levels",
    children: [1, 2, 3].flatMap((chapter) => [
      buildElement(page, "h3", {
        text: table.text("ui.chapterHeading", {
          number: number(chapter),
          name: table.text(`ui.chapter.${chapter}`),
        }),
      }),
      buildElement(page, "div", {
        className: "rail-level-grid",
        children: levels
          .filter(({ id }) => railLevel(id).chapter === chapter)
          .map(({ element }) => element),
      }),
    ]),
  });

  function select(state: RailState): PanelPage {
    const open = firstOpenLevel(state.records);
    for (const { id, element, stars } of levels) {
      const won = state.records[id - 1]!;
      element.disabled = id > open;
      element.toggleAttribute("data-first", id === open);
      const values = {
        level: number(id),
        chapter: table.text(`ui.chapter.${railLevel(id).chapter}`),
        stars: number(won),
        state: table.text(id > open ? "ui.levelLocked" : "ui.levelOpen"),
      };
      element.setAttribute("aria-label", table.text("ui.levelRecord", values));
      light(stars, won);
    }
    return {
      name: "select",
      title: table.text("ui.select"),
      note: campaign(state),
      body: levelsBody,
      actions: [button("play", playKey(state)), button("menu", "ui.menu")],
    };
  }

  const playKey = ({ records }: RailState) => (records.some(Boolean) ? "ui.continue" : "ui.play");

  const earned = buildElement(page, "div", {
    className: "rail-stars rail-stars--big",
    attrs: { role: "img", dir: "ltr" },
    html: STAR.repeat(3),
  });
  const told = buildElement(page, "p");
  const endBody = buildElement(page, "div", { className: "rail-menu", children: [earned, told] });

  function success(state: RailState): PanelPage {
    const { tutorial, level, records, markers, trains } = state;
    const stars = starsFor(markers.length);
    const isLast = level === LEVELS;
    const isComplete = isLast && !records.includes(0);
    earned.hidden = tutorial;
    earned.setAttribute("aria-label", table.text("ui.stars", { count: number(stars) }));
    light(earned, stars);
    const values = {
      delivered: number(trains.length),
      total: number(trains.length),
      markers: number(markers.length),
    };
    told.textContent = table.text(tutorial ? "ui.event.complete" : "ui.result", values);
    const title = tutorial ? "tutorialComplete" : isComplete ? "campaignComplete" : "success";
    const again = button("retry", "ui.replay");
    return {
      ...end(state, title),
      note: campaign(state),
      actions: [
        ...(isLast ? [again] : [button("next", "ui.next"), again]),
        ...(tutorial ? [] : [button("select", "ui.select")]),
      ],
    };
  }

  const end = (state: RailState, title: string) => ({
    name: "end",
    title: table.text(`ui.${title}`),
    body: endBody,
    finaleMs: FINALE_MS,
    spares: () => spares(state),
  });

  return (state) => {
    if (state.phase === "select") return select(state);
    if (state.phase === "success") return success(state);
    if (state.phase === "failure") {
      earned.hidden = true;
      told.textContent = failureText(table, state, railLevel(state.level));
      const actions = [button("retry", "ui.retry"), button("select", "ui.select")];
      return { ...end(state, "failureTitle"), actions };
    }
    return {
      name: "menu",
      title: table.text("ui.title"),
      note: campaign(state),
      body: menuBody,
      actions: [
        button("play", playKey(state)),
        button("select", "ui.select"),
        button("tutorial", "ui.tutorial"),
      ],
    };
  };
}

function light(row: HTMLElement, stars: number): void {
  [...row.children].forEach((star, index) => {
    star.toggleAttribute("data-on", index < stars);
  });
}
