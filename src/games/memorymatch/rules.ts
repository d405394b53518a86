/*
 * Runs Memory Match for two players as moves that return a new state. A turn is two flips: the
 * first is kept in `first` and `open`, the second goes to `turnSecond`, which compares the faces
 * and either passes the turn or awards the pair. Validation and application share `checkFlip`, and
 * `legalActions` uses the same `canTurn` test. Full states keep the faces in `deck` with `cards`
 * all null; views have an empty `deck` and show faces in `cards`, and `readState` relies on that
 * difference.
 */
import {
  allDiffer,
  fields,
  integer,
  isFlag,
  listOf,
  nullOr,
  oneOf,
  optional,
  recordOf,
  where,
} from "@/core/checks";
import { isCount } from "@/core/numbers";
import type { GameRules } from "@/runtime/rules/gameRules";
import { leaderOf } from "@/runtime/rules/results";
import { createRulesKit } from "@/runtime/rules/rulesKit";
import { type GameMove, type PlayerId, RESIGN_INTENT } from "@/runtime/rules/state";
import { cloneState } from "@/runtime/rules/views";
import {
  CARD_COUNT,
  CARDS,
  type CardPair,
  canTurn,
  FACE_COUNT,
  isCard,
  isCardList,
  isDeck,
  type MemoryMatchState,
  shownCards,
  sortedDeck,
} from "./board";

/**
 * Names both the move type and the phase in which cards are turned.
 */
const FLIP_INTENT = "flip";

const kit = createRulesKit<MemoryMatchState>("memorymatch");

const rules: GameRules<MemoryMatchState> = {
  gameId: kit.gameId,
  version: 1,

  initialState(players, _options, random) {
    if (players.length !== 2) throw new RangeError("Memory Match needs exactly two players.");
    const starting = random.startingPlayer(players);
    return {
      ...kit.newState(players, starting, FLIP_INTENT),
      openingSeat: players.indexOf(starting) as 0 | 1,
      deck: random.shuffled(sortedDeck()),
      cards: CARDS.map(() => null),
      matched: [],
      matchedPairs: [],
      open: [],
      first: null,
      lastMove: null,
      options: [],
      scores: Object.fromEntries(players.map((player) => [player, 0])),
    };
  },

  validateMove(state, playerId, move) {
    if (!kit.guardTurnMove(state, playerId, move)) checkFlip(state, move);
  },

  applyMove(state, playerId, move) {
    if (kit.guardApplyOnTurn(state, playerId, move) === RESIGN_INTENT) {
      return kit.finishByResign(cloneState(state), playerId);
    }
    const index = checkFlip(state, move);
    const { first } = state;
    // With a first card waiting, this flip ends the turn. Otherwise `open` is replaced, which
    // closes a missed pair: after 3 and 4, flipping 4 leaves [4].
    if (first !== null) return turnSecond(state, playerId, [first, index]);
    const lastMove = { index, player: playerId };
    return kit.bumpAction({ ...cloneState(state), lastMove, first: index, open: [index] });
  },

  checkResult: kit.standardResult,

  legalActions(state, playerId) {
    if (!kit.actsNow(state, playerId)) return [];
    return CARDS.filter((index) => canTurn(state, index)).map((index) => ({
      type: FLIP_INTENT,
      index,
    }));
  },

  currentActors: kit.actorFromTurn,
  forPlayer: memoryView,
  forPublic: memoryView,
  readState,
  readView,
};

export default rules;

/** All viewers see the same face-up cards. Accepts a view as well as the full state. */
function memoryView(state: MemoryMatchState): MemoryMatchState {
  const { deck, cards, matched, open } = state;
  // A view has an empty deck, so its own visible cards are used and a second pass hides nothing
  // more.
  const faces = deck.length > 0 ? deck : cards;
  return { ...cloneState(state), deck: [], cards: shownCards(faces, [...matched, ...open]) };
}

function checkFlip(state: MemoryMatchState, { type, index }: GameMove): number {
  if (type !== FLIP_INTENT) kit.illegal("unknown_move");
  if (!isCard(index)) return kit.illegal("out_of_bounds");
  if (!canTurn(state, index)) kit.illegal("already_open");
  return index;
}

/** A player who finds a pair continues. Two different cards stay open until the next flip. */
function turnSecond(before: MemoryMatchState, player: PlayerId, pair: CardPair): MemoryMatchState {
  const [first, index] = pair;
  // Needs the full state: with a view's empty deck both lookups would be undefined and count as
  // equal.
  const matched = before.deck[first] === before.deck[index];
  const lastMove = { index, player, pair, matched };
  const state = { ...kit.bumpMove(cloneState(before)), first: null, lastMove };
  if (!matched) return { ...state, open: [...pair], turn: kit.opponentOf(before, player) };
  // The changes from here on are made in place, on the clone. `turn` is left alone, so the finder
  // continues.
  state.open = [];
  state.matched.push(...pair);
  state.matchedPairs = [...(state.matchedPairs ?? []), { player, cards: [...pair] }];
  state.scores[player]! += 1;
  // At 16 matched cards the score decides, so 4 to 4 is a draw.
  return state.matched.length < CARD_COUNT ? state : kit.finish(state, leaderOf(state), "complete");
}

function readView(raw: unknown): MemoryMatchState | null {
  const seen = kit.readShared(raw, { seats: 2, phases: [FLIP_INTENT] });
  if (!seen || !kit.turnFitsPhase(seen) || !ownFields(seen.players)(seen)) return null;
  const { matched, first } = seen;
  // A null `first` passes, since `matched` holds only card indices.
  return matched.length % 2 === 0 && !matched.includes(first!) ? seen : null;
}

/**
 * A full state has to pass the view's checks first, then have a whole deck and no visible faces in
 * `cards`. A missing `matchedPairs` counts as empty; listed pairs must consist of matched cards,
 * none of them twice.
 */
function readState(raw: unknown): MemoryMatchState | null {
  const saved = readView(raw);
  if (!saved) return null;
  const { deck, cards, matched, matchedPairs = [] } = saved;
  const paired = matchedPairs.flatMap((pair) => pair.cards);
  const isWhole =
    isDeck(deck) &&
    cards.every((card) => card === null) &&
    allDiffer(paired) &&
    paired.every((index) => matched.includes(index));
  return isWhole ? saved : null;
}

function ownFields(players: readonly PlayerId[]) {
  const isPlayer = oneOf(...players);
  const isFace = integer(0, FACE_COUNT - 1);
  const isPair = listOf(isCard, 2);
  // These checks also serve views, so an empty `deck` passes here and `readState` asks for all 16
  // cards. Faces run from 0 to 7, scores from 0 to 8.
  return fields({
    openingSeat: oneOf(0, 1),
    deck: listOf(isFace, 0, CARD_COUNT),
    cards: listOf(nullOr(isFace), CARD_COUNT),
    matched: isCardList,
    matchedPairs: optional(listOf(fields({ player: isPlayer, cards: isPair }))),
    open: where(isCardList, (open) => open.length <= 2),
    first: nullOr(isCard),
    scores: recordOf(players, integer(0, FACE_COUNT)),
    lastMove: nullOr(
      fields({
        index: isCard,
        player: isPlayer,
        pair: optional(isPair),
        matched: optional(isFlag),
      }),
    ),
    options: listOf(isCount, 0),
  });
}
