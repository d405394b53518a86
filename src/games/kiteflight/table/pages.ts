import { buildElement } from "@/runtime/markup";
import { createLevelMap } from "@/runtime/solo/levelMap";
import type { PanelAction, PanelPage } from "@/runtime/solo/runPanel";
import { createStars } from "@/runtime/solo/stars";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { kiteLevel, LEVELS } from "../levels";
import { journeyStars, type KiteState } from "../session";
import { KITE_ASSETS } from "./marks";

/** Delay before the panel covers the end of the flight. */
const FINALE_MS = 1000;

/** The panels between flights: menu, level selection and result. */
export function createPages(
  table: BaseGameModule,
  playStarSound: () => void,
): (state: KiteState, lessonDone: boolean) => PanelPage {
  const page = table.doc();
  const button = (action: string, key: string): PanelAction => ({ action, label: table.text(key) });
  /** Every table handles the action `home`. */
  const library = button("home", "ui.library");
  const line = (text = "") => buildElement(page, "p", { text });
  const number = table.fmt();
  /** Empty before the first star. */
  const score = ({ records }: KiteState) =>
    records.some(Boolean)
      ? table.text("ui.score", { score: number(journeyStars(records)), max: number(3 * LEVELS) })
      : "";
  const nameOf = (level: number) =>
    table.text("ui.selected", {
      n: number(level),
      name: table.text(`ui.environment.${kiteLevel(level).environment}`),
    });

  /** Introduces the game, and later names the selected level. */
  const menuLine = line();
  const menuBody = buildElement(page, "div", { className: "kite-menu", children: [menuLine] });

  function entry(state: KiteState, lessonDone: boolean): PanelPage {
    const hasBegun = state.records.some(Boolean);
    menuLine.textContent = hasBegun ? nameOf(state.selectedLevel) : table.text("ui.intro");
    return {
      name: "entry",
      title: table.text(lessonDone ? "ui.lessonDone" : "ui.title"),
      note: score(state),
      ...(lessonDone && {
        mood: "cheer",
        finaleMs: FINALE_MS,
        onOpen() {
          playStarSound();
          table.speak(table.text("ui.lessonDone"));
        },
      }),
      body: menuBody,
      actions: [
        button("play", hasBegun ? "ui.continue" : "ui.play"),
        button("select", "ui.select"),
        button("practice", "ui.practice"),
        button("tutorial", "ui.learn"),
        library,
      ],
    };
  }

  const levels = createLevelMap(
    table,
    "choose",
    [1, 9, 17].map((first) => ({
      title: table.text(`ui.environment.${kiteLevel(first).environment}`),
      land: `${KITE_ASSETS}${kiteLevel(first).environment}.webp`,
      levels: Array.from({ length: 8 }, (_, index) => first + index),
    })),
    `${KITE_ASSETS}kite.webp`,
  );

  function select(state: KiteState): PanelPage {
    levels.paint((level) => {
      const stars = state.records[level - 1]!;
      const isOpen = level <= state.unlocked;
      const key = isOpen ? "ui.levelRecord" : "ui.lockedLevel";
      const label = table.text(key, { n: number(level), stars: number(stars) });
      return { stars, isOpen, isNext: level === state.selectedLevel, label };
    });
    return {
      name: "select",
      title: table.text("ui.select"),
      note: score(state),
      body: levels.element,
      mood: null,
      actions: [
        button("play", state.records.some(Boolean) ? "ui.continue" : "ui.play"),
        button("menu", "ui.menu"),
      ],
      back: "menu",
    };
  }

  const stars = createStars(page, "big", playStarSound);
  const { element: earned } = stars;
  earned.setAttribute("role", "img");
  const summary = line();
  const endBody = buildElement(page, "div", {
    className: "kite-menu",
    children: [earned, summary],
  });

  function ended(state: KiteState): PanelPage {
    const { phase, activity, stars: won, flight, records, levelId } = state;
    const isFinished = phase === "finished";
    const isCampaign = activity === "campaign";
    const isComplete = isFinished && !records.includes(0);
    earned.hidden = !isFinished;
    earned.setAttribute("aria-label", table.counted("ui.earnedLabel", won));
    stars.light(won);
    const values = { stars: number(won), markers: number(flight.collected.length) };
    summary.textContent = isFinished
      ? table.counted(isCampaign ? "ui.result" : "ui.practiceResult", won, values)
      : table.text(`ui.crash.${flight.crash ?? "obstacle"}`);
    const again = button("retry", "ui.retry");
    const goesOn = isFinished && isCampaign && !isComplete && levelId < LEVELS;
    const title = isComplete ? "complete" : phase;
    return {
      name: "end",
      title: table.text(`ui.${title}`),
      note: score(state),
      body: endBody,
      finaleMs: FINALE_MS,
      mood: isFinished ? "cheer" : "sink",
      actions: [
        ...(goesOn ? [button("next", "ui.next"), again] : [again]),
        button("select", "ui.select"),
        button("menu", "ui.menu"),
        library,
      ],
      back: "menu",
    };
  }

  return (state, lessonDone) => {
    if (state.phase === "select") return select(state);
    if (state.phase !== "entry") return ended(state);
    return entry(state, lessonDone);
  };
}
