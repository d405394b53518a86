/*
 * Shows a button that opens the hub of one game and, while it can't, points to the reason. The
 * connection, the list of games and the game's own entry decide between three cases: the button
 * works, it is off with a line below it, or it is off and described by the page's notice about the
 * list.
 */
import { useId } from "react";
import { useGameProfile, useGames } from "@/catalog/online/useGames";
import { paths } from "@/catalog/paths";
import { useOffline } from "@/core/connection/connectivityContext";
import { useLanguage } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";

interface NewsGameActionProps {
  gameId: string;
  /** Id of the page's notice about the list of games. */
  catalogNoticeId?: string;
}

/** A button that opens the game of a news item. */
export function NewsGameAction({ gameId, catalogNoticeId }: NewsGameActionProps) {
  const { t } = useTranslation();
  const language = useLanguage();
  const navigate = useAppNavigate();
  const offline = useOffline();
  const { loading, failed } = useGames();
  const game = useGameProfile(gameId);
  const lineId = useId();
  const unsure = loading || failed;
  // A game that isn't in the list gives undefined here, and `=== true` makes that count as closed.
  const canOpen = !offline && !unsure && game?.availability.available === true;
  // False while the list is loading or has failed, since nothing can be said about the game yet.
  // It is also set when the button works, so the line below needs its own check of `canOpen`.
  const reason = offline ? "eventsPage.gameOffline" : !unsure && "gamesPage.unavailable";

  return (
    <>
      <Button
        variant="neutral"
        size="sm"
        block
        icon={<Icon name="play" size="sm" />}
        disabled={!canOpen}
        aria-describedby={canOpen ? undefined : reason ? lineId : catalogNoticeId}
        onClick={() => navigate(paths.game.hub(gameId))}
      >
        {game
          ? t("eventsPage.openGame", { game: game.names[language] })
          : t("eventsPage.openGameFallback")}
      </Button>
      {!canOpen && reason && (
        <p id={lineId} role="status" className="text-ds-muted text-ds-xs">
          {t(reason)}
        </p>
      )}
    </>
  );
}
