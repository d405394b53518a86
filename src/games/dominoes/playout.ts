import { bestOverDeals } from "@/runtime/bots/deals";
import type { BotBudget } from "@/runtime/bots/strategy";
import type { PlayerId } from "@/runtime/rules/state";
import {
  FULL_SET,
  pipsOfSet,
  scorePlacement,
  setOf,
  sizeOf,
  TILES_WITH,
  type TileSet,
  tileBit,
  UNSEEN_WEIGHT,
} from "./evaluation";
import type { DominoesState } from "./rules";
import { ALL_TILES, type ChainEnd, type DominoTile, ENDS, endsOf, type OpenEnds } from "./tiles";

/** The part of the state that the bot evaluates. */
export type SeatView = Pick<
  DominoesState,
  | "players"
  | "turn"
  | "phase"
  | "secret"
  | "chain"
  | "openingTile"
  | "passed"
  | "handCounts"
  | "boneyardCount"
>;

export interface Placement {
  tile: DominoTile;
  end: ChainEnd;
  /** Without looking ahead. */
  score: number;
}

/** What a seat can know. */
interface Model {
  seat: number;
  seats: number;
  own: TileSet;
  chain: TileSet;
  ends: OpenEnds;
  unseen: TileSet;
  /** For each opponent: the number of tiles, and the tiles it can't hold because it passed. */
  rivals: { seat: number; need: number; barred: TileSet }[];
}

interface Simulation {
  hands: TileSet[];
  stock: TileSet[];
  chain: TileSet;
  ends: OpenEnds;
  turn: number;
}

/**
 * The placement with the best average result over many random deals of the unseen tiles. Null when
 * the view is inconsistent.
 */
export function bestByPlayouts(
  state: SeatView,
  playerId: PlayerId,
  placements: readonly Placement[],
  deals: number,
  budget: BotBudget,
): Placement | null {
  const model = modelOf(state, playerId);
  if (!model) return null;
  const { chain, ends, seat } = model;
  const dealOnce = () => deal(model, budget.random);
  return bestOverDeals(placements, deals, budget, dealOnce, ({ hands, stock }, placement) => {
    const world = { hands: [...hands], stock: [...stock], chain, ends: { ...ends }, turn: seat };
    return playOut(world, placement, seat);
  });
}

function modelOf(state: SeatView, playerId: PlayerId): Model | null {
  const { players, secret, chain, handCounts, boneyardCount, passed } = state;
  const seat = players.indexOf(playerId);
  const ends = endsOf(chain);
  const hand = secret[playerId];
  if (seat < 0 || !ends || !hand) return null;
  const [own, laid] = [setOf(hand), setOf(chain)];
  const isValid = sizeOf(own) === hand.length && sizeOf(laid) === chain.length && !(own & laid);
  const unseen = FULL_SET & ~own & ~laid;
  const closed = TILES_WITH[ends.left]! | TILES_WITH[ends.right]!;
  const rivals = players.flatMap((player, index) => {
    const barred = passed.includes(player) ? closed : 0;
    return index === seat ? [] : [{ seat: index, need: handCounts[player] ?? -1, barred }];
  });
  const needs = rivals.reduce((sum, { need }) => sum + need, boneyardCount);
  if (!isValid || rivals.some(({ need }) => need < 0) || needs !== sizeOf(unseen)) return null;
  // Opponents with excluded tiles are dealt first, so that enough allowed tiles are left for them.
  rivals.sort((a, b) => Number(b.barred !== 0) - Number(a.barred !== 0));
  return { seat, seats: players.length, own, chain: laid, ends, unseen, rivals };
}

const DEAL_ATTEMPTS = 8;

function deal(model: Model, random: () => number) {
  for (let attempt = 0; attempt < DEAL_ATTEMPTS; attempt++) {
    const dealt = tryDeal(model, random, true);
    if (dealt) return dealt;
  }
  return tryDeal(model, random, false)!;
}

