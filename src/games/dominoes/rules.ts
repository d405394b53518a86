/*
 * Runs a dominoes game for two to four players, from the deal to the ranking. A placement or draw
 * passes a kit guard and then `checkPlace` or `checkDraw`, which validation and application share,
 * before a transition changes a clone of the state. `passTurn` finds the next player who can act
 * or ends a blocked game, and `deriveFields` comes last to bring counts and ends up to date. Views
 * hide tiles, so they have their own reader: a saved state must hold the whole set and gets its
 * derived fields computed again, while a view must bring them along.
 */
import { either, entriesOf, fields, integer, listOf, nullOr, oneOf, recordOf } from "@/core/checks";
import { isCount } from "@/core/numbers";
import type { GameRules } from "@/runtime/rules/gameRules";
import { rankedResult } from "@/runtime/rules/results";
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
  ALL_TILES,
  type ChainEnd,
  canonical,
  type DominoTile,
  endsOf,
  fittingEnds,
  isSameTile,
  isTile,
  type OpenEnds,
  pipsOf,
  tileKey,
  withTile,
} from "./tiles";

type Hands = Record<PlayerId, DominoTile[]>;

export interface DominoesState extends GameState {
  phase: "playing" | "finished";
  /** Hands by player. Views only contain the viewer's own. */
  secret: Hands;
  /** The last tile is drawn next. */
  boneyard: DominoTile[];
  /** From left to right. Each tile is turned so that neighbouring halves match. */
  chain: DominoTile[];
  /** The only legal first tile; null after it has been placed. */
  openingTile: DominoTile | null;
  /** The highest double starts, or the heaviest tile if nobody has a double. */
  openedBy: "double" | "tile";
  /**
   * Index into `players`, not a player id.
   */
  openerSeat: number;
  /** Players skipped after the last action, in order. */
  passed: PlayerId[];
  /**
   * A draw doesn't name its tile: views keep this field, so the tile would be shown to the other
   * players.
   */
  lastMove:
    | { type: "place"; player: PlayerId; tile: DominoTile; end: ChainEnd }
    | { type: "draw"; player: PlayerId }
    | null;
  /**
   * Pips left in each hand, set by `finish`.
   */
  pipTotals: Record<PlayerId, number> | null;
  /** Null until the game ends. */
  rankings: PlayerId[] | null;
  /**
   * Sizes of the groups that share a place after a blocked game, best first: [2, 1] means that two
   * players tie ahead of the third.
   */
  tiers: number[];
  options: [];
  // Derived after every change. Views keep them, because they can't be derived from hidden tiles.
  handCounts: Record<PlayerId, number>;
  boneyardCount: number;
  ends: OpenEnds | null;
}

const PLACE_INTENT = "place";
const DRAW_INTENT = "draw";
const SEATS = [2, 4] as const;
/**
 * Two players take 14 of the 28 tiles. Four players take 20, which leaves 8 to draw.
 */
const HAND_SIZE = { two: 7, more: 5 };

const kit = createRulesKit<DominoesState>("dominoes");

