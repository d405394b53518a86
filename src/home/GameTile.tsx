/*
 * Draws one game as a button with its picture, title and category, and starts preloading the game
 * when the user shows intent to open it. Availability decides the icon, the accessible name and
 * whether waiting players are mentioned. Their number appears twice: a short badge hidden from
 * screen readers, and a full sentence only for them.
 */
import { useId } from "react";
import type { GameCard } from "@/catalog/gameCard";
import { preloadGameWhenIdle } from "@/catalog/preloadGame";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { iconSizes } from "@/ui/artwork/iconSizes";
import { Picture } from "@/ui/artwork/Picture";
import { Pressable, type PressableProps } from "@/ui/buttons/Pressable";
import { Icon } from "@/ui/icons/Icon";

const SHOWN_PX = 128;

interface GameTileProps extends Pick<PressableProps, "tabIndex"> {
  game: GameCard;
  onOpen: () => void;
  /** Number of players waiting for an opponent. */
  waiting?: number;
}

/**
 * An unavailable game is still clickable and calls `onOpen`, so the caller has to handle that
 * case.
 */
export function GameTile({ game, onOpen, waiting = 0, tabIndex }: GameTileProps) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  // Several tiles share a page, so the ids that the ARIA attributes refer to need a prefix of
  // their own.
  const id = useId();
  // A missing `available` counts as available; only an explicit false locks the tile.
  const available = game.available !== false;
  const [category] = game.categories;
  // Formatted for display; the raw `waiting` is passed separately as `count`, which selects the
  // plural form.
  const n = format(waiting);
  return (
    <Pressable
      className="ds-game-tile"
      tabIndex={tabIndex}
      label={available ? undefined : `${game.title} — ${t("gamesPage.unavailable")}`}
      aria-labelledby={available ? `${id}-title` : undefined}
      aria-describedby={`${id}-more`}
      onClick={onOpen}
      onIntent={() => preloadGameWhenIdle(game.id)}
    >
      <span className="ds-game-tile__art" data-category={category}>
        <Picture
          src={game.iconArtwork}
          {...iconSizes(game.iconArtwork, SHOWN_PX)}
          width={512}
          height={512}
          loading="lazy"
          fallback={<Icon name="games" size="xl" />}
        />
        <span className="ds-game-tile__mark" data-locked={!available || undefined}>
          <Icon name={available ? "play" : "lock"} size="sm" />
        </span>
        {available && game.online && waiting > 0 && (
          <span className="ds-game-tile__waiting" aria-hidden="true">
            {t("gamesPage.waitingShort", { n })}
          </span>
        )}
      </span>
      <span id={`${id}-title`} className="ds-game-tile__title">
        {game.title}
      </span>
      <span id={`${id}-more`} className="ds-game-tile__kind">
        {t(`gamesPage.categories.${category}`)}
        {available && game.online && waiting > 0 && (
          <span className="sr-only">{t("gamesPage.waiting", { count: waiting, n })}</span>
        )}
      </span>
    </Pressable>
  );
}
