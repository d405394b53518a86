/*
 * Runs a four-player, two-team trick game from the first deal to the final ranking. A hand begins
 * with five cards each; the hakem names trump, the rest is dealt, and cards are played until a
 * team has seven tricks. `applyMove` checks a move against the old state, changes a clone through
 * the mutating helpers, and recomputes `handSizes` at the end. A played card may complete a trick,
 * which may complete the hand, which either ends the match or deals the next hand within the same
 * move. Saved states and player views are read by separate functions, because a view lacks the
 * hidden cards.
 */
import { fields, isFlag, listOf, nullOr, oneOf } from "@/core/checks";
import { isCount } from "@/core/numbers";
import type { RulesRandom } from "@/runtime/random";
import type { GameRules, TableOptions } from "@/runtime/rules/gameRules";
import { tieredResult, unfinishedResult } from "@/runtime/rules/results";
import { createRulesKit } from "@/runtime/rules/rulesKit";
import {
  FINISHED_PHASE,
  type GameMove,
  type GameState,
  type PlayerId,
} from "@/runtime/rules/state";
import { cloneState } from "@/runtime/rules/views";
import {
  type CardCode,
  fullDeck,
  isCardCode,
  isSuit,
  isWholeDeck,
  SUITS,
  type Suit,
  suitOf,
} from "../cards/identity";
import {
  followCards,
  isPlay,
  isSeat,
  nextSeat,
  otherTeam,
  SEATS,
  type Team,
  type TrickPlay,
  teamOfSeat,
  trickWinnerSeat,
} from "./tricks";

/**
 * `plays` keeps the order of play, so `ledSuit` is the suit of its first card.
 */
export interface ResolvedTrick {
  plays: TrickPlay[];
  winnerSeat: number;
  ledSuit: Suit;
}

/**
 * A snapshot taken when a hand is won. It is needed because the next deal, made in the same move,
 * resets the tricks, the trump and the last trick.
 */
export interface HandResult {
  handNumber: number;
  winnerTeam: Team;
  tricks: number[];
  points: number;
  /** The losers took no trick. If they were the hakem's team, `hakemKot` is set instead. */
  kot: boolean;
  hakemKot: boolean;
  hakemSeat: number;
  trump: Suit;
  finalTrick: ResolvedTrick;
}

/** Pairs are indexed by team, all other lists by seat. */
export interface HokmState extends GameState {
  /**
   * The phase alternates between "trump" and "playing" from hand to hand until a target or a
   * resignation makes it "finished".
   */
  phase: "trump" | "playing" | "finished";
  options: { target: number };
  /**
   * Repeats `options.target`; `readFields` refuses a state in which the two differ.
   */
  targetScore: number;
  handNumber: number;
  /** The hakem names trump and leads the first trick of the hand. */
  hakemSeat: number;
  /**
   * Null from the deal until the hakem names a suit, so a match resigned in that time finishes
   * with no trump.
   */
  trump: Suit | null;
  hands: CardCode[][];
  /** Cards not dealt yet, in dealing order; empty once trump is named. */
  deck: CardCode[];
  /**
   * Derived from `hands`, but kept in the state so that a view with emptied hands still tells how
   * many cards each seat holds.
   */
  handSizes: number[];
  trick: { leaderSeat: number; plays: TrickPlay[] };
  lastTrick: ResolvedTrick | null;
  /** All cards played in this hand, in order. */
  playedCards: CardCode[];
  tricks: number[];
  scores: number[];
  lastHand: HandResult | null;
  winnerTeam: Team | null;
  resignedSeat: number | null;
}

export type HokmMove =
  { type: "trump"; suit: Suit } | { type: "play"; card: CardCode } | { type: "resign" };

/**
 * Seven of thirteen tricks is a majority, so only one team can get there and the hand stops at
 * once, with cards possibly unplayed.
 */
export const TRICKS_TO_WIN = 7;
const isTarget = oneOf(3, 7);
const DEFAULT_TARGET = 7;
const FULL_HAND = 13;
/**
 * Together with the two later rounds this makes a full hand: 5 + 4 + 4 = 13.
 */
const OPENING_CARDS = 5;
/** Cards per player in each round of dealing after trump is named. */
const LATER_CARDS = [4, 4];
export const POINTS = { hand: 1, kot: 2, hakemKot: 3 };

const kit = createRulesKit<HokmState>("hokm");

