/*
 * Builds the line that says who played with and against the player. Each person is turned into a
 * name or a translated fallback, isolated for text direction and joined for the language; then a
 * sentence with or without partners is chosen.
 */
import type { FinishedMatch, MatchPerson, MatchSummary } from "@/account/myMatches";
import { isolateText } from "@/core/format";
import { joinForLocale } from "@/core/joinForLocale";
import type { Language } from "@/domain/settingsTypes";
import type { Translate } from "@/i18n/translation";

/** Returns the names of partners and opponents in one line. */
export function matchNames(
  match: Pick<MatchSummary, "partners" | "opponents"> & Partial<Pick<FinishedMatch, "source">>,
  { t, language }: { t: Translate; language: Language },
): string {
  const nameOf = ({ name, isBot }: MatchPerson) => {
    // Tested before the name, so a bot gets the translated word even if it has a name.
    if (isBot) return t("activity.bot");
    // Players on a shared device can be unnamed.
    return name || t(match.source === "local" ? "activity.guest" : "common.unknownPlayer");
  };
  const join = (people: readonly MatchPerson[] = []) =>
    joinForLocale(
      language,
      people.map((person) => isolateText(nameOf(person))),
    );
  const names = join(match.opponents);
  const partners = join(match.partners);
  // No partners give an empty string, which selects the shorter "vs" sentence.
  return partners ? t("activity.withVs", { partners, names }) : t("activity.vs", { names });
}
