/*
 * Renders one past season as a list item: a heading, then either a line saying that nobody
 * finished or an ordered list with one button per finisher. The fields of a finisher record are
 * spread into its row as props, and openProfile is passed down beside them until a click calls it
 * with the player's publicId. Heights are held in centimetres and go through toMetres and the
 * number format before they appear.
 */
import { isolateText } from "@/core/format";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import type { HallFinisher, HallSeason } from "@/season/seasonRecords";
import { Avatar } from "@/ui/avatars/Avatar";
import { TaggedName } from "@/ui/avatars/TaggedName";
import { Pressable } from "@/ui/buttons/Pressable";
import { toMetres } from "@/ui/ladder/altitude";
import { CampBadge } from "@/ui/ladder/CampBadge";
import { HonorBadge } from "@/ui/ladder/HonorBadge";
import { RankPlace } from "@/ui/ladder/RankPlace";
import { SeasonHeading } from "./SeasonHeading";

interface HallSeasonCardProps {
  hallSeason: HallSeason;
  openProfile: (publicId: string) => void;
}

/** A past season with its best climbers. */
export function HallSeasonCard({ hallSeason, openProfile }: HallSeasonCardProps) {
  const { t } = useTranslation();
  // Nothing here sorts the finishers, so the numbered list is only right if the record already has
  // them in order of place.
  const { season, finishers } = hallSeason;
  return (
    <li className="ds-card season-result">
      <SeasonHeading season={season} />
      {finishers.length === 0 ? (
        <p className="text-ds-muted text-ds-sm">{t("damavand.hall.noFinishers")}</p>
      ) : (
        <ol aria-label={t("damavand.hall.finishers")} className="season-finishers">
          {finishers.map((finisher) => (
            <li key={finisher.player.publicId}>
              <Finisher {...finisher} openProfile={openProfile} />
            </li>
          ))}
        </ol>
      )}
    </li>
  );
}

/**
 * The button's label only speaks of opening the profile, so aria-describedby points to the span
 * that holds place and height. An honor takes the position of the camp badge, and the arrow's
 * height appears only for players who reached the summit.
 */
function Finisher({
  place,
  player,
  honor,
  camp,
  summit,
  arrowCm,
  altitudeCm,
  openProfile,
}: HallFinisher & Pick<HallSeasonCardProps, "openProfile">) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  // Besides being the argument of openProfile, publicId joins the place to form the id of the
  // description: "abc" in place 2 gives "abc-2". Change both spots together, or the reference
  // breaks.
  const { name, avatar, avatarUrl, appearance, publicId } = player;
  return (
    <Pressable
      scale="control"
      className="season-finisher"
      label={t("friends.openProfile", { name: isolateText(name) })}
      aria-describedby={`${publicId}-${place}`}
      onClick={() => openProfile(publicId)}
    >
      <RankPlace rank={place} />
      <span className="season-finisher__portrait">
        <Avatar
          url={avatarUrl}
          avatar={avatar}
          appearance={appearance}
          mark={player}
          className="size-9"
        />
      </span>
      <TaggedName player={player} className="season-finisher__name truncate font-extrabold">
        {name}
      </TaggedName>
      <span className="season-finisher__honor">
        {honor ? (
          <HonorBadge honor={honor} size="sm" />
        ) : (
          <CampBadge camp={camp} summit={summit} size="sm" />
        )}
      </span>
      <span id={`${publicId}-${place}`} className="contents">
        <span className="season-finisher__height">
          <span className="sr-only">{t("damavand.hall.finalPlace", { n: format(place) })} </span>
          <strong>{format(toMetres(altitudeCm))}</strong> {t("damavand.metres")}
        </span>
        {summit && (
          <small className="season-finisher__arrow">
            {t("damavand.arrow", { n: format(toMetres(arrowCm)) })}
          </small>
        )}
      </span>
    </Pressable>
  );
}
