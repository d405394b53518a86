/*
 * Deals, checks and applies moves for a shedding card game for two to four players, hides cards
 * from other seats and reads saved states. A raw move first passes `checkMove`, which yields a
 * typed action or an error. `applyMove` then clones the state, `act` changes that clone, and
 * `finish` or `withCounts` completes the result. While `act` runs, `handCounts` and `deckCount`
 * are still those from before the move, so the helpers measure the hands in `secret` instead.
 * Hands, stock and discard pile together hold the whole deck, and `readState` refuses a save in
 * which they don't.
 */
import { entriesOf, fields, listOf, nullOr, oneOf, recordOf } from "@/core/checks";
import { isCount } from "@/core/numbers";
import type { RulesRandom } from "@/runtime/random";
import type { GameRules } from "@/runtime/rules/gameRules";
import { createRulesKit } from "@/runtime/rules/rulesKit";
import {
  FINISHED_PHASE,
  type GameMove,
  type GameState,
  type PlayerId,
  RESIGN_INTENT,
} from "@/runtime/rules/state";
import { cloneState } from "@/runtime/rules/views";
import {
  ACE,
  type CardCode,
  fullDeck,
  isCardCode,
  isSuit,
  isWholeDeck,
  JACK,
  rankOf,
  suitOf,
} from "../cards/identity";
import {
  type Action,
  cardScore,
  catchablePlayer,
  EIGHT,
  haftKhabisActions,
  isPlayable,
  isSpecial,
  nextSeat,
  type Play,
  type Position,
  SEVEN,
  SEVEN_PENALTY,
  TEN,
  TWO,
} from "./actions";
import { isMoveRecord } from "./moveRecord";
import { chooseStandIn } from "./standIn";

/**
 * The same shape serves the full state and a player's view. In a view `secret` holds at most one
 * hand and `deck` is empty, while `handCounts` and `deckCount` still tell the real sizes.
 */
export interface HaftKhabisState extends GameState, Position {
  /** `drawn`: the player on turn has drawn a playable card and may play it or pass. */
  phase: "playing" | "drawn" | "finished";
  options: [];
  /**
   * Index into `players` of whoever gets the first turn.
   */
  openingSeat: number;
  /** The last card is drawn next. */
  deck: CardCode[];
  /** The last card is the top one. */
  discard: CardCode[];
  /** Consecutive draws for which no card was left. */
  blockedTurns: number;
  /**
   * Fewest points first, with a player who resigned at the very end; empty until the game
   * finishes.
   */
  rankings: PlayerId[];
  /**
   * One entry for each group of equal scores in `rankings`, so a single entry means that everyone
   * tied.
   */
  tiers: number[];
  /** Points left in each hand at the end. */
  scores: Record<PlayerId, number>;
  // Derived after every change and on load; saved values are ignored.
  deckCount: number;
}

/**
 * Four players take 28 cards, which together with the face-up card leaves 23 of 52 in the stock.
 */
const HAND_SIZE = 7;
/**
 * Compared with `moveSeq`, not with `moveNumber`: the latter stands still when a player keeps the
 * turn, for example after an eight.
 */
const MAX_ACTIONS = 800;

const kit = createRulesKit<HaftKhabisState>("haftkhabis");

