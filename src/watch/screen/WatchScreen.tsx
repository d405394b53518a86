import { useEffect, useState } from "react";
import { lateJourney } from "@/analytics/lateJourney";
import { useGames } from "@/catalog/online/useGames";
import { createStore } from "@/core/store";
import { useForegroundHold } from "@/core/update/foregroundHold";
import { useStore } from "@/core/useStore";
import { useLanguage } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { emptyCompanionMemory } from "@/match/online/companion/records";
import { LateChatDrawerButton } from "@/match/online/LateChatDrawerButton";
import { WatcherCount } from "@/match/online/WatcherCount";
import { useTableMenu } from "@/match/shell/useTableMenu";
import type { WatchList, WatchOrigin } from "@/social/watching/watchState";
import { gameArtwork } from "@/ui/artwork/gameArtwork";
import { Button } from "@/ui/buttons/Button";
import { GameStage } from "@/ui/hud/GameStage";
import { GameTopbar } from "@/ui/hud/GameTopbar";
import { TablePage } from "@/ui/hud/TablePage";
import { Icon } from "@/ui/icons/Icon";
import { GameLoadingScreen } from "@/ui/surfaces/GameLoadingScreen";
import { canShowGame } from "../live/canShowGame";
import { CompanionDrawer, SpectatorCompanion } from "./CompanionDrawer";
import { useNextWatch } from "./useNextWatch";
import { useFreshLists, useWatchedMatch } from "./useWatchedMatch";
import { useWatchHint } from "./useWatchHint";
import { WatchNotice } from "./WatchNotice";
import { WatchTable } from "./WatchTable";
import { NOTHING_WATCHED } from "./watchedMatch";

export interface WatchScreenProps {
  matchId: string;
  origin: WatchOrigin;
  /** The list from which the match was opened. */
  list: WatchList | null;
  onExit: () => void;
  onChangeGame: () => void;
  onWatchNext: (matchId: string) => void;
  onPlayGame: (gameId: string) => void;
  onAllGames: () => void;
}

const NOTHING = createStore(NOTHING_WATCHED);

/** Shows a match of other players until its end, and offers the next one. */
export function WatchScreen(props: WatchScreenProps) {
  const { matchId, origin, list, onExit } = props;
  const { t } = useTranslation();
  const language = useLanguage();
  const watched = useWatchedMatch(matchId, origin, onExit);
  const view = useStore(watched?.view ?? NOTHING);
  const { phase, gameId } = view;
  const games = useGames();
  const profile = games.byId.get(gameId ?? "");
  const next = useNextWatch(matchId, list, phase);
  const [memory] = useState(() => createStore(emptyCompanionMemory()));
  const companion = useTableMenu(() => watched?.module()?.runAction("rules"));
  const [resultShown, setResultShown] = useState(false);

  const isLive = phase === "live";
  const hasRules = watched?.module()?.supportsAction("rules") ?? false;
  const offline = useForegroundHold(isLive);
  useFreshLists(phase);
  useWatchHint(isLive && hasRules && !companion.open);
  const mayOpen = isLive && !view.covered;
  const { setOpen } = companion;
  useEffect(() => {
    if (!mayOpen) setOpen(false);
  }, [mayOpen, setOpen]);

  function watchNext(): void {
    if (!next) return;
    lateJourney.use((journey) => journey.watchEvent("next"));
    props.onWatchNext(next.matchId);
  }
  function showRules(): void {
    lateJourney.use((journey) => journey.watchEvent("rules"));
    if (companion.open) companion.showRules();
    else watched?.module()?.runAction("rules");
  }

  // The server can be newer than this build, or the list of games hasn't loaded.
  const isUnknownGame = gameId !== null && !games.loading && !(profile && canShowGame(gameId));
  const isMissing = phase === "closed" || phase === "failed" || isUnknownGame;
  const isDelayed = isLive && (view.delayed || offline);
  const news = [
    isDelayed && "watch.delayed",
    phase === "closed" && "watch.closed",
    phase === "ended" && resultShown && "watch.finished",
  ].find((key) => key !== false);
  // No button while the end of the match is animated, because it would resize the board.
  const offersNext = !isMissing && !(phase === "ended" && resultShown);
  const artwork = profile?.presentation.artwork;
  const name = profile?.names[language];
  return (
    <TablePage
      {...(artwork && { backgroundSrc: gameArtwork(artwork, "background") })}
      data-testid="watched-table"
    >
      <GameStage fit>
        <GameTopbar
          title={name ?? t("watch.title")}
          {...(artwork && { iconSrc: gameArtwork(artwork, "icon") })}
          backLabel={t("local.back")}
          onBack={onExit}
          action={
            <>
              {!isMissing && (
                <WatcherCount badge={t("watch.watching")} count={isLive ? view.spectators : null} />
              )}
              <LateChatDrawerButton />
            </>
          }
        />
        <p role="status" className="sr-only">
          {news && t(news)}
        </p>
        {isDelayed && (
          <p aria-hidden="true" className="text-center text-ds-muted text-ds-sm">
            {t("watch.delayed")}
          </p>
        )}
        <div className="relative flex min-h-0 flex-1 flex-col">
          {watched && isMissing && (
            <WatchNotice
              view={view}
              onRetry={watched.retry}
              onExit={onExit}
              {...(next && { onWatchNext: watchNext })}
            />
          )}
          {watched && profile && !isMissing && (
            <WatchTable
              {...props}
              profile={profile}
              watched={watched}
              view={view}
              next={next}
              companion={companion}
              {...(hasRules && { onHelp: showRules })}
              onWatchNext={watchNext}
              onResultShown={setResultShown}
            />
          )}
          {phase === "loading" && !isMissing && (
            <div className="fixed inset-0 z-(--ds-z-raised)">
              <GameLoadingScreen artwork={artwork} gameName={name} label={t("loading.game")} />
            </div>
          )}
        </div>
        {next && offersNext && (
          <Button
            variant="neutral"
            size="sm"
            icon={<Icon name="eye" size="sm" />}
            className="watch-next mx-2 mb-2 lg:ms-auto lg:w-80"
            disabled={view.covered}
            onClick={watchNext}
          >
            {t("watch.next")}
          </Button>
        )}
      </GameStage>
      {watched && (
        <CompanionDrawer
          open={companion.open}
          onClose={() => companion.setOpen(false)}
          onClosed={companion.afterClose}
        >
          <SpectatorCompanion
            matchId={matchId}
            seq={view.seq}
            players={view.roster}
            memory={memory}
            localTime={watched.localTime}
            onStale={watched.resync}
          />
        </CompanionDrawer>
      )}
    </TablePage>
  );
}
