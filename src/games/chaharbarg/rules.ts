/*
 * Runs a capture card match for two or four seats, grouped into two sides, from the first deal to
 * the final result. `applyMove` checks a move against the old state, clones it and lets the
 * helpers change the clone in place. One play can set off a chain: when the last hand is empty,
 * the next batch is dealt, or, with no stock left, the round is scored and either the match ends
 * or a new round is dealt. Tallies are recomputed after the change is complete, and views are made
 * from that state by emptying hidden lists. Loading goes through field checks first, then checks
 * across fields.
 */
import { allDiffer, fields, integer, isFlag, listOf, nullOr, oneOf, where } from "@/core/checks";
import { isCount } from "@/core/numbers";
import type { RulesRandom } from "@/runtime/random";
import type { GameRules } from "@/runtime/rules/gameRules";
import { orderedResult, tieredResult, unfinishedResult } from "@/runtime/rules/results";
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
  isWholeDeck,
  JACK,
  KING,
  QUEEN,
  rankOf,
} from "../cards/identity";
import {
  canClaim,
  listActions,
  makesSur,
  otherSide,
  type Play,
  type Position,
  roundPoints,
  type Side,
  sideOfSeat,
  TARGET,
} from "./actions";
import { captureSets, clubsIn } from "./captures";

export interface PlayRecord {
  player: PlayerId;
  card: CardCode;
  capture: CardCode[];
  /**
   * `cancelled` means that the play was a sur, but removed one from the other side instead of
   * adding its own.
   */
  sur: "earned" | "cancelled" | "none";
}

/** Every list is indexed by side. */
export interface RoundRecord {
  number: number;
  points: number[];
  /**
   * Match totals, with this round's `points` already added.
   */
  scores: number[];
  clubs: number[];
  surs: number[];
  /**
   * True if a claim ended the round; cards still on the table then went to neither side.
   */
  claimed: boolean;
}

/** `hands` and `handSizes` are by seat; `captured` and all pairs of numbers are by side. */
export interface ChaharBargState extends GameState, Position {
  phase: "playing" | "finished";
  options: [];
  /**
   * Stays as drawn at the start, while `dealerSeat` moves on with each new round.
   */
  openingSeat: number;
  dealerSeat: number;
  round: number;
  /** Counts the deals of `HAND_SIZE` cards within the round. */
  batchNumber: number;
  /** The next card is the first. */
  deck: CardCode[];
  /**
   * Receives the cards left on the table when a round is played out; null until the first capture
   * of the round.
   */
  lastCaptureTeam: Side | null;
  /**
   * A claim or a resignation leaves this untouched, so it can be older than the latest move.
   */
  lastMove: PlayRecord | null;
  lastRound: RoundRecord | null;
  winnerTeam: Side | null;
  resignedSeat: number | null;
  // Derived after every change and on load; saved values are ignored.
  handSizes: number[];
  clubs: number[];
  roundPoints: number[];
}

type Derived = "handSizes" | "deckCount" | "clubs" | "roundPoints";

const SIDES: readonly Side[] = [0, 1];
const HAND_SIZE = 4;
const TABLE_SIZE = 4;
/** If the table starts with more cards of a rank, the round is dealt again. */
const MAX_AT_FIRST: Record<number, number> = { [JACK]: 1, [QUEEN]: 2, [KING]: 2 };

const kit = createRulesKit<ChaharBargState>("chaharbarg");

