/*
 * Chooses trump suits and cards for a bot that sees only its own hand. `choose` sends the trump
 * phase to a scoring of suits and the playing phase to `chooseCard`, which first tries sampling if
 * the level simulates deals and otherwise follows fixed rules for leading, winning cheaply or
 * discarding. Choices are scored so that a higher score is better, and a level's bands and lapses
 * decide how far the bot strays from the best one. The helpers share one `CardChoice` record,
 * built once per decision.
 */
import { fields, listOf, nullOr, oneOf, optional } from "@/core/checks";
import { clamp, isCount } from "@/core/numbers";
import { DEFAULT_LAPSES, forLevel } from "@/runtime/bots/levels";
import { type PlausibleBand, pickPlausible, rollChance, scaleBand } from "@/runtime/bots/plausible";
import type { BotBudget, BotContext, BotLevel, BotStrategy } from "@/runtime/bots/strategy";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import {
  ACE,
  type CardCode,
  isCardCode,
  isSuit,
  rankOf,
  SUITS,
  type Suit,
  suitOf,
} from "../cards/identity";
import { rememberVoids, type SeatView, type Voids } from "./memory";
import { bestByPlayouts } from "./playouts";
import type { HokmMove } from "./rules";
import {
  beatsCard,
  followCards,
  isPlay,
  isSeat,
  nextSeat,
  otherTeam,
  SEATS,
  teamOfSeat,
  winningPlay,
} from "./tricks";

type Context = BotContext<SeatView>;
/**
 * Names the sensible steps a weaker bot may skip; the chance of each is in `Tuning.lapses`.
 */
type Lapse = "partner" | "take" | "draw" | "lead";

interface Tuning {
  /**
   * How far the bot may stray from the best choice when it names trump, leads a sure winner, or
   * discards.
   */
  call: PlausibleBand;
  cash: PlausibleBand;
  toss: PlausibleBand;
  /**
   * Chances to ignore the partner's sure trick, not to take a trick, not to draw trumps, and to
   * lead a loser.
   */
  lapses: Record<Lapse, number>;
  /** Number of simulated deals per decision; 0 disables simulation. */
  deals: number;
}

/**
 * A fixed list keeps the lapses rolled in the same order for each decision, so a seed gives
 * repeatable results.
 */
const LAPSES: readonly Lapse[] = ["partner", "take", "draw", "lead"];

/**
 * No lapses and narrow bands: a discard may drift by about one rank from the cheapest card, but
 * not from a plain card to a trump.
 */
const medium: Tuning = {
  call: { tolerance: 8, temperature: 4 },
  cash: { tolerance: 3, temperature: 1.5 },
  toss: { tolerance: 1, temperature: 0.5 },
  lapses: { partner: 0, take: 0, draw: 0, lead: 0 },
  deals: 0,
};

/**
 * Easy widens the medium bands and adds lapses. Expert keeps the medium tuning and adds simulated
 * deals, so it plays like medium whenever sampling gives no answer.
 */
const levels: Readonly<Record<BotLevel, Tuning>> = {
  easy: {
    call: scaleBand(medium.call, { tolerance: 3 }),
    cash: scaleBand(medium.cash, { tolerance: 2 }),
    toss: scaleBand(medium.toss, { tolerance: 3 }),
    lapses: { partner: DEFAULT_LAPSES.threat, take: DEFAULT_LAPSES.win, draw: 1 / 3, lead: 1 / 4 },
    deals: 0,
  },
  medium,
  expert: { ...medium, deals: 64 },
};

