import { useTranslation } from "@/i18n/useTranslation";
import { GameLoadingScreen } from "@/ui/surfaces/GameLoadingScreen";
import { Illustration } from "@/ui/surfaces/Illustration";
import { Skeleton } from "@/ui/surfaces/Skeleton";

interface RouteLoaderProps {
  /** Artwork and name of the game that the screen is about. */
  artwork?: string;
  gameName?: string;
}

/** Shown while a screen is loading. */
export function RouteLoader({ artwork, gameName }: RouteLoaderProps) {
  const { t } = useTranslation();
  if (artwork) {
    const label = t("loading.game");
    return <GameLoadingScreen fullscreen artwork={artwork} gameName={gameName} label={label} />;
  }
  return (
    <div role="status" aria-busy="true" className="qeb-route-loader">
      <Illustration name="games" icon="grid" tone="info" />
      <p>{t("loading.screen")}</p>
      <Skeleton />
      <Skeleton />
    </div>
  );
}
