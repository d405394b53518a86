/*
 * Shows a rank as a picture, a numbered medal or a plain number. Only ranks with podium artwork
 * can take the first two forms.
 */
import "./ranking.css";
import { useNumberFormat } from "@/i18n/useFormats";
import { podiumArtwork } from "@/ui/artwork/rankArtwork";
import { Illustration } from "@/ui/surfaces/Illustration";

/** `illustrated`: pictures instead of numbers for the first three. */
export type MedalKind = "numbered" | "illustrated";

interface RankPlaceProps {
  rank: number;
  medal?: MedalKind;
}

/** Hidden from screen readers; the row's text includes the rank. */
export function RankPlace({ rank, medal = "numbered" }: RankPlaceProps) {
  const { format } = useNumberFormat();
  // Narrows the type so that `place` can index podiumArtwork; null leads to the plain number for
  // both kinds of medal.
  const place = isMedalPlace(rank) ? rank : null;
  return (
    <span className="ds-rank-place" aria-hidden="true">
      {place && medal === "illustrated" ? (
        <Illustration name={podiumArtwork[place]} icon="medal" size="fill" />
      ) : place ? (
        <span className="ds-rank-place__medal" data-medal={place}>
          {format(rank)}
        </span>
      ) : (
        format(rank)
      )}
    </span>
  );
}

export function isMedalPlace(rank: number): rank is keyof typeof podiumArtwork {
  // `in` compares the number as a property key, so 1 finds the key "1". The artwork table alone
  // therefore decides which ranks count as medals.
  return rank in podiumArtwork;
}
