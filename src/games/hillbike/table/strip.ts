import { buildElement, setHtml } from "@/runtime/markup";
import { type HillCourse, terrainAt } from "../course";
import type { HillState } from "../state";
import type { HillTable } from "./hillTable";

/* The next stretch of the course from the side, with what waits there and who rides where. */

const WIDTH = 320;
const HEIGHT = 44;
const BEHIND_METRES = 12;
const METRES = 177;
const SAMPLES = 65;
/** A flat stretch is not stretched to the strip's height. */
const LEAST_SPAN = 12;

const RIDERS = [
  { index: 1, radius: 3.2 },
  { index: 2, radius: 3.2 },
  // The player is drawn last.
  { index: 0, radius: 4 },
];

export interface CourseStrip {
  element: HTMLElement;
  paint(state: HillState, course: HillCourse): void;
}

export function createStrip(table: HillTable): CourseStrip {
  const riders = RIDERS.map(
    ({ index, radius }) => `<circle class="hill-strip-rider--${index}" r="${radius}"/>`,
  );
  const element = buildElement(table.doc(), "div", {
    className: "hill-strip",
    attrs: { role: "img", "aria-label": table.text("ui.strip") },
    html: `<svg viewBox="0 0 ${WIDTH} ${HEIGHT}" preserveAspectRatio="none" aria-hidden="true" focusable="false"><path class="hill-strip-ground"/><g></g>${riders.join("")}</svg>`,
  });
  const ground = element.querySelector("path")!;
  const marks = element.querySelector("g")!;
  const dots = [...element.querySelectorAll("circle")];
  const heights = new Float32Array(SAMPLES);

  return {
    element,
    paint(state, course) {
      const [player] = state.bikes;
      const start = player.x - BEHIND_METRES;
      let [low, high] = [player.y, player.y];
      for (let at = 0; at < SAMPLES; at++) {
        const x = start + (METRES * at) / (SAMPLES - 1);
        const height = terrainAt(course, x, sample)?.height ?? Number.NaN;
        heights[at] = height;
        if (height < low) low = height;
        if (height > high) high = height;
      }
      low -= 2;
      const scale = 36 / Math.max(LEAST_SPAN, high + 2 - low);
      const xOf = (x: number) => ((x - start) / METRES) * WIDTH;
      const yOf = (y: number) => 40 - (y - low) * scale;
      ground.setAttribute("d", groundPath(heights, yOf));
      setHtml(marks, marksOf(course, state.popped, start, xOf, yOf));
      dots.forEach((dot, at) => {
        const { index } = RIDERS[at]!;
        const bike = state.bikes[index]!;
        const isShown =
          (index === 0 || state.activity === "race") && bike.x >= start && bike.x <= start + METRES;
        dot.setAttribute("cx", xOf(bike.x).toFixed(1));
        dot.setAttribute("cy", yOf(bike.y).toFixed(1));
        dot.setAttribute("opacity", isShown ? (bike.crash ? "0.4" : "1") : "0");
      });
    },
  };
}

const sample = { height: 0, slope: 0 };

/** Broken where there is no ground. */
function groundPath(heights: Float32Array, yOf: (y: number) => number): string {
  let path = "";
  let isDrawn = false;
  heights.forEach((height, at) => {
    const hasGround = !Number.isNaN(height);
    const x = ((at / (SAMPLES - 1)) * WIDTH).toFixed(1);
    if (hasGround) path += `${isDrawn ? "L" : "M"}${x} ${yOf(height).toFixed(1)}`;
    isDrawn = hasGround;
  });
  return path;
}

function marksOf(
  course: HillCourse,
  popped: number,
  start: number,
  xOf: (x: number) => number,
  yOf: (y: number) => number,
): string {
  const end = start + METRES;
  const isInside = (x: number) => x > start && x < end;
  const features = course.features
    .filter(({ x0, x1 }) => x1 > start && x0 < end)
    .map(({ kind, x0, x1 }) => {
      const from = xOf(Math.max(x0, start));
      const width = Math.max(2, xOf(Math.min(x1, end)) - from);
      return `<rect class="hill-mark hill-mark--${kind}" x="${from.toFixed(1)}" y="1" width="${width.toFixed(1)}" height="5" rx="2"/>`;
    });
  const flags = [...course.checkpoints, course.finish]
    .filter(isInside)
    .map(
      (x) => `<rect class="hill-mark-flag" x="${xOf(x).toFixed(1)}" y="0" width="2" height="44"/>`,
    );
  const balloons = course.balloons
    .filter(({ x }, index) => isInside(x) && (popped & (1 << index)) === 0)
    .map(
      ({ x, y }) =>
        `<circle class="hill-mark-balloon" cx="${xOf(x).toFixed(1)}" cy="${yOf(y).toFixed(1)}" r="2.6"/>`,
    );
  return [...features, ...flags, ...balloons].join("");
}