const rules: GameRules<DominoesState> = {
  gameId: kit.gameId,
  version: 1,

  initialState(players, _options, random) {
    const seats = players.length;
    if (seats < SEATS[0] || seats > SEATS[1]) {
      throw new RangeError(`Dominoes seats 2-4 players, got ${seats}`);
    }
    const stock = random.shuffled(ALL_TILES);
    const size = seats === 2 ? HAND_SIZE.two : HAND_SIZE.more;
    // Each seat gets its own slice: with three players these are tiles 0-4, 5-9 and 10-14, and the
    // boneyard starts at 15.
    const hands = players.map((_, seat) => stock.slice(seat * size, (seat + 1) * size));
    // Has to come before the new state is built, because the opener is the player on turn.
    const { seat, tile, openedBy } = opener(hands);
    return deriveFields({
      ...kit.newState(players, players[seat]!, "playing"),
      secret: Object.fromEntries(players.map((player, index) => [player, hands[index]!])),
      boneyard: stock.slice(seats * size),
      chain: [],
      openingTile: tile,
      openedBy,
      openerSeat: seat,
      passed: [],
      lastMove: null,
      rankings: null,
      tiers: [],
      pipTotals: null,
      options: [],
    });
  },

  validateMove(state, playerId, move) {
    if (kit.guardTurnMove(state, playerId, move)) return;
    if (move.type === PLACE_INTENT) checkPlace(state, playerId, move);
    else if (move.type === DRAW_INTENT) checkDraw(state, playerId);
    else kit.illegal("unknown_move");
  },

  // Repeats the checks, so it doesn't depend on an earlier `validateMove` call. The transitions
  // leave the old counts and ends in place, which is why every result goes through `deriveFields`.
  applyMove(state, playerId, move) {
    switch (kit.guardApplyOnTurn(state, playerId, move)) {
      case PLACE_INTENT: {
        // Uses the values that `checkPlace` returns, not those of the move: the tile is canonical
        // and a missing end has been filled in.
        const { tile, end } = checkPlace(state, playerId, move);
        return deriveFields(placeTile(cloneState(state), playerId, tile, end));
      }
      case DRAW_INTENT:
        checkDraw(state, playerId);
        return deriveFields(drawTile(cloneState(state), playerId));
      case RESIGN_INTENT:
        return deriveFields(resign(cloneState(state), playerId));
      default:
        return kit.illegal("unknown_move");
    }
  },

  checkResult(state) {
    const { winner, players, rankings } = state;
    // A winner that isn't a number, as in a draw, and a result that already has rankings need no
    // ranking here.
    if (typeof winner !== "number" || rankings?.length) return rankedResult(state);
    // A match ended by the server has a winner but no rankings.
    const others = players.filter((player) => player !== winner);
    // The given winner stays first even if another player has fewer pips.
    return rankedResult({ ...state, rankings: [winner, ...rankedByPips(state, others)] });
  },

  legalActions(state, playerId) {
    if (!kit.actsNow(state, playerId)) return [];
    const { openingTile, ends, boneyardCount } = state;
    // No ends means an empty chain, where the opening tile is the only legal action.
    if (!ends) return [{ type: PLACE_INTENT, tile: openingTile, end: "left" }];
    // A tile that fits both ends gives two actions. With 4 open on both sides, 4-6 can go left or
    // right.
    const places = handOf(state, playerId).flatMap((tile) =>
      fittingEnds(tile, ends).map((end) => ({ type: PLACE_INTENT, tile: canonical(tile), end })),
    );
    // Drawing is offered only when nothing fits, in line with the `must_play` refusal in
    // `checkDraw`.
    if (places.length > 0) return places;
    return boneyardCount > 0 ? [{ type: DRAW_INTENT }] : [];
  },

  currentActors: kit.actorFromTurn,

  forPlayer: (state, playerId) => hiddenView(state, playerId),
  forPublic: (state) => hiddenView(state, null),

  readState,
  readView,
};

export default rules;

/** The highest double starts; without any double, the heaviest tile. */
function opener(hands: readonly (readonly DominoTile[])[]) {
  const dealt = hands.flatMap((hand, seat) => hand.map((tile) => ({ seat, tile })));
  const doubles = dealt.filter(({ tile: [a, b] }) => a === b);
  // The sum counts first, and the higher half separates equal sums: 1-6 ranks 76 and 3-4 ranks 74.
  // No two tiles share a rank, so the order of the seats doesn't matter.
  const rank = ([a, b]: DominoTile) => 10 * (a + b) + Math.max(a, b);
  const candidates = doubles.length > 0 ? doubles : dealt;
  const first = candidates.reduce((best, next) =>
    rank(next.tile) > rank(best.tile) ? next : best,
  );
  const openedBy: DominoesState["openedBy"] = doubles.length > 0 ? "double" : "tile";
  return { ...first, openedBy };
}

/**
 * A missing hand reads as empty. In a running game's view the other hands are missing, so pips and
 * counts taken from it would be 0 for those players.
 */
function handOf({ secret }: Pick<DominoesState, "secret">, player: PlayerId): DominoTile[] {
  return secret[player] ?? [];
}

/**
 * Returns the canonical tile and a definite end, or throws. The order of the checks decides which
 * code is reported when a move breaks several rules.
 */
function checkPlace(
  state: DominoesState,
  player: PlayerId,
  { tile, end }: GameMove,
): { tile: DominoTile; end: ChainEnd } {
  const { chain, openingTile } = state;
  if (!isTile(tile)) return kit.illegal("invalid_tile");
  if (!handOf(state, player).some((held) => isSameTile(held, tile))) {
    kit.illegal("tile_not_in_hand");
  }
  const opens = chain.length === 0;
  if (opens && !isSameTile(tile, openingTile!)) kit.illegal("wrong_opening_tile");
  // The first tile may leave out its end, which then means left. Later tiles must name one,
  // because the two ends can give different chains.
  const side = opens && end === undefined ? "left" : end;
  // On an empty chain even "right" is refused, so an opening has just one form.
  if (side !== "left" && (opens || side !== "right")) return kit.illegal("invalid_end");
  const fits = opens || fittingEnds(tile, endsOf(chain)).includes(side);
  return fits ? { tile: canonical(tile), end: side } : kit.illegal("tile_does_not_fit");
}