const rules: GameRules<ChaharBargState> = {
  gameId: kit.gameId,
  version: 1,

  // The dealer sits one seat before the opener, because `dealBatch` gives the first turn to the
  // seat after the dealer. With four seats and opening seat 0, that is (0 + 4 - 1) % 4 = 3; adding
  // `seats` keeps the remainder from being negative.
  initialState(players, _options, random) {
    const seats = new Set(players).size;
    if (seats !== players.length || (seats !== 2 && seats !== 4)) {
      throw new RangeError("Chahar Barg needs two or four distinct players.");
    }
    // Drawn before the deck: another order would change every seeded game.
    const openingSeat = random.below(seats);
    const state: ChaharBargState = {
      ...kit.newState(players, null, "playing"),
      options: [],
      openingSeat,
      dealerSeat: (openingSeat + seats - 1) % seats,
      round: 1,
      batchNumber: 0,
      hands: [],
      deck: [],
      table: [],
      captured: [[], []],
      surs: [0, 0],
      scores: [0, 0],
      lastCaptureTeam: null,
      lastMove: null,
      lastRound: null,
      winnerTeam: null,
      resignedSeat: null,
      handSizes: [],
      deckCount: 0,
      clubs: [],
      roundPoints: [],
    };
    // Must run before `withTallies`, which counts the hands, stock and captures dealt or reset
    // here.
    dealRound(state, random);
    return withTallies(state);
  },

  validateMove(state, playerId, move) {
    checkMove(state, playerId, move);
  },

  applyMove(state, playerId, move, random) {
    const checked = checkMove(state, playerId, move);
    const next = kit.bumpMove(cloneState(state));
    const seat = kit.seatOf(state, playerId);
    if (checked === "resign") return withTallies(resign(next, seat));
    if (checked === "claim") scoreRound(next, random, true);
    else playCard(next, seat, checked, random);
    return withTallies(next);
  },

  checkResult(state) {
    const { players, winnerTeam, resignedSeat } = state;
    if (winnerTeam === null) return unfinishedResult();
    const playersOf = (side: Side) => players.filter((_, seat) => sideOfSeat(seat) === side);
    // Without a resignation the index is -1, which finds no player, so the sort below leaves the
    // losers in seat order.
    const resigned = players[resignedSeat ?? -1];
    const losers = playersOf(otherSide(winnerTeam));
    // The player who resigned is ranked last.
    losers.sort((a, b) => Number(a === resigned) - Number(b === resigned));
    const groups = [playersOf(winnerTeam), losers];
    return players.length === 2 ? orderedResult(groups.flat()) : tieredResult(groups);
  },

  legalActions: listActions,

  currentActors: kit.actorFromTurn,

  // An id that has no seat gives index -1, which matches no hand, so every hand is hidden from it.
  forPlayer: (state, playerId) => hideCards(state, state.players.indexOf(playerId)),

  forPublic: (state) => hideCards(state, null),

  readState,
  readView,
};

export default rules;

/** Throws for an illegal move. Returns a play with its capture in table order. */
function checkMove(
  state: ChaharBargState,
  player: PlayerId,
  move: GameMove,
): Play | "claim" | "resign" {
  if (kit.guardTurnMove(state, player, move)) return "resign";
  const seat = kit.seatOf(state, player);
  if (move.type === "claim") {
    return canClaim(state, sideOfSeat(seat)) ? "claim" : kit.illegal("cannot_claim");
  }
  if (move.type !== "play") kit.illegal("unknown_move");
  const { card, capture } = move;
  if (!isCardCode(card)) return kit.illegal("bad_card");
  if (!state.hands[seat]!.includes(card)) kit.illegal("not_your_card");
  if (!isCardSet(capture)) return kit.illegal("bad_capture");
  const sets = captureSets(card, state.table);
  // The order in which the player listed the cards doesn't matter: equal length and every card
  // present means the same set.
  const chosen = sets.find(
    (set) => set.length === capture.length && set.every((other) => capture.includes(other)),
  );
  if (chosen) return { type: "play", card, capture: chosen };
  if (capture.length > 0) return kit.illegal("bad_capture");
  // Laying a card down is legal only if it can capture nothing. With H9 on the table, S2 can take
  // it, so S2 with an empty capture is refused as `must_capture`.
  return sets.length > 0 ? kit.illegal("must_capture") : { type: "play", card, capture: [] };
}

const isCardSet = where(listOf(isCardCode), allDiffer);

// The functions below change the copy that `applyMove` made.

function playCard(state: ChaharBargState, seat: number, play: Play, random: RulesRandom): void {
  const { card, capture } = play;
  const side = sideOfSeat(seat);
  const player = state.players[seat]!;
  // Worked out before the hand and the table change, so that `makesSur` is given the position in
  // which the card was played.
  const isSur = makesSur(state, side, play);
  state.hands[seat] = state.hands[seat]!.filter((held) => held !== card);
  let sur: PlayRecord["sur"] = "none";
  if (capture.length === 0) {
    state.table.push(card);
  } else {
    state.table = state.table.filter((other) => !capture.includes(other));
    state.captured[side]!.push(card, ...capture);
    state.lastCaptureTeam = side;
    if (isSur) sur = countSur(state.surs, side);
  }
  state.lastMove = { player, card, capture: [...capture], sur };
  // Holds only while someone still has cards; a new deal below sets the turn again from the
  // dealer's seat.
  state.turn = state.players[(seat + 1) % state.players.length]!;
  if (state.hands.some((hand) => hand.length > 0)) return;
  if (state.deck.length > 0) dealBatch(state);
  else scoreRound(state, random, false);
}

