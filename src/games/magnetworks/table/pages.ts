/*
 * Builds the panel pages and picks one by the phase of the state. The body elements are created
 * once and reused, so each call only updates their texts, labels and stars. Pages never change the
 * state themselves: their buttons are just action names with labels. The menu, the room selection
 * and the result share the score line and the campaign summary.
 */
import { buildElement } from "@/runtime/markup";
import { createLevelMap } from "@/runtime/solo/levelMap";
import type { PanelAction, PanelPage } from "@/runtime/solo/runPanel";
import { createStars } from "@/runtime/solo/stars";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { campaignScore, highestUnlockedLevel, LEVELS, suggestedLevel } from "../campaign";
import { puzzleStars } from "../puzzle";
import { workshopRoom } from "../rooms";
import type { WorkshopState } from "../session";
import { ASSETS, HALLS } from "./marks";

/** Delay before the panel covers the finished room. */
const FINALE_MS = 900;
/**
 * Each number selects the chapter's title, its picture in `HALLS` and its rooms. A room whose
 * chapter isn't listed here wouldn't appear in the selection.
 */
const CHAPTERS = [0, 1, 2] as const;

/** The panels between rooms: menu, room selection and result. */
export function createPages(
  table: BaseGameModule,
  playStarSound: () => void,
): (state: WorkshopState) => PanelPage {
  const page = table.doc();
  const line = (className = "") => buildElement(page, "p", { className });
  const button = (action: string, key: string): PanelAction => ({ action, label: table.text(key) });
  /** Every table handles the action `home`. */
  const library = button("home", "ui.library");
  /** Empty before the first star. */
  const score = ({ records }: WorkshopState) =>
    records.some(Boolean)
      ? table.text("ui.campaignScore", { score: table.fmt()(campaignScore(records)) })
      : "";

  const summary = line();
  const menuBody = buildElement(page, "div", { className: "mw-menu", children: [summary] });

  function menu(state: WorkshopState): PanelPage {
    const { records } = state;
    // One star in any room is enough to turn "play" into "continue".
    const hasBegun = records.some(Boolean);
    summary.textContent = hasBegun ? campaignLine(state) : table.text("ui.intro");
    return {
      name: "menu",
      title: table.text("ui.title"),
      note: score(state),
      body: menuBody,
      actions: [
        button("play", hasBegun ? "ui.continue" : "ui.play"),
        button("select", "ui.select"),
        button("tutorial", "ui.learn"),
        button("rules", "ui.help"),
        library,
      ],
    };
  }

  function campaignLine({ records }: WorkshopState): string {
    const number = table.fmt();
    const values = { score: number(campaignScore(records)) };
    // While a room has no stars, the line names the suggested room. The total appears only when
    // every record is above 0.
    if (records.includes(0)) {
      return table.text("ui.continueLevel", { level: number(suggestedLevel(records)) });
    }
    // A single room with 2 stars is enough for the ordinary result text.
    const isPerfect = records.every((stars) => stars === 3);
    return table.text(isPerfect ? "ui.campaignPerfect" : "ui.campaignResult", values);
  }

  // The level map is created once with its chapter titles, and `select` repaints only the rooms.
  // Levels count from 1, hence `index + 1`.
  const rooms = createLevelMap(
    table,
    "level",
    CHAPTERS.map((chapter) => ({
      title: table.text(`ui.chapter.${chapter}`),
      land: HALLS[chapter]!,
      levels: Array.from({ length: LEVELS }, (_, index) => index + 1).filter(
        (level) => workshopRoom(level).chapter === chapter,
      ),
    })),
    `${ASSETS}robot.webp`,
  );

  function select(state: WorkshopState): PanelPage {
    const { records } = state;
    const open = highestUnlockedLevel(records);
    const next = suggestedLevel(records);
    const number = table.fmt();
    // The callback describes one room from three values: its record at `level - 1`, whether it is
    // at or below the highest unlocked room, and whether it is the suggested one. Locked rooms get
    // a label without stars.
    rooms.paint((level) => {
      const stars = records[level - 1]!;
      const isOpen = level <= open;
      const values = { level: number(level), name: table.text(`ui.level.${level}`) };
      const label = isOpen
        ? table.counted("ui.chooseLevel", stars, { ...values, stars: number(stars) })
        : table.text("ui.lockedLevel", values);
      return { stars, isOpen, isNext: level === next, label };
    });
    return {
      name: "select",
      title: table.text("ui.select"),
      note: score(state),
      body: rooms.element,
      mood: null,
      actions: [
        button("play", records.some(Boolean) ? "ui.continue" : "ui.play"),
        button("menu", "ui.back"),
      ],
      back: "menu",
    };
  }

  const row = createStars(page, "big", playStarSound);
  const { element: stars } = row;
  // With this role and the label set in `complete`, screen readers announce the row as one picture
  // instead of separate stars.
  stars.setAttribute("role", "img");
  const result = line();
  const campaign = line("mw-quiet");
  const resultBody = buildElement(page, "div", {
    className: "mw-menu",
    children: [stars, result, campaign],
  });

  function complete(state: WorkshopState): PanelPage {
    const { level, puzzle, records } = state;
    const number = table.fmt();
    // Stars of the attempt just finished, not the record: after a best of 3, a replay with 2 shows
    // 2.
    const won = puzzleStars(puzzle);
    const values = { stars: number(won), parts: number(puzzle.collected.length) };
    // `finish` stores the record before it sets the phase, so the current room is already counted
    // here.
    const isAll = !records.includes(0);
    stars.setAttribute("aria-label", table.text("ui.stars", { n: number(won) }));
    row.light(won);
    result.textContent = table.counted("ui.result", won, values);
    campaign.textContent = isAll ? campaignLine(state) : score(state);
    // Comes second while there is a next room. After the last room it leads the list, because
    // `next` would do nothing there.
    const again = button("replay", "ui.replay");
    return {
      name: "complete",
      title: table.text(isAll ? "ui.allComplete" : "ui.finished"),
      note: table.text("ui.levelTitle", {
        level: number(level),
        name: table.text(`ui.level.${level}`),
      }),
      body: resultBody,
      finaleMs: FINALE_MS,
      mood: "cheer",
      actions: [
        ...(level < LEVELS ? [button("next", "ui.next"), again] : [again]),
        button("select", "ui.select"),
        library,
      ],
      back: "select",
    };
  }

  // Shown for a solved tutorial. Its `skip` action reaches `endLesson` through the menu handler
  // and opens the remembered room.
  const lesson = (): PanelPage => ({
    name: "lesson",
    title: table.text("ui.finished"),
    note: table.text("ui.lesson.3"),
    finaleMs: FINALE_MS,
    mood: "cheer",
    actions: [button("skip", "ui.lessonEnd")],
    back: "menu",
  });

  // Phases without a page of their own get the menu. The tutorial phase always gets the page for
  // the finished lesson, so callers should ask for it only once the lesson is done.
  return (state) => {
    if (state.phase === "complete") return complete(state);
    if (state.phase === "tutorial") return lesson();
    return state.phase === "select" ? select(state) : menu(state);
  };
}
