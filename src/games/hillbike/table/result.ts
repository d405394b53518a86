import { buildElement, writeText } from "@/runtime/markup";
import type { PanelAction, PanelPage } from "@/runtime/solo/runPanel";
import { bitCount } from "../challenge";
import { HILL_COURSES } from "../courses";
import { type HillState, isCourseOpen, racePlace, STAR_CHALLENGE } from "../state";
import type { HillTable } from "./hillTable";
import { mark } from "./hud";
import { lightStars, STAR_BITS, starRow } from "./stars";
import { challengeText, clockText, currentCourse, marginText } from "./words";

/** The result panel, in which the stars light up one by one. */
export interface Result {
  page(state: HillState): PanelPage;
  /** Cancels the animation of the remaining stars. */
  stop(): void;
}

/** Delay before the panel covers the end of the race. */
const FINALE_MS = 700;
const STAR_MS = 420;

export function createResult(table: HillTable): Result {
  const page = table.doc();
  const line = (className = "") => buildElement(page, "p", { className });
  const time = line("hill-result-line");
  const margin = line();
  const stars = starRow(table, "hill-stars--big");
  const challenge = line();
  const stunts = line("hill-card-quiet");
  const rivals = line("hill-card-quiet");
  const body = buildElement(page, "div", {
    className: "hill-result",
    children: [stars, time, margin, challenge, stunts, rivals],
  });
  /** Cancels the timers of the stars that aren't lit yet. */
  const waiting = new Set<() => void>();
  /** `startSeq` of the race whose stars were already animated. */
  let revealed = -1;

  function stop(): void {
    for (const cancel of waiting) cancel();
    waiting.clear();
  }

  function reveal({ starsWon, starsNew, startSeq }: HillState): void {
    if (revealed === startSeq) return;
    revealed = startSeq;
    stop();
    [...stars.children].forEach((slot, index) => {
      const bit = STAR_BITS[index]!;
      mark(slot as HTMLElement, "on", "false");
      mark(slot as HTMLElement, "new", `${(starsNew & bit) !== 0}`);
      if ((starsWon & bit) === 0) return;
      const cancel = table.later(STAR_MS * (index + 1), () => {
        waiting.delete(cancel);
        mark(slot as HTMLElement, "on", "true");
        table.cue("sfx-star");
      });
      waiting.add(cancel);
    });
  }

  function paint(state: HillState): void {
    const { bikes, starsWon } = state;
    const [player, ...others] = bikes;
    const { locale } = table.host!;
    const number = table.fmt();
    const course = currentCourse(state);
    const took = clockText(player.finishedAt ?? state.elapsed, locale);
    writeText(time, table.text("ui.result", { time: took }));
    writeText(margin, marginText(table, state));
    const hasMet = (starsWon & STAR_CHALLENGE) !== 0;
    const goal = challengeText(table, course, state);
    writeText(challenge, table.text(hasMet ? "ui.challengeMet" : "ui.challengeMissed", { goal }));
    const stat = (key: string, n: number) => table.text(`ui.${key}`, { n: number(n) });
    writeText(
      stunts,
      table.joined(
        stat("statFlips", player.flips),
        stat("statStyle", player.style),
        stat("statFalls", player.crashes),
      ),
    );
    const ends = others.map(({ finishedAt }, index) => {
      const name = table.text(`ui.rider.${index + 1}`);
      if (finishedAt === null) return table.text("ui.rivalUnfinished", { name });
      return table.text("ui.rivalFinished", { name, time: clockText(finishedAt, locale) });
    });
    writeText(rivals, table.joined(...ends));
    const won = table.text("ui.starsWon", { stars: number(bitCount(starsWon)) });
    if (revealed === state.startSeq && waiting.size === 0) lightStars(stars, starsWon, won);
    else stars.setAttribute("aria-label", won);
  }

  return {
    stop,
    page(state) {
      paint(state);
      const again = { action: "start", label: table.text("ui.retry") };
      const next = { action: "next", label: table.text("ui.next") };
      // After a first finish, the next course comes first; after a repetition, another attempt.
      const isFirst = (state.starsNew & 1) !== 0;
      const ways: PanelAction[] = nextCourse(state) === null ? [again] : [next, again];
      if (!isFirst) ways.reverse();
      return {
        name: "result",
        title: table.text(`ui.placeTitle.${racePlace(state)}`),
        body,
        finaleMs: FINALE_MS,
        mood:
          racePlace(state) === 1 || isFirst ? "cheer" : racePlace(state) === 3 ? "sink" : "idle",
        ...(state.personalBest && { record: table.text("ui.personalBest") }),
        onOpen: () => reveal(state),
        actions: [
          ...ways,
          { action: "map", label: table.text("ui.map") },
          { action: "garage", label: table.text("ui.garage") },
        ],
        back: "map",
      };
    },
  };
}

/** The course after the last one, or null if it is locked or doesn't exist. */
export function nextCourse({ activity, courseId, records }: HillState): number | null {
  const next = courseId + 1;
  const isThere = activity === "race" && next <= HILL_COURSES.length && isCourseOpen(records, next);
  return isThere ? next : null;
}
