import type { BotLevel } from "@/runtime/bots/strategy";
import type { PlayerId } from "@/runtime/rules/state";
import {
  boardSpaces,
  deedPositions,
  deedPrice,
  districtBuildingPrice,
  districtMembers,
  HOTEL_LEVEL,
  roundLimit,
  SPACES,
} from "./board";
import { deedTradable, netWorth, rentFor } from "./property";
import type { PropertyState, TradeTerms } from "./state";
import { evaluateTrade } from "./tradeTerms";

/**
 * The value of deeds, buildings, bids and trades for a player, in the game's currency. Bots use it
 * for their decisions, and the table's advice uses it at the level `expert`.
 */

export interface PolicyLevel {
  reserve: number;
  /** The weight of the future income from a complete or growing district. */
  completion: number;
  /** The chance to play a move that isn't the best one. */
  lapse: number;
  bidFactor: number;
}

export const policyLevels: Readonly<Record<BotLevel, PolicyLevel>> = {
  easy: { reserve: 200, completion: 0.12, lapse: 0.24, bidFactor: 0.42 },
  medium: { reserve: 75, completion: 0.6, lapse: 0.03, bidFactor: 0.79 },
  expert: { reserve: 40, completion: 1, lapse: 0, bidFactor: 0.88 },
};

/**
 * A trade that a bot would propose: it gets a deed that completes a district, and gives one deed or
 * none.
 */
export interface TradePlan {
  wanted: number;
  offered: number | null;
  /** The `cashFromSender` of the offer. */
  cash: number;
}

/** Includes the current round. */
export function roundsLeft({ players, round }: Pick<PropertyState, "players" | "round">): number {
  return roundLimit(players.length) + 1 - round;
}

/** The cash that the player should keep. Experts also keep the average rent of their next roll. */
export function cashReserve(state: PropertyState, player: PlayerId, level: BotLevel): number {
  const { reserve } = policyLevels[level];
  if (level !== "expert") return reserve;
  return Math.round((roundsLeft(state) <= 2 ? 0 : reserve) + expectedRent(state, player));
}

function expectedRent(state: PropertyState, player: PlayerId): number {
  const from = state.positions[player] ?? 0;
  let rent = 0;
  for (let total = 2; total <= 12; total++) {
    const ways = 6 - Math.abs(7 - total);
    rent += ways * rentFor(state, (from + total) % SPACES, player, total);
  }
  return rent / 36;
}

const AVERAGE_ROLL = 7;
/**
 * How often other players land on a space per round, and the assumed income from future buildings.
 */
const VISITS = 0.065;
const PROMISE = { visits: 0.16, whole: 0.38, growing: 12 };

function deedIncomeValue(
  state: PropertyState,
  position: number,
  owner: PlayerId,
  rounds: number,
  level: BotLevel,
): number {
  const space = boardSpaces[position];
  if (space?.price === undefined || state.mortgages[position]) return 0;
  const district = districtMembers(position);
  const held = district.filter((street) => state.owners[street] === owner).length;
  const rent = rentFor(state, position, null, AVERAGE_ROLL);
  const isWhole = held > 0 && held === district.length;
  const promise = isWhole
    ? (space.rents?.[2] ?? rent) * PROMISE.whole
    : held > 1
      ? PROMISE.growing
      : 0;
  const { completion } = policyLevels[level];
  return rounds * (rent * VISITS + completion * promise * PROMISE.visits);
}

/**
 * The value of everything that the player owns, including future income. The state may be
 * hypothetical.
 */
function holdingsValue(
  state: PropertyState,
  player: PlayerId,
  rounds: number,
  level: BotLevel,
): number {
  let value = netWorth(state, player);
  for (const position of deedPositions) {
    if (state.owners[position] !== player) continue;
    value += deedIncomeValue(state, position, player, rounds, level);
  }
  return value;
}

/** What the player would gain by getting the deed for free. */
export function deedGain(
  state: PropertyState,
  position: number,
  player: PlayerId,
  level: BotLevel,
): number {
  if (deedPrice(position) === 0) return 0;
  const rounds = roundsLeft(state);
  const owners = [...state.owners];
  owners[position] = player;
  const owned = { ...state, owners };
  return holdingsValue(owned, player, rounds, level) - holdingsValue(state, player, rounds, level);
}

