import { FINISHED_PHASE, type GameState } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { type CardCode, reconcileHand } from "./identity";

/** What a state says of the viewer's hand. */
export interface HandNews {
  /** The cards as they came; empty when the state came without anybody's. */
  shown: readonly CardCode[];
  /** Played, on the table or captured since the cards were dealt. */
  gone: readonly CardCode[];
  /** How many cards the viewer holds. */
  expected: number;
  /** What was held until now is of another deal, or another player's. */
  isOther: boolean;
}

/** The hand of whoever plays at this device, kept through states that come without cards. */
export interface HeldHand {
  readonly cards: readonly CardCode[];
  /** All cards are there, so that one can be played. */
  readonly complete: boolean;
  /** The device goes round: nothing is missing, though no card is to be seen. */
  readonly hidden: boolean;
  /** Follows a new state; null when nobody plays here. Reads the table again when cards are missing. */
  follow(state: GameState, news: HandNews | null): void;
}

export function createHeldHand(table: Pick<BaseGameModule, "host">): HeldHand {
  /** The position at which the table was last read again. */
  let askedAt: number | null = null;

  const held = {
    cards: [] as CardCode[],
    complete: false,
    hidden: false,
    follow({ moveSeq, phase }: GameState, news: HandNews | null) {
      if (!news) {
        Object.assign(held, { cards: [], complete: false });
        return;
      }
      const { shown, gone, expected, isOther } = news;
      // On a shared device, a state without cards is there to hide them while it goes round.
      if (table.host?.match.myPlayerId === null) {
        const complete = shown.length === expected;
        Object.assign(held, { cards: [...shown], complete, hidden: !complete });
        return;
      }
      const { hand, stale } = reconcileHand(isOther ? [] : held.cards, shown, gone, expected);
      Object.assign(held, { cards: hand, complete: !stale });
      if (!stale) return;
      if (phase === FINISHED_PHASE) held.cards = [];
      if (phase === FINISHED_PHASE || askedAt === moveSeq) return;
      askedAt = moveSeq;
      table.host?.resync?.();
    },
  };
  return held;
}