/** A sur first cancels one of the other side. */
function countSur(surs: number[], side: Side): "earned" | "cancelled" {
  const other = otherSide(side);
  // With surs [1, 0], a sur by side 1 gives [0, 0] and "cancelled"; its next one gives [0, 1] and
  // "earned". Starting from [0, 0], the two sides therefore never hold surs at the same time.
  const cancels = surs[other]! > 0;
  surs[cancels ? other : side]! += cancels ? -1 : 1;
  return cancels ? "cancelled" : "earned";
}

/**
 * Leftover table cards are handed over before the points are counted, because they can be worth
 * some. A claim counts only what has been captured so far, and if nobody captured in the round,
 * the leftovers score for nobody.
 */
function scoreRound(state: ChaharBargState, random: RulesRandom, claimed: boolean): void {
  if (!claimed && state.lastCaptureTeam !== null) {
    state.captured[state.lastCaptureTeam]!.push(...state.table);
    state.table = [];
  }
  const points = SIDES.map((side) => roundPoints(state, side));
  state.scores = SIDES.map((side) => state.scores[side]! + points[side]!);
  const clubs = state.captured.map(clubsIn);
  // Copied so that the record shares no list with the running state, whose `surs` are changed in
  // place.
  const [scores, surs] = [[...state.scores], [...state.surs]];
  state.lastRound = { number: state.round, points, scores, clubs, surs, claimed };
  const [first, second] = scores as [number, number];
  // The higher total wins even if the other side made the claim. Level totals don't end the match,
  // however high they are: another round is dealt.
  if (Math.max(first, second) >= TARGET && first !== second) {
    finish(state, first > second ? 0 : 1, "target");
    return;
  }
  state.round += 1;
  state.dealerSeat = (state.dealerSeat + 1) % state.players.length;
  dealRound(state, random);
}

function resign(state: ChaharBargState, seat: number): ChaharBargState {
  state.resignedSeat = seat;
  finish(state, otherSide(sideOfSeat(seat)), "resign");
  return state;
}

function finish(state: ChaharBargState, side: Side, reason: string): void {
  state.winnerTeam = side;
  // The kit is given a single player as winner, the one whose seat number equals the side;
  // `winnerTeam` is what identifies both partners in a match of four.
  Object.assign(state, kit.finish(state, state.players[side]!, reason));
}

/**
 * Hands and table are overwritten by the deal, so cards left over from a claimed round need no
 * clearing. The table is tested twice: first as dealt, then after a jack was swapped out, because
 * the new card can be a third queen or king. Either failure starts over with a fresh shuffle.
 */
function dealRound(state: ChaharBargState, random: RulesRandom): void {
  do {
    state.deck = random.shuffled(fullDeck());
    state.batchNumber = 0;
    dealBatch(state);
    state.table = state.deck.splice(0, TABLE_SIZE);
  } while (!isFairTable(state.table) || !isFairTable(replaceJack(state)));
  state.captured = [[], []];
  state.surs = [0, 0];
  state.lastCaptureTeam = null;
}

/** A round never starts with a jack on the table: it goes to the bottom of the stock. */
function replaceJack({ table, deck }: ChaharBargState): CardCode[] {
  // Works on the state's own lists. The search repeats because the card drawn can be a jack too:
  // if the stock begins J, 8, the first swap brings in that jack and the second the 8. The stock
  // keeps its size.
  for (;;) {
    const place = table.findIndex((card) => rankOf(card) === JACK);
    if (place < 0) return table;
    deck.push(table[place]!);
    table[place] = deck.shift()!;
  }
}

