import { buildElement, writeText } from "@/runtime/markup";
import type { PanelPage } from "@/runtime/solo/runPanel";
import { bitCount } from "../challenge";
import type { Environment } from "../course";
import { HILL_COURSES } from "../courses";
import { ENVIRONMENT_STARS, type HillState, isCourseOpen, totalStars } from "../state";
import type { HillTable } from "./hillTable";
import { mark } from "./hud";
import { LOCK_ICON } from "./icons";
import { lightStars, starRow } from "./stars";
import { trackName } from "./words";

/** All courses by their country, with what has been won on each. */
export interface CourseMap {
  page(state: HillState): PanelPage;
}

const ENVIRONMENTS = Object.keys(ENVIRONMENT_STARS) as Environment[];

export function createMap(table: HillTable): CourseMap {
  const page = table.doc();
  const courses = HILL_COURSES.map(({ id, environment }) => {
    const stars = starRow(table);
    const button = buildElement(page, "button", {
      className: "hill-course",
      attrs: { type: "button", "data-action": "course", "data-course": id },
      html: LOCK_ICON,
      children: [buildElement(page, "strong", { text: trackName(table, id) }), stars],
    });
    return { id, environment, button, stars };
  });
  const countries = ENVIRONMENTS.map((environment) => {
    const name = table.text(`ui.environment.${environment}`);
    const lock = buildElement(page, "small");
    const heading = buildElement(page, "h3", { text: name, children: [lock] });
    const own = courses.filter((course) => course.environment === environment);
    const row = buildElement(page, "div", {
      className: "hill-map-row",
      children: own.map(({ button }) => button),
    });
    const section = buildElement(page, "section", {
      className: `hill-map-env hill-map-env--${environment}`,
      attrs: { "aria-label": name },
      children: [heading, row],
    });
    return { environment, section, lock };
  });
  const body = buildElement(page, "div", {
    className: "hill-map",
    children: countries.map(({ section }) => section),
  });

  function paint(state: HillState): void {
    const { records, selectedCourseId } = state;
    const number = table.fmt();
    for (const { environment, lock } of countries) {
      const needed = ENVIRONMENT_STARS[environment];
      const isReached = totalStars(records) >= needed;
      writeText(lock, isReached ? "" : table.text("ui.envLocked", { stars: number(needed) }));
    }
    for (const { id, button, stars } of courses) {
      const won = records[id - 1]!.stars;
      const isOpen = isCourseOpen(records, id);
      const isChosen = id === selectedCourseId;
      const total = table.text("ui.starsOf", { stars: number(bitCount(won)) });
      button.disabled = !isOpen;
      mark(button, "selected", `${isChosen}`);
      // The focus goes to the course that one has been at.
      button.toggleAttribute("data-first", isChosen);
      const label = table.joined(trackName(table, id), isOpen ? total : table.text("ui.locked"));
      button.setAttribute("aria-label", label);
      lightStars(stars, won, total);
    }
  }

  return {
    page(state) {
      paint(state);
      return {
        name: "map",
        title: table.text("ui.map"),
        note: table.starTotal(state),
        body,
        actions: [{ action: "garage", label: table.text("ui.garage") }],
        back: "garage",
      };
    },
  };
}
