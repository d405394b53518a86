/*
 * Shows up to three facts about a player as a list, leaving out those that are unknown. The
 * province and the game arrive as codes and are first turned into a name and a game card; a code
 * without a match counts as unknown. The game is a button to its hub if it's available, and plain
 * text otherwise.
 */
import "./profile.css";
import { useGameCards } from "@/catalog/online/useGames";
import { paths } from "@/catalog/paths";
import { useDateTimeFormat, useLanguage } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { Pressable } from "@/ui/buttons/Pressable";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { Icon } from "@/ui/icons/Icon";
import { GameIcon } from "@/ui/lobby/GameIcon";
import type { PlayerProfile } from "./playerProfile";
import { provinceName } from "./provinces";

interface ProfileFactsProps
  extends Pick<PlayerProfile, "province" | "favoriteGame" | "memberSince"> {
  className?: string;
}

/** Favourite game, province and date of registration. */
export function ProfileFacts({
  province,
  favoriteGame,
  memberSince,
  className,
}: ProfileFactsProps) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  // Month and year are formatted apart, so the translated sentence can place them freely.
  // memberSince is in seconds and the formatters take milliseconds, hence the factor of 1000:
  // 1700000000 becomes 1700000000000, a day in November 2023.
  const month = useDateTimeFormat({ month: "long" });
  const year = useDateTimeFormat({ year: "numeric" });
  const place = provinceName(province, useLanguage());
  // Stays undefined until the cards are there, so the favourite game can appear later than the
  // other facts.
  const game = useGameCards().cards.find(({ id }) => id === favoriteGame);
  // Avoids an empty list element. A memberSince of 0 counts as missing here and below.
  if (!place && !game && !memberSince) return null;

  // Shared by the button and the plain version, so both look the same apart from the arrow.
  const favorite = game && (
    <>
      <GameIcon src={game.iconArtwork} className="size-9" />
      <span className="flex min-w-0 flex-col items-start">
        <span className="text-ds-2xs text-ds-muted">{t("profile.favoriteLabel")}</span>
        <span className="max-w-full truncate">{game.title}</span>
      </span>
    </>
  );
  return (
    <ul className={joinClasses("profile-facts", className)} data-testid="profile-facts">
      {game && (
        <li>
          {game.available ? (
            <Pressable
              scale="control"
              label={t("profile.openGame", { game: game.title })}
              className="profile-fact"
              onClick={() => navigate(paths.game.hub(game.id))}
            >
              {favorite}
              <Icon name="next" size="sm" />
            </Pressable>
          ) : (
            <span className="profile-fact">{favorite}</span>
          )}
        </li>
      )}
      {place && (
        <li className="profile-fact">
          <Icon name="location" size="sm" />
          {place}
        </li>
      )}
      {memberSince && (
        <li className="profile-fact">
          <Icon name="calendar" size="sm" />
          {t("profile.memberSinceLine", {
            month: month.format(memberSince * 1000),
            year: year.format(memberSince * 1000),
          })}
        </li>
      )}
    </ul>
  );
}
