import { isRecord } from "@/core/isRecord";
import { FINISHED_PHASE, type PlayerId } from "@/runtime/rules/state";
import { MOST_LINES } from "./bankOrders";
import { boardSpaces, deedPositions, HOTEL_LEVEL, SPACES } from "./board";
import {
  type Check,
  entriesOf,
  fields,
  isFlag,
  listOf,
  nullOr,
  oneOf,
  setOf,
  whole,
} from "./checks";
import type { ActionType, BankLineType, Phase, PropertyState, Receipt } from "./state";

const MOST_MONEY = 1_000_000;
const MOST_MOVES = 1_000_000;
const LONGEST_GAME = 14;
const MOST_PLAYERS = 4;

const PHASES: readonly Phase[] = [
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
  FINISHED_PHASE,
];
const BANK_LINES: readonly BankLineType[] = ["build", "sell", "sellGroup", "mortgage", "redeem"];

const isDeed = oneOf(...deedPositions);
const isStreet = oneOf(...deedPositions.filter((position) => boardSpaces[position]!.rents));
const isDeedSet = setOf(isDeed, deedPositions.length);
const isDeck = oneOf("news", "fund");
const isDeckSet = setOf(isDeck, 2);
const isDie = whole(1, 6);
const isMoney = whole(0, MOST_MONEY);
const isManagementPhase = oneOf("pre", "post", "detention", "debt");

/** Which fields each kind of move and receipt has beside its type. */
const ACTION_FIELDS: Readonly<Record<ActionType, readonly string[]>> = {
  draftReturn: ["position"],
  claim: ["position"],
  build: ["position"],
  sell: ["position"],
  sellGroup: ["position"],
  mortgage: ["position"],
  redeem: ["position"],
  roll: [],
  endTurn: [],
  jailPay: [],
  jailCard: ["deck"],
  buy: [],
  decline: [],
  bid: ["amount"],
  pass: [],
  skipClaim: [],
  bankStart: [],
  bankUndo: [],
  bankCommit: [],
  bankCancel: [],
  payDebt: [],
  bankrupt: [],
  resign: [],
  tradeStart: ["recipient"],
  tradeDeed: ["id", "position"],
  tradeRedeem: ["id", "position"],
  tradeCard: ["id", "owner", "deck"],
  tradeCash: ["id", "amount"],
  tradeCashEdit: ["id"],
  tradeSend: ["id"],
  tradeCancel: ["id"],
  tradeAccept: ["id"],
  tradeReject: ["id"],
  tradeCounter: ["id"],
};

const PAYMENT = ["player", "other", "amount"];
const DEED = ["player", "position", "amount"];
const BANK_LINE = ["player", "position"];
const RECEIPT_FIELDS: Readonly<Record<Receipt["type"], readonly string[]>> = {
  roll: ["player", "dice"],
  utilityRoll: ["player", "dice"],
  detained: ["player"],
  salary: ["player", "amount"],
  cardCredit: ["player", "amount"],
  card: ["player", "deck", "card"],
  draftReturn: DEED,
  purchase: DEED,
  auctionWon: DEED,
  bail: PAYMENT,
  rent: PAYMENT,
  tax: PAYMENT,
  neighbors: PAYMENT,
  repairs: PAYMENT,
  cardFee: PAYMENT,
  insolvent: PAYMENT,
  build: BANK_LINE,
  sell: BANK_LINE,
  sellGroup: BANK_LINE,
  mortgage: BANK_LINE,
  redeem: BANK_LINE,
  trade: [...PAYMENT, "offeredDeeds", "requestedDeeds", "offeredCards", "requestedCards"],
  tradeDeclined: ["player", "other"],
  tradeWithdrawn: ["player", "other"],
};

/** Whether each field is one that a table can have: of a whole state, or of what somebody sees of it. */
export function isPublicPropertyState(value: unknown): value is PropertyState {
  if (!isRecord(value) || !setOf(whole(), MOST_PLAYERS, 2)(value.players)) return false;
  const { buildingPrices, ...others } = value;
  const hasPrices = "buildingPrices" in value;
  return (
    fields(checksFor(value.players as PlayerId[]))(others) &&
    (!hasPrices || isPriceList(buildingPrices))
  );
}

/** What was paid for buildings, by position and level. */
function isPriceList(value: unknown): boolean {
  const isKey = (key: string) => {
    const [position, level] = key.split(":").map(Number);
    return `${position}:${level}` === key && isStreet(position) && whole(1, HOTEL_LEVEL)(level);
  };
  return entriesOf(isKey, whole(1, MOST_MONEY))(value) && Object.keys(value as object).length > 0;
}

