/*
 * Presents a player's best game with the artwork of its tier, the points and, if known, the place
 * of the month. The tier selects the artwork, the look and the translated name together. The card
 * is a button with an arrow if it can be opened, and otherwise a plain block with the same content
 * and test id.
 */
import "./ranking.css";
import type { RankTier } from "@/domain/vocabulary";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { tierArtwork } from "@/ui/artwork/rankArtwork";
import { Pressable } from "@/ui/buttons/Pressable";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { Icon } from "@/ui/icons/Icon";
import { GameIcon } from "@/ui/lobby/GameIcon";
import { Illustration } from "@/ui/surfaces/Illustration";
import { TIER_LOOKS } from "./tiers";

interface RankShowcaseProps {
  tier: RankTier;
  /**
   * `iconArtwork` is passed on as the image source of the game's icon, and `title` is shown as
   * given, without translation.
   */
  game: { title: string; iconArtwork: string };
  points: number;
  /** Rank of this month, if any. */
  place?: number | null;
  onOpen?: () => void;
  /**
   * Read only when `onOpen` is set. It is hidden text at the end of the content, so the button is
   * announced with tier, game and points before it.
   */
  openLabel?: string;
  className?: string;
}

/** The game in which a player is best. */
export function RankShowcase(props: RankShowcaseProps) {
  const { tier, game, points, place, onOpen, openLabel, className } = props;
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  // The look supplies the tone and icon that accompany the artwork, so a new tier needs entries in
  // both TIER_LOOKS and tierArtwork, and a text under `rank.tier`.
  const { tone, icon } = TIER_LOOKS[tier];
  const classes = joinClasses("ds-rank-showcase", className);
  // `place` is compared with `!= null`, which leaves it out for both null and undefined but would
  // still show a 0. `points` goes into its text twice: as a raw count to choose the plural form
  // and as a formatted number to display.
  const content = (
    <>
      <Illustration name={tierArtwork[tier]} icon={icon} tone={tone} size="md" />
      <span className="ds-rank-showcase__copy">
        <span className="ds-rank-showcase__eyebrow">{t("rank.best")}</span>
        <span className="ds-rank-showcase__tier">{t(`rank.tier.${tier}`)}</span>
        <span className="ds-rank-showcase__game">
          <GameIcon src={game.iconArtwork} className="size-6" />
          {game.title}
        </span>
        <span className="ds-rank-showcase__figures">
          <span>{t("rank.pointsValue", { count: points, n: format(points) })}</span>
          {place != null && <span>{t("rank.monthPlace", { n: format(place) })}</span>}
        </span>
      </span>
      {onOpen && (
        <>
          <Icon name="next" className="text-ds-muted" />
          <span className="sr-only">{openLabel}</span>
        </>
      )}
    </>
  );
  // The arrow and the hidden label in the content depend on the same condition, so the plain block
  // never hints at an action.
  if (!onOpen) {
    return (
      <div className={classes} data-testid="rank-showcase">
        {content}
      </div>
    );
  }
  return (
    <Pressable className={classes} data-testid="rank-showcase" onClick={onOpen}>
      {content}
    </Pressable>
  );
}