/** Plays by simple rules; the expert level also tracks void suits and simulates deals. */
export const strategy: BotStrategy<SeatView, HokmMove> = {
  gameId: "hokm",
  levels,

  /** Rejects states that show more than one hand, so that the bot cannot cheat. */
  readState: (raw) =>
    isView(raw) && raw.hands.filter((hand) => hand.length > 0).length <= 1 ? raw : null,

  // An empty list means the bot has nothing to do: the match is over or it is another player's
  // turn.
  actions({ state, playerId }) {
    if (state.phase === FINISHED_PHASE || state.turn !== playerId) return [];
    if (state.phase === "trump") return SUITS.map((suit) => ({ type: "trump", suit }));
    const hand = state.hands[seatOf(state, playerId)]!;
    return followCards(hand, state.trick.plays).map((card) => ({ type: "play", card }));
  },

  // The chosen card or suit is looked up among the offered actions, so the bot can only return one
  // of them. If the card is null or not on offer, the first action is used.
  choose(context, actions, budget) {
    const tuning = forLevel(levels, context);
    const seat = seatOf(context.state, context.playerId);
    if (context.state.phase === "trump") {
      const suit = chooseTrump(context.state.hands[seat]!, budget.random, tuning.call);
      return (
        actions.find((action) => action.type === "trump" && action.suit === suit) ?? actions[0]!
      );
    }
    const card = chooseCard(context.state, seat, tuning, budget);
    return actions.find((action) => action.type === "play" && action.card === card) ?? actions[0]!;
  },

  // Effort falls as the trick fills up, since the last seat has no later plays to foresee.
  effort({ state }) {
    if (state.phase === "trump") return EFFORTS.trump;
    const { length } = state.trick.plays;
    return length === 0 ? EFFORTS.lead : length === SEATS - 1 ? EFFORTS.last : EFFORTS.follow;
  },

  assess: ({ state, playerId }: Context, chosen) => {
    if (state.phase !== "playing") return null;
    const { scores, tricks, targetScore, trick, trump } = state;
    const team = teamOfSeat(seatOf(state, playerId));
    const leadIn = (pair: readonly number[]) => pair[team]! - pair[otherTeam(team)]!;
    // The view check accepts a target of zero, so 7 stands in to avoid dividing by zero.
    const target = targetScore > 0 ? targetScore : 7;
    // Match points weigh far more than tricks. With scores 3 to 1, tricks 4 to 2 and target 7,
    // this gives 2/7 + 0.6/14, about 0.33.
    const standing = clamp(leadIn(scores) / target + (0.3 * leadIn(tricks)) / 14, -1, 1);
    // There is no holder on an empty trick, so leading a card never counts as a gain.
    const holder = winningPlay(trick.plays, trump);
    const takes = holder && chosen.type === "play" && beatsCard(chosen.card, holder.card, trump);
    return takes ? { standing, gain: true } : { standing };
  },
};

const arePlays = listOf(isPlay, 0, SEATS);
/**
 * Checks only the fields the bot reads. A deck may be absent, but if it is present it must be
 * empty, so undealt cards cannot slip in.
 */
const isView = fields({
  players: listOf(isCount, SEATS),
  turn: nullOr(isCount),
  phase: oneOf("trump", "playing", FINISHED_PHASE),
  targetScore: isCount,
  hakemSeat: isSeat,
  trump: nullOr(isSuit),
  hands: listOf(listOf(isCardCode), SEATS),
  handSizes: listOf(isCount, SEATS),
  deck: optional(listOf(isCardCode, 0)),
  playedCards: listOf(isCardCode),
  trick: fields({ leaderSeat: isSeat, plays: arePlays }),
  lastTrick: nullOr(fields({ plays: arePlays })),
  tricks: listOf(isCount, 2),
  scores: listOf(isCount, 2),
});

const EFFORTS = { trump: 0.55, lead: 0.5, follow: 0.35, last: 0.2 };
/** Weights: suit length outranks card ranks when naming trump, and trumps are discarded last. */
const LENGTH_SCORE = 100;
/**
 * More than any rank, so the lowest trump at 102 still costs more than a plain ace at 14.
 */
const TRUMP_COST = 100;

/**
 * An unknown player falls back to seat 0, which keeps the index valid.
 */
function seatOf({ players }: SeatView, playerId: number): number {
  return Math.max(0, players.indexOf(playerId));
}

/**
 * Five cards of one suit add at most 60 in ranks, less than the 100 for one more card, so length
 * decides first: 2, 3, 4 score 309 and beat ace and king with 227. An empty suit scores 0.
 */
function chooseTrump(hand: readonly CardCode[], random: () => number, band: PlausibleBand): Suit {
  const scored = SUITS.map((suit) => {
    const ranks = hand.filter((card) => suitOf(card) === suit).map(rankOf);
    const score = ranks.reduce((sum, rank) => sum + rank, LENGTH_SCORE * ranks.length);
    return { candidate: suit, score };
  });
  return pickPlausible(scored, random, band);
}

