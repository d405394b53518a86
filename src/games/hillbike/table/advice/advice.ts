import type { TextOptions } from "@/runtime/contract";
import type { RuleExample } from "@/runtime/table/table";
import type { HillBike } from "../../bike";
import type { FeatureKind, HillCourse } from "../../course";
import { ENVIRONMENT_STARS, type HillState } from "../../state";
import type { HillTable } from "../hillTable";
import { controlIcon, type HillControl } from "../icons";
import { currentCourse } from "../words";
import en from "./adviceTexts.en";
import fa from "./adviceTexts.fa";

/* Texts that teach the player: rules, lesson and advice after a fall. They load after the board. */

const TEXTS = { fa, en };
const textsOf = (table: HillTable) => TEXTS[table.host!.locale];

/** Values for the text of the rules. */
export function guideOptions(table: HillTable): TextOptions {
  const number = table.fmt();
  const { desert, evening } = ENVIRONMENT_STARS;
  const { guide } = textsOf(table);
  return { defaultValue: guide, desert: number(desert), evening: number(evening) };
}

const CONTROLS: readonly HillControl[] = ["throttle", "brake", "back", "forward"];

export function padExamples(table: HillTable): RuleExample[] {
  return CONTROLS.map((control) => ({
    figure: `<span class="hill-rule-pad hill-rule-pad--${control}">${controlIcon(control)}</span>`,
    caption: textsOf(table).pads[control],
  }));
}

/** The next goal of the lesson. The last goal stays visible with a tick until the finish. */
export function lessonText(table: HillTable, { beat }: HillState): string {
  const { lessons } = textsOf(table);
  return lessons[beat] ?? `✓ ${lessons.at(-1)}`;
}

export function fallAdvice(table: HillTable, state: HillState): string {
  return textsOf(table).falls[causeOfFall(currentCourse(state), state.bikes[0])];
}

const RECENT_METRES = 25;
const NOSE_UP = 0.6;
const LANDINGS: readonly FeatureKind[] = [
  "kicker",
  "flip",
  "tabletop",
  "double",
  "stepup",
  "drop",
  "whoops",
];

/** The most helpful explanation, not necessarily the physical cause. */
export function causeOfFall({ features }: HillCourse, bike: HillBike): keyof typeof fa.falls {
  const behind = features.findLast(({ x0 }) => x0 <= bike.x);
  const kind = behind && bike.x < behind.x1 + RECENT_METRES ? behind.kind : null;
  const isNoseUp = bike.angle > NOSE_UP;
  if (bike.crash === "fall") return "gap";
  if (kind === "climb" || kind === "descent") return kind;
  if (bike.crash === "head" && bike.lastFlips === 0 && isNoseUp) return "loop";
  if (kind && LANDINGS.includes(kind)) return "landing";
  return isNoseUp ? "loop" : "landing";
}
