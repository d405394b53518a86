/*
 * Picks a bot's move by giving each candidate a score and taking the highest. `readState` accepts
 * a view, `actions` narrows the legal choices, and `choose` has `rank` score and sort them,
 * sometimes taking a slightly worse move on purpose. Most scores come from the `SCORES` table, but
 * while an offer is being drafted, `scoreDraftStep` replaces it and steers the offer towards a
 * plan. Nothing is remembered between decisions, so the plan is worked out again from the state at
 * each step.
 */
import { fields, listOf } from "@/core/checks";
import { isCount } from "@/core/numbers";
import { levelOf } from "@/runtime/bots/levels";
import type { BotContext, BotLevel, BotStrategy } from "@/runtime/bots/strategy";
import type { PlayerId } from "@/runtime/rules/state";
import { bidCeiling, movesWorthWeighing, stepTo } from "./bidding";
import { boardSpaces, deedPrice, districtMembers } from "./board";
import { compactLegalList } from "./choiceList";
import {
  buildScore,
  cashReserve,
  deedGain,
  draftDeedValue,
  policyLevels,
  roundsLeft,
  type TradePlan,
  tradePlan,
  tradeValue,
} from "./policy";
import { minimumBid, netWorth } from "./property";
import type { ActionType, PropertyAction, PropertyState } from "./state";
import { readTable } from "./stateShape";

type Context = BotContext<PropertyState>;

/**
 * A view has an empty list as its deck, while a full state has a record with two piles, which
 * fails here.
 */
const isView = fields({ deck: listOf(isCount, 0) });

interface Weighing {
  state: PropertyState;
  me: PlayerId;
  level: BotLevel;
  action: PropertyAction;
  /** The position of the move, or else the bot's own. */
  position: number;
  cash: number;
  /** The best trade with the other party of the open offer. */
  plan: TradePlan | null;
}

/** Only moves whose score is this close to the best can be played by mistake. */
const LAPSE_BAND = 18;
/**
 * A trade takes several moves that build on each other, so one random step would spoil the plan.
 * Debts are also settled without mistakes.
 */
const NEVER_LAPSES = ["tradeDraft", "tradeReply", "debt"];

/** The bot rates each move by its value in money, and doesn't look ahead. */
export const strategy: BotStrategy<PropertyState, PropertyAction> = {
  gameId: "monopoly",
  levels: policyLevels,

  /** Accepts only a player's view, because bots mustn't know the order of the cards. */
  readState(raw) {
    const state = isView(raw) ? readTable(raw) : null;
    // Puts back the record with both decks, so that the result fits `PropertyState` again.
    return state && { ...state, deck: { news: [], fund: [] } };
  },

  actionDomain: ({ state, playerId }) =>
    state.turn === playerId ? compactLegalList(state.choices) : [],

  actions: (context) =>
    context.state.turn === context.playerId
      ? movesWorthWeighing(context.state, context.playerId, levelOf(context))
      : [],

  // Needs at least one action, since the best one is read without a check.
  choose(context, actions, { random }) {
    const { state } = context;
    const level = levelOf(context);
    const ranked = rank(context, actions, level);
    const [best] = ranked;
    if (!NEVER_LAPSES.includes(state.phase) && random() < policyLevels[level].lapse) {
      // With a best score of 10, the band reaches down to -8, but the first condition raises that
      // to 0. The best move is in the list too, so a lapse may still play it. If even the best is
      // negative, the list is empty and the best move is played.
      const near = ranked.filter(({ score }) => score >= 0 && score >= best!.score - LAPSE_BAND);
      const picked = near[Math.floor(random() * near.length)];
      if (picked) return picked.action;
    }
    return best!.action;
  },

  // Counts types and not moves: three bids and a pass give 2.
  weighed: (_context, actions) => new Set(actions.map(({ type }) => type)).size,

  effort: ({ state }, actions) =>
    actions.length < 2 ? 0.02 : state.phase.startsWith("trade") ? 0.62 : 0.28,

  assess({ state, playerId }) {
    const rivals = state.players.filter((player) => player !== playerId);
    // Compares with the richest rival, not the average. A lead of 750 gives 0.5, and from 1500 in
    // either direction the result stays at 1 or -1.
    const lead =
      netWorth(state, playerId) - Math.max(...rivals.map((rival) => netWorth(state, rival)));
    return { standing: Math.min(1, Math.max(-1, lead / 1500)) };
  },
};

