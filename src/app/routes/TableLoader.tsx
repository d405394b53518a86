import { gameCatalog } from "@/catalog/games";
import { useLanguage } from "@/i18n/useFormats";
import { useRouteParams } from "@/navigation/router";
import { RouteLoader } from "./RouteLoader";

/** Shows the scene of the game that an address names, which its table goes on with. */
export function TableLoader() {
  const { gameId } = useRouteParams();
  const language = useLanguage();
  const game = gameCatalog.find(({ id }) => id === gameId);
  return <RouteLoader artwork={game?.artwork} gameName={game?.names[language]} />;
}
