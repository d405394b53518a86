import type { GameState, PlayerId } from "@/runtime/rules/state";

/*
 * A property table as it is saved, sent and drawn. Records by player have the player's id as key,
 * records by position the board position.
 */

export type Phase =
  | "draft"
  | "pre"
  | "post"
  | "detention"
  | "buy"
  | "auction"
  | "debt"
  | "tradeDraft"
  | "tradeReply"
  | "buildingClaims"
  | "bankDraft"
  | "finished";

/** Phases in which a player may manage the estate, and to which orders and offers return. */
export type ManagementPhase = "pre" | "post" | "detention" | "debt";

export type DeckName = "news" | "fund";
export type Piece = "houses" | "hotels";
export type ByPlayer<Value> = Record<PlayerId, Value>;
export type ByPosition<Value> = Record<number, Value>;

export interface PropertyState extends GameState {
  phase: Phase;
  round: number;
  rankings: PlayerId[];
  tiers: number[];
  endReason: "round_limit" | "bankruptcy" | "resign" | null;
  cash: ByPlayer<number>;
  /** By position; null for what the bank holds and for spaces without a deed. */
  owners: (PlayerId | null)[];
  /** The seat that began. */
  openingSeat: number;
  /** Whose round of the board it is; `turn` is who must act, which may be somebody else. */
  mainPlayer: PlayerId;
  primaryTurns: number;
  /** The main player has opened a trade, or a bank order, since this turn began. */
  tradeUsed: boolean;
  bankUsed: boolean;
  /** Lines that the bank still takes this turn. */
  managementLeft: number;
  positions: ByPlayer<number>;
  jailed: ByPlayer<boolean>;
  /** Kept release cards, by the deck that they came from. */
  heldCards: ByPlayer<DeckName[]>;
  mortgages: ByPosition<true>;
  /** 1 to 3 houses, 4 for a hotel; bare streets are absent. */
  buildings: ByPosition<number>;
  /**
   * What was paid for a building if that was not the district's price; the key is `priceKey` of the
   * position and the level. Absent while there is none.
   */
  buildingPrices?: Record<string, number>;
  /** The next card first. Nobody knows the order: in every view this is an empty list. */
  deck: Record<DeckName, number[]>;
  /** The main player's last roll; empty before the first. */
  dice: number[];
  /** Rolled in a row this turn. */
  doubles: number;
  /** The main player rolls again after this roll. */
  extraRoll: boolean;
  /** Only while a move is being applied. */
  forceEnd: boolean;
  /** Null also for whoever may not see the offer. */
  trade: TradeOffer | null;
  draft: DraftRecord | null;
  auction: AuctionRecord | null;
  debt: PaymentRecord | null;
  /** Payments that wait behind the debt. */
  payments: PaymentRecord[];
  afterPayments: "post" | "jailMove";
  /** What the last move did, in order. */
  receipts: Receipt[];
  /** Interest that a bankrupt's creditor could not pay; counts against the final worth. */
  closingCharges: ByPlayer<number>;
  /** Buildings in the bank's stock. */
  bank: Record<Piece, number>;
  bankOrder: BankOrder | null;
  /** Net worth less closing charges. */
  worth: ByPlayer<number>;
  /**
   * What the player on turn may do. Of a range of amounts only its ends are listed: two entries of
   * the type `bid` or `tradeCash`, or one if the ends are the same.
   */
  choices: PropertyAction[];
  options: Record<string, never> | [];
}

export interface DraftRecord {
  /** Deeds still offered, ascending, for everybody who has yet to return one. */
  offers: ByPlayer<number[]>;
  queue: PlayerId[];
}

export interface AuctionRecord {
  /** `building`: several players want the bank's last house or hotel. */
  kind: "deed" | "building";
  /** The deed, or the street for which the building was asked first. */
  position: number;
  piece?: Piece;
  /** 0 while nobody has bid. */
  highBid: number;
  highBidder: PlayerId | null;
  passed: PlayerId[];
  /** The street that each claimant would build on. */
  claims: ByPlayer<number>;
  invited: PlayerId[];
  origin: ManagementPhase;
  originActor: PlayerId;
}

export interface PaymentRecord {
  payer: PlayerId;
  /** Null is the bank. */
  creditor: PlayerId | null;
  amount: number;
  reason: PaymentReason;
  /** The payer has opened a trade, or a bank order, to raise this sum. */
  tradeUsed: boolean;
  bankUsed: boolean;
}

export type PaymentReason = "bail" | "rent" | "tax" | "neighbors" | "repairs" | "cardFee";

