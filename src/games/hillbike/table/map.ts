import { createLevelMap } from "@/runtime/solo/levelMap";
import type { PanelPage } from "@/runtime/solo/runPanel";
import { bitCount } from "../challenge";
import type { Environment } from "../course";
import { HILL_COURSES } from "../courses";
import { ENVIRONMENT_STARS, type HillState, isCourseOpen, totalStars } from "../state";
import { HILL_ASSETS, type HillTable } from "./hillTable";
import { trackName } from "./words";

/** The panel with all courses and their records, grouped by environment. */
export interface CourseMap {
  page(state: HillState): PanelPage;
}

const ENVIRONMENTS = Object.keys(ENVIRONMENT_STARS) as Environment[];

export function createMap(table: HillTable): CourseMap {
  const number = table.fmt();
  const chapters = ENVIRONMENTS.map((environment) => ({
    title: table.text(`ui.environment.${environment}`),
    levels: HILL_COURSES.filter((course) => course.environment === environment).map(({ id }) => id),
    land: `${HILL_ASSETS}${environment}-mid.webp`,
  }));
  const map = createLevelMap(table, "course", chapters, `${HILL_ASSETS}garage-0.webp`);

  function paint({ records, selectedCourseId }: HillState): void {
    map.paint(
      (id) => {
        const stars = bitCount(records[id - 1]!.stars);
        const isOpen = isCourseOpen(records, id);
        const state = isOpen
          ? table.text("ui.starsOf", { stars: number(stars) })
          : table.text("ui.locked");
        const label = table.joined(trackName(table, id), state);
        return { stars, isOpen, isNext: id === selectedCourseId, label };
      },
      (chapter) => {
        const needed = ENVIRONMENT_STARS[ENVIRONMENTS[chapter]!];
        const isReached = totalStars(records) >= needed;
        return isReached ? "" : table.text("ui.envLocked", { stars: number(needed) });
      },
    );
  }

  return {
    page(state) {
      paint(state);
      return {
        name: "map",
        title: table.text("ui.map"),
        note: table.starTotal(state),
        body: map.element,
        mood: null,
        actions: [
          { action: "start", label: table.text("ui.start") },
          { action: "garage", label: table.text("ui.garage") },
        ],
        back: "garage",
      };
    },
  };
}