export function bidLimit(
  state: PropertyState,
  position: number,
  player: PlayerId,
  level: BotLevel,
): number {
  return Math.floor(deedGain(state, position, player, level) * policyLevels[level].bidFactor);
}

/**
 * The value of keeping this deed from the opening offer, minus its price, if the others are kept
 * too.
 */
export function draftDeedValue(
  state: PropertyState,
  position: number,
  player: PlayerId,
  level: BotLevel,
): number {
  const owners = [...state.owners];
  for (const deed of state.draft?.offers[player] ?? [])
    if (deed !== position) owners[deed] = player;
  return deedGain({ ...state, owners }, position, player, level) - deedPrice(position);
}

const CARD_VALUE = 25;
/** The weights of the other player's gain, and of cash missing from the reserve. */
const RIVAL_GAIN: Readonly<Record<BotLevel, number>> = { easy: 0.05, medium: 0.05, expert: 0.45 };
const SHORTFALL = 0.2;

/** The value of the offer for its sender or recipient. `-Infinity` if the offer isn't valid. */
export function tradeValue(
  state: PropertyState,
  offer: TradeTerms & { recipientRedeems: readonly number[] },
  player: PlayerId,
  level: BotLevel,
): number {
  const after = evaluateTrade(state, offer, offer.recipientRedeems);
  if (typeof after === "string") return -Infinity;
  const { sender, recipient, offeredCards, requestedCards } = offer;
  const other = player === sender ? recipient : sender;
  const rounds = roundsLeft(state);
  const traded = { ...state, ...after };
  const gainOf = (party: PlayerId) =>
    holdingsValue(traded, party, rounds, level) - holdingsValue(state, party, rounds, level);
  const cards = (offeredCards.length - requestedCards.length) * (player === recipient ? 1 : -1);
  const shortfall = Math.max(0, cashReserve(state, player, level) - after.cash[player]!);
  const rivalGain = Math.max(0, gainOf(other)) * RIVAL_GAIN[level];
  return gainOf(player) + CARD_VALUE * cards - SHORTFALL * shortfall - rivalGain;
}

/**
 * `PREMIUM` is paid in addition to the difference in price. A plan must be worth at least
 * `MIN_PLAN_VALUE`.
 */
const PREMIUM = 15;
const MIN_PLAN_VALUE = 5;

/** The best trade in which a deed of the recipient completes a district of the sender. */
export function tradePlan(
  state: PropertyState,
  sender: PlayerId,
  recipient: PlayerId,
  level: BotLevel,
): TradePlan | null {
  const tradableOf = (owner: PlayerId) =>
    deedPositions.filter((position) => deedTradable(state, owner, position));
  const completes = (position: number) =>
    districtMembers(position).length > 0 &&
    districtMembers(position).every(
      (street) => street === position || state.owners[street] === sender,
    );
  let best: TradePlan | null = null;
  let bestValue = MIN_PLAN_VALUE;
  const candidates = [null, ...tradableOf(sender)];
  for (const wanted of tradableOf(recipient).filter(completes)) {
    for (const offered of candidates) {
      if (offered !== null && districtMembers(wanted).includes(offered)) continue;
      const cash = deedPrice(wanted) - (offered === null ? 0 : deedPrice(offered)) + PREMIUM;
      const offer = {
        sender,
        recipient,
        requestedDeeds: [wanted],
        offeredDeeds: offered === null ? [] : [offered],
        cashFromSender: cash,
        senderRedeems: [],
        recipientRedeems: [],
        offeredCards: [],
        requestedCards: [],
      };
      const value = tradeValue(state, offer, sender, level);
      if (value > bestValue) [best, bestValue] = [{ wanted, offered, cash }, value];
    }
  }
  return best;
}

export function buildScore(
  state: PropertyState,
  position: number,
  player: PlayerId,
  level: BotLevel,
): number {
  const rents = boardSpaces[position]?.rents;
  if (!rents) return -50;
  const built = state.buildings[position] ?? 0;
  const price = districtBuildingPrice(position);
  const step = (built < HOTEL_LEVEL ? rents[built + 1]! : 0) - rents[built]!;
  if ((state.cash[player] ?? 0) - price < cashReserve(state, player, level)) return -20;
  return 9 + (step / price) * 20;
}
