/*
 * Draws one row of a ranking with place, portrait, name and score, as a button if it can be
 * opened. The place appears once to the eye but is always in the row's text, because RankPlace is
 * hidden from screen readers. The same content serves both forms, and generated ids connect the
 * button to the parts that describe it.
 */
import "./ranking.css";
import { type ReactNode, useId } from "react";
import { isolateText } from "@/core/format";
import { localeJoiner } from "@/core/joinForLocale";
import type { PlayerCard } from "@/domain/people";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { Avatar } from "@/ui/avatars/Avatar";
import { TaggedName } from "@/ui/avatars/TaggedName";
import { Pressable } from "@/ui/buttons/Pressable";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { Icon } from "@/ui/icons/Icon";
import { Badge } from "@/ui/surfaces/Badge";
import { isMedalPlace, type MedalKind, RankPlace } from "./RankPlace";

interface RankRowProps {
  player: PlayerCard;
  rank: number;
  /** Shown below the name, for example a tier. */
  record: ReactNode;
  medal?: MedalKind;
  value: ReactNode;
  unit: ReactNode;
  /** Distance to the player's own rank. */
  comparison?: ReactNode;
  friend?: boolean;
  /** The player's own row. */
  current?: boolean;
  /**
   * Receives the player's public id, so one handler can serve all rows. Without it the row isn't
   * interactive.
   */
  onOpen?: (publicId: string) => void;
  className?: string;
}

export function RankRow({
  player,
  rank,
  record,
  medal = "illustrated",
  value,
  unit,
  comparison,
  friend = false,
  current = false,
  onOpen,
  className,
}: RankRowProps) {
  const { t, language } = useTranslation();
  const { format } = useNumberFormat();
  // Serves as a prefix for two ids, one on the "you" badge and one on the details.
  const id = useId();
  // An illustrated medal has no number on it, so the written place becomes visible in the details.
  // In the other cases RankPlace already shows the number, and the text is kept for screen readers
  // only.
  const isPlaceSeen = medal === "illustrated" && isMedalPlace(rank);
  // A friend is marked twice: by an icon next to the name and by hidden text in the details, which
  // the button's description includes. The "you" badge lies outside the details and therefore
  // needs its own id.
  const content = (
    <>
      <RankPlace rank={rank} medal={medal} />
      <span className="ds-rank-row__portrait">
        <Avatar
          url={player.avatarUrl}
          avatar={player.avatar}
          appearance={player.appearance}
          mark={player}
          className="size-9"
        />
      </span>
      <span className="ds-rank-row__identity">
        <TaggedName player={player} className="truncate font-extrabold">
          {player.name}
        </TaggedName>
        {friend && <Icon name="friends" size="sm" className="text-ds-success" />}
        {current && (
          <span id={`${id}-you`} className="contents">
            <Badge tone="info" size="sm">
              {t("leaderboard.you")}
            </Badge>
          </span>
        )}
      </span>
      <span id={`${id}-details`} className="ds-rank-row__details">
        {friend && <span className="sr-only">{t("leaderboard.friend")}</span>}
        <span className="ds-rank-row__record">
          <span className={isPlaceSeen ? undefined : "sr-only"}>
            {t("leaderboard.place", { n: format(rank) })}
            {localeJoiner(language)}
          </span>
          {record}
        </span>
        <span className="ds-rank-row__score">
          <strong>{value}</strong> {unit} {comparison}
        </span>
      </span>
    </>
  );
  // The modifier class is added only to the player's own row, and the caller's class comes last.
  const classes = joinClasses("ds-rank-row", current && "ds-rank-row--current", className);
  // The description of the button below lists the "you" id only for the current row, because that
  // element exists only there. Its label names the action and the player, so rank and score have
  // to come from the description.
  if (!onOpen) return <div className={classes}>{content}</div>;
  return (
    <Pressable
      scale="control"
      className={classes}
      label={t("friends.openProfile", { name: isolateText(player.name) })}
      aria-describedby={`${current ? `${id}-you ` : ""}${id}-details`}
      onClick={() => onOpen(player.publicId)}
    >
      {content}
    </Pressable>
  );
}