interface CardChoice {
  state: SeatView;
  seat: number;
  hand: readonly CardCode[];
  legal: readonly CardCode[];
  trump: Suit;
  voids: Voids | null;
  tuning: Tuning;
  random: () => number;
}

function chooseCard(
  state: SeatView,
  seat: number,
  tuning: Tuning,
  budget: BotBudget,
): CardCode | null {
  const hand = state.hands[seat]!;
  const { plays } = state.trick;
  const { random } = budget;
  // Lapses are rolled once, before any branch, so `misses` gives the same answer wherever it is
  // asked during this decision.
  const rolled = LAPSES.filter((lapse) => rollChance(random, tuning.lapses[lapse]));
  const misses = (lapse: Lapse) => rolled.includes(lapse);
  // Void suits are worked out only for levels that simulate. A null here also switches sampling
  // off and sends the choice to the rules below.
  const voids = tuning.deals > 0 ? rememberVoids(state, hand) : null;
  const legal = followCards(hand, plays);
  const trump = state.trump ?? "S";
  const choice: CardChoice = { state, seat, hand, legal, trump, voids, tuning, random };
  const sampled = voids && chooseBySampling(choice, voids, budget);
  if (sampled) return sampled;
  const holder = winningPlay(plays, trump);
  if (!holder) return chooseLead(choice, misses);

  const isPartners = teamOfSeat(holder.seat) === teamOfSeat(seat);
  // Nobody can overtake after the last seat; before that, the holding card must have no higher
  // card of its suit left with others.
  const isSafe = plays.length === SEATS - 1 || isMaster(choice, holder.card);
  if (isPartners && isSafe && !misses("partner")) return pickCheapest(choice, legal);
  const winners = legal.filter((card) => beatsCard(card, holder.card, trump));
  // The "take" lapse counts only against a rival. If the partner holds the trick without being
  // sure of it, the bot still tries to overtake with its cheapest winner.
  if (winners.length === 0 || (misses("take") && !isPartners)) return pickCheapest(choice, legal);
  return pickCheapest(choice, winners);
}

/** True if every higher card of the suit has been played or is in the bot's own hand. */
function isMaster({ state, hand }: CardChoice, card: CardCode): boolean {
  // An ace skips the loop and is a master at once. H12 is one if, say, H13 has been played and H14
  // is in the hand. Trumps are not considered when the card is plain.
  for (let rank = rankOf(card) + 1; rank <= ACE; rank++) {
    const higher = `${suitOf(card)}${rank}`;
    if (!state.playedCards.includes(higher) && !hand.includes(higher)) return false;
  }
  return true;
}

function chooseLead(choice: CardChoice, misses: (lapse: Lapse) => boolean): CardCode | null {
  const { legal, trump, tuning, random } = choice;
  // Drawing trumps comes before cashing plain winners, because a rival's trump could take those.
  const drawn = misses("draw") ? null : trumpToDraw(choice);
  if (drawn) return drawn;
  const plain = legal.filter((card) => suitOf(card) !== trump);
  if (misses("lead")) {
    const losers = plain.filter((card) => !isMaster(choice, card));
    // The lapse leads the highest plain card that is not a sure winner. If the hand has none, the
    // normal rules below go on.
    const [first] = losers.sort((a, b) => rankOf(b) - rankOf(a));
    if (first) return first;
  }
  const masters = plain.filter((card) => isMaster(choice, card));
  // With no sure winner, the trump surcharge in `costOf` makes this a low plain card as long as
  // one is legal.
  if (masters.length === 0) return pickCheapest(choice, legal);
  const scored = masters.map((card) => ({ candidate: card, score: rankOf(card) }));
  return pickPlausible(scored, random, tuning.cash);
}

