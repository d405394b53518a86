/*
 * Lays out the head of a profile: banner, portrait with level, name with presence, username,
 * badges, player code, and then bio, facts and actions. Data comes from `player`; the other parts
 * are passed in ready to render, and those left out take no element. Text of unknown direction is
 * isolated, so that it doesn't reorder the text around it.
 */
import "./profileHero.css";
import type { ReactNode } from "react";
import type { PlayerCard } from "@/domain/people";
import type { Honor } from "@/domain/vocabulary";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { Avatar } from "@/ui/avatars/Avatar";
import { builtInAvatar } from "@/ui/avatars/builtInAvatars";
import { ProfileBanner } from "@/ui/avatars/ProfileBanner";
import { TaggedName } from "@/ui/avatars/TaggedName";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { HonorBadge } from "@/ui/ladder/HonorBadge";
import { Badge } from "@/ui/surfaces/Badge";
import { PlayerCodeChip } from "@/ui/toasts/PlayerCodeChip";

interface ProfileHeroProps {
  /**
   * `honor` may be missing or null; both leave out its badge.
   */
  player: PlayerCard & { honor?: Honor | null };
  /**
   * Null and undefined hide the badge, but level 0 is shown.
   */
  level?: number | null;
  /**
   * Shares a row with the honor; the row is left out if both are empty.
   */
  badges?: ReactNode;
  /** Online status and current activity. */
  presence?: ReactNode;
  /**
   * Rendered inside a paragraph, so it must not contain block elements. Its direction follows its
   * own text, not the page's language.
   */
  bio?: ReactNode;
  facts?: ReactNode;
  actions?: ReactNode;
  compact?: boolean;
  /**
   * Sets the rank of the name in the page's outline: 1 if the profile is the page's main subject,
   * otherwise 2.
   */
  headingLevel?: 1 | 2;
  className?: string;
}

/**
 * `compact` changes the class of the header and reduces the portrait from `size-24` to `size-16`;
 * it removes no content.
 */
export function ProfileHero({
  player,
  level,
  badges,
  presence,
  bio,
  facts,
  actions,
  compact = false,
  headingLevel = 2,
  className,
}: ProfileHeroProps) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const Heading = headingLevel === 1 ? "h1" : "h2";
  // The accent belongs to the built-in avatar, so it is left out if the player has a picture of
  // their own. The username is set left to right, which keeps the @ in front on right-to-left
  // pages.
  return (
    <header
      className={joinClasses("ds-profile-hero", compact && "ds-profile-hero--compact", className)}
      data-avatar-accent={player.avatarUrl ? undefined : builtInAvatar(player.avatar).accent}
      data-testid="profile-hero"
    >
      <ProfileBanner appearance={player.appearance} />
      <div className="ds-profile-hero__identity">
        <span className="ds-profile-hero__portrait">
          <Avatar
            eager
            url={player.avatarUrl}
            avatar={player.avatar}
            appearance={player.appearance}
            className={compact ? "size-16" : "size-24"}
          />
          {level != null && (
            <Badge tone="reward" size="sm" className="ds-profile-hero__level">
              {t("rank.level", { n: format(level) })}
            </Badge>
          )}
        </span>
        <div className="ds-profile-hero__copy">
          <div className="ds-profile-hero__name-line">
            <Heading className="ds-profile-hero__name">
              <TaggedName player={player}>{player.name}</TaggedName>
            </Heading>
            {presence}
          </div>
          {player.username && (
            <p className="ds-profile-hero__username">
              <bdi dir="ltr">@{player.username}</bdi>
            </p>
          )}
          {(player.honor || badges) && (
            <div className="ds-profile-hero__badges">
              {player.honor && <HonorBadge honor={player.honor} size="sm" />}
              {badges}
            </div>
          )}
          <div className="ds-profile-hero__code">
            <span>{t("profile.playerCode")}</span>
            <PlayerCodeChip code={player.publicId} />
          </div>
        </div>
      </div>
      {bio && (
        <p dir="auto" className="ds-profile-hero__bio">
          {bio}
        </p>
      )}
      {facts}
      {actions}
    </header>
  );
}
