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
 * What deeds, buildings, bids and trades are worth to a player, in the game's money. Bots choose by
 * it, and advice judges a person's options at the level `expert`:
 *
 *     if (amount <= bidLimit(state, position, player, "expert")) …
 */

export interface PolicyLevel {
  /** Cash that is kept back. */
  reserve: number;
  /** Weight of the income that a whole or growing district promises. */
  completion: number;
  /** How often a looser move is played. */
  lapse: number;
  /** Share of a deed's gain that is bid for it. */
  bidFactor: number;
}

export const policyLevels: Readonly<Record<BotLevel, PolicyLevel>> = {
  easy: { reserve: 200, completion: 0.12, lapse: 0.24, bidFactor: 0.42 },
  medium: { reserve: 75, completion: 0.6, lapse: 0.03, bidFactor: 0.79 },
  expert: { reserve: 40, completion: 1, lapse: 0, bidFactor: 0.88 },
};

/** The trade that the bot would propose: one deed that completes a district, for one deed or none. */
export interface TradePlan {
  /** The other player's deed. */
  wanted: number;
  offered: number | null;
  /** The offer's `cashFromSender`. */
  cash: number;
}

/** Rounds to come, the running one included. */
export function roundsLeft({ players, round }: Pick<PropertyState, "players" | "round">): number {
  return roundLimit(players.length) + 1 - round;
}

/** The cash that a prudent player keeps: what the next roll may cost, for an expert. */
export function cashReserve(state: PropertyState, player: PlayerId, level: BotLevel): number {
  const { reserve } = policyLevels[level];
  if (level !== "expert") return reserve;
  return Math.round((roundsLeft(state) <= 2 ? 0 : reserve) + expectedRent(state, player));
}

/** The average rent after the player's next roll. */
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
/** How often in a round others land on a space, and how much of what could be built will be. */
const VISITS = 0.065;
const PROMISE = { visits: 0.16, whole: 0.38, growing: 12 };

/** What the deed will earn its owner in so many rounds. */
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

/** All that the player has in this state, which may be one that is only imagined. */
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

/** What the player would gain by owning the deed for nothing. */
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

/** The most that is worth bidding for the deed. */
export function bidLimit(
  state: PropertyState,
  position: number,
  player: PlayerId,
  level: BotLevel,
): number {
  return Math.floor(deedGain(state, position, player, level) * policyLevels[level].bidFactor);
}

/** What keeping this deed of the opening offer gains, beyond its price, if the others are kept. */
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
/** Weight of the other side's gain, and of cash missing from the reserve. */
const RIVAL_GAIN: Readonly<Record<BotLevel, number>> = { easy: 0.05, medium: 0.05, expert: 0.45 };
const SHORTFALL = 0.2;

/** What the offer is worth to its sender or recipient; minus infinity if it cannot be made. */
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

/** What is paid above the difference of the two prices, and the least that a plan must be worth. */
const PREMIUM = 15;
const LEAST_PLAN_VALUE = 5;

/** The best trade by which one deed of the recipient completes a district for the sender. */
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
  let bestValue = LEAST_PLAN_VALUE;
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

/** How much a building there, or a claim for one, is wanted. */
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