function tryDeal(
  { seat, seats, own, unseen, rivals }: Model,
  random: () => number,
  respectsPasses: boolean,
) {
  const hands = Array<TileSet>(seats).fill(0);
  hands[seat] = own;
  let left = unseen;
  for (const { seat: rival, need, barred } of rivals) {
    const allowed = bitsOf(respectsPasses ? left & ~barred : left);
    if (allowed.length < need) return null;
    hands[rival] = shuffle(allowed, need, random)
      .slice(0, need)
      .reduce((hand, tile) => hand | tile, 0);
    left &= ~hands[rival]!;
  }
  const stock = bitsOf(left);
  return { hands, stock: shuffle(stock, stock.length, random) };
}

/** Moves `count` random items to the front. */
function shuffle<T>(list: T[], count: number, random: () => number): T[] {
  for (let i = 0; i < count; i++) {
    const j = i + Math.floor(random() * (list.length - i));
    [list[i], list[j]] = [list[j]!, list[i]!];
  }
  return list;
}

function bitsOf(set: TileSet): TileSet[] {
  const bits: TileSet[] = [];
  for (let left = set; left !== 0; left &= left - 1) bits.push(left & -left);
  return bits;
}

const MAX_TURNS = 200;
/** Each pip left in a lost hand lowers the result by this. */
const PIP_COST = 0.002;

/**
 * Plays the hand to its end with greedy moves. Returns 1 for a win, a share for a tie, and less
 * than 0 for pips left.
 */
function playOut(world: Simulation, first: Placement, seat: number): number {
  const { hands } = world;
  const lossScore = () => -PIP_COST * pipsOfSet(hands[seat]!);
  placeTile(world, first.tile, first.end);
  if (hands[seat] === 0) return 1;
  for (let turn = 0; turn < MAX_TURNS; turn++) {
    const next = nextSeat(world);
    if (next < 0) break;
    world.turn = next;
    let move = greedyMove(world);
    while (!move && world.stock.length > 0) {
      hands[next]! |= world.stock.pop()!;
      move = greedyMove(world);
    }
    if (!move) continue;
    placeTile(world, move.tile, move.end);
    if (hands[next] === 0) return next === seat ? 1 : lossScore();
  }
  const pips = hands.map(pipsOfSet);
  const fewest = Math.min(...pips);
  return pips[seat] === fewest ? 1 / pips.filter((count) => count === fewest).length : lossScore();
}

function placeTile(world: Simulation, tile: DominoTile, end: ChainEnd): void {
  const bit = tileBit(tile);
  world.hands[world.turn]! &= ~bit;
  world.chain |= bit;
  world.ends[end] = tile[0] === world.ends[end] ? tile[1] : tile[0];
}

/** The next seat that can place a tile or draw; −1 when the game is blocked. */
function nextSeat({ hands, stock, ends, turn }: Simulation): number {
  const fitting = TILES_WITH[ends.left]! | TILES_WITH[ends.right]!;
  for (let step = 1; step <= hands.length; step++) {
    const seat = (turn + step) % hands.length;
    if (stock.length > 0 || hands[seat]! & fitting) return seat;
  }
  return -1;
}

function greedyMove({ hands, chain, ends, turn }: Simulation): Placement | null {
  const hand = hands[turn]!;
  let best: Placement | null = null;
  const fitting = hand & (TILES_WITH[ends.left]! | TILES_WITH[ends.right]!);
  for (let left = fitting; left !== 0; left &= left - 1) {
    const tile = ALL_TILES[31 - Math.clz32(left & -left)]!;
    for (const end of ENDS) {
      if (tile[0] !== ends[end] && tile[1] !== ends[end]) continue;
      const score = scorePlacement(tile, end, ends, hand, chain, UNSEEN_WEIGHT);
      if (!best || score > best.score) best = { tile, end, score };
    }
  }
  return best;
}
