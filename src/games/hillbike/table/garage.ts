import { buildElement, writeText } from "@/runtime/markup";
import type { PanelPage } from "@/runtime/solo/runPanel";
import { bitCount } from "../challenge";
import { courseById } from "../courses";
import type { HillState } from "../state";
import type { HillTable } from "./hillTable";
import { lightStars, starRow } from "./stars";
import { challengeText, clockText, trackName } from "./words";

/** Delay before the panel covers the end of the lesson. */
const FINALE_MS = 700;

/** The panel with the selected course and the start button. */
export interface Garage {
  page(state: HillState, lessonDone: boolean): PanelPage;
}

export function createGarage(table: HillTable): Garage {
  const page = table.doc();
  const line = (tag: "p" | "span" | "strong", className = "") =>
    buildElement(page, tag, { className });
  const name = line("strong");
  const skill = line("span", "hill-card-quiet");
  const stars = starRow(table);
  const challenge = line("span");
  const record = line("span", "hill-card-quiet");
  const card = buildElement(page, "div", {
    className: "hill-card",
    children: [name, skill, stars, challenge, record],
  });
  const note = line("p", "hill-card-quiet");
  const dismiss = buildElement(page, "button", {
    className: "qeb-btn qeb-btn--ghost",
    attrs: { type: "button", "data-action": "dismiss" },
    text: table.text("ui.dismiss"),
  });
  const retired = buildElement(page, "div", {
    className: "hill-card",
    children: [buildElement(page, "p", { text: table.text("ui.retired") }), dismiss],
  });
  const body = buildElement(page, "div", {
    className: "hill-garage",
    children: [retired, card, note],
  });

  return {
    page(state, lessonDone) {
      const id = state.selectedCourseId;
      const course = courseById(id);
      const won = state.records[id - 1]!;
      const number = table.fmt();
      writeText(name, trackName(table, id));
      const place = table.text(`ui.environment.${course.environment}`);
      writeText(skill, table.joined(place, table.text(`ui.skill.${course.skill}`)));
      lightStars(
        stars,
        won.stars,
        table.text("ui.starsOf", { stars: number(bitCount(won.stars)) }),
      );
      writeText(
        challenge,
        table.text("ui.challengeLine", { goal: challengeText(table, course, null) }),
      );
      writeText(
        record,
        won.bestTime === null
          ? table.text("ui.noRecord")
          : table.text("ui.record", {
              time: clockText(won.bestTime, table.host!.locale),
              place: number(won.bestPlace ?? 3),
            }),
      );
      // A newcomer reads the invitation instead.
      record.hidden = won.bestTime === null && !state.tutorialDone;
      writeText(note, state.tutorialDone ? "" : table.text("ui.lessonInvite"));
      retired.hidden = !state.retired;
      return {
        name: "garage",
        title: table.text(lessonDone ? "ui.lessonDone" : "ui.title"),
        note: table.starTotal(state),
        ...(lessonDone && {
          mood: "cheer",
          finaleMs: FINALE_MS,
          onOpen: () => table.cue("sfx-win"),
        }),
        body,
        actions: [
          { action: "start", label: table.text("ui.start") },
          { action: "map", label: table.text("ui.map") },
          { action: "lesson", label: table.text("ui.learn") },
        ],
      };
    },
  };
}
