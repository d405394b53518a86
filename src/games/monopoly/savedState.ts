/*
 * Turns untrusted saved data into a game state, or refuses it. The shape is read first, then a
 * list of checks compares the fields with each other: turn counters, cards, estates, the records
 * of the current phase and the final ranking. At the end the derived fields are computed again and
 * must equal the saved ones. The order matters, since later steps index into records whose
 * presence or form the earlier ones have established.
 */
import { allDiffer, fields, integer, listOf, recordOf, where } from "@/core/checks";
import { canonicalJson } from "@/runtime/bots/canonicalJson";
import { FINISHED_PHASE, type PlayerId } from "@/runtime/rules/state";
import { simulateBankOrder } from "./bankOrders";
import { buildingStock } from "./bankRegister";
import {
  boardSpaces,
  DETENTION_POSITION,
  deedPositions,
  districtBuildingPrice,
  districtMembers,
  draftKeepCount,
  roundLimit,
} from "./board";
import { DECK_SIZE, KEPT_CARD } from "./cards";
import { claimableStreets } from "./claims";
import { deriveFields } from "./derivedFields";
import { standings } from "./ending";
import { deedTradable } from "./property";
import type { PropertyState } from "./state";
import { DECKS, readTable } from "./stateShape";

/** Returns null for a state that no game can reach. */
export function readPropertyState(raw: unknown): PropertyState | null {
  const state = readTable(raw);
  if (!state || !hasDecks(state)) return null;
  // Stops at the first check that fails. Deriving fields comes after all of them, because it runs
  // the game's own code on the state.
  const isConsistent = CHECKS.every((holds) => holds(state));
  return isConsistent && derivedFieldsFit(state) ? state : null;
}

type StateCheck = (state: PropertyState) => boolean;

/**
 * `phaseHasItsRecords` and `rightPlayerActs` stand before the checks of the single records, which
 * may then assume that a record belongs to the phase and that the right player is on turn.
 */
const CHECKS: readonly StateCheck[] = [
  turnsFit,
  decksAreWhole,
  estatesFit,
  phaseHasItsRecords,
  rightPlayerActs,
  detentionFits,
  draftFits,
  auctionFits,
  tradeFits,
  endFits,
];

function turnsFit(state: PropertyState): boolean {
  const { players, primaryTurns, round, openingSeat, mainPlayer, phase } = state;
  const limit = roundLimit(players.length);
  const turns = limit * players.length;
  // With four players, `openingSeat` 1 and five turns done, the seat is (1 + 5) % 4 = 2 and the
  // round is 2. The cap applies to a finished game, whose count is one past the last turn: the
  // main player remains the one who had that turn.
  const seat = (openingSeat + Math.min(primaryTurns, turns - 1)) % players.length;
  return (
    state.moveNumber <= state.moveSeq &&
    primaryTurns <= (phase === FINISHED_PHASE ? turns : turns - 1) &&
    round === Math.min(limit, Math.floor(primaryTurns / players.length) + 1) &&
    mainPlayer === players[seat]
  );
}

/**
 * A pile holds card numbers without repeats. Together with the length check below, this means that
 * no card can be missing unnoticed.
 */
const isPile = where(listOf(integer(0, DECK_SIZE - 1)), allDiffer);
const hasDecks = fields({ deck: recordOf(DECKS, isPile) });

function decksAreWhole({ deck, heldCards }: PropertyState): boolean {
  const held = Object.values(heldCards).flat();
  return DECKS.every((name) => {
    const holders = held.filter((card) => card === name).length;
    // A held card is stored as the name of its deck. The card that can be kept must be in exactly
    // one place, with one player or in its deck, and the deck is one card shorter while it is
    // held.
    const places = holders + Number(deck[name].includes(KEPT_CARD[name]));
    return places === 1 && deck[name].length === DECK_SIZE - holders;
  });
}

function estatesFit({ owners, mortgages, buildings, buildingPrices = {} }: PropertyState): boolean {
  // The stock is what the bank has left, so a negative number means more buildings than exist.
  // Each building also needs a district with one owner, no mortgages and levels at most one apart.
  const stock = buildingStock(buildings);
  return (
    stock.houses >= 0 &&
    stock.hotels >= 0 &&
    owners.every((owner, position) => owner === null || deedPositions.includes(position)) &&
    Object.keys(mortgages).every((position) => owners[Number(position)] !== null) &&
    Object.entries(buildings).every(
      ([position, level]) =>
        owners[Number(position)] !== null &&
        districtMembers(Number(position)).every(
          (street) =>
            owners[street] === owners[Number(position)] &&
            !mortgages[street] &&
            Math.abs((buildings[street] ?? 0) - level) <= 1,
        ),
    ) &&
    Object.entries(buildingPrices).every(([key, price]) => {
      // The key "3:1" is level 1 on street 3, so that street needs at least one level. A price
      // equal to the normal one is refused: `buildingPriceAt` falls back to it anyway, and the
      // same table would have two saved forms.
      const [position, level] = key.split(":").map(Number) as [number, number];
      return level <= (buildings[position] ?? 0) && price !== districtBuildingPrice(position);
    })
  );
}

