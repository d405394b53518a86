import "./ranking.css";
import { useNumberFormat } from "@/i18n/useFormats";
import { podiumArtwork } from "@/ui/artwork/rankArtwork";
import { Illustration } from "@/ui/surfaces/Illustration";

/** `illustrated`: the first three have a picture in place of their number. */
export type MedalKind = "numbered" | "illustrated";

interface RankPlaceProps {
  rank: number;
  medal?: MedalKind;
}

/** The place at the head of a row. Texts beside it say it for those who hear the page. */
export function RankPlace({ rank, medal = "numbered" }: RankPlaceProps) {
  const { format } = useNumberFormat();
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
  return rank in podiumArtwork;
}
