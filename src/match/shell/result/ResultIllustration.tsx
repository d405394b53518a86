/*
 * Draws the picture for a verdict. One table entry feeds both the artwork and the emblem that
 * serves as its fallback, so the two agree in icon and tone. Wins add sparks, and the verdict
 * "place" adds a badge with the number.
 */
import type { CSSProperties } from "react";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import type { ArtworkKey } from "@/ui/artwork/artworkTable";
import type { Tone } from "@/ui/foundations/tones";
import type { IconName } from "@/ui/icons/Icon";
import { Illustration } from "@/ui/surfaces/Illustration";
import { StateEmblem } from "@/ui/surfaces/StateEmblem";
import type { Verdict } from "./resultFacts";

interface Picture {
  name: ArtworkKey;
  icon: IconName;
  tone: Tone;
}

const WIN: Picture = { name: "resultWin", icon: "trophy", tone: "reward" };
const LOSS: Picture = { name: "resultRetry", icon: "dice", tone: "special" };

/**
 * Typed as a full record, so a new verdict doesn't compile until it has a picture. Teams share the
 * pictures of single players.
 */
const PICTURES: Record<Verdict, Picture> = {
  win: WIN,
  teamWin: WIN,
  lose: LOSS,
  teamLose: LOSS,
  place: { name: "resultPlacing", icon: "medal", tone: "special" },
  draw: { name: "resultDraw", icon: "friends", tone: "info" },
  watch: { name: "resultSpectate", icon: "eye", tone: "info" },
};

/**
 * Serves as the key and as `--spark`, which lets the stylesheet tell the sparks apart.
 */
const SPARKS = [1, 2, 3, 4, 5, 6, 7, 8];

/**
 * `place` is 1-based and read only for the verdict "place": player 1 in the ranking 3, 4, 1, 2
 * gets the badge 3.
 */
export function ResultIllustration({ verdict, place }: { verdict: Verdict; place: number }) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  // Follows the verdict passed in, which the panel sets to "win" for a decided local game although
  // its facts say "watch".
  const won = verdict === "win" || verdict === "teamWin";
  return (
    <span className="game-result-picture">
      <span className="game-result-light" data-motion="" aria-hidden="true" />
      {won && (
        <span className="game-result-sparks" aria-hidden="true">
          {SPARKS.map((spark) => (
            <span key={spark} data-motion="" style={{ "--spark": spark } as CSSProperties} />
          ))}
        </span>
      )}
      <span className="game-result-artwork" data-motion="">
        <Illustration
          {...PICTURES[verdict]}
          size="fill"
          fallback={<StateEmblem {...PICTURES[verdict]} size="lg" />}
        />
      </span>
      {verdict === "place" && (
        <span
          role="img"
          className="game-result-place"
          aria-label={t("match.result.placeLabel", { n: format(place) })}
        >
          {format(place)}
        </span>
      )}
    </span>
  );
}
