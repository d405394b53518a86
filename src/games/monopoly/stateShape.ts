/*
 * Decides whether an unknown value is a well-formed game table. `readTable` first lets the shared
 * reader handle the fields that it knows, then uses the player ids of the result to build a check
 * of the whole object, because owners, payers and record keys are valid only relative to those
 * ids. The constants and small checks are derived from the board once at load, and later calls
 * reuse them. A new field of the state, a move or a receipt therefore needs an entry here as well
 * as in its type.
 */
import {
  allDiffer,
  type Check,
  either,
  entriesOf,
  exactly,
  integer,
  isAnything,
  isFlag,
  isInteger,
  listOf,
  nullOr,
  oneOf,
  optional,
  recordOf,
  where,
} from "@/core/checks";
import { isRecord } from "@/core/isRecord";
import { isCount } from "@/core/numbers";
import { PROVEN, readShared, withRecords } from "@/runtime/rules/readShared";
import type { PlayerId } from "@/runtime/rules/state";
import { MAX_LINES } from "./bankOrders";
import { boardSpaces, deedPositions, HOTEL_LEVEL, SPACES } from "./board";
import { type PropertyState, priceKey } from "./state";

/**
 * Limits money in both directions: cash runs from 0 to this amount, while the cash of an offer may
 * also go down to its negative.
 */
const MAX_MONEY = 1_000_000;
const MAX_MOVES = 1_000_000;
/**
 * Also limits `primaryTurns`: 14 rounds with 4 players give at most 56 turns.
 */
const MAX_ROUNDS = 14;
const MAX_PLAYERS = 4;

/**
 * The phases that a game passes through before its end. `finished` is the one `Phase` that isn't
 * in this list.
 */
const PHASES = [
  "draft",
  "pre",
  "post",
  "detention",
  "buy",
  "auction",
  "debt",
  "tradeDraft",
  "tradeReply",
  "buildingClaims",
  "bankDraft",
] as const;
const BANK_LINES = ["build", "sell", "sellGroup", "mortgage", "redeem"] as const;
export const DECKS = ["news", "fund"] as const;

/**
 * Deeds without a rent table aren't streets. They can be owned and mortgaged, but can't appear as
 * keys of `buildings`.
 */
const streets = deedPositions.filter((position) => boardSpaces[position]!.rents);
const buildingLevels = [1, 2, 3, HOTEL_LEVEL];
/**
 * A street at position 1 gives the keys `1:1`, `1:2`, `1:3` and one for the hotel level. They must
 * come from `priceKey`, so that saved prices and this check agree on the format.
 */
const priceKeys = streets.flatMap((street) =>
  buildingLevels.map((level) => priceKey(street, level)),
);

const isMoveCount = integer(0, MAX_MOVES);
const isMoney = integer(0, MAX_MONEY);
const isSpace = integer(0, SPACES - 1);
const isDeed = oneOf(...deedPositions);
const isStreet = oneOf(...streets);
const isDeedSet = setOf(isDeed);
const isDeck = oneOf(...DECKS);
const isDeckSet = setOf(isDeck);
/**
 * Exactly two dice. The empty list before the first roll is allowed separately, where the field is
 * checked.
 */
const isRoll = listOf(integer(1, 6), 2);
const isManagementPhase = oneOf("pre", "post", "detention", "debt");

/**
 * Checks a state or a player's view. Doesn't check the order of the cards, which views don't have.
 */
export function readTable(raw: unknown) {
  // This has to run first, because the check of the remaining fields is built from the `players`
  // that it returns.
  const saved = readShared<PropertyState>(raw, {
    seats: [2, MAX_PLAYERS],
    phases: PHASES,
    records: ["buildings", "buildingPrices", "closingCharges", "mortgages", "options"],
  });
  // `claims` lies inside the auction, so the list of top-level records above can't cover it. The
  // call is made for its effect on the auction, before the fields are checked.
  if (isRecord(saved?.auction)) withRecords(saved.auction, ["claims"]);
  return saved && ownFields(saved.players)(saved) ? saved : null;
}

/**
 * Builds the checks anew for each table, since a player id that is valid in one game may be
 * unknown in another.
 */
