import { useMemo } from "react";
import { useGameCards } from "@/catalog/online/useGames";
import { useLanguage } from "@/i18n/useFormats";
import { GameLibrary } from "./GameLibrary";
import { libraryCards } from "./libraryCards";

/** The library as the application opens it: the server's games, or this client's until they come. */
export default function GamesTab() {
  const language = useLanguage();
  const { cards, ...server } = useGameCards();
  const games = useMemo(
    () => libraryCards(language, cards.length > 0 ? cards : undefined),
    [language, cards],
  );
  return <GameLibrary cards={games} server={server} />;
}