export interface TradeOffer {
  id: number;
  sender: PlayerId;
  recipient: PlayerId;
  /** The sender's. */
  offeredDeeds: number[];
  /** The recipient's. */
  requestedDeeds: number[];
  /** Negative: the recipient pays. */
  cashFromSender: number;
  /** Mortgages that the sender lifts on deeds received, and the recipient on theirs. */
  senderRedeems: number[];
  recipientRedeems: number[];
  offeredCards: DeckName[];
  requestedCards: DeckName[];
  countered: boolean;
  /** An amount has been chosen; `tradeCashEdit` opens it again. */
  cashEntered: boolean;
  origin: ManagementPhase;
  originActor: PlayerId;
  editsLeft: number;
}

/** What an offer exchanges, without the state of its making. */
export type TradeTerms = Pick<
  TradeOffer,
  | "sender"
  | "recipient"
  | "offeredDeeds"
  | "requestedDeeds"
  | "cashFromSender"
  | "senderRedeems"
  | "offeredCards"
  | "requestedCards"
>;

export interface BankOrder {
  origin: ManagementPhase;
  ops: BankLine[];
  limit: number;
  editsLeft: number;
}

export type BankLineType = "build" | "sell" | "sellGroup" | "mortgage" | "redeem";
export type BankLine = { type: BankLineType; position: number };

interface ActionFields {
  id: number;
  position: number;
  amount: number;
  owner: PlayerId;
  recipient: PlayerId;
  deck: DeckName;
}

/** One record for each type, with these of all fields. */
type With<All, Type extends string, Fields extends keyof All> = Type extends string
  ? { type: Type } & { [Field in Fields]: All[Field] } & {
      [Field in Exclude<keyof All, Fields>]?: undefined;
    }
  : never;

/**
 * A move. Every field can be read of every move; once `type` is known, so is which ones it has:
 *
 *     const bids = state.choices.filter(({ type }) => type === "bid");
 *     send({ type: "bid", amount: 120 });
 */
export type PropertyAction =
  | With<ActionFields, "draftReturn" | "claim" | BankLineType, "position">
  | With<ActionFields, PlainActionType, never>
  | With<ActionFields, "jailCard", "deck">
  | With<ActionFields, "bid", "amount">
  | With<ActionFields, "tradeStart", "recipient">
  | With<ActionFields, "tradeDeed" | "tradeRedeem", "id" | "position">
  | With<ActionFields, "tradeCard", "id" | "owner" | "deck">
  | With<ActionFields, "tradeCash", "id" | "amount">
  | With<ActionFields, TradeAnswerType | "tradeCashEdit" | "tradeSend" | "tradeCancel", "id">;

type PlainActionType =
  | "roll"
  | "endTurn"
  | "jailPay"
  | "buy"
  | "decline"
  | "pass"
  | "skipClaim"
  | "bankStart"
  | "bankUndo"
  | "bankCommit"
  | "bankCancel"
  | "payDebt"
  | "bankrupt"
  | "resign";
type TradeAnswerType = "tradeAccept" | "tradeReject" | "tradeCounter";

export type ActionType = PropertyAction["type"];
export type ActionOf<Type extends ActionType> = Extract<PropertyAction, { type: Type }>;

interface ReceiptFields {
  player: PlayerId;
  /** The other party; null is the bank. */
  other: PlayerId | null;
  amount: number;
  position: number;
  card: number;
  deck: DeckName;
  dice: number[];
  offeredDeeds: number[];
  requestedDeeds: number[];
  offeredCards: DeckName[];
  requestedCards: DeckName[];
}

/** One thing that a move did, for journal, notices and timeline. Read like a `PropertyAction`. */
export type Receipt =
  | With<ReceiptFields, "roll" | "utilityRoll", "player" | "dice">
  | With<ReceiptFields, "detained", "player">
  | With<ReceiptFields, "salary" | "cardCredit", "player" | "amount">
  | With<ReceiptFields, "card", "player" | "deck" | "card">
  /** For `draftReturn` the deed that went back, and what the others cost. */
  | With<ReceiptFields, "draftReturn" | "purchase" | "auctionWon", "player" | "position" | "amount">
  /** Paid before the roll. */
  | With<ReceiptFields, "bail", "player" | "amount">
  /** `player` pays. */
  | With<ReceiptFields, PaymentReason, "player" | "other" | "amount">
  | With<ReceiptFields, BankLineType, "player" | "position">
  /** `player` made the offer; the amount is its `cashFromSender`. */
  | With<
      ReceiptFields,
      "trade",
      | "player"
      | "other"
      | "offeredDeeds"
      | "requestedDeeds"
      | "offeredCards"
      | "requestedCards"
      | "amount"
    >
  /** `player` ended it. */
  | With<ReceiptFields, "tradeDeclined" | "tradeWithdrawn", "player" | "other">
  /** `other` gets the estate; the amount is the interest due on it. */
  | With<ReceiptFields, "insolvent", "player" | "other" | "amount">;

/** The key of `buildingPrices`. */
export function priceKey(position: number, level: number): string {
  return `${position}:${level}`;
}