function ownFields(players: readonly PlayerId[]) {
  const isPlayer = oneOf(...players);
  const isPlayerSet = setOf(isPlayer);
  // The amount starts at 1, so a payment of nothing is refused instead of waiting in the queue.
  const isPayment = exactly({
    payer: isPlayer,
    creditor: nullOr(isPlayer),
    amount: integer(1, MAX_MONEY),
    reason: oneOf("bail", "rent", "tax", "neighbors", "repairs", "cardFee"),
    tradeUsed: isFlag,
    bankUsed: isFlag,
  });
  const isOffer = exactly({
    id: isMoveCount,
    sender: isPlayer,
    recipient: isPlayer,
    offeredDeeds: isDeedSet,
    requestedDeeds: isDeedSet,
    cashFromSender: integer(-MAX_MONEY, MAX_MONEY),
    senderRedeems: isDeedSet,
    recipientRedeems: isDeedSet,
    offeredCards: isDeckSet,
    requestedCards: isDeckSet,
    countered: isFlag,
    cashEntered: isFlag,
    origin: isManagementPhase,
    originActor: isPlayer,
    editsLeft: integer(0, 64),
  });
  // `origin` leaves out `debt`, unlike offers and bank orders, so an auction can't return to a
  // debt. At least one player must be invited.
  const isAuction = exactly({
    kind: oneOf("deed", "building"),
    position: isDeed,
    piece: optional(oneOf("houses", "hotels")),
    highBid: isMoney,
    highBidder: nullOr(isPlayer),
    passed: isPlayerSet,
    claims: someOf(players, isStreet),
    invited: setOf(isPlayer, 1),
    origin: oneOf("pre", "post", "detention"),
    originActor: isPlayer,
  });
  // `PROVEN` is spread first, so a check written below replaces one for the same field. Some
  // fields depend on the moment or on each other: `forceEnd` must be false because it is set only
  // while a move is applied, and an auction must name a `piece` exactly when its kind is
  // `building`. `worth` accepts any integer, so it may be negative, while cash may not. `options`
  // may be an empty record or an empty list.
  return exactly({
    ...PROVEN,
    deck: isAnything,
    moveNumber: isMoveCount,
    moveSeq: isMoveCount,
    endReason: oneOf(null, "round_limit", "bankruptcy", "resign"),
    rankings: isPlayerSet,
    tiers: listOf(integer(1, MAX_PLAYERS), 0, MAX_PLAYERS),
    round: integer(1, MAX_ROUNDS),
    cash: recordOf(players, isMoney),
    owners: listOf(nullOr(isPlayer), SPACES),
    openingSeat: integer(0, players.length - 1),
    mainPlayer: isPlayer,
    primaryTurns: integer(0, MAX_ROUNDS * MAX_PLAYERS),
    tradeUsed: isFlag,
    bankUsed: isFlag,
    managementLeft: integer(0, MAX_LINES),
    positions: recordOf(players, isSpace),
    jailed: recordOf(players, isFlag),
    heldCards: recordOf(players, isDeckSet),
    mortgages: someOf(deedPositions, oneOf(true)),
    buildings: someOf(streets, integer(1, HOTEL_LEVEL)),
    buildingPrices: optional(someOf(priceKeys, integer(1, MAX_MONEY))),
    dice: either(isRoll, listOf(isCount, 0)),
    doubles: integer(0, 3),
    extraRoll: isFlag,
    forceEnd: oneOf(false),
    trade: nullOr(isOffer),
    draft: nullOr(
      exactly({ offers: someOf(players, setOf(isDeed, 2, 5)), queue: setOf(isPlayer, 1) }),
    ),
    auction: nullOr(
      where(isAuction, ({ kind, piece }) => (kind === "building") === (piece !== undefined)),
    ),
    debt: nullOr(isPayment),
    payments: listOf(isPayment, 0, MAX_PLAYERS),
    afterPayments: oneOf("post", "jailMove"),
    receipts: listOf(receiptOf(isPlayer), 0, 128),
    closingCharges: someOf(players, isMoney),
    bank: exactly({ houses: integer(0, 32), hotels: integer(0, 12) }),
    bankOrder: nullOr(
      exactly({
        origin: isManagementPhase,
        ops: listOf(exactly({ type: oneOf(...BANK_LINES), position: isDeed }), 0, MAX_LINES),
        limit: integer(0, MAX_LINES),
        editsLeft: integer(0, 224),
      }),
    ),
    worth: recordOf(players, isInteger),
    choices: listOf(actionOf(isPlayer), 0, 256),
    options: either(recordOf([], isFlag), listOf(isFlag, 0)),
  });
}

