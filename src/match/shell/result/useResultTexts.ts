/*
 * Turns the facts of a match result into three texts: a title, an optional supporting line, and
 * the title that stands above the board while the panel is hidden. The verdict selects the
 * wording, and all three can fall back on the same line that names the winners. That line looks up
 * the winners among the seats, while the partners come ready with the facts.
 */
import { isolateText } from "@/core/format";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import type { SeatView } from "../seats/seatView";
import type { ResultFacts } from "./resultFacts";

const TITLES = {
  draw: "match.result.draw",
  win: "match.result.youWin",
  teamWin: "match.result.teamWin",
  lose: "match.result.youLose",
  teamLose: "match.result.teamLose",
} as const;

export function useResultTexts(
  facts: ResultFacts,
  seats: readonly SeatView[],
  subtitle: string | undefined,
) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const joinNames = useJoinedNames();
  const { verdict, winners, myPlace, partners } = facts;

  function winnerLine(): string {
    const names = joinNames(seats.filter((seat) => winners.includes(seat.playerId)));
    return winners.length > 1
      ? t("match.result.winners", { names })
      : t("match.result.winner", { name: names });
  }
  function title(): string {
    if (verdict === "watch") return winnerLine();
    if (verdict !== "place") return t(TITLES[verdict]);
    // A place without a wording of its own gets the numbered text: for place 7,
    // `match.result.placed.7` is tried first, then `placedN` with 7.
    const defaultValue = t("match.result.placedN", { n: format(myPlace) });
    return t(`match.result.placed.${myPlace}`, { defaultValue });
  }
  function support(): string | null {
    if (verdict === "teamWin")
      return t("match.result.withPartners", { names: joinNames(partners) });
    // After a defeat, the winners are named only if there is a subtitle. Its text isn't used here,
    // only its presence.
    const lost = verdict === "lose" || verdict === "teamLose";
    return verdict === "place" || (lost && subtitle) ? winnerLine() : null;
  }
  /** The title shown above the board while the panel is hidden. */
  function winner(): string {
    return facts.draw || facts.tone === "win" ? title() : winnerLine();
  }
  return { title: title(), support: support(), winner: winner() };
}

/**
 * Joins names with "and". Each name is isolated, so that it can't change the text direction of the
 * sentence.
 */
export function useJoinedNames(): (seats: readonly SeatView[]) => string {
  const { t } = useTranslation();
  return (seats) => seats.map(({ name }) => isolateText(name)).join(t("match.result.nameJoin"));
}