function checkDraw(state: DominoesState, player: PlayerId): void {
  // The opener has to place the opening tile and can't draw instead. This comes before the
  // boneyard check, so a player with a fitting tile gets `must_play` even when the boneyard is
  // empty.
  if (state.chain.length === 0 || hasFittingTile(state, player)) kit.illegal("must_play");
  if (state.boneyard.length === 0) kit.illegal("boneyard_empty");
}

/**
 * Works from the chain and not from `ends`, because the transitions call this before
 * `deriveFields` has updated that field.
 */
function hasFittingTile(state: DominoesState, player: PlayerId): boolean {
  const ends = endsOf(state.chain);
  return handOf(state, player).some((tile) => fittingEnds(tile, ends).length > 0);
}

function placeTile(
  state: DominoesState,
  player: PlayerId,
  tile: DominoTile,
  end: ChainEnd,
): DominoesState {
  const hand = handOf(state, player).filter((held) => !isSameTile(held, tile));
  const placed: DominoesState = kit.bumpMove({
    ...state,
    secret: { ...state.secret, [player]: hand },
    chain: withTile(state.chain, tile, end),
    openingTile: null,
    passed: [],
    lastMove: { type: "place", player, tile, end },
  });
  // An empty hand ends the game at once, before the turn could move on.
  if (hand.length > 0) return passTurn(placed, player);
  const others = placed.players.filter((other) => other !== player);
  return finish(placed, [player, ...rankedByPips(placed, others)], "domino");
}

/**
 * Takes one tile. The turn stays with the player while a tile fits or another can be drawn.
 */
function drawTile(state: DominoesState, player: PlayerId): DominoesState {
  // Raises `moveSeq` but not `moveNumber`, since the player's turn may go on.
  const drawn = kit.bumpAction({
    ...state,
    secret: { ...state.secret, [player]: [...handOf(state, player), state.boneyard.at(-1)!] },
    boneyard: state.boneyard.slice(0, -1),
    passed: [],
    lastMove: { type: "draw" as const, player },
  });
  if (hasFittingTile(drawn, player) || drawn.boneyard.length > 0) return drawn;
  // The last tile didn't help, so the turn ends as a pass. `moveNumber` is raised here because
  // `bumpAction` leaves it alone, and the player goes into `passed` before `passTurn` adds those
  // who follow.
  const ended = { ...drawn, moveNumber: drawn.moveNumber + 1, passed: [player] };
  return passTurn(ended, player);
}

/**
 * Skips players who can neither place a tile nor draw. If nobody can, the game is blocked and ends.
 */
function passTurn(state: DominoesState, mover: PlayerId): DominoesState {
  const passed = [...state.passed];
  // The mover is tried too, after the others, so the turn can return to the same player.
  for (const player of kit.seatsAfter(state, mover)) {
    // While the boneyard has tiles, the next player can always act. Skips therefore happen only
    // once it is empty.
    if (state.boneyard.length > 0 || hasFittingTile(state, player)) {
      return { ...state, passed, turn: player };
    }
    // The mover isn't skipped by this move. After a useless last draw, `drawTile` has already
    // listed them.
    if (player !== mover) passed.push(player);
  }
  // The game is over, so nobody counts as skipped.
  const rankings = rankedByPips(state, state.players);
  // Tiers compare pips alone, while the rankings also use the number of tiles. Hands of 7, 7 and
  // 12 pips give [2, 1] even if one of the first two players holds fewer tiles.
  const tiers = kit.tiersOf(rankings, (player) => pipsOf(handOf(state, player)));
  // A single tier means that all players have equal pips, which makes the game a draw.
  return { ...finish({ ...state, passed: [] }, rankings, "blocked", tiers.length === 1), tiers };
}

/** Ends the game for everyone, also with three or four players. */
function resign(state: DominoesState, player: PlayerId): DominoesState {
  const others = state.players.filter((other) => other !== player);
  // The resigning player goes last whatever their hand is worth, and the others are ranked by
  // pips.
  return finish(kit.bumpMove(state), [...rankedByPips(state, others), player], RESIGN_INTENT);
}

/**
 * Expects the final hands in `state`, because the pip totals are taken from them, and at least one
 * entry in `rankings`, whose first player wins unless the game is drawn.
 */
function finish(
  state: DominoesState,
  rankings: PlayerId[],
  endReason: string,
  drawn = false,
): DominoesState {
  const totals = state.players.map((player) => [player, pipsOf(handOf(state, player))]);
  return {
    ...kit.finish(state, drawn ? "draw" : rankings[0]!, endReason),
    rankings,
    pipTotals: Object.fromEntries(totals),
  };
}