const rules: GameRules<HokmState> = {
  gameId: kit.gameId,
  version: 1,

  // The hakem's seat is drawn before the shuffle, and `dealOpening` needs it because dealing
  // starts at that seat. Swapping the two draws would give other cards for the same random stream.
  initialState(players, options, random) {
    if (players.length !== SEATS) {
      throw new RangeError(`Hokm needs exactly 4 players, got ${players.length}`);
    }
    const target = readTarget(options);
    const state: HokmState = {
      ...kit.newState(players, null, "trump"),
      options: { target },
      targetScore: target,
      handNumber: 1,
      hakemSeat: random.oneOf([0, 1, 2, 3]),
      trump: null,
      hands: [],
      deck: [],
      handSizes: [],
      playedCards: [],
      trick: { leaderSeat: 0, plays: [] },
      lastTrick: null,
      lastHand: null,
      tricks: [0, 0],
      scores: [0, 0],
      winnerTeam: null,
      resignedSeat: null,
    };
    dealOpening(state, random);
    return withHandSizes(state);
  },

  validateMove(state, playerId, move) {
    checkMove(state, playerId, move);
  },

  // The check comes before the clone, so a refused move throws without touching anything. A
  // resignation returns early and skips `bumpMove`; trump and card moves go through it.
  applyMove(state, playerId, move, random) {
    const checked = checkMove(state, playerId, move);
    const next = cloneState(state);
    const seat = kit.seatOf(state, playerId);
    if (checked.type === "resign") {
      next.resignedSeat = seat;
      finish(next, otherTeam(teamOfSeat(seat)), "resign");
      return withHandSizes(next);
    }
    if (checked.type === "trump") nameTrump(next, checked.suit);
    else playCard(next, seat, checked.card, random);
    return withHandSizes(kit.bumpMove(next));
  },

  checkResult({ players, winner, winnerTeam, resignedSeat }) {
    // Both fields are null until `finish` sets them together.
    if (winner === null || winnerTeam === null) return unfinishedResult();
    const playersOf = (team: Team) => players.filter((_, seat) => teamOfSeat(seat) === team);
    // Without a resignation the index is -1, which yields undefined; no player matches it, and the
    // stable sort leaves the losers in seat order. If player 2 at seat 1 resigned, losers [2, 4]
    // become [4, 2].
    const resigned = players[resignedSeat ?? -1];
    const losers = playersOf(otherTeam(winnerTeam));
    // The player who resigned ranks last.
    losers.sort((a, b) => Number(a === resigned) - Number(b === resigned));
    return tieredResult([playersOf(winnerTeam), losers]);
  },

  // Lists trump or card moves only; resigning is possible but is not offered here.
  legalActions(state, playerId): HokmMove[] {
    if (!kit.actsNow(state, playerId)) return [];
    if (state.phase === "trump") return SUITS.map((suit) => ({ type: "trump", suit }));
    const hand = state.hands[kit.seatOf(state, playerId)]!;
    return followCards(hand, state.trick.plays).map((card) => ({ type: "play", card }));
  },

  currentActors: kit.actorFromTurn,

  // An id that is not at the table gives seat -1, which matches no hand, so such a viewer sees no
  // more than the public does.
  forPlayer: (state, playerId) => hideCards(state, state.players.indexOf(playerId)),

  forPublic: (state) => hideCards(state, null),

  readState,
  readView,
};

export default rules;

/**
 * The default applies only when the target is undefined; another value must pass `isTarget` as it
 * is.
 */
function readTarget({ target = DEFAULT_TARGET }: TableOptions): number {
  if (isTarget(target)) return target;
  throw new RangeError(`Hokm target must be one of 3/7, got ${String(target)}.`);
}

/**
 * Turns an incoming move into a fresh object with just the known fields, or throws through
 * `kit.illegal`. A truthy result from `guardTurnMove` means a resignation. The order of the checks
 * decides which error a player gets: phase first, then a valid card, then ownership, then
 * following suit.
 */
function checkMove(state: HokmState, player: PlayerId, move: GameMove): HokmMove {
  if (kit.guardTurnMove(state, player, move)) return { type: "resign" };
  if (move.type === "trump") {
    if (state.phase !== "trump") kit.illegal("wrong_phase");
    return isSuit(move.suit) ? { type: "trump", suit: move.suit } : kit.illegal("bad_suit");
  }
  if (move.type !== "play") return kit.illegal("unknown_move");
  const { card } = move;
  if (state.phase !== "playing") kit.illegal("wrong_phase");
  if (!isCardCode(card)) return kit.illegal("bad_card");
  const hand = state.hands[kit.seatOf(state, player)]!;
  if (!hand.includes(card)) kit.illegal("not_your_card");
  if (!followCards(hand, state.trick.plays).includes(card)) kit.illegal("follow_suit");
  return { type: "play", card };
}

