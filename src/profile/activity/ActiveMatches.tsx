/*
 * Shows the matches still in progress, with rows that lead back into the game. The parent passes
 * in the match state and the card lookup, so nothing is fetched here. The section picks one of
 * four views: an error with retry, a one-row skeleton, an empty notice or the list. Each match is
 * paired with its catalogue card by game id, and the row can be pressed only if that card was
 * found.
 */
import type { MatchSummary, MyMatchesState } from "@/account/myMatches";
import type { GameCard } from "@/catalog/gameCard";
import { paths } from "@/catalog/paths";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { Pressable } from "@/ui/buttons/Pressable";
import { Icon } from "@/ui/icons/Icon";
import { GameIcon } from "@/ui/lobby/GameIcon";
import { Badge } from "@/ui/surfaces/Badge";
import { ListSkeleton } from "@/ui/surfaces/ListSkeleton";
import { PageSection } from "@/ui/surfaces/PageSection";
import { RetryState } from "@/ui/surfaces/RetryState";
import { matchNames } from "./matchNames";
import { NoMatches } from "./NoMatches";

interface ActiveMatchesProps {
  history: MyMatchesState;
  cardOf: (gameId: string) => GameCard | undefined;
}

export function ActiveMatches({ history, cardOf }: ActiveMatchesProps) {
  const { t } = useTranslation();
  const { matches, failed, reload } = history;

  const content = () => {
    // Failure is tested first, because after a failed load `matches` may still be unset and the
    // skeleton would then hide the retry button. It also wins over rows that are already there.
    if (failed) return <RetryState message={t("activity.loadFailed")} onRetry={reload} />;
    if (!matches) return <ListSkeleton rows={1} />;
    if (matches.active.length === 0) {
      return <NoMatches icon="board" tone="special" title={t("activity.activeEmpty")} />;
    }
    return (
      <ul className="flex flex-col gap-ds-row">
        {matches.active.map((match) => (
          <li key={match.id}>
            <ActiveMatch match={match} card={cardOf(match.gameId)} />
          </li>
        ))}
      </ul>
    );
  };

  return <PageSection title={t("activity.inProgress")}>{content()}</PageSection>;
}

function ActiveMatch({ match, card }: { match: MatchSummary; card: GameCard | undefined }) {
  const { t, language } = useTranslation();
  const navigate = useAppNavigate();
  // Shared by both row variants below. Without a card the icon and the resume badge drop out and a
  // fallback text replaces the title, while the player names and the turn badge stay.
  const content = (
    <>
      {card && <GameIcon src={card.iconArtwork} className="size-14 shrink-0" />}
      <span className="match-row__copy">
        <span className="match-row__head">
          <span className="truncate font-extrabold">
            {card?.title ?? t("gamesPage.unavailable")}
          </span>
          {match.myTurn && (
            <Badge tone="success" size="sm" className="match-row__turn">
              {t("activity.yourTurn")}
            </Badge>
          )}
        </span>
        <span className="text-ds-muted text-ds-xs">{matchNames(match, { t, language })}</span>
      </span>
      {card && (
        <Badge tone="primary" icon={<Icon name="play" size="sm" />} className="shrink-0">
          {t("activity.resume")}
        </Badge>
      )}
    </>
  );
  // With no card the row is a plain div without a click handler, so a game missing from the
  // catalogue can't be resumed from here.
  if (!card) return <div className="ds-card match-row">{content}</div>;
  return (
    <Pressable
      className="ds-card match-row"
      onClick={() => navigate(paths.game.resume(match.gameId))}
    >
      {content}
    </Pressable>
  );
}
