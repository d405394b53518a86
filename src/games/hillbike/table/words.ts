/*
 * Turns numbers and states of the ride into short texts for the player, and the boost into shares
 * of a ring. Nothing is kept between calls. Most functions take words, number format and locale
 * from the table, while clockText and tenthsText get the locale directly.
 */
import { HILL_PHYSICS, type HillBike } from "../bike";
import { challengeValue } from "../challenge";
import type { HillCourse } from "../course";
import { courseById } from "../courses";
import type { HillState } from "../state";
import type { CalloutLine } from "./callouts";
import type { HillTable } from "./hillTable";

const MAX_SHOWN = 99_999;

const PERSIAN_ZERO = "۰".charCodeAt(0);

/**
 * Minutes, seconds and tenths, rounded down. Avoids `Intl`, because this runs ten times per second.
 */
export function clockText(seconds: number, locale: "fa" | "en"): string {
  // The small addition makes up for floating-point errors: 60.29999999 seconds give 603.0000009
  // and so 603 tenths, not 602. Negative times count as 0.
  const tenths = Math.floor(10 * Math.max(0, seconds) + 1e-6);
  // 65.47 seconds are 654 tenths: 1 minute, 54 tenths left over, hence "05", and a last digit of
  // 4.
  const rest = `${Math.floor((tenths % 600) / 10)}`.padStart(2, "0");
  const text = `${Math.floor(tenths / 600)}:${rest}.${tenths % 10}`;
  if (locale === "en") return text;
  // The Persian digits follow each other in Unicode, so adding the value to the code of zero gives
  // the right one.
  const digit = (sign: string) => String.fromCharCode(PERSIAN_ZERO + Number(sign));
  return text.replace(/\d/g, digit).replace(".", "٫");
}

const TENTHS = { minimumFractionDigits: 1, maximumFractionDigits: 1 };
const FORMATS = {
  fa: new Intl.NumberFormat("fa-IR", TENTHS),
  en: new Intl.NumberFormat("en-US", TENTHS),
};

/**
 * Rounds, unlike clockText: 9.96 becomes "10.0" here, but "0:09.9" there.
 */
export function tenthsText(value: number, locale: "fa" | "en"): string {
  return FORMATS[locale].format(value);
}

/** Includes the player's progress if `state` is given. */
export function challengeText(
  table: HillTable,
  course: HillCourse,
  state: HillState | null,
): string {
  const { kind, target: aim } = course.challenge;
  const number = table.fmt();
  const target = number(aim);
  // Challenges of these two kinds are shown without progress, even during a ride.
  if (!state || kind === "time" || kind === "clean") {
    return table.text(`ui.challenge.${kind}`, { target });
  }
  const value = challengeValue(course, state.bikes[0], state.popped, state.elapsed);
  return table.text("ui.challengeProgress", {
    goal: table.text(`ui.challengeShort.${kind}`),
    value: number(Math.min(value, MAX_SHOWN)),
    target,
  });
}

/** The last stunt, the quality of its landing, and the boost it brought. */
export function stuntLines(table: HillTable, { bikes: [bike] }: HillState): CalloutLine[] {
  const { lastFlips, lastWheelie, lastAir, lastGain, combo, grade } = bike;
  const locale = table.host!.locale;
  const number = table.fmt();
  const say = (key: string, n = "") => table.text(`ui.callout.${key}`, { n });
  const turns = Math.abs(lastFlips);
  // Only the most important stunt is named: flips come before a wheelie, and a wheelie before
  // plain air. The sign of lastFlips gives the direction, so -1 is a front flip.
  const headline =
    turns >= 2
      ? say("flips", number(turns))
      : turns === 1
        ? say(lastFlips > 0 ? "backflip" : "frontflip")
        : lastWheelie >= 3
          ? say("wheelie", number(Math.round(lastWheelie)))
          : lastAir >= 0.5
            ? say("air", tenthsText(lastAir, locale))
            : "";
  const bonus = table.joined(
    lastGain > 0.05 && say("boost", tenthsText(lastGain, locale)),
    combo > 1 && grade < 2 && say("combo", number(combo)),
  );
  if (!headline && !bonus) return [];
  const landing = GRADES[grade];
  return [
    { text: headline, color: turns > 0 ? "action" : "textHi" },
    { text: headline && say(landing.key), color: landing.color },
    { text: bonus, color: "brass" },
  ];
}

/**
 * The order matters: the bike's `grade` is the index, with 0 for the best landing.
 */
const GRADES = [
  { key: "perfect", color: "action" },
  { key: "ok", color: "brass" },
  { key: "sloppy", color: "danger" },
] as const;

/** The distance in time or metres to the nearest rival. */
export function marginText(table: HillTable, { bikes }: HillState): string {
  const [player, ...rivals] = bikes;
  const { finishedAt } = player;
  if (finishedAt === null) return "";
  const named = rivals.map((bike, index) => ({
    bike,
    time: bike.finishedAt,
    name: table.text(`ui.rider.${index + 1}`),
  }));
  // The rival who finished last before the player. With the player at 61.29 and rivals at 60.1 and
  // 61.0, that is the one at 61.0, and the margin is shown as 0.3.
  const ahead = named
    .filter(({ time }) => time !== null && time < finishedAt - 0.005)
    .sort((one, other) => other.time! - one.time!)[0];
  if (ahead) {
    const time = tenthsText(finishedAt - ahead.time!, table.host!.locale);
    return table.text("ui.marginBehind", { time, name: ahead.name });
  }
  // A finished rival found here wasn't more than 0.005 seconds ahead of the player.
  const level = named.find(({ time }) => time !== null);
  if (level) return table.text("ui.marginLevel", { name: level.name });
  const next = named.sort((one, other) => other.bike.x - one.bike.x)[0]!;
  // Nobody else has finished, so the distance counts. It is at least 1 metre, even if it rounds to
  // 0.
  const distance = table.fmt()(Math.max(1, Math.round(player.x - next.bike.x)));
  return table.text("ui.marginAhead", { distance, name: next.name });
}

/** Fractions of the full ring: the present boost, and the boost after a perfect landing. */
export function boostShares({ boost, charge }: HillBike): { boost: number; charge: number } {
  const { maxBoost } = HILL_PHYSICS;
  // The second share includes the first and ends at the full ring. If maxBoost were 2, a boost of
  // 1.5 and a charge of 1 would give 0.75 and 1.
  return { boost: boost / maxBoost, charge: Math.min(maxBoost, boost + charge) / maxBoost };
}

export const trackName = (table: HillTable, id: number) =>
  table.text(id === 0 ? "ui.learn" : `ui.track.${id}`);

export const currentCourse = ({ courseId }: HillState) => courseById(courseId);