function isFairTable(table: readonly CardCode[]): boolean {
  // Object keys are strings, hence `Number(rank)`. Two kings pass, three fail, and so do two
  // jacks.
  return Object.entries(MAX_AT_FIRST).every(
    ([rank, most]) => table.filter((card) => rankOf(card) === Number(rank)).length <= most,
  );
}

/** The seat after the dealer gets the first cards and plays first. */
function dealBatch(state: ChaharBargState): void {
  const { players, dealerSeat, deck } = state;
  // Starts at 1 so that the dealer is served last: with dealer 1 of 4, the order is 2, 3, 0, 1.
  // `splice` shortens the state's own deck, so each hand continues where the previous one stopped.
  for (let step = 1; step <= players.length; step++) {
    state.hands[(dealerSeat + step) % players.length] = deck.splice(0, HAND_SIZE);
  }
  state.batchNumber += 1;
  state.turn = players[(dealerSeat + 1) % players.length]!;
}

function withTallies(state: Omit<ChaharBargState, Derived>): ChaharBargState {
  return {
    ...state,
    handSizes: state.hands.map((hand) => hand.length),
    deckCount: state.deck.length,
    clubs: state.captured.map(clubsIn),
    roundPoints: SIDES.map((side) => roundPoints(state, side)),
  };
}

function hideCards(state: ChaharBargState, viewer: number | null): ChaharBargState {
  const view = cloneState(state);
  // `handSizes` and `deckCount` stay in the view, so the number of hidden cards is still known.
  view.hands = view.hands.map((hand, seat) => (seat === viewer ? hand : []));
  view.deck = [];
  return view;
}

function readFields(raw: unknown) {
  const found = kit.readShared(raw, { seats: [2, 4], phases: ["playing"] });
  // The kit accepts any seat count from 2 to 4, so three players have to be excluded here.
  const isValid = found && found.players.length !== 3 && kit.turnFitsPhase(found);
  return isValid && ownFields(found.players)(found) ? found : null;
}

function readView(raw: unknown): ChaharBargState | null {
  const seen = readFields(raw);
  return seen && hasTallies(seen) ? seen : null;
}

function readState(raw: unknown): ChaharBargState | null {
  const saved = readFields(raw);
  if (!saved) return null;
  const state = withTallies(saved);
  // Cards only move between these places, so together they must form the deck exactly; a lost or
  // repeated card makes the save invalid.
  const cards = [...state.hands, ...state.captured, state.deck, state.table].flat();
  if (!isWholeDeck(cards)) return null;
  const isOver = state.phase === FINISHED_PHASE;
  // The player on turn needs a card, since new cards are dealt only after a play. `isOver` is
  // tested first, so the turn isn't looked up in a finished match.
  const canPlay = isOver || state.hands[state.players.indexOf(state.turn!)]!.length > 0;
  return canPlay && isOver === (state.winnerTeam !== null) ? state : null;
}

/** Views carry these counts, because they can't be derived from hidden cards. */
const hasTallies = fields({
  handSizes: listOf(isCount),
  deckCount: isCount,
  clubs: listOf(isCount, 2),
  roundPoints: listOf(isCount, 2),
});

/** Fields that are not derived. */
function ownFields(players: readonly PlayerId[]) {
  // Depends on the player count: seat 3 is valid with four players but not with two.
  const isSeat = integer(0, players.length - 1);
  const isSide = oneOf(...SIDES);
  const arePair = listOf(isCount, 2);
  return fields({
    options: listOf(isCount, 0),
    openingSeat: isSeat,
    dealerSeat: isSeat,
    round: isCount,
    batchNumber: isCount,
    hands: listOf(isCardSet, players.length),
    deck: isCardSet,
    table: isCardSet,
    captured: listOf(isCardSet, 2),
    surs: arePair,
    scores: arePair,
    lastCaptureTeam: nullOr(isSide),
    lastMove: nullOr(
      fields({
        player: oneOf(...players),
        card: isCardCode,
        capture: isCardSet,
        sur: oneOf("earned", "cancelled", "none"),
      }),
    ),
    lastRound: nullOr(
      fields({
        number: isCount,
        points: arePair,
        scores: arePair,
        clubs: arePair,
        surs: arePair,
        claimed: isFlag,
      }),
    ),
    winnerTeam: nullOr(isSide),
    resignedSeat: nullOr(isSeat),
  });
}
