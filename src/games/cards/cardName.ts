import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { type CardCode, rankLabel, rankOf, SUIT_SYMBOLS, type Suit, suitOf } from "./identity";

/* These functions need the texts of `cardTexts` in the game's own texts. */

type Texts = Pick<BaseGameModule, "text" | "fmt">;

export function cardName(table: Texts, card: CardCode): string {
  return table.text("ui.cardName", {
    rank: rankName(table, card),
    suit: suitName(table, suitOf(card)),
  });
}

export function rankName(table: Texts, card: CardCode): string {
  const rank = rankOf(card);
  return rank <= 10 ? table.fmt()(rank) : table.text(`ui.rank.${rankLabel(rank)}`);
}

export function suitName(table: Texts, suit: Suit): string {
  return table.text(`ui.suit.${suit}`);
}

/** For example "♠ spades". */
export function suitLabel(table: Texts, suit: Suit): string {
  return `${SUIT_SYMBOLS[suit]} ${suitName(table, suit)}`;
}