/**
 * Each group of types has its own shape, matching the groups of `PropertyAction`. This tests the
 * form of a move and not whether it is legal: a bid may have any integer as its amount here.
 */
function actionOf(isPlayer: Check<PlayerId>) {
  const id = isMoveCount;
  return either(
    exactly({
      type: oneOf(
        ...(["roll", "endTurn", "jailPay", "buy", "decline", "pass", "skipClaim"] as const),
        ...(["bankStart", "bankUndo", "bankCommit", "bankCancel"] as const),
        ...(["payDebt", "bankrupt", "resign"] as const),
      ),
    }),
    exactly({ type: oneOf("draftReturn", "claim", ...BANK_LINES), position: isSpace }),
    exactly({ type: oneOf("jailCard"), deck: isDeck }),
    exactly({ type: oneOf("bid"), amount: isInteger }),
    exactly({ type: oneOf("tradeStart"), recipient: isPlayer }),
    exactly({ type: oneOf("tradeDeed", "tradeRedeem"), id, position: isSpace }),
    exactly({ type: oneOf("tradeCard"), id, owner: isPlayer, deck: isDeck }),
    exactly({ type: oneOf("tradeCash"), id, amount: isInteger }),
    exactly({
      type: oneOf(
        ...(["tradeAccept", "tradeReject", "tradeCounter"] as const),
        ...(["tradeCashEdit", "tradeSend", "tradeCancel"] as const),
      ),
      id,
    }),
  );
}

/**
 * Bail fits two shapes, one without `other` and one with it. Both must stay, or one kind of bail
 * receipt would make the whole table unreadable.
 */
function receiptOf(player: Check<PlayerId>) {
  const toAnother = { player, other: nullOr(player), amount: isInteger };
  return either(
    exactly({ type: oneOf("roll", "utilityRoll"), player, dice: isRoll }),
    exactly({ type: oneOf("detained"), player }),
    exactly({ type: oneOf("salary", "cardCredit"), player, amount: isInteger }),
    exactly({ type: oneOf("card"), player, deck: isDeck, card: integer(0, 15) }),
    exactly({
      type: oneOf("draftReturn", "purchase", "auctionWon"),
      player,
      position: isSpace,
      amount: isInteger,
    }),
    exactly({ type: oneOf("bail"), player, amount: isInteger }),
    exactly({
      // Bail that became a debt also names the bank, as all bail does in older saves.
      type: oneOf("bail", "rent", "tax", "neighbors", "repairs", "cardFee", "insolvent"),
      ...toAnother,
    }),
    exactly({ type: oneOf(...BANK_LINES), player, position: isSpace }),
    exactly({
      type: oneOf("trade"),
      ...toAnother,
      offeredDeeds: isDeedSet,
      requestedDeeds: isDeedSet,
      offeredCards: isDeckSet,
      requestedCards: isDeckSet,
    }),
    exactly({ type: oneOf("tradeDeclined", "tradeWithdrawn"), player, other: nullOr(player) }),
  );
}

/**
 * The limits count entries, and duplicates fail regardless of them: with 2 and 5 as limits, [1, 3]
 * passes, but [1] and [3, 3] don't.
 */
function setOf<Value>(check: Check<Value>, least = 0, most = Infinity): Check<Value[]> {
  return where(listOf(check, least, most), allDiffer);
}

/** A record with values for some of these keys, and without any others. */
function someOf<Value>(keys: readonly (string | number)[], check: Check<Value>) {
  // `Object.keys` returns strings, so position 5 arrives as "5" and wouldn't be found among
  // numbers. An empty record passes, as no key breaks the rule.
  const names = keys.map(String);
  return where(entriesOf(check), (record) =>
    Object.keys(record).every((name) => names.includes(name)),
  );
}
