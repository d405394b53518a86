import { type GameCard, gameCard } from "@/catalog/gameCard";
import { gameCatalog } from "@/catalog/games";

/** All games of the catalog, followed by those that need no server. */
export function libraryCards(
  language: "fa" | "en",
  serverCards?: readonly GameCard[],
): readonly GameCard[] {
  const isOwn = (id: string) => !serverCards?.some((card) => card.id === id);
  const others = gameCatalog.filter(({ id, online }) => !serverCards || (!online && isOwn(id)));
  return [...(serverCards ?? []), ...others.map((game) => gameCard(game, language))];
}
