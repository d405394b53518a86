import type { GameState, PlayerId } from "@/runtime/rules/state";

/*
 * The state of a game as it is saved, sent and drawn. Records by player use player ids as keys,
 * records by position use board positions.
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

/** Phases in which players can manage their property. Orders and offers return to them. */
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
  /** By position. Null for deeds of the bank and for spaces without a deed. */
  owners: (PlayerId | null)[];
  /** The seat that had the first turn. */
  openingSeat: number;
  /**
   * The player whose regular turn it is. `turn` is the player who must act now, which may be
   * somebody else.
   */
  mainPlayer: PlayerId;
  primaryTurns: number;
  /** Whether the main player has opened a trade or a bank order in this turn. */
  tradeUsed: boolean;
  bankUsed: boolean;
  /** How many more lines the bank accepts in this turn. */
  managementLeft: number;
  positions: ByPlayer<number>;
  jailed: ByPlayer<boolean>;
  /** Cards to leave detention, by the deck they came from. */
  heldCards: ByPlayer<DeckName[]>;
  mortgages: ByPosition<true>;
  /** 1 to 3 houses, or 4 for a hotel. Streets without buildings are missing. */
  buildings: ByPosition<number>;
  /**
   * Prices of buildings that were bought for something else than their district's price, by
   * `priceKey`. Missing while there are none.
   */
  buildingPrices?: Record<string, number>;
  /** The cards in order, the next one first. Empty in every player's view. */
  deck: Record<DeckName, number[]>;
  /** The main player's last roll. Empty before the first one. */
  dice: number[];
  /** The number of doubles in a row in this turn. */
  doubles: number;
  /** Whether the main player rolls again after this roll. */
  extraRoll: boolean;
  /** Used only while a move is being applied. */
  forceEnd: boolean;
  /** Also null in the view of players who can't see the offer. */
  trade: TradeOffer | null;
  draft: DraftRecord | null;
  auction: AuctionRecord | null;
  debt: PaymentRecord | null;
  /** Payments that wait until the debt is paid. */
  payments: PaymentRecord[];
  afterPayments: "post" | "jailMove";
  /** The effects of the last move, in order. */
  receipts: Receipt[];
  /**
   * Interest that a creditor couldn't pay after a bankruptcy. It is subtracted from the final
   * worth.
   */
  closingCharges: ByPlayer<number>;
  bank: Record<Piece, number>;
  bankOrder: BankOrder | null;
  worth: ByPlayer<number>;
  /**
   * What the player on turn can do. Of a range of amounts, only the ends are listed: two entries of
   * the type `bid` or `tradeCash`, or one if both ends are equal.
   */
  choices: PropertyAction[];
  options: Record<string, never> | [];
}

export interface DraftRecord {
  /** The offered deeds in ascending order, for each player who hasn't returned one yet. */
  offers: ByPlayer<number[]>;
  queue: PlayerId[];
}

export interface AuctionRecord {
  /** `building`: several players want the bank's last house or hotel. */
  kind: "deed" | "building";
  /** The auctioned deed, or the street of the player who first wanted to build. */
  position: number;
  piece?: Piece;
  /** 0 if there is no bid yet. */
  highBid: number;
  highBidder: PlayerId | null;
  passed: PlayerId[];
  /** The street on which each claimant wants to build. */
  claims: ByPlayer<number>;
  invited: PlayerId[];
  origin: ManagementPhase;
  originActor: PlayerId;
}

export interface PaymentRecord {
  payer: PlayerId;
  /** Null for the bank. */
  creditor: PlayerId | null;
  amount: number;
  reason: PaymentReason;
  /** Whether the payer has opened a trade or a bank order because of this debt. */
  tradeUsed: boolean;
  bankUsed: boolean;
}

export type PaymentReason = "bail" | "rent" | "tax" | "neighbors" | "repairs" | "cardFee";

export interface TradeOffer {
  id: number;
  sender: PlayerId;
  recipient: PlayerId;
  /** Deeds of the sender. */
  offeredDeeds: number[];
  /** Deeds of the recipient. */
  requestedDeeds: number[];
  /** If negative, the recipient pays. */
  cashFromSender: number;
  /** Mortgages that the players lift at once on the deeds they receive. */
  senderRedeems: number[];
  recipientRedeems: number[];
  offeredCards: DeckName[];
  requestedCards: DeckName[];
  countered: boolean;
  /** The cash has been set. `tradeCashEdit` allows another amount. */
  cashEntered: boolean;
  origin: ManagementPhase;
  originActor: PlayerId;
  editsLeft: number;
}

/** The content of an offer, without the data about how it was made. */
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

/** Creates one record type for each type name, with only the listed fields. */
type With<All, Type extends string, Fields extends keyof All> = Type extends string
  ? { type: Type } & { [Field in Fields]: All[Field] } & {
      [Field in Exclude<keyof All, Fields>]?: undefined;
    }
  : never;

/**
 * A move. All fields can be read on every move, and checking `type` tells TypeScript which of them
 * exist.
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
  /** The other player, or null for the bank. */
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

/**
 * One effect of a move, for the journal, notices and the timeline. Can be read like a
 * `PropertyAction`.
 */
export type Receipt =
  | With<ReceiptFields, "roll" | "utilityRoll", "player" | "dice">
  | With<ReceiptFields, "detained", "player">
  | With<ReceiptFields, "salary" | "cardCredit", "player" | "amount">
  | With<ReceiptFields, "card", "player" | "deck" | "card">
  /** For `draftReturn`, `position` is the returned deed, and `amount` the price of the others. */
  | With<ReceiptFields, "draftReturn" | "purchase" | "auctionWon", "player" | "position" | "amount">
  /** Paid before the roll. */
  | With<ReceiptFields, "bail", "player" | "amount">
  /** `player` pays. */
  | With<ReceiptFields, PaymentReason, "player" | "other" | "amount">
  | With<ReceiptFields, BankLineType, "player" | "position">
  /** `player` made the offer. `amount` is its `cashFromSender`. */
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
  /** `player` ended the trade. */
  | With<ReceiptFields, "tradeDeclined" | "tradeWithdrawn", "player" | "other">
  /** `other` gets everything. `amount` is the interest to pay for it. */
  | With<ReceiptFields, "insolvent", "player" | "other" | "amount">;

export function priceKey(position: number, level: number): string {
  return `${position}:${level}`;
}