/** Fewer pips first, then fewer tiles. */
function rankedByPips(
  state: Pick<DominoesState, "secret">,
  players: readonly PlayerId[],
): PlayerId[] {
  const measures = (player: PlayerId) => {
    const hand = handOf(state, player);
    return [pipsOf(hand), hand.length] as const;
  };
  // Sorts a copy, because `passTurn` hands in `state.players` itself and its order is the seating.
  // Players equal in both measures keep their given order.
  return [...players].sort((a, b) => {
    const [[pipsA, tilesA], [pipsB, tilesB]] = [measures(a), measures(b)];
    return pipsA - pipsB || tilesA - tilesB;
  });
}

type Derived = "handCounts" | "boneyardCount" | "ends";

/**
 * Needs the full state: run on a view, it would replace the true counts with those of the emptied
 * hands and boneyard.
 */
function deriveFields(state: Omit<DominoesState, Derived>): DominoesState {
  const counts = state.players.map((player) => [player, handOf(state, player).length]);
  return {
    ...state,
    handCounts: Object.fromEntries(counts),
    boneyardCount: state.boneyard.length,
    ends: endsOf(state.chain),
  };
}

/** All tiles are revealed when the game is over. */
function hiddenView(state: DominoesState, player: PlayerId | null): DominoesState {
  const view = cloneState(state);
  if (state.phase === FINISHED_PHASE) return view;
  // Without a player, as in the public view, no hand is kept.
  const own = player === null ? undefined : view.secret[player];
  return { ...view, secret: own ? { [player!]: own } : {}, boneyard: [] };
}

function readFields(raw: unknown) {
  const found = kit.readShared(raw, {
    seats: SEATS,
    phases: ["playing"],
    records: ["secret"],
  });
  // The field checks depend on the list of players, so they run after the shared part has been
  // read.
  return found && kit.turnFitsPhase(found) && ownFields(found.players)(found) ? found : null;
}

/**
 * Checks that the counts and ends are well formed but can't compare the counts with the hidden
 * tiles.
 */
function readView(raw: unknown): DominoesState | null {
  const seen = readFields(raw);
  return seen && countsOf(seen.players)(seen) ? seen : null;
}

function readState(raw: unknown): DominoesState | null {
  const saved = readFields(raw);
  if (!saved) return null;
  const { players, turn, secret, boneyard, chain, openingTile } = saved;
  const tiles = [...Object.values(secret).flat(), ...boneyard, ...chain];
  // Every player needs a hand, and 28 tiles without a repeat mean that each tile is there exactly
  // once. A lost tile fails the length check, a doubled one the set size.
  const isWhole =
    Object.keys(secret).length === players.length &&
    players.every((player) => secret[player]) &&
    tiles.length === ALL_TILES.length &&
    new Set(tiles.map(tileKey)).size === tiles.length;
  if (!isWhole) return null;
  const opens = turn !== null && chain.length === 0;
  // Before the first placement, the player on turn must hold the opening tile, or no legal move
  // would exist.
  const canOpen =
    !opens || (openingTile !== null && secret[turn]!.some((held) => isSameTile(held, openingTile)));
  // Replaces any stored counts and ends, so they can't disagree with the tiles.
  const state = deriveFields(saved);
  // `passTurn` never leaves the turn with a player who can neither place nor draw, so a saved
  // state like that is refused.
  const canAct = turn === null || opens || state.boneyardCount > 0 || hasFittingTile(state, turn);
  return canOpen && canAct ? state : null;
}

/** Views carry these counts, because they can't be derived from hidden tiles. */
const countsOf = (players: readonly PlayerId[]) =>
  fields({
    handCounts: recordOf(players, isCount),
    boneyardCount: isCount,
    ends: nullOr(fields({ left: isCount, right: isCount })),
  });

/** Fields that are not derived. */
function ownFields(players: readonly PlayerId[]) {
  const isPlayer = oneOf(...players);
  const areTiles = listOf(isTile);
  const isDraw = fields({ type: oneOf("draw"), player: isPlayer });
  const isPlace = fields({
    type: oneOf("place"),
    player: isPlayer,
    tile: isTile,
    end: oneOf("left", "right"),
  });
  return fields({
    secret: entriesOf(areTiles),
    boneyard: areTiles,
    chain: areTiles,
    openingTile: nullOr(isTile),
    openedBy: oneOf("double", "tile"),
    openerSeat: integer(0, players.length - 1),
    passed: listOf(isPlayer),
    lastMove: nullOr(either(isDraw, isPlace)),
    pipTotals: nullOr(recordOf(players, isCount)),
    rankings: nullOr(listOf(isPlayer)),
    tiers: listOf(isCount),
    options: listOf(isCount, 0),
  });
}
