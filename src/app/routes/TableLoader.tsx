import { useEffect } from "react";
import { gameCatalog } from "@/catalog/games";
import { preloadGameNow } from "@/catalog/preloadGame";
import { useLanguage } from "@/i18n/useFormats";
import { useRouteParams } from "@/navigation/router";
import { RouteLoader } from "./RouteLoader";

/** Shows the game's loading screen, which the table then continues. */
export function TableLoader() {
  const { gameId } = useRouteParams();
  const language = useLanguage();
  // Loads the game's files in parallel with the code that all tables share.
  useEffect(() => preloadGameNow(gameId!), [gameId]);
  const game = gameCatalog.find(({ id }) => id === gameId);
  return <RouteLoader artwork={game?.artwork} gameName={game?.names[language]} />;
}
