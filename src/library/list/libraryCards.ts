import { type GameCard, gameCard } from "@/catalog/gameCard";
import { gameCatalog } from "@/catalog/games";

/**
 * The server's games, followed by those that need no server. Without `serverCards`, all games of
 * the catalog.
 */
export function libraryCards(
  language: "fa" | "en",
  serverCards?: readonly GameCard[],
): readonly GameCard[] {
  const isOwn = (id: string) => !serverCards?.some((card) => card.id === id);
  const others = gameCatalog.filter(({ id, online }) => !serverCards || (!online && isOwn(id)));
  return [...(serverCards ?? []), ...others.map((game) => gameCard(game, language))];
}