function checksFor(
  players: readonly PlayerId[],
): Record<Exclude<keyof PropertyState, "buildingPrices">, Check> {
  const isPlayer = oneOf(...players);
  const isPlayerSet = setOf(isPlayer, players.length);
  const byPlayer = (check: Check) => entriesOf(keyed(isPlayer), check);
  const forAll = (check: Check) => fields(Object.fromEntries(players.map((id) => [id, check])));
  const isPayment = fields({
    payer: isPlayer,
    creditor: nullOr(isPlayer),
    amount: whole(1, MOST_MONEY),
    reason: oneOf("bail", "rent", "tax", "neighbors", "repairs", "cardFee"),
    tradeUsed: isFlag,
    bankUsed: isFlag,
  });
  const isOffer = fields({
    id: whole(0, MOST_MOVES),
    sender: isPlayer,
    recipient: isPlayer,
    offeredDeeds: isDeedSet,
    requestedDeeds: isDeedSet,
    cashFromSender: whole(-MOST_MONEY, MOST_MONEY),
    senderRedeems: isDeedSet,
    recipientRedeems: isDeedSet,
    offeredCards: isDeckSet,
    requestedCards: isDeckSet,
    countered: isFlag,
    cashEntered: isFlag,
    origin: isManagementPhase,
    originActor: isPlayer,
    editsLeft: whole(0, 64),
  });
  const auction = {
    kind: oneOf("deed", "building"),
    position: isDeed,
    highBid: isMoney,
    highBidder: nullOr(isPlayer),
    passed: isPlayerSet,
    claims: byPlayer(isStreet),
    invited: setOf(isPlayer, players.length, 1),
    origin: oneOf("pre", "post", "detention"),
    originActor: isPlayer,
  };
  const isDeedAuction = fields({ ...auction, kind: oneOf("deed") });
  const isBuildingAuction = fields({
    ...auction,
    kind: oneOf("building"),
    piece: oneOf("houses", "hotels"),
  });
  const field: Record<string, Check> = {
    id: whole(0, MOST_MOVES),
    position: whole(0, SPACES - 1),
    amount: whole(),
    owner: isPlayer,
    recipient: isPlayer,
    player: isPlayer,
    other: nullOr(isPlayer),
    deck: isDeck,
    card: whole(0, 15),
    dice: listOf(isDie, 2, 2),
    offeredDeeds: isDeedSet,
    requestedDeeds: isDeedSet,
    offeredCards: isDeckSet,
    requestedCards: isDeckSet,
  };
  const typed = (kinds: Readonly<Record<string, readonly string[]>>): Check => {
    const checks = new Map(
      Object.entries(kinds).map(([type, names]) => [
        type,
        fields({
          type: oneOf(type),
          ...Object.fromEntries(names.map((name) => [name, field[name]!])),
        }),
      ]),
    );
    return (value) => isRecord(value) && checks.get(value.type as string)?.(value) === true;
  };

  return {
    players: () => true,
    turn: nullOr(isPlayer),
    phase: oneOf(...PHASES),
    moveNumber: whole(0, MOST_MOVES),
    moveSeq: whole(0, MOST_MOVES),
    winner: oneOf(null, "draw", ...players),
    endReason: oneOf(null, "round_limit", "bankruptcy", "resign"),
    rankings: isPlayerSet,
    tiers: listOf(whole(1, MOST_PLAYERS), MOST_PLAYERS),
    round: whole(1, LONGEST_GAME),
    cash: forAll(isMoney),
    owners: listOf(nullOr(isPlayer), SPACES, SPACES),
    openingSeat: whole(0, players.length - 1),
    mainPlayer: isPlayer,
    primaryTurns: whole(0, LONGEST_GAME * MOST_PLAYERS),
    tradeUsed: isFlag,
    bankUsed: isFlag,
    managementLeft: whole(0, MOST_LINES),
    positions: forAll(whole(0, SPACES - 1)),
    jailed: forAll(isFlag),
    heldCards: forAll(isDeckSet),
    mortgages: entriesOf(keyed(isDeed), oneOf(true)),
    buildings: entriesOf(keyed(isStreet), whole(1, HOTEL_LEVEL)),
    // Views have none, and a whole state is looked at more closely.
    deck: () => true,
    dice: (value) => listOf(isDie, 2)(value) && (value as unknown[]).length !== 1,
    doubles: whole(0, 3),
    extraRoll: isFlag,
    forceEnd: oneOf(false),
    trade: nullOr(isOffer),
    draft: nullOr(
      fields({
        offers: byPlayer(setOf(isDeed, 5, 2)),
        queue: setOf(isPlayer, players.length, 1),
      }),
    ),
    auction: (value) => value === null || isDeedAuction(value) || isBuildingAuction(value),
    debt: nullOr(isPayment),
    payments: listOf(isPayment, MOST_PLAYERS),
    afterPayments: oneOf("post", "jailMove"),
    receipts: listOf(typed(RECEIPT_FIELDS), 128),
    closingCharges: byPlayer(isMoney),
    bank: fields({ houses: whole(0, 32), hotels: whole(0, 12) }),
    bankOrder: nullOr(
      fields({
        origin: isManagementPhase,
        ops: listOf(fields({ type: oneOf(...BANK_LINES), position: isDeed }), MOST_LINES),
        limit: whole(0, MOST_LINES),
        editsLeft: whole(0, 224),
      }),
    ),
    worth: forAll(whole()),
    choices: listOf(typed(ACTION_FIELDS), 256),
    options: (value) => typeof value === "object" && Object.keys(value ?? { none: 1 }).length === 0,
  };
}

/** Keys as records have them: no leading zero, no sign. */
function keyed(check: Check): (key: string) => boolean {
  return (key) => String(Number(key)) === key && check(Number(key));
}