const rules: GameRules<HaftKhabisState> = {
  gameId: kit.gameId,
  version: 2,

  initialState(players, _options, random) {
    const seats = players.length;
    if (seats < 2 || seats > 4 || new Set(players).size !== seats) {
      throw new RangeError("Haft Khabis needs two to four distinct players.");
    }
    // Drawn before the deck: another order would change every seeded game.
    const openingSeat = random.intBetween(0, seats - 1);
    const deck = random.shuffled(fullDeck());
    // The first card must not have an effect.
    const first = deck.findIndex((card) => !isSpecial(rankOf(card)));
    // `splice` takes the card out of the deck, so that it can't be dealt as well and lies in one
    // place only.
    const [topCard] = deck.splice(first, 1) as [CardCode];
    const secret: HaftKhabisState["secret"] = Object.fromEntries(
      players.map((player) => [player, []]),
    );
    // Deals one card at a time in seat order, from the end of the array, which is the top of the
    // stock.
    for (let dealt = 0; dealt < HAND_SIZE; dealt++) {
      for (const player of players) secret[player]!.push(deck.pop()!);
    }
    return withCounts({
      ...kit.newState(players, players[openingSeat]!, "playing"),
      options: [],
      openingSeat,
      secret,
      deck,
      discard: [topCard],
      topCard,
      suit: suitOf(topCard),
      direction: 1,
      pendingDraw: 0,
      blockedTurns: 0,
      lastMove: null,
      rankings: [],
      tiers: [],
      scores: {},
    });
  },

  // Runs the same check as `applyMove` and drops the result, so both accept exactly the same
  // moves.
  validateMove(state, playerId, move) {
    checkMove(state, playerId, move);
  },

  // Checks the move itself, so it doesn't depend on an earlier `validateMove`. The check comes
  // before the clone, and the later steps work on the clone.
  applyMove(state, playerId, move, random) {
    const action = checkMove(state, playerId, move);
    const next = kit.bumpAction(cloneState(state));
    if (action === RESIGN_INTENT) {
      // Resigning skips `passTurn`, which otherwise raises this number.
      next.moveNumber += 1;
      return finish(next, RESIGN_INTENT, playerId);
    }
    const reason = act(next, playerId, action, random);
    if (reason) return finish(next, reason);
    // A regular end found by `act` comes first: if action 800 empties a hand, the reason is
    // "empty_hand", and a final jack still doubles the scores.
    return next.moveSeq >= MAX_ACTIONS ? finish(next, "action_limit") : withCounts(next);
  },

  checkResult: kit.rankedResult,

  legalActions: haftKhabisActions,

  currentActors: kit.actorFromTurn,

  // Drops any `standIn` that the move brings along and sets it again only from the second
  // argument, so a move can't mark itself. Types outside `MOVE_FIELDS` get no mark.
  withStandIn({ standIn: _, ...move }, standIn): GameMove {
    return standIn && isActionType(move.type) ? { ...move, standIn } : (move as GameMove);
  },

  // For a marked move the rest of its content is ignored: `chooseStandIn` picks the action from
  // the state, and the mark stays on the result.
  standInAction: (state, playerId, move) =>
    move.standIn === true ? { ...chooseStandIn(state, playerId), standIn: true } : move,

  forPlayer: (state, playerId) => hideCards(state, playerId),

  forPublic: (state) => hideCards(state, null),

  readState,
  readView,
};

export default rules;

/**
 * Lists the fields a move of each type may carry; `checkMove` refuses a move with any other.
 * `standIn` is among them because `standInAction` leaves it on the move. The keys also define
 * which types exist.
 */
const MOVE_FIELDS: Record<Action["type"], readonly string[]> = {
  play: ["type", "card", "suit", "target", "lastCard", "standIn"],
  draw: ["type", "standIn"],
  pass: ["type", "standIn"],
  catch_last_card: ["type", "standIn"],
};

/** Error keys for actions that aren't possible now. */
const NOT_OPEN = { draw: "must_play", pass: "cannot_pass", catch_last_card: "cannot_catch" };

function isActionType(type: unknown): type is Action["type"] {
  // `hasOwn` ignores inherited names, so a type such as "toString" isn't taken for an action.
  return typeof type === "string" && Object.hasOwn(MOVE_FIELDS, type);
}

/**
 * Builds a new action from the checked values, so `standIn` doesn't reach `act`. The type must be
 * known before its entry in `MOVE_FIELDS` can be read.
 */
