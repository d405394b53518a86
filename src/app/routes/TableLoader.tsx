import { useEffect } from "react";
import { gameCatalog } from "@/catalog/games";
import { preloadGameNow } from "@/catalog/preloadGame";
import { useLanguage } from "@/i18n/useFormats";
import { useRouteParams } from "@/navigation/router";
import { RouteLoader } from "./RouteLoader";

/** Shows the scene of the game that an address names, which its table goes on with. */
export function TableLoader() {
  const { gameId } = useRouteParams();
  const language = useLanguage();
  // Its own files come beside those that all tables need, not after them.
  useEffect(() => preloadGameNow(gameId!), [gameId]);
  const game = gameCatalog.find(({ id }) => id === gameId);
  return <RouteLoader artwork={game?.artwork} gameName={game?.names[language]} />;
}
