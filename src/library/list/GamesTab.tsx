import { useMemo } from "react";
import { useGameCards } from "@/catalog/online/useGames";
import { useLanguage } from "@/i18n/useFormats";
import { GameLibrary } from "./GameLibrary";
import { libraryCards } from "./libraryCards";

/** Shows the server's games, or the built-in catalog until they have loaded. */
export default function GamesTab() {
  const language = useLanguage();
  const { cards, ...server } = useGameCards();
  const games = useMemo(
    () => libraryCards(language, cards.length > 0 ? cards : undefined),
    [language, cards],
  );
  return <GameLibrary cards={games} server={server} />;
}