function checkMove(
  state: HaftKhabisState,
  player: PlayerId,
  move: GameMove,
): Action | typeof RESIGN_INTENT {
  if (kit.guardTurnMove(state, player, move)) return RESIGN_INTENT;
  const { type } = move;
  if (!isActionType(type)) return kit.illegal("unknown_move");
  if (!Object.keys(move).every((field) => MOVE_FIELDS[type].includes(field))) {
    return kit.illegal("unknown_move");
  }
  if (type === "play") return checkPlay(state, player, move);
  // Draw, pass and catch are open exactly when `haftKhabisActions` offers them. Plays are checked
  // field by field instead, so that each mistake gets its own error key.
  const isOpen = haftKhabisActions(state, player).some((action) => action.type === type);
  return isOpen ? { type } : kit.illegal(NOT_OPEN[type]);
}

/**
 * The checks without `return` rely on `kit.illegal` never returning. A suit is required with a
 * jack and refused with other cards; the same goes for a target and a two. The target must be
 * named even when there is just one opponent.
 */
function checkPlay(state: HaftKhabisState, player: PlayerId, move: GameMove): Play {
  const { card, suit, target, lastCard } = move;
  const hand = state.secret[player]!;
  if (!isCardCode(card)) return kit.illegal("bad_card");
  if (!hand.includes(card)) kit.illegal("not_your_card");
  if (!isPlayable(state, card)) kit.illegal(state.pendingDraw > 0 ? "answer_seven" : "must_match");
  // `takeCards` appends to the hand, so its last card is the one just drawn. Sorting a hand in the
  // state would break this rule.
  if (state.phase === "drawn" && card !== hand.at(-1)) kit.illegal("drawn_only");
  const play: Play = { type: "play", card };
  if (rankOf(card) === JACK) play.suit = isSuit(suit) ? suit : kit.illegal("bad_suit");
  else if (suit !== undefined) kit.illegal("bad_suit");
  const others: readonly unknown[] = state.players.filter((other) => other !== player);
  if (rankOf(card) === TWO) {
    play.target = others.includes(target) ? (target as PlayerId) : kit.illegal("bad_target");
  } else if (target !== undefined) kit.illegal("bad_target");
  if (lastCard === undefined) return play;
  // A declaration, true or false, is accepted only with two cards in hand, because this play then
  // leaves one. Leaving it out counts as not announcing.
  if (typeof lastCard !== "boolean" || hand.length !== 2) return kit.illegal("bad_declaration");
  return { ...play, lastCard };
}

// The functions below change the copy that `applyMove` made.

/** Returns the end reason if the action ends the game, otherwise null. */
function act(
  state: HaftKhabisState,
  player: PlayerId,
  action: Action,
  random: RulesRandom,
): string | null {
  if (action.type === "play") return playCard(state, player, action, random);
  if (action.type === "draw") return drawCards(state, player, random);
  if (action.type === "pass") {
    state.lastMove = { type: "pass", player };
    passTurn(state, player);
    return null;
  }
  // `checkMove` has already found this action among the legal ones, so there is someone to catch.
  // Catching doesn't end the turn: `turn`, `phase` and `moveNumber` stay, and the same player acts
  // again.
  const target = catchablePlayer(state, player)!;
  const count = takeCards(state, target, 1, random);
  state.lastMove = { type: "catch_last_card", player, target, count };
  state.blockedTurns = 0;
  return null;
}

/**
 * The suit to follow is that of the card unless a jack named another one.
 */
