/*
 * Renders one game of the gallery as a list item: a pressable area that starts the game and,
 * beside it, an optional link to its guide. The link sits outside the pressable area, since
 * interactive elements must not be nested. The line about players is worded by `playersText` from
 * the catalog's numbers.
 */
import type { CatalogEntry } from "@/catalog/games";
import { listFormat, numberFormat } from "@/core/format";
import type { Language } from "@/domain/settingsTypes";
import type { Translate } from "@/i18n/translation";
import { useTranslation } from "@/i18n/useTranslation";
import { gameArtwork } from "@/ui/artwork/gameArtwork";
import { iconSizes } from "@/ui/artwork/iconSizes";
import { Picture } from "@/ui/artwork/Picture";
import { Pressable } from "@/ui/buttons/Pressable";
import { Icon } from "@/ui/icons/Icon";
import type { SiteGuide } from "../siteGuides";

/**
 * Passed as the picture's width and height, separately from the display width below, which only
 * goes into the choice of file.
 */
const ICON_PX = 192;
/** Display width, from which the browser chooses the file. */
const SHOWN_PX = 88;

interface LandingGameCardProps {
  game: CatalogEntry;
  /**
   * Selects the game's name and the number format. The other texts come from `useTranslation`, so
   * this should be the same language, as it is in the gallery.
   */
  locale: Language;
  onPlay: (gameId: string) => void;
  /** The blog's guide, if there is one. */
  guide?: SiteGuide;
}

export function LandingGameCard({ game, locale, onPlay, guide }: LandingGameCardProps) {
  const { t } = useTranslation();
  const name = game.names[locale];
  const icon = gameArtwork(game.artwork, "icon");
  return (
    <li className="landing-game-card">
      <Pressable
        className="landing-game-entry"
        label={t("website.gallery.openGame", { game: name })}
        onClick={() => onPlay(game.id)}
        data-play={game.id}
      >
        <span className="landing-game-art">
          <Picture
            src={icon}
            {...iconSizes(icon, SHOWN_PX)}
            width={ICON_PX}
            height={ICON_PX}
            loading="lazy"
            fallback={<Icon name="games" size="xl" />}
          />
          <span className="landing-game-play">
            <Icon name="play" size="sm" />
            {t("website.gallery.play")}
          </span>
        </span>
        <span className="landing-game-copy">
          <span className="landing-game-name">{name}</span>
          <span className="landing-game-subtitle">{t(`${game.hubKey}.cardSubtitle`)}</span>
          <span className="landing-game-fact">
            <Icon name={game.players.max === 1 ? "profile" : "friends"} size="sm" />
            {playersText(game.players, locale, t)}
          </span>
        </span>
      </Pressable>
      {guide && (
        <a className="landing-game-guide" href={guide.url}>
          {t("website.gallery.gameGuide", { game: name })}
          <Icon name="arrowNext" size="sm" />
        </a>
      )}
    </li>
  );
}

/**
 * Words the number of players, trying the most specific form first: an explicit list, then a
 * single number, then an upper limit.
 */
function playersText(
  { min, max, counts }: CatalogEntry["players"],
  language: Language,
  t: Translate,
): string {
  const { format } = numberFormat(language);
  // For games that allow only certain numbers. With `counts` of 2 and 4, English yields "2 or 4",
  // where a plain range would wrongly include 3. Each number is formatted before joining, so it
  // has the language's digits.
  if (counts) {
    const players = listFormat(language, { type: "disjunction" }).format(
      counts.map((n) => format(n)),
    );
    return t("hub.playerRange", { count: max, players });
  }
  // With `min` and `max` both 2, the text gets a single 2 instead of a limit.
  if (min === max) return t("hub.playerRange", { count: max, players: format(max) });
  // `min` isn't passed on here: a game for 2 to 6 players is described by the 6 alone.
  return t("website.gallery.upToPlayers", { count: max });
}
