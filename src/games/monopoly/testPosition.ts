import type { PlayerId } from "@/runtime/rules/state";
import { roundLimit, SPACES } from "./board";
import { deriveFields } from "./derivedFields";
import { finishTable } from "./ending";
import type { ByPlayer, DeckName, PropertyState } from "./state";

/*
 * Positions for tests of rules, bots, panes and advice, including some that rarely occur in real
 * games.
 *
 *     const { lastHouse } = positions;
 *     rules.applyMove(lastHouse, 1, { type: "skipClaim" }, random);
 *
 * To see one, open the page `/e2e/pages/game.html?game=monopoly&seats=4`, and run in its console:
 *
 *     const { positions } = await import("/src/games/monopoly/testPosition.ts");
 *     await gameTable.show(positions.lastHouse);
 */

interface Setting extends Partial<Omit<PropertyState, "owners" | "deck">> {
  seats?: number;
  /** Positions by owner. All other deeds belong to the bank. */
  owned?: ByPlayer<number[]>;
}

/** By default, player 1 is about to roll in round 4. */
export function position({ seats = 4, owned = {}, ...changes }: Setting = {}): PropertyState {
  const players = Array.from({ length: seats }, (_, seat): PlayerId => seat + 1);
  const forAll = <Value>(value: () => Value) =>
    Object.fromEntries(players.map((player) => [player, value()])) as ByPlayer<Value>;
  const mainPlayer = changes.mainPlayer ?? 1;
  const round = changes.round ?? 4;
  const owners: PropertyState["owners"] = Array.from({ length: SPACES }, () => null);
  for (const [player, deeds] of Object.entries(owned)) {
    for (const deed of deeds) owners[deed] = Number(player);
  }
  const moves = changes.phase === "draft" ? 0 : 60;
  const state: PropertyState = {
    players,
    turn: mainPlayer,
    mainPlayer,
    openingSeat: 0,
    phase: "pre",
    round,
    primaryTurns: (round - 1) * seats + players.indexOf(mainPlayer),
    moveNumber: moves / 2,
    moveSeq: moves,
    winner: null,
    endReason: null,
    rankings: [],
    tiers: [],
    owners,
    tradeUsed: false,
    bankUsed: false,
    managementLeft: 112,
    mortgages: {},
    buildings: {},
    dice: [],
    doubles: 0,
    extraRoll: false,
    forceEnd: false,
    trade: null,
    draft: null,
    auction: null,
    debt: null,
    payments: [],
    afterPayments: "post",
    receipts: [],
    closingCharges: {},
    bankOrder: null,
    options: {},
    ...changes,
    cash: { ...forAll(() => 800), ...changes.cash },
    positions: { ...forAll(() => 0), ...changes.positions },
    jailed: { ...forAll(() => false), ...changes.jailed },
    heldCards: { ...forAll((): DeckName[] => []), ...changes.heldCards },
    deck: { news: [], fund: [] },
    bank: { houses: 0, hotels: 0 },
    worth: {},
    choices: [],
  };
  const held = Object.values(state.heldCards).flat();
  state.deck = { news: pile(held.includes("news"), 10), fund: pile(held.includes("fund"), 2) };
  deriveFields(state);
  return state;
}

function pile(isHeld: boolean, keptCard: number): number[] {
  const cards = Array.from({ length: 16 }, (_, card) => card);
  return isHeld ? cards.filter((card) => card !== keptCard) : cards;
}

/** Every player has some deeds, but only player 1 has a complete district, the cheapest one. */
const SPREAD = {
  1: [1, 3, 5, 11, 21, 37],
  2: [6, 8, 12, 23, 31],
  3: [9, 13, 15, 26, 32, 39],
  4: [14, 16, 24, 25, 28, 34],
};

/** All districts but the cheapest are full of houses, up to this total number. */
function builtUp(houses: number): Pick<Setting, "owned" | "buildings"> {
  const owned = { 1: [1, 3, 5], 2: [11, 13, 14, 26, 27, 29], 3: [31, 32, 34, 37, 39], 4: [12, 25] };
  const buildings: Record<number, number> = {};
  const streets = [37, 39, 31, 32, 34, 26, 27, 29, 11, 13, 14];
  let left = houses;
  for (const districtOf of [streets.slice(0, 8), streets.slice(8)]) {
    for (let level = 1; level <= 3; level++) {
      for (const street of districtOf) {
        if (left === 0) continue;
        buildings[street] = level;
        left -= 1;
      }
    }
  }
  return { owned, buildings };
}

