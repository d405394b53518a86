/*
 * Turns the raw numbers and players of a match into the translated texts of its card. Each text is
 * built separately and is undefined if there is nothing to say; the summary then joins the sides,
 * the duration and the audience in that order.
 */
import { isolateText, numberFormat } from "@/core/format";
import { joinForLocale } from "@/core/joinForLocale";
import type { Translation } from "@/i18n/translation";
import type { LiveMatch } from "@/social/watching/liveMatch";
import { type LiveMatchup, minutesSince } from "./liveMatches";

export interface LiveCardTexts {
  /** Undefined if nobody is watching. */
  spectators?: string;
  /** Undefined if the start isn't known. */
  elapsed?: string;
  /** Accessible name of the link: players, duration, spectators. */
  summary: string;
}

export function liveCardTexts(
  { startedAt, spectators }: Pick<LiveMatch, "startedAt" | "spectators">,
  matchup: LiveMatchup,
  nowMs: number,
  words: Translation,
): LiveCardTexts {
  const { language, t } = words;
  // Shortens large audiences, for example 12,400 to "12.4K" in English.
  const compact = numberFormat(language, { notation: "compact", maximumFractionDigits: 1 });
  const audience =
    spectators > 0
      ? t("live.card.spectators", { count: spectators, n: compact.format(spectators) })
      : undefined;
  const elapsed = elapsedText(minutesSince(startedAt, nowMs), words);
  // Unknown parts stay in the list as undefined and don't appear in the joined text.
  const parts = [sidesText(matchup, words), elapsed, audience];
  return { spectators: audience, elapsed, summary: joinForLocale(language, parts) };
}

function elapsedText(minutes: number | null, { language, t }: Translation): string | undefined {
  if (minutes === null) return undefined;
  if (minutes === 0) return t("live.card.justStarted");
  // Hours are rounded down: 59 stays in minutes, while 60 and 119 both give 1 hour.
  const [key, count] =
    minutes < 60 ? ["live.card.minutes", minutes] : ["live.card.hours", Math.floor(minutes / 60)];
  return t(key, { count, n: numberFormat(language).format(count) });
}

function sidesText({ first, second, others }: LiveMatchup, { language, t }: Translation): string {
  // Names can be written in either direction; isolating them keeps a right-to-left name from
  // reordering the text around it.
  const name = isolateText(first.name);
  // This check has to come first, since `others` is 0 for two players as well as for one.
  if (second) return t("live.card.versus", { first: name, second: isolateText(second.name) });
  if (others === 0) return name;
  return t("live.card.crowd", { name, count: others, n: numberFormat(language).format(others) });
}