function playCard(
  state: HaftKhabisState,
  player: PlayerId,
  { card, suit = suitOf(card), target, lastCard = false }: Play,
  random: RulesRandom,
): string | null {
  const rank = rankOf(card);
  const hand = state.secret[player]!;
  // Must be read before the card leaves the hand: two cards now means one card afterwards.
  const missedLastCard = hand.length === 2 && !lastCard;
  state.secret[player] = hand.filter((held) => held !== card);
  state.discard.push(card);
  // Pile and `topCard` are updated before anyone draws, because a reshuffle in `takeCards` keeps
  // `topCard` as the new pile. The phase is reset here too, since an eight skips `passTurn`.
  Object.assign(state, { topCard: card, suit, phase: "playing", blockedTurns: 0 });
  state.lastMove = { type: "play", player, card, missedLastCard, lastCard };
  // Sevens played in answer to each other add up, until `drawCards` or the end of the game clears
  // the sum.
  if (rank === SEVEN) state.pendingDraw += SEVEN_PENALTY;
  // Turned before `passTurn`, so that the next seat is already looked up in the new direction.
  if (rank === TEN) state.direction = state.direction === 1 ? -1 : 1;
  if (target !== undefined) {
    state.lastMove.target = target;
    // Comes before the check for an empty hand, so the card drawn by the target still counts in
    // the scores when the two was the last card.
    takeCards(state, target, 1, random);
  }
  if (state.secret[player]!.length === 0) {
    // A game can end with a seven: the next player must then draw the penalty at once.
    takeCards(state, nextSeat(state, player), state.pendingDraw, random);
    state.pendingDraw = 0;
    state.moveNumber += 1;
    return "empty_hand";
  }
  // After an eight the same player stays on turn. An ace moves on by two seats and so skips one
  // player.
  if (rank !== EIGHT) passTurn(state, player, rank === ACE ? 2 : 1);
  return null;
}

/**
 * A penalty is taken in full and ends the turn, even if a drawn card would fit. After an ordinary
 * draw, a playable card opens the "drawn" phase and the turn goes on.
 */
function drawCards(state: HaftKhabisState, player: PlayerId, random: RulesRandom): string | null {
  const isPenalty = state.pendingDraw > 0;
  const count = takeCards(state, player, isPenalty ? state.pendingDraw : 1, random);
  state.pendingDraw = 0;
  // A single card taken by anyone starts the count again.
  state.blockedTurns = count > 0 ? 0 : state.blockedTurns + 1;
  state.lastMove = { type: "draw", player, count };
  if (!isPenalty && count > 0 && isPlayable(state, state.secret[player]!.at(-1)!)) {
    state.phase = "drawn";
    return null;
  }
  passTurn(state, player);
  // The game is blocked once as many draws in a row as there are players have found no card: with
  // three players, at the third one.
  return state.blockedTurns >= state.players.length ? "blocked" : null;
}

/**
 * Resets the phase as well, because "drawn" applies only to the player whose turn ends here.
 */
function passTurn(state: HaftKhabisState, player: PlayerId, steps = 1): void {
  state.phase = "playing";
  state.turn = nextSeat(state, player, steps);
  state.moveNumber += 1;
}

/** Returns the number of cards taken; it is lower when no more are left. */
function takeCards(
  state: HaftKhabisState,
  player: PlayerId,
  wanted: number,
  random: RulesRandom,
): number {
  // Refills the stock in the middle of a draw if needed. Example: four cards wanted, one in stock,
  // three on the pile. One is taken, the two below the top card become the stock and are taken
  // too, then nothing is left and the result is 3.
  for (let count = 0; count < wanted; count++) {
    if (state.deck.length === 0) {
      // Shuffles the discard pile into a new stock, except for its top card.
      if (state.discard.length === 1) return count;
      state.deck = random.shuffled(state.discard.slice(0, -1));
      state.discard = [state.topCard];
    }
    state.secret[player]!.push(state.deck.pop()!);
  }
  return wanted;
}

/**
 * Scores count the cards still held, so penalties and cards owed must have been drawn before this
 * call.
 */