/** Player 1 is on turn in all of them but the last. */
export const positions = {
  /** The first decision of a game: which deed to return. */
  draft: position({
    seats: 4,
    phase: "draft",
    round: 1,
    draft: {
      offers: { 1: [1, 3, 15, 39], 2: [6, 12, 26, 37], 3: [8, 9, 25, 31], 4: [5, 14, 21, 34] },
      queue: [1, 2, 3, 4],
    },
    cash: { 1: 1500, 2: 1500, 3: 1500, 4: 1500 },
  }),

  /** Before the roll, with a complete district to build on, a mortgaged deed and a kept card. */
  estate: position({
    owned: SPREAD,
    mortgages: { 11: true },
    heldCards: { 1: ["fund"] },
    positions: { 1: 7, 2: 24, 3: 15, 4: 38 },
  }),

  /** On an unsold deed that would complete an opponent's district. */
  buy: position({
    phase: "buy",
    owned: { ...SPREAD, 2: [6, 8, 12, 23, 31], 3: [13, 15, 26, 29, 32, 39] },
    positions: { 1: 27, 2: 3, 3: 9, 4: 20 },
    dice: [3, 5],
    receipts: [{ type: "roll", player: 1, dice: [3, 5] }],
  }),

  /** An auction in which player 3 has bid and player 4 has passed. */
  auction: position({
    phase: "auction",
    mainPlayer: 2,
    turn: 1,
    owned: SPREAD,
    positions: { 1: 20, 2: 35, 3: 6, 4: 12 },
    dice: [2, 6],
    auction: {
      kind: "deed",
      position: 35,
      highBid: 130,
      highBidder: 3,
      passed: [4],
      claims: {},
      invited: [1, 2, 3, 4],
      origin: "post",
      originActor: 2,
    },
  }),

  /** Player 2 wants to build with the bank's last house, and player 1 can claim it. */
  lastHouse: position({
    ...builtUp(31),
    phase: "buildingClaims",
    mainPlayer: 2,
    turn: 1,
    auction: {
      kind: "building",
      piece: "houses",
      position: 13,
      highBid: 0,
      highBidder: null,
      passed: [],
      claims: { 2: 13 },
      invited: [1],
      origin: "pre",
      originActor: 2,
    },
  }),

  /** Both want the last house, and player 2 has bid. */
  houseAuction: position({
    ...builtUp(31),
    phase: "auction",
    mainPlayer: 2,
    turn: 1,
    auction: {
      kind: "building",
      piece: "houses",
      position: 13,
      highBid: 6,
      highBidder: 2,
      passed: [],
      claims: { 1: 3, 2: 13 },
      invited: [2, 1],
      origin: "pre",
      originActor: 2,
    },
  }),

  /**
   * The rent can only be paid by selling hotels, but the bank has too few houses to replace one of
   * them.
   */
  hotelWithoutHouses: position({
    owned: { 1: [37, 39, 5], 2: [11, 13, 14, 26, 27, 29], 3: [31, 32, 34, 1, 3], 4: [12, 25] },
    buildings: {
      37: 4,
      39: 4,
      11: 3,
      13: 3,
      14: 3,
      26: 3,
      27: 3,
      29: 3,
      31: 3,
      32: 3,
      34: 3,
      1: 2,
      3: 1,
    },
    mortgages: { 5: true },
    phase: "debt",
    cash: { 1: 85 },
    positions: { 1: 34 },
    dice: [5, 4],
    debt: { payer: 1, creditor: 3, amount: 1000, reason: "rent", tradeUsed: true, bankUsed: false },
    receipts: [{ type: "roll", player: 1, dice: [5, 4] }],
  }),

  /**
   * Player 3 collects from everybody. Player 1 has too little cash, and player 2's payment is
   * waiting.
   */
  debtOutOfTurn: position({
    owned: SPREAD,
    mortgages: { 37: true },
    phase: "debt",
    mainPlayer: 3,
    turn: 1,
    cash: { 1: 4 },
    positions: { 3: 33 },
    dice: [6, 3],
    debt: {
      payer: 1,
      creditor: 3,
      amount: 10,
      reason: "neighbors",
      tradeUsed: false,
      bankUsed: false,
    },
    payments: [
      { payer: 2, creditor: 3, amount: 10, reason: "neighbors", tradeUsed: false, bankUsed: false },
    ],
    receipts: [
      { type: "roll", player: 3, dice: [6, 3] },
      { type: "card", player: 3, deck: "fund", card: 14 },
      { type: "neighbors", player: 4, other: 3, amount: 10 },
    ],
  }),

  /** Nothing left to sell. Only a trade can prevent bankruptcy. */
  insolvent: position({
    owned: { ...SPREAD, 1: [5] },
    mortgages: { 5: true },
    phase: "debt",
    cash: { 1: 150 },
    positions: { 1: 4 },
    dice: [1, 3],
    debt: {
      payer: 1,
      creditor: null,
      amount: 200,
      reason: "tax",
      tradeUsed: false,
      bankUsed: false,
    },
    receipts: [{ type: "roll", player: 1, dice: [1, 3] }],
  }),

  /** A draft of an offer to player 2, with a mortgaged deed on each side and a card. */
  offer: position({
    owned: SPREAD,
    mortgages: { 5: true, 8: true },
    heldCards: { 1: ["news"], 2: ["fund"] },
    phase: "tradeDraft",
    tradeUsed: true,
    trade: {
      id: 57,
      sender: 1,
      recipient: 2,
      offeredDeeds: [5],
      requestedDeeds: [8, 23],
      cashFromSender: 120,
      senderRedeems: [8],
      recipientRedeems: [],
      offeredCards: ["news"],
      requestedCards: [],
      countered: false,
      cashEntered: true,
      origin: "pre",
      originActor: 1,
      editsLeft: 58,
    },
  }),

  /** Player 3's counteroffer to player 1, which can't be countered again. */
  counteredOffer: position({
    owned: SPREAD,
    mortgages: { 39: true },
    phase: "tradeReply",
    tradeUsed: true,
    trade: {
      id: 58,
      sender: 3,
      recipient: 1,
      offeredDeeds: [39],
      requestedDeeds: [21],
      cashFromSender: -90,
      senderRedeems: [],
      recipientRedeems: [],
      offeredCards: [],
      requestedCards: [],
      countered: true,
      cashEntered: false,
      origin: "pre",
      originActor: 1,
      editsLeft: 64,
    },
  }),

  /** Two staged houses. The second is the bank's last, and player 2 could use it too. */
  bankOrder: position({
    ...builtUp(30),
    phase: "bankDraft",
    bankUsed: true,
    bankOrder: {
      origin: "pre",
      ops: [
        { type: "build", position: 1 },
        { type: "build", position: 3 },
      ],
      limit: 112,
      editsLeft: 222,
    },
  }),

  /** In detention with a release card, in the last round. */
  detention: position({
    owned: SPREAD,
    phase: "detention",
    round: 10,
    positions: { 1: 10, 3: 10 },
    jailed: { 1: true },
    heldCards: { 1: ["news"] },
  }),

  /** Two players, after a double: player 1 rolls again. */
  doubles: position({
    seats: 2,
    owned: { 1: [1, 3, 5, 15, 25], 2: [6, 8, 9, 12, 28] },
    buildings: { 1: 2, 3: 1, 9: 4, 8: 4, 6: 3 },
    buildingPrices: { "1:2": 7 },
    phase: "post",
    round: 13,
    positions: { 1: 20, 2: 12 },
    dice: [4, 4],
    doubles: 1,
    extraRoll: true,
    receipts: [{ type: "roll", player: 1, dice: [4, 4] }],
  }),

  /** After the last round. Players 2 and 4 share the second place. */
  finished: finished(),
};

function finished(): PropertyState {
  const state = position({
    owned: { 1: [37, 39], 2: [5, 15], 3: [1], 4: [25, 35] },
    buildings: { 37: 1, 39: 2 },
    mainPlayer: 4,
    round: 10,
    phase: "post",
    dice: [1, 2],
    positions: { 1: 3, 2: 8, 3: 30, 4: 20 },
  });
  state.primaryTurns = roundLimit(4) * 4;
  finishTable(state, "round_limit");
  deriveFields(state);
  return state;
}