// The functions below mutate the state: callers pass a copy.

/** Deals five cards to everybody; the hakem names trump from these. */
function dealOpening(state: HokmState, random: RulesRandom): void {
  // The opening round takes 20 of the 52 cards and leaves 32 in the deck for the time after trump
  // is named.
  state.deck = random.shuffled(fullDeck());
  state.hands = Array.from({ length: SEATS }, () => []);
  dealRound(state, OPENING_CARDS);
  Object.assign(state, { phase: "trump", trump: null, lastTrick: null });
  Object.assign(state, { playedCards: [], tricks: [0, 0] });
  hakemLeads(state);
}

/**
 * Each `splice` takes cards off the front of the deck, so the shuffled order fully determines the
 * hands. Step 0 is the hakem; with the hakem at seat 2 the order is 2, 3, 0, 1.
 */
function dealRound({ hands, deck, hakemSeat }: HokmState, cards: number): void {
  for (let step = 0; step < SEATS; step++) {
    hands[nextSeat(hakemSeat, step)]!.push(...deck.splice(0, cards));
  }
}

/**
 * Reads `hakemSeat`, so any change of hakem has to be made before this runs.
 */
function hakemLeads(state: HokmState): void {
  state.turn = state.players[state.hakemSeat]!;
  state.trick = { leaderSeat: state.hakemSeat, plays: [] };
}

function nameTrump(state: HokmState, suit: Suit): void {
  state.trump = suit;
  // Two rounds of four cards for four seats use up exactly the 32 cards left.
  for (const cards of LATER_CARDS) dealRound(state, cards);
  state.phase = "playing";
  hakemLeads(state);
}

function playCard(state: HokmState, seat: number, card: CardCode, random: RulesRandom): void {
  const { trick, hands, players } = state;
  hands[seat] = hands[seat]!.filter((held) => held !== card);
  trick.plays.push({ seat, card });
  // The card is recorded here at once, not when the trick ends, so `playedCards` includes the
  // trick in progress. `isRunning` relies on that.
  state.playedCards.push(card);
  if (trick.plays.length < SEATS) state.turn = players[nextSeat(seat)]!;
  else resolveTrick(state, random);
}

function resolveTrick(state: HokmState, random: RulesRandom): void {
  const { plays } = state.trick;
  const winnerSeat = trickWinnerSeat(plays, state.trump);
  const team = teamOfSeat(winnerSeat);
  state.tricks[team]! += 1;
  // `lastTrick` takes over the array of plays, and the next line starts a new one, so later plays
  // do not leak into the finished trick.
  state.lastTrick = { plays, winnerSeat, ledSuit: suitOf(plays[0]!.card) };
  state.trick = { leaderSeat: winnerSeat, plays: [] };
  state.turn = state.players[winnerSeat]!;
  // This has to come last: scoring may deal a new hand, which replaces the turn and the trick set
  // above.
  if (state.tricks[team] === TRICKS_TO_WIN) scoreHand(state, team, random);
}

function scoreHand(state: HokmState, team: Team, random: RulesRandom): void {
  // These values are read before `dealOpening` resets them. With tricks [7, 0] and the hakem at
  // seat 1, team 0 has swept the hakem's team, so `hakemKot` is set and the hand brings 3 points.
  const { handNumber, hakemSeat, trump, tricks, lastTrick } = state;
  const hakemWon = teamOfSeat(hakemSeat) === team;
  const isSwept = tricks[otherTeam(team)] === 0;
  const [kot, hakemKot] = [isSwept && hakemWon, isSwept && !hakemWon];
  const points = hakemKot ? POINTS.hakemKot : kot ? POINTS.kot : POINTS.hand;
  state.scores[team]! += points;
  state.lastHand = {
    handNumber,
    winnerTeam: team,
    tricks: [...tricks],
    points,
    kot,
    hakemKot,
    hakemSeat,
    trump: trump!,
    finalTrick: cloneState(lastTrick!),
  };
  // A hand can overshoot, as when 6 points plus 2 make 8 against a target of 7, so the test is not
  // for equality. Returning here keeps a finished match from being dealt again.
  if (state.scores[team]! >= state.targetScore) {
    finish(state, team, "target");
    return;
  }
  state.handNumber += 1;
  // A winning hakem stays; otherwise the role passes to the next seat, which belongs to the team
  // that just won.
  if (!hakemWon) state.hakemSeat = nextSeat(hakemSeat);
  dealOpening(state, random);
}

