import { buildElement } from "@/runtime/markup";
import { createLevelMap } from "@/runtime/solo/levelMap";
import type { PanelAction, PanelPage } from "@/runtime/solo/runPanel";
import { createStars } from "@/runtime/solo/stars";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { LEVELS, railLevel } from "../levels";
import { firstOpenLevel, type RailState, starsFor, totalStars } from "../state";
import { failureText, resultText } from "./words";

/** Delay before the panel covers the end of the run. */
const FINALE_MS = 1200;

/** The panels between runs: menu, level selection and result. */
export function createPages(
  table: BaseGameModule,
  spares: (state: RailState) => { top: number; bottom: number } | null,
  playStarSound: () => void,
): (state: RailState) => PanelPage {
  const page = table.doc();
  const number = table.fmt();
  const button = (action: string, key: string): PanelAction => ({ action, label: table.text(key) });
  /** Empty before the first star. */
  const campaign = ({ records }: RailState) =>
    records.some(Boolean)
      ? table.text("ui.campaign", { score: number(totalStars(records)), max: number(3 * LEVELS) })
      : "";

  const menuBody = buildElement(page, "div", {
    className: "rail-menu",
    children: [buildElement(page, "p", { text: table.text("ui.intro") })],
  });

  const levels = createLevelMap(
    table,
    "choose",
    [1, 2, 3].map((chapter) => ({
      title: table.text("ui.chapterHeading", {
        number: number(chapter),
        name: table.text(`ui.chapter.${chapter}`),
      }),
      land: `/game-assets/railkeeper/scenery-${chapter}.webp`,
      levels: Array.from({ length: LEVELS }, (_, index) => index + 1).filter(
        (level) => railLevel(level).chapter === chapter,
      ),
    })),
    "/game-assets/railkeeper/hero.webp",
  );

  function select(state: RailState): PanelPage {
    const open = firstOpenLevel(state.records);
    levels.paint((level) => {
      const stars = state.records[level - 1]!;
      const isOpen = level <= open;
      const label = table.text("ui.levelRecord", {
        level: number(level),
        chapter: table.text(`ui.chapter.${railLevel(level).chapter}`),
        stars: number(stars),
        state: table.text(isOpen ? "ui.levelOpen" : "ui.levelLocked"),
      });
      return { stars, isOpen, isNext: level === open, label };
    });
    return {
      name: "select",
      title: table.text("ui.select"),
      note: campaign(state),
      body: levels.element,
      mood: null,
      actions: [button("play", playKey(state)), button("menu", "ui.menu")],
      back: "menu",
    };
  }

  const playKey = ({ records }: RailState) => (records.some(Boolean) ? "ui.continue" : "ui.play");

  /** Every table handles the action `home`. */
  const library = button("home", "ui.library");
  const row = createStars(page, "big", playStarSound);
  const { element: earned } = row;
  earned.setAttribute("role", "img");
  const summary = buildElement(page, "p");
  const endBody = buildElement(page, "div", {
    className: "rail-menu",
    children: [earned, summary],
  });

  function success(state: RailState): PanelPage {
    const { tutorial, level, records, markers } = state;
    const stars = starsFor(markers.length);
    const isLast = level === LEVELS;
    const isComplete = isLast && !records.includes(0);
    earned.hidden = tutorial;
    earned.setAttribute("aria-label", table.text("ui.stars", { count: number(stars) }));
    row.light(stars);
    summary.textContent = tutorial ? table.text("ui.event.complete") : resultText(table, state);
    const title = tutorial ? "tutorialComplete" : isComplete ? "campaignComplete" : "success";
    const again = button("retry", "ui.replay");
    return {
      ...end(state, title),
      note: campaign(state),
      actions: [
        ...(isLast ? [again] : [button("next", "ui.next"), again]),
        ...(tutorial ? [] : [button("select", "ui.select")]),
        library,
      ],
    };
  }

  const end = (state: RailState, title: string) => ({
    name: "end",
    title: table.text(`ui.${title}`),
    body: endBody,
    finaleMs: FINALE_MS,
    // After a failure, the panel leaves the place of the accident visible.
    ...(state.phase === "failure" ? { spares: () => spares(state) } : { mood: "cheer" as const }),
    back: "select",
  });

  return (state) => {
    if (state.phase === "select") return select(state);
    if (state.phase === "success") return success(state);
    if (state.phase === "failure") {
      earned.hidden = true;
      summary.textContent = failureText(table, state, railLevel(state.level));
      const actions = [button("retry", "ui.retry"), button("select", "ui.select"), library];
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