function finish(
  state: HaftKhabisState,
  reason: string,
  resigned: PlayerId | null = null,
): HaftKhabisState {
  const { players, secret, topCard } = state;
  // Going out with a jack doubles the points: a hand worth 15 counts 30. A jack on the pile has no
  // such effect when the game ends for another reason.
  const factor = reason === "empty_hand" && rankOf(topCard) === JACK ? 2 : 1;
  const scoreOf = (player: PlayerId) =>
    factor * secret[player]!.reduce((sum, card) => sum + cardScore(card), 0);
  state.scores = Object.fromEntries(players.map((player) => [player, scoreOf(player)]));
  // `filter` returns a new array, so sorting leaves the seat order in `players` alone. Players
  // with equal scores stay in seat order.
  state.rankings = players
    .filter((player) => player !== resigned)
    .sort((a, b) => state.scores[a]! - state.scores[b]!);
  state.tiers = kit.tiersOf(state.rankings, (player) => state.scores[player]);
  // Whoever resigns comes last in a separate tier, however few points are in that hand.
  if (resigned !== null) {
    state.rankings.push(resigned);
    state.tiers.push(1);
  }
  // A resignation adds a tier, so it can't end in a draw: with two players there are two tiers and
  // the other one wins.
  const winner = state.tiers.length === 1 ? "draw" : state.rankings[0]!;
  return withCounts(kit.finish(state, winner, reason));
}

/**
 * Needs every player's hand in `secret`, so it can't be applied to a view. Returns a new object
 * instead of changing the given one.
 */
function withCounts(state: Omit<HaftKhabisState, "handCounts" | "deckCount">): HaftKhabisState {
  const counts = state.players.map((player) => [player, state.secret[player]!.length]);
  return { ...state, handCounts: Object.fromEntries(counts), deckCount: state.deck.length };
}

/**
 * Works on a clone, so the full state keeps its cards. A viewer without a seat gets no hand, just
 * like the public, and other hands stay hidden after the game too.
 */
function hideCards(state: HaftKhabisState, viewer: PlayerId | null): HaftKhabisState {
  const view = cloneState(state);
  const own = viewer === null ? undefined : view.secret[viewer];
  view.secret = own ? { [viewer!]: own } : {};
  view.deck = [];
  return view;
}

/**
 * The shared fields are read first, because the checks in `ownFields` need the list of players.
 * The top card is stored twice, and both places must agree.
 */
function readFields(raw: unknown) {
  const found = kit.readShared(raw, {
    seats: [2, 4],
    phases: ["playing", "drawn"],
    records: ["secret", "scores"],
  });
  const isValid = found && kit.turnFitsPhase(found) && ownFields(found.players)(found);
  return isValid && found.topCard === found.discard.at(-1) ? found : null;
}

function readView(raw: unknown): HaftKhabisState | null {
  const seen = readFields(raw);
  return seen && countsOf(seen.players)(seen) ? seen : null;
}

/**
 * Rebuilds the counts from the cards instead of reading them. `secret` must hold one hand for each
 * player and no others.
 */
function readState(raw: unknown): HaftKhabisState | null {
  const saved = readFields(raw);
  if (!saved) return null;
  const { players, secret, deck, discard } = saved;
  const isWhole =
    Object.keys(secret).length === players.length &&
    players.every((player) => secret[player]) &&
    isWholeDeck([...Object.values(secret), deck, discard].flat());
  if (!isWhole) return null;
  const state = withCounts(saved);
  // An empty hand ends the game within the same move, so a save that has one while play goes on
  // can't be right.
  const mayGoOn = players.every((player) => state.handCounts[player]! > 0);
  return state.phase === FINISHED_PHASE || mayGoOn ? state : null;
}

/** Views carry these counts, because they can't be derived from hidden cards. */
const countsOf = (players: readonly PlayerId[]) =>
  fields({ handCounts: recordOf(players, isCount), deckCount: isCount });

/** Fields that are not derived. */
function ownFields(players: readonly PlayerId[]) {
  const areCards = listOf(isCardCode);
  return fields({
    options: listOf(isCount, 0),
    openingSeat: isCount,
    secret: entriesOf(areCards),
    deck: areCards,
    discard: areCards,
    topCard: isCardCode,
    suit: isSuit,
    direction: oneOf(1, -1),
    pendingDraw: isCount,
    blockedTurns: isCount,
    lastMove: nullOr((value) => isMoveRecord(value, players)),
    rankings: listOf(oneOf(...players)),
    tiers: listOf(isCount),
    scores: entriesOf(isCount),
  });
}