/**
 * The team number doubles as a seat: seats 0 and 1 are the first seats of teams 0 and 1, so
 * `winner` names one player to stand for the team. Hands and deck are emptied, which is why
 * `readState` skips the card count for finished matches.
 */
function finish(state: HokmState, team: Team, reason: string): void {
  state.winnerTeam = team;
  state.hands = state.hands.map(() => []);
  state.deck = [];
  // Copies the result into the same object, because the callers go on using the reference they
  // passed in.
  Object.assign(state, kit.finish(state, state.players[team]!, reason));
}

function withHandSizes(state: Omit<HokmState, "handSizes">): HokmState {
  return { ...state, handSizes: state.hands.map((hand) => hand.length) };
}

/**
 * Played cards and the current trick stay visible. `handSizes` is left alone, so the emptied hands
 * do not hide their sizes.
 */
function hideCards(state: HokmState, viewer: number | null): HokmState {
  const view = cloneState(state);
  view.hands = view.hands.map((hand, seat) => (seat === viewer ? hand : []));
  view.deck = [];
  return view;
}

function readFields(raw: unknown) {
  const found = kit.readShared(raw, { seats: SEATS, phases: ["trump", "playing"] });
  if (!found || !kit.turnFitsPhase(found) || !hasOwnFields(found)) return null;
  const { options, targetScore, trump, phase } = found;
  // Trump must be known while cards are played; in the other phases it may be null.
  const isValid = options.target === targetScore && (trump !== null || phase !== "playing");
  return isValid ? found : null;
}

/**
 * Hand sizes must be present in a view, as they cannot be recounted from hidden hands. The full
 * deck check is impossible for the same reason.
 */
function readView(raw: unknown): HokmState | null {
  const seen = readFields(raw);
  return seen && hasHandSizes(seen) ? seen : null;
}

/**
 * Any stored `handSizes` is overwritten by a recount, so it cannot disagree with the hands.
 */
function readState(raw: unknown): HokmState | null {
  const saved = readFields(raw);
  if (!saved) return null;
  const state = withHandSizes(saved);
  return state.phase === FINISHED_PHASE || isRunning(state) ? state : null;
}

/** Checks that the deck is complete and that hand sizes match the tricks played. */
function isRunning({ hands, deck, playedCards, trick, phase, turn, players }: HokmState): boolean {
  // The trick's plays are not added, since `playedCards` already holds them and they would count
  // twice.
  const cards = [...hands, deck, playedCards].flat();
  const { leaderSeat, plays } = trick;
  const dealt = phase === "trump" ? OPENING_CARDS : FULL_HAND;
  // Counts the completed tricks. With 10 cards played and 2 of them on the table, two tricks are
  // done and `left` is 11; the two seats that have played must hold 10. A count that does not
  // divide by four gives a fraction that no hand length equals, so the state is refused.
  const left = dealt - (playedCards.length - plays.length) / SEATS;
  return (
    isWholeDeck(cards) &&
    turn === players[nextSeat(leaderSeat, plays.length)] &&
    plays.every(({ seat }, step) => seat === nextSeat(leaderSeat, step)) &&
    hands.every(
      (hand, seat) => hand.length === left - plays.filter((play) => play.seat === seat).length,
    )
  );
}

const isTeam = oneOf(0, 1);
const arePair = listOf(isCount, 2);
/**
 * Up to four plays are allowed here, while the trick in progress may have at most three, because
 * the fourth play resolves it immediately.
 */
const isResolved = fields({
  plays: listOf(isPlay, 0, SEATS),
  winnerSeat: isSeat,
  ledSuit: isSuit,
});

const hasHandSizes = fields({ handSizes: listOf(isCount, SEATS) });

/** `handSizes` is computed after reading. */
const hasOwnFields = fields({
  options: fields({ target: isTarget }),
  targetScore: isTarget,
  handNumber: isCount,
  hakemSeat: isSeat,
  trump: nullOr(isSuit),
  hands: listOf(listOf(isCardCode), SEATS),
  deck: listOf(isCardCode),
  playedCards: listOf(isCardCode),
  trick: fields({ leaderSeat: isSeat, plays: listOf(isPlay, 0, SEATS - 1) }),
  lastTrick: nullOr(isResolved),
  tricks: arePair,
  scores: arePair,
  lastHand: nullOr(
    fields({
      handNumber: isCount,
      winnerTeam: isTeam,
      tricks: arePair,
      points: isCount,
      kot: isFlag,
      hakemKot: isFlag,
      hakemSeat: isSeat,
      trump: isSuit,
      finalTrick: isResolved,
    }),
  ),
  winnerTeam: nullOr(isTeam),
  resignedSeat: nullOr(isSeat),
});
