import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { type CardCode, rankLabel, rankOf, suitOf } from "./identity";

/** The card in words; the game's texts include `cardTexts`. */
export function cardName(table: Pick<BaseGameModule, "text" | "fmt">, card: CardCode): string {
  const rank = rankOf(card);
  const isNumber = rank <= 10;
  return table.text("ui.cardName", {
    rank: isNumber ? table.fmt()(rank) : table.text(`ui.rank.${rankLabel(rank)}`),
    suit: table.text(`ui.suit.${suitOf(card)}`),
  });
}
