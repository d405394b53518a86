import { FINISHED_PHASE, type GameState } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { type CardCode, reconcileHand } from "./identity";

/** What a new state says about the viewer's hand. */
export interface HandUpdate {
  /** The hand in the state; empty when the state came without cards. */
  shown: readonly CardCode[];
  /** Cards of this deal that are no longer in any hand. */
  gone: readonly CardCode[];
  /** Number of cards that the viewer holds. */
  expected: number;
  /** The kept hand belongs to another deal or another player. */
  isOtherHand: boolean;
}

/** The hand of the player at this device. It is kept because some updates come without cards. */
export interface HeldHand {
  readonly cards: readonly CardCode[];
  /** No card is missing, so the player can choose one. */
  readonly complete: boolean;
  /** On a shared device: the cards are hidden while it is passed on. */
  readonly hidden: boolean;
  /**
   * Updates the hand from a new state; `news` is null for spectators. Requests the state again when
   * cards are missing.
   */
  follow(state: GameState, news: HandUpdate | null): void;
}

export function createHeldHand(table: Pick<BaseGameModule, "host">): HeldHand {
  /** The `moveSeq` of the last request, so that each state is requested only once. */
  let askedAt: number | null = null;

  const held = {
    cards: [] as CardCode[],
    complete: false,
    hidden: false,
    follow({ moveSeq, phase }: GameState, news: HandUpdate | null) {
      if (!news) {
        Object.assign(held, { cards: [], complete: false });
        return;
      }
      const { shown, gone, expected, isOtherHand } = news;
      // On a shared device, a state without cards means that they must stay hidden while it is
      // passed on.
      if (table.host?.match.myPlayerId === null) {
        const complete = shown.length === expected;
        Object.assign(held, { cards: [...shown], complete, hidden: !complete });
        return;
      }
      const { hand, stale } = reconcileHand(isOtherHand ? [] : held.cards, shown, gone, expected);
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