function phaseHasItsRecords(state: PropertyState): boolean {
  const { phase, trade, draft, auction, debt, bankOrder, payments } = state;
  // Each comparison works both ways: a record without its phase is refused, and so is a phase
  // without its record. Payments may wait only behind a debt.
  return (
    (trade !== null) === (phase === "tradeDraft" || phase === "tradeReply") &&
    (draft !== null) === (phase === "draft") &&
    (auction !== null) === (phase === "auction" || phase === "buildingClaims") &&
    (bankOrder !== null) === (phase === "bankDraft") &&
    (debt !== null) === (restingPhase(state) === "debt") &&
    (debt !== null || payments.length === 0) &&
    [debt, ...payments].every((payment) => !payment || payment.payer !== payment.creditor)
  );
}

function restingPhase({ phase, trade, auction, bankOrder }: PropertyState) {
  // Trades, auctions and bank orders interrupt another phase and remember it as `origin`. A trade
  // drafted during a debt has the phase `tradeDraft`, but rests on `debt`, so the debt record must
  // still be there.
  return (trade ?? auction ?? bankOrder)?.origin ?? phase;
}

function rightPlayerActs(state: PropertyState): boolean {
  const { phase, turn, trade, auction, draft, mainPlayer, debt } = state;
  // The order is that of precedence: a trade is asked about before the debt it interrupts, and the
  // main player acts only if nothing else is open.
  if (phase === FINISHED_PHASE) return turn === null;
  if (trade) return turn === (phase === "tradeDraft" ? trade.sender : trade.recipient);
  if (draft) return turn === draft.queue[0];
  if (auction) return auction.invited.includes(turn!);
  return turn === (debt ? debt.payer : mainPlayer);
}

function detentionFits(state: PropertyState): boolean {
  const { players, jailed, positions, mainPlayer, phase, afterPayments } = state;
  const resting = restingPhase(state);
  // A player who owes bail after a failed roll is still held while the debt is open, and moves
  // once it is paid. That is why `jailMove` counts as detention.
  const isHeld = resting === "detention" || (resting === "debt" && afterPayments === "jailMove");
  // The flag of the main player must fit the phase exactly. The others may be held in any phase,
  // provided they stand on the detention space.
  return (
    players.every((player) => !jailed[player] || positions[player] === DETENTION_POSITION) &&
    (phase === FINISHED_PHASE || jailed[mainPlayer] === isHeld)
  );
}

function draftFits(state: PropertyState): boolean {
  const { draft, players, owners, mainPlayer, openingSeat } = state;
  if (!draft) return true;
  const { offers, queue } = draft;
  const kept = draftKeepCount(players.length);
  // Seats in draft order: with players 1 to 4 and `openingSeat` 1 this is 2, 3, 4, 1. The queue
  // must be its tail. A queue of 4, 1 means that 2 and 3 have returned a deed and own their full
  // number, while 4 and 1 own none and still have one deed more on offer.
  const order = [...players.slice(openingSeat), ...players.slice(0, openingSeat)];
  const offered = Object.values(offers).flat();
  const owned = (player: PlayerId) => owners.filter((owner) => owner === player).length;
  return (
    state.primaryTurns === 0 &&
    order[0] === mainPlayer &&
    String(queue) === String(order.slice(-queue.length)) &&
    Object.keys(offers).length === queue.length &&
    queue.every((player) => offers[player]?.length === kept + 1 && owned(player) === 0) &&
    players.every((player) => queue.includes(player) || owned(player) === kept) &&
    new Set(offered).size === offered.length &&
    offered.every((deed) => owners[deed] === null) &&
    players.every((player) => state.positions[player] === 0 && !state.heldCards[player]!.length) &&
    Object.keys({ ...state.mortgages, ...state.buildings }).length === 0
  );
}

