import type { ReactNode } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { Redirect } from "@/navigation/Redirect";
import { useRouteGameId } from "@/navigation/router";
import { useGoBack } from "@/navigation/useGoBack";
import { IconButton } from "@/ui/buttons/IconButton";
import { PlayerPage } from "@/ui/surfaces/PlayerPage";
import { GameLoadingScreen } from "../GameLoadingScreen";
import { paths } from "../paths";
import { CatalogNotice } from "./CatalogNotice";
import type { GameProfile } from "./gameProfile";
import { useGameProfile, useGames } from "./useGames";

interface GameRouteGuardProps {
  /** What to do where the server's list cannot be read. */
  onCatalogFailure?: "redirect" | "retry";
  children: (gameId: string, profile: GameProfile) => ReactNode;
}

/** Shows a screen about the game of the open route, once the server has told of that game. */
export function GameRouteGuard({ onCatalogFailure = "redirect", children }: GameRouteGuardProps) {
  const { t } = useTranslation();
  const gameId = useRouteGameId();
  const goBack = useGoBack(paths.games);
  const games = useGames();
  const profile = useGameProfile(gameId);
  if (gameId === null) return <Redirect to={paths.games} />;
  if (profile) return children(gameId, profile);
  if (games.loading) {
    const label = t("loading.game");
    return <GameLoadingScreen fullscreen icon="games" label={label} artwork={`${gameId}.webp`} />;
  }
  if (games.failed && onCatalogFailure === "retry") {
    return (
      <PlayerPage pattern="hub">
        <IconButton icon="arrowPrev" label={t("local.back")} onClick={goBack} />
        <CatalogNotice {...games} />
      </PlayerPage>
    );
  }
  return <Redirect to={paths.games} />;
}