/** Returns the highest trump if it is a sure winner and the opponents may still hold trumps. */
function trumpToDraw(choice: CardChoice): CardCode | null {
  const { state, seat, hand, trump, voids } = choice;
  const isTrump = (card: CardCode) => suitOf(card) === trump;
  // Thirteen seen trumps mean that none are left in the other hands, so drawing would be
  // pointless.
  const seen = new Set([...state.playedCards, ...hand].filter(isTrump)).size;
  // Opponents sit one and three seats on; the partner, two seats on, is left out. Without void
  // memory the rivals are assumed to hold trumps.
  const rivals = [nextSeat(seat, 1), nextSeat(seat, 3)];
  const rivalsMayHold = !voids || rivals.some((rival) => !voids[rival]!.has(trump));
  const [best] = hand.filter(isTrump).sort((a, b) => rankOf(b) - rankOf(a));
  if (!best || seen === 13 || !rivalsMayHold) return null;
  return isMaster(choice, best) ? best : null;
}

function costOf({ trump }: CardChoice, card: CardCode): number {
  return rankOf(card) + (suitOf(card) === trump ? TRUMP_COST : 0);
}

/** Picks the cheapest card, or one close to it. */
function pickCheapest(choice: CardChoice, cards: readonly CardCode[]): CardCode | null {
  if (cards.length === 0) return null;
  // Costs are negated because `pickPlausible` prefers the highest score.
  const scored = cards.map((card) => ({ candidate: card, score: -costOf(choice, card) }));
  return pickPlausible(scored, choice.random, choice.tuning.toss);
}

/** Returns null if the simple rules have to decide. */
function chooseBySampling(choice: CardChoice, voids: Voids, budget: BotBudget): CardCode | null {
  const { state, seat, legal, trump, tuning } = choice;
  const { plays } = state.trick;
  // A forced card needs no simulation, and neither does a trump worth drawing or a rival's trick
  // that the last seat can win. Those cases return early and save the budget.
  if (legal.length === 1) return legal[0]!;
  const holder = winningPlay(plays, trump);
  let candidates = legal;
  if (!holder) {
    const drawn = trumpToDraw(choice);
    if (drawn) return drawn;
  } else if (plays.length === SEATS - 1) {
    const winners = legal.filter((card) => beatsCard(card, holder.card, trump));
    // Last to play with the partner winning, the bot drops the cards that would overtake. With H12
    // from the partner and H4 and H14 in hand, only H4 remains. If all legal cards would win, they
    // all stay.
    if (teamOfSeat(holder.seat) === teamOfSeat(seat)) {
      if (winners.length < legal.length)
        candidates = legal.filter((card) => !winners.includes(card));
    } else if (winners.length > 0) {
      return pickCheapest(choice, winners);
    }
  }
  const distinct = withoutEquals(choice, candidates);
  if (distinct.length === 1) return distinct[0]!;
  // The same negated costs as in `pickCheapest` go along with the candidates.
  const scored = distinct.map((card) => ({ candidate: card, score: -costOf(choice, card) }));
  return bestByPlayouts(state, seat, scored, voids, tuning.deals, budget);
}

/** Of equivalent cards (no card between them is still out), keeps only the lowest. */
function withoutEquals({ state, hand }: CardChoice, cards: readonly CardCode[]): CardCode[] {
  const { playedCards, trick } = state;
  // Cards of the current trick are cut off the end, as they still separate ranks: with H10 on the
  // table, H9 loses to it and H11 beats it, so the two are not equal.
  const gone = playedCards.slice(0, playedCards.length - trick.plays.length);
  // Sorting a copy by suit and rising rank puts equivalent cards side by side with the lowest
  // first.
  const sorted = [...cards].sort(
    (a, b) => suitOf(a).localeCompare(suitOf(b)) || rankOf(a) - rankOf(b),
  );
  const kept: CardCode[] = [];
  for (const card of sorted) {
    // Comparing with the last kept card is enough for a run: with 5, 6 and 7 in hand, 6 touches 5,
    // and 7 does too because the 6 between them is in the hand. Only the 5 is kept.
    const last = kept.at(-1);
    const touches = (from: CardCode) => {
      for (let rank = rankOf(from) + 1; rank < rankOf(card); rank++) {
        const between = `${suitOf(card)}${rank}`;
        if (!gone.includes(between) && !hand.includes(between)) return false;
      }
      return true;
    };
    if (!last || suitOf(last) !== suitOf(card) || !touches(last)) kept.push(card);
  }
  return kept;
}