function auctionFits(state: PropertyState): boolean {
  const { auction, phase, owners, mainPlayer, positions, turn } = state;
  const here = positions[mainPlayer]!;
  // The main player stands on a deed that nobody owns. Both the `buy` phase and an auction of a
  // deed need this.
  const isForSale = boardSpaces[here]!.price !== undefined && owners[here] === null;
  if (!auction) return phase !== "buy" || isForSale;
  const { kind, position, piece, claims, highBid, highBidder, passed, invited } = auction;
  // No bid and no bidder go together, and the leader must be able to pay. The leader and those who
  // passed can't be on turn.
  const isOpen =
    auction.originActor === mainPlayer &&
    (highBidder === null) === (highBid === 0) &&
    (highBidder === null || state.cash[highBidder]! >= highBid) &&
    turn !== highBidder &&
    !passed.includes(turn!);
  if (kind === "deed") {
    const isEverybodyAsked = invited.length === state.players.length;
    return isOpen && phase === "auction" && here === position && isForSale && isEverybodyAsked;
  }
  // An auction of a building is about the last piece of its kind. While claims are still being
  // collected, the first invited player is asked and the main player isn't among the invited yet.
  // Each claim must name a street where that player could use the piece.
  return (
    isOpen &&
    (phase === "auction" || (turn === invited[0] && !invited.includes(mainPlayer))) &&
    buildingStock(state.buildings)[piece!] === 1 &&
    claims[mainPlayer] === position &&
    Object.entries(claims).every(([player, street]) =>
      claimableStreets(state, Number(player), piece!).includes(street),
    )
  );
}

function tradeFits(state: PropertyState): boolean {
  const { trade, mortgages, heldCards, debt, mainPlayer } = state;
  if (!trade) return true;
  const { sender, recipient, offeredDeeds, requestedDeeds } = trade;
  // Deeds may change hands only while their owner has them and their district has no buildings.
  const given = (deeds: number[], owner: PlayerId) =>
    deeds.every((deed) => deedTradable(state, owner, deed));
  // A player can redeem only deeds that it would receive and that are mortgaged.
  const lifted = (deeds: number[], from: number[]) =>
    deeds.every((deed) => from.includes(deed) && mortgages[deed]);
  // The trade belongs to the player who was to act before it, the payer of an open debt or else
  // the main player. After a counteroffer that player is the recipient.
  return (
    sender !== recipient &&
    trade.id <= state.moveSeq &&
    trade.originActor === (debt?.payer ?? mainPlayer) &&
    trade.originActor === (trade.countered ? recipient : sender) &&
    given(offeredDeeds, sender) &&
    given(requestedDeeds, recipient) &&
    lifted(trade.senderRedeems, requestedDeeds) &&
    lifted(trade.recipientRedeems, offeredDeeds) &&
    trade.offeredCards.every((card) => heldCards[sender]!.includes(card)) &&
    trade.requestedCards.every((card) => heldCards[recipient]!.includes(card))
  );
}

/**
 * Whether the ranking fits the final worth. A player who resigned or went bankrupt must be last.
 */
function endFits(state: PropertyState): boolean {
  const { phase, winner, endReason, rankings, tiers, players, worth } = state;
  if (phase !== FINISHED_PHASE) {
    return winner === null && endReason === null && rankings.length + tiers.length === 0;
  }
  // All turns played and the reason `round_limit` must come together. Otherwise the game ended
  // early, and the last player in the saved ranking is taken as the loser who must stay last
  // whatever the worth.
  const isOverInTime = state.primaryTurns === roundLimit(players.length) * players.length;
  if (isOverInTime !== (endReason === "round_limit") || endReason === null) return false;
  const loser = isOverInTime ? null : (rankings.at(-1) ?? null);
  const expected = standings(players, (player) => worth[player]!, loser);
  // Place sizes are saved only if some place is shared: 1, 2, 1 is kept, 1, 1, 1, 1 becomes an
  // empty list. If a single place holds all players, the winner is "draw".
  const isShared = expected.tiers.some((size) => size > 1);
  return (
    String(rankings) === String(expected.rankings) &&
    String(tiers) === String(isShared ? expected.tiers : []) &&
    winner === (expected.tiers.length === 1 ? "draw" : rankings[0])
  );
}

/** Whether the derived fields have the saved values when they are derived again. */
function derivedFieldsFit(state: PropertyState): boolean {
  // Taken as text before `deriveFields` overwrites these fields in the same object.
  const saved = derivedPart(state);
  try {
    // Throws for an order that the bank refuses. Like an error while deriving, this counts as a
    // state that doesn't fit.
    if (state.bankOrder) simulateBankOrder(state);
    deriveFields(state);
  } catch {
    return false;
  }
  return derivedPart(state) === saved;
}

function derivedPart({ bank, worth, choices }: PropertyState): string {
  // The canonical form makes the comparison independent of the order of keys in the saved data.
  return canonicalJson({ bank, worth, choices });
}
