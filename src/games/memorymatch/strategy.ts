/*
 * Chooses the bot's next flip by scoring each card that may be turned against the faces it
 * remembers. `choose` recalls the faces, scores the candidates and lets `pickPlausible` decide
 * among them. It then stores its certainty in `context.analysis`, from which `effort` and
 * `thinkMs` derive their results, so these two need the same context after `choose` has run.
 * `assess` doesn't use the memory and compares the scores alone.
 */
import { entriesOf, fields, listOf, nullOr, oneOf } from "@/core/checks";
import { clamp, isCount } from "@/core/numbers";
import { forLevel } from "@/runtime/bots/levels";
import { type PlausibleBand, pickPlausible } from "@/runtime/bots/plausible";
import type { BotLevel, BotStrategy } from "@/runtime/bots/strategy";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import {
  CARD_COUNT,
  CARDS,
  canTurn,
  FACE_COUNT,
  isCard,
  isCardList,
  type MemoryMatchState,
} from "./board";
import { type Recall, recallCards } from "./memory";

type FlipMove = { type: "flip"; index: number };
/** `isSure`: the bot turned a remembered card of a known pair. */
type Choice = { isSure: boolean };
type Faces = ReadonlyMap<number, number>;

type View = Pick<
  MemoryMatchState,
  "players" | "turn" | "phase" | "moveSeq" | "cards" | "matched" | "open" | "first" | "scores"
>;

interface Tuning extends Recall {
  /**
   * If more cards than this are unknown and no match is known, the bot turns a known card second: a
   * new one would only help the rival.
   */
  blindAt: number;
}

/**
 * The number of unknown cards can't exceed `CARD_COUNT`, so only the expert ever avoids showing a
 * new card.
 */
const levels: Readonly<Record<BotLevel, Tuning>> = {
  easy: { capacity: 4, forget: 0.4, blindAt: CARD_COUNT },
  medium: { capacity: 10, forget: 0.08, blindAt: CARD_COUNT },
  expert: { capacity: 16, forget: 0, blindAt: 4 },
};

const SURE = 100;
const NEW_CARD = 10;
/** The score of a known card without a known match. */
const LONE_CARD = 2;
/**
 * Scores that compete within one choice differ by at least 8, well above this tolerance: 100, 10
 * and 2, or 100, 10 and 0.
 */
const BAND: PlausibleBand = { tolerance: 3, temperature: 1.5 };

export const strategy: BotStrategy<View, FlipMove, Choice> = {
  gameId: "memorymatch",
  levels,

  readState: (raw) => (isView(raw) ? raw : null),

  actions({ state, playerId }) {
    if (state.phase === FINISHED_PHASE || state.turn !== playerId) return [];
    return CARDS.filter((index) => canTurn(state, index)).map((index) => ({ type: "flip", index }));
  },

  choose(context, actions, { random }) {
    const { state, playerId } = context;
    const tuning = forLevel(levels, context);
    const faces = recallCards(playerId, state, random, tuning);
    // Counts only cards that can be turned now, so matched cards don't raise the number.
    const unknown = actions.filter(({ index }) => !faces.has(index)).length;
    const scored = actions.map((candidate) => ({
      candidate,
      score: scoreOf(state, faces, candidate.index, unknown > tuning.blindAt),
    }));
    const isSure = scored.some(({ score }) => score >= SURE);
    const chosen = pickPlausible(scored, random, BAND);
    context.analysis = { isSure: isSure && faces.has(chosen.index) };
    return chosen;
  },

  effort(context) {
    const choice = context.analysis;
    return choice && (choice.isSure ? 0.1 : 0.35);
  },

  // Gives 650 to 1100 ms for a sure choice, otherwise 1100 to 1900 ms for a first card and 950 to
  // 1750 ms for a second. Without an analysis there is no time to suggest.
  thinkMs(context, _actions, _chosen, random) {
    const choice = context.analysis;
    if (!choice) return undefined;
    if (choice.isSure) return 650 + random() * 450;
    return (context.state.first === null ? 1100 : 950) + random() * 800;
  },

  assess({ state: { players, scores }, playerId }) {
    const rival = players.find((player) => player !== playerId);
    if (rival === undefined) return null;
    // Positive if the bot leads: with 8 faces, 3 pairs against 1 give 0.25.
    return { standing: clamp((scores[playerId]! - scores[rival]!) / FACE_COUNT, -1, 1) };
  },
};

/**
 * `deck` must be an empty list, although `View` omits it: this refuses a state that still carries
 * the hidden cards.
 */
const isView = fields({
  players: listOf(isCount, 2),
  turn: nullOr(isCount),
  phase: oneOf("flip", FINISHED_PHASE),
  moveSeq: isCount,
  deck: listOf(isCount, 0),
  cards: listOf(nullOr(isCount), CARD_COUNT),
  matched: isCardList,
  open: isCardList,
  first: nullOr(isCard),
  scores: entriesOf(isCount),
});

function scoreOf({ first, cards }: View, faces: Faces, index: number, hidesNews: boolean): number {
  const isKnown = faces.has(index);
  // As a first card, a known one without a known match teaches the bot nothing, so a new card
  // scores higher.
  if (first === null) {
    if (!isKnown) return NEW_CARD;
    return hasTwin(faces, index, faces.get(index)!) ? SURE : LONE_CARD;
  }
  // The open card's face comes from the state, with the memory as a fallback. If neither has it,
  // no match can be recognised.
  const wanted = cards[first] ?? faces.get(first);
  if (wanted !== undefined) {
    if (faces.get(index) === wanted) return SURE;
    // Reverses the usual preference: a known mismatch now scores 10 and a new card 2. If the match
    // of the first card is known, this is skipped, and that match has already scored `SURE`.
    if (hidesNews && !hasTwin(faces, first, wanted)) return isKnown ? NEW_CARD : LONE_CARD;
  }
  return isKnown ? 0 : NEW_CARD;
}

/** True if another remembered card has this face. */
function hasTwin(faces: Faces, index: number, face: number): boolean {
  return [...faces].some(([other, known]) => other !== index && known === face);
}
