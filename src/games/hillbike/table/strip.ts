/*
 * Builds an SVG strip and repaints it from the state of the ride. When paint gets another course
 * object, draw writes the ground, the marks and one circle per balloon, and keeps the sampled
 * heights. Each paint then takes a window that starts 12 metres behind the player, fits the
 * heights in it to the strip, and moves ground and marks by a matrix. Balloons and riders are
 * placed one by one with the same scales, which keeps them in step with the ground.
 */
import { buildElement, setHtml } from "@/runtime/markup";
import { type HillCourse, terrainAt } from "../course";
import type { HillState } from "../state";
import type { HillTable } from "./hillTable";

/*
 * A side view of the next part of the course, with its features and riders. The whole course is
 * drawn once, in metres; after that only its transform changes.
 */

const WIDTH = 320;
const HEIGHT = 44;
const BEHIND_METRES = 12;
const METRES = 177;
const SCALE = WIDTH / METRES;
const SAMPLE_METRES = 2.75;
/** Smallest height range in metres, so that small bumps on flat ground aren't exaggerated. */
const MIN_SPAN = 12;

const RIDERS = [
  { index: 1, radius: 3.2 },
  { index: 2, radius: 3.2 },
  // Last, to be drawn on top.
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
    html: `<svg viewBox="0 0 ${WIDTH} ${HEIGHT}" preserveAspectRatio="none" aria-hidden="true" focusable="false"><path class="hill-strip-ground"/><g></g><g></g>${riders.join("")}</svg>`,
  });
  const ground = element.querySelector("path")!;
  // Only the marks group gets a matrix. The balloon group has none, since the ground's unequal
  // scales would turn its circles into ovals.
  const [marks, balloons] = element.querySelectorAll("g");
  const dots = [...element.querySelectorAll("circle")];
  /** The current opacity of each dot, to avoid unnecessary DOM updates. */
  const looks = new WeakMap<Element, string>();
  let drawn: HillCourse | null = null;
  let heights: readonly number[] = [];

  function draw(course: HillCourse): void {
    drawn = course;
    heights = heightsOf(course);
    ground.setAttribute("d", groundPath(heights));
    setHtml(marks!, marksOf(course));
    const circles = course.balloons.map(() => '<circle class="hill-mark-balloon" r="2.6"/>');
    setHtml(balloons!, circles.join(""));
  }

  return {
    element,
    paint(state, course) {
      if (course !== drawn) draw(course);
      const [player] = state.bikes;
      const start = player.x - BEHIND_METRES;
      const { low, high } = spanOf(heights, start, player.y);
      // Heights from low to high fill the units from 40 up to 4. On level ground the range is just
      // the two margins, 4 metres, so the minimum applies: 36 / 12 = 3 units per metre.
      const scale = 36 / Math.max(MIN_SPAN, high - low);
      const shift = -start * SCALE;
      const floor = 40 + low * scale;
      move(ground, SCALE, scale, shift, floor);
      move(marks!, SCALE, 1, shift, 0);
      const put = (dot: Element, x: number, y: number, isShown: boolean, opacity = "1") => {
        const look = isShown ? opacity : "0";
        if (looks.get(dot) !== look) dot.setAttribute("opacity", look);
        looks.set(dot, look);
        // A hidden dot keeps its old position. The call that shows it again also writes the new
        // one.
        if (!isShown) return;
        dot.setAttribute("cx", `${Math.round(10 * (x * SCALE + shift)) / 10}`);
        dot.setAttribute("cy", `${Math.round(10 * (floor - y * scale)) / 10}`);
      };
      const isInside = (x: number) => x >= start && x <= start + METRES;
      course.balloons.forEach(({ x, y }, index) => {
        // Bit n of `popped` belongs to balloon n: with popped = 5, balloons 0 and 2 are hidden.
        const isThere = (state.popped & (1 << index)) === 0;
        put(balloons!.children[index]!, x, y, isThere && isInside(x));
      });
      dots.forEach((dot, at) => {
        const { index } = RIDERS[at]!;
        const { x, y, crash } = state.bikes[index]!;
        const isRiding = index === 0 || state.activity === "race";
        put(dot, x, y, isRiding && isInside(x), crash ? "0.4" : "1");
      });
    },
  };
}

function move(part: Element, scaleX: number, scaleY: number, x: number, y: number): void {
  part.setAttribute("transform", `matrix(${scaleX} 0 0 ${scaleY} ${x} ${y})`);
}

/** NaN where there is no ground. */
function heightsOf(course: HillCourse): number[] {
  // The last sample lies at or beyond the end: a course of 100 metres gets 37 + 1 samples, up to
  // 101.75 metres.
  const count = Math.ceil(course.end / SAMPLE_METRES) + 1;
  return Array.from(
    { length: count },
    (_, at) => terrainAt(course, at * SAMPLE_METRES)?.height ?? Number.NaN,
  );
}

/** Height range of the visible part, with a margin. */
function spanOf(heights: readonly number[], start: number, riderY: number) {
  // Starting from the rider's height keeps the player in range during a jump, and gives a finite
  // range where no ground is visible.
  let [low, high] = [riderY, riderY];
  const first = Math.max(0, Math.floor(start / SAMPLE_METRES));
  const last = Math.min(heights.length - 1, Math.ceil((start + METRES) / SAMPLE_METRES));
  for (let at = first; at <= last; at++) {
    const height = heights[at]!;
    // NaN fails both comparisons, so gaps don't affect the range.
    if (height < low) low = height;
    if (height > high) high = height;
  }
  return { low: low - 2, high: high + 2 };
}

/** Interrupted where there is no ground. */
function groundPath(heights: readonly number[]): string {
  let path = "";
  let isDrawn = false;
  heights.forEach((height, at) => {
    const hasGround = !Number.isNaN(height);
    // The first point after a gap starts a new line: heights 1, NaN, 2 give "M0 -1.00M5.5 -2.00".
    // The sign is reversed because y points down in SVG.
    if (hasGround) path += `${isDrawn ? "L" : "M"}${at * SAMPLE_METRES} ${(-height).toFixed(2)}`;
    isDrawn = hasGround;
  });
  return path;
}

/** x is in metres along the course, y in units of the strip. */
function marksOf({ features, checkpoints, finish }: HillCourse): string {
  const stretches = features.map(({ kind, x0, x1 }) => {
    // At least 2 units wide, about 1.1 metres, so that short features stay visible.
    const width = Math.max(2 / SCALE, x1 - x0);
    return `<rect class="hill-mark hill-mark--${kind}" x="${x0}" y="1" width="${width}" height="5" rx="1.1" ry="2"/>`;
  });
  const flags = [...checkpoints, finish].map(
    (x) => `<rect class="hill-mark-flag" x="${x}" y="0" width="${2 / SCALE}" height="44"/>`,
  );
  return [...stretches, ...flags].join("");
}