function rank(
  { state, playerId: me }: Context,
  actions: readonly PropertyAction[],
  level: BotLevel,
) {
  const { trade, phase } = state;
  const isTrading = trade && (phase === "tradeDraft" || phase === "tradeReply");
  // The bot may be on either side of the offer, so the other party is whichever one it isn't.
  const other = trade?.sender === me ? trade.recipient : trade?.sender;
  const plan = isTrading ? tradePlan(state, me, other!, level) : null;
  const cash = state.cash[me] ?? 0;
  // Sorting keeps the order of equal scores, so a tie goes to the move that comes first in
  // `actions`.
  return actions
    .map((action) => {
      const position = action.position ?? state.positions[me] ?? 0;
      const weighing = { state, me, level, action, position, cash, plan };
      const score =
        phase === "tradeDraft"
          ? scoreDraftStep(weighing)
          : (SCORES[action.type] ?? unwanted)(weighing);
      return { action, score };
    })
    .sort((one, other) => other.score - one.score);
}

/**
 * Far below passing or declining at 0, but still above bankruptcy at -200.
 */
const unwanted = () => -90;

/** The score of each type of move. Bots don't choose the missing types. */
const SCORES: Partial<Record<ActionType, (weighing: Weighing) => number>> = {
  // Rejecting scores 0 and a counteroffer with a plan 1. An offer worth 0.5 is therefore countered
  // if there is a plan, and accepted otherwise.
  tradeAccept: ({ state, me, level }) =>
    state.trade ? tradeValue(state, state.trade, me, level) : -100,
  tradeReject: () => 0,
  tradeCounter: ({ state, plan }) => (state.trade && plan ? 1 : -2),
  // With a plan, 5 beats rolling or ending the turn at 1, so the trade comes first. Without one,
  // the negative score leaves it out.
  tradeStart({ state, me, level, action }) {
    if (level === "easy") return -4;
    const { recipient } = action;
    return recipient !== undefined && tradePlan(state, me, recipient, level) ? 5 : -15;
  },
  claim: scoreBuilding,
  build: scoreBuilding,
  buy: scorePurchase,
  decline: () => 0,
  bid: scoreBid,
  pass: () => 0,
  skipClaim: () => 0,
  jailCard: () => 12,
  // Paying at -2 loses to rolling at 1. Only the easy level pays, before round 4 and with more
  // than 450 in cash.
  jailPay: ({ state, cash, level }) => (state.round < 4 && cash > 450 && level === "easy" ? 6 : -2),
  roll: () => 1,
  endTurn: () => 1,
  redeem: scoreRedemption,
  // Higher than any way to raise cash, which stays below about 75, so a debt is paid as soon as
  // that is possible.
  payDebt: () => 100,
  bankrupt: () => -200,
  mortgage: scoreRaisingCash,
  sell: scoreRaisingCash,
  sellGroup: scoreRaisingCash,
  // The least valuable deed goes back first: a value of 5 scores 15, a value of 30 scores -10.
  draftReturn: ({ state, me, level, position }) => 20 - draftDeedValue(state, position, me, level),
};

function scoreBuilding({ state, position, me, level }: Weighing): number {
  return buildScore(state, position, me, level);
}

function othersHeld({ state, me, position }: Weighing) {
  const others = districtMembers(position).filter((street) => street !== position);
  return { others, held: others.filter((street) => state.owners[street] === me) };
}

/**
 * `every` is true for an empty list, so without the length test a deed outside any district would
 * count as a complete one.
 */
const holdsDistrict = ({ state, me, position }: Weighing) =>
  districtMembers(position).length > 0 &&
  districtMembers(position).every((street) => state.owners[street] === me);

/** A deed that the player doesn't buy goes to auction, where it may be cheaper. */
function scorePurchase(weighing: Weighing): number {
  const { state, me, level, cash } = weighing;
  const position = state.positions[me] ?? 0;
  const price = deedPrice(position);
  // Any negative score here loses to declining at 0, so the reserve stays untouched.
  if (cash - price < cashReserve(state, me, level)) return -3;
  const { others, held } = othersHeld({ ...weighing, position });
  const isLate = state.round >= 2;
  const rivals = state.players.filter((player) => player !== me);
  const richest = Math.max(0, ...rivals.map((rival) => state.cash[rival] ?? 0));
  // Functions, so that `deedGain` is worked out for the expert alone. The medium level, from round
  // 2, waits for a deed of 140 if it holds one of two others in the district, but buys if it holds
  // both. The expert also waits when no rival has enough cash to pay the full price.
  const waits: Record<BotLevel, () => boolean> = {
    easy: () => price > 220 && held.length === 0,
    medium: () => isLate && price >= 140 && held.length < others.length,
    expert: () =>
      richest < price || (isLate && deedGain(state, position, me, level) >= 0.98 * price),
  };
  return waits[level]() ? -1 : 10;
}

