/*
 * Lists the top places as steps with a portrait, name and score. Podium makes the ordered list and
 * marks each item with its rank and whether it is the player's own; Entry fills it. An entry
 * becomes a button only if its place has `onOpen`. The list keeps the order of `places`, so the
 * caller decides it, and the rank is passed along as data.
 */
import "./ranking.css";
import { type ReactNode, useId } from "react";
import type { PlayerCard } from "@/domain/people";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { podiumArtwork } from "@/ui/artwork/rankArtwork";
import { TaggedName } from "@/ui/avatars/TaggedName";
import { Pressable } from "@/ui/buttons/Pressable";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { Icon } from "@/ui/icons/Icon";
import { Illustration } from "@/ui/surfaces/Illustration";

export interface PodiumPlace {
  key: string;
  /**
   * Limited to the ranks that have podium artwork, so the lookup in Entry needs no fallback.
   */
  rank: keyof typeof podiumArtwork;
  /** Usually a portrait that fills its place. */
  figure: ReactNode;
  player: Pick<PlayerCard, "name" | "appearance" | "allianceTag">;
  friend?: boolean;
  value: ReactNode;
  unit: ReactNode;
  /**
   * Marks the player's own place, which replaces the caption with `currentLabel` or, without one,
   * the general text for "you".
   */
  current?: boolean;
  /** Below the score, unless there is a `detail` or it is the player's own place. */
  caption?: ReactNode;
  /**
   * Shown for any place that has it, even the player's own. For other players it also suppresses
   * `caption`.
   */
  detail?: ReactNode;
  onOpen?: () => void;
  /**
   * Has an effect only together with `onOpen`, as the name of the button.
   */
  openLabel?: string;
}

interface PodiumProps {
  places: readonly PodiumPlace[];
  label: string;
  /** Shown below the player's own place. */
  currentLabel?: string;
  className?: string;
}

export function Podium({ places, label, currentLabel, className }: PodiumProps) {
  return (
    <ol className={joinClasses("ds-podium", className)} aria-label={label}>
      {places.map(({ key, ...place }) => (
        <li
          key={key}
          className="ds-podium__place"
          data-rank={place.rank}
          data-current={place.current || undefined}
        >
          <Entry {...place} currentLabel={currentLabel} />
        </li>
      ))}
    </ol>
  );
}

/**
 * `key` is left out because React needs it on the list item and the entry has no use for it.
 */
function Entry({
  currentLabel,
  onOpen,
  openLabel,
  ...place
}: Omit<PodiumPlace, "key"> & Pick<PodiumProps, "currentLabel">) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  // Joins the button to its details through aria-describedby, so place, friendship and score are
  // still announced although the label names only the action. The id must be unique per entry,
  // since several stand on one page.
  const id = useId();
  const { rank, figure, player, friend, value, unit, current, caption, detail } = place;
  // Built once and used by both forms below, so an entry looks the same with or without a button.
  // The crest and the number on the portrait are hidden from screen readers; the details repeat
  // the rank as text for them.
  const content = (
    <>
      <span className="ds-podium__portrait">
        <span className="ds-podium__figure">{figure}</span>
        <span className="ds-podium__crest" aria-hidden="true">
          <Illustration
            name={podiumArtwork[rank]}
            icon={rank === 1 ? "trophy" : "medal"}
            size="fill"
          />
        </span>
        <span className="ds-podium__rank" aria-hidden="true">
          {format(rank)}
        </span>
      </span>
      <span className="ds-podium__step">
        <span className="ds-podium__name-row">
          <TaggedName player={player} className="ds-podium__name">
            {player.name}
          </TaggedName>
          {friend && <Icon name="friends" size="sm" className="text-ds-success" />}
        </span>
        <span id={id} className="ds-podium__details">
          <span className="sr-only">{t("leaderboard.place", { n: format(rank) })} </span>
          {friend && <span className="sr-only">{t("leaderboard.friend")} </span>}
          <span className="ds-podium__score">
            <span className="ds-podium__value">{value}</span> {unit}
          </span>
          {(current || (caption && !detail)) && (
            <span className="ds-podium__caption">
              {current ? (currentLabel ?? t("leaderboard.you")) : caption}
            </span>
          )}
          {detail}
        </span>
      </span>
    </>
  );
  // Without an action, a plain element avoids a button that does nothing.
  if (!onOpen) return <div className="ds-podium__entry">{content}</div>;
  return (
    <Pressable
      className="ds-podium__entry"
      label={openLabel}
      aria-describedby={id}
      onClick={onOpen}
    >
      {content}
    </Pressable>
  );
}
