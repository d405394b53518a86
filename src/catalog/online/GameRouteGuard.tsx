import type { ReactNode } from "react";
import { useOffline } from "@/core/connection/connectivityContext";
import { useTranslation } from "@/i18n/useTranslation";
import { Redirect } from "@/navigation/Redirect";
import { useRouteGameId } from "@/navigation/router";
import { useGoBack } from "@/navigation/useGoBack";
import { IconButton } from "@/ui/buttons/IconButton";
import { GameLoadingScreen } from "@/ui/surfaces/GameLoadingScreen";
import { PlayerPage } from "@/ui/surfaces/PlayerPage";
import { paths } from "../paths";
import { CatalogNotice } from "./CatalogNotice";
import type { GameProfile } from "./gameProfile";
import { useGameProfile, useGames } from "./useGames";

interface GameRouteGuardProps {
  /** Used until the server's list has loaded. Without it, the screen waits. */
  meanwhile?: GameProfile | undefined;
  children: (gameId: string, profile: GameProfile) => ReactNode;
}

/**
 * Waits for the server's data about the route's game before it shows the screen. Doesn't redirect
 * while waiting, because the address may be an invitation or a running match.
 */
export function GameRouteGuard({ meanwhile, children }: GameRouteGuardProps) {
  const { t } = useTranslation();
  const gameId = useRouteGameId();
  const goBack = useGoBack(paths.games);
  const games = useGames();
  const listed = useGameProfile(gameId);
  const profile = listed ?? (games.profiles.length === 0 ? meanwhile : undefined);
  const offline = useOffline();
  if (gameId === null) return <Redirect to={paths.games} />;
  if (profile) return children(gameId, profile);
  if (games.loading || offline) {
    const label = t("loading.game");
    return <GameLoadingScreen fullscreen icon="games" label={label} artwork={`${gameId}.webp`} />;
  }
  if (games.failed) {
    return (
      <PlayerPage pattern="hub">
        <IconButton icon="arrowPrev" label={t("local.back")} onClick={goBack} />
        <CatalogNotice {...games} />
      </PlayerPage>
    );
  }
  return <Redirect to={paths.games} />;
}