function scoreBid({ state, me, level, action }: Weighing): number {
  const { auction } = state;
  const { amount } = action;
  if (!auction || typeof amount !== "number") return -100;
  const ceiling = bidCeiling(state, me, level);
  if (amount > ceiling) return -20;
  const { highBid, highBidder } = auction;
  const opens = level === "expert" && highBidder === null;
  const next = highBid + 1;
  // After a high bid of 100, `next` is 101. With a step of 10 the bot wants 111, or its ceiling if
  // that is lower.
  const wanted = opens ? minimumBid(auction) : Math.min(ceiling, next + stepTo(next, ceiling));
  // Each unit of distance costs 0.01, so a bid 50 away scores 39.5. This ranks the bids among
  // themselves while they stay far above passing at 0.
  return 40 - 0.01 * Math.abs(wanted - amount);
}

function scoreRedemption(weighing: Weighing): number {
  const { state, me, level, position, cash } = weighing;
  // The expert redeems only in complete districts, and outside debt mortgages only streets of
  // incomplete ones, so it doesn't undo its own mortgage on the next move.
  const isWorth =
    level === "expert"
      ? roundsLeft(state) > 2 && cash > 450 && holdsDistrict(weighing)
      : cash > cashReserve(state, me, level) + deedPrice(position);
  return isWorth ? (level === "expert" ? 5 : 4) : -7;
}

/**
 * In debt, deeds and buildings with the lowest rent for their price are sold or mortgaged first.
 */
function scoreRaisingCash(weighing: Weighing): number {
  const { state, level, position, cash, action } = weighing;
  const rents = boardSpaces[position]?.rents;
  // Without a debt, raising cash is ruled out by -80, except for an expert short of cash who
  // mortgages a lone street. A base rent of 20 then scores 5.8, so cheaper rents go first.
  if (state.phase !== "debt") {
    const isSpare =
      level === "expert" && action.type === "mortgage" && roundsLeft(state) > 2 && cash < 340;
    const isStreet = districtMembers(position).length > 0 && !holdsDistrict(weighing);
    return isSpare && isStreet ? 6 - (rents?.[0] ?? 6) / 100 : -80;
  }
  // The number of buildings is the index into the rents, with 0 for an empty street. Deeds without
  // rents count as 12.
  const rent = rents?.[state.buildings[position] ?? 0] ?? 12;
  const lost = rent + (holdsDistrict(weighing) ? 20 : 0);
  const price = Math.max(1, boardSpaces[position]?.price ?? 100);
  // A rent of 50 in a complete district at a price of 100 loses 70 and scores 74.3, while a rent
  // of 10 outside one scores 74.9 and goes first. Selling a whole group costs 10 more, which puts
  // it behind single steps.
  return 75 - lost / price - (action.type === "sellGroup" ? 10 : 0);
}

/** Rates the next step that turns the open offer into the planned one. */
function scoreDraftStep({ state, plan, action }: Weighing): number {
  const { trade } = state;
  // Without a plan the draft leads nowhere, so cancelling wins.
  if (!trade || !plan) return action.type === "tradeCancel" ? 30 : -10;
  const { offeredDeeds, requestedDeeds, cashFromSender } = trade;
  const { offered, wanted, cash } = plan;
  // Only the first difference counts. Deeds that aren't in the plan are taken out before missing
  // ones are added, and the same `tradeDeed` move does both.
  const [next] = [
    ...offeredDeeds.filter((deed) => deed !== offered),
    ...requestedDeeds.filter((deed) => deed !== wanted),
    ...(offered !== null && !offeredDeeds.includes(offered) ? [offered] : []),
    ...(requestedDeeds.includes(wanted) ? [] : [wanted]),
  ];
  const isCash = cashFromSender === cash;
  // Deeds come before cash, and sending comes last. If another amount has been entered,
  // `tradeCashEdit` opens it for a change before `tradeCash` can set the planned one.
  const isStep =
    next !== undefined
      ? action.type === "tradeDeed" && action.position === next
      : isCash
        ? action.type === "tradeSend"
        : action.type === "tradeCashEdit" ||
          (action.type === "tradeCash" && action.amount === cash);
  if (isStep) return 100;
  // If the needed step isn't among the legal moves, cancelling at 0 beats all others at -20, so
  // the bot doesn't get stuck in a draft.
  return action.type === "tradeCancel" ? 0 : -20;
}
