/*
 * Plays prepared tables through the rules object and compares the resulting states. Most cases
 * start from a named table in `positions` or from one built by `position` with a few changed
 * fields, and feed moves through `played`, which passes each result on to the next move. Dice are
 * scripted with `rolling`, and `drawing` puts a chosen card on top of its deck, so the expected
 * cash can be worked out by hand. The first block instead plays random games to their end and
 * checks that the states on the way survive saving and loading.
 */
import { describe, expect, it } from "vitest";
import { makeRulesRandom, openRandomStream } from "@/runtime/random";
import type { GameMove, PlayerId } from "@/runtime/rules/state";
import { anyMove } from "@/runtime/rules/testMoves";
import rules from "./rules";
import type { ActionType, DeckName, PropertyState } from "./state";
import { position, positions } from "./testPosition";

/**
 * Dice are written as their faces and handed over minus one, so a 1 becomes 0. They are used up in
 * order: a move that draws more often than dice are listed gets NaN, so a roll needs both of its
 * dice here, and a fresh roll two more.
 */
const rolling = (...dice: number[]) => makeRulesRandom(() => dice.shift()! - 1);

/** Applies these moves, each for the player on turn. */
function played(state: PropertyState, moves: readonly GameMove[], random = rolling()) {
  // The player is read from the state before each move, so a list of moves also encodes the order
  // of turns. The one `random` is shared by all moves, and its dice run on from move to move.
  return moves.reduce((at, move) => rules.applyMove(at, at.turn!, move, random), state);
}

/**
 * Reads the choices stored in the state itself, not the list from `legalActions`.
 */
const offers = (state: PropertyState, type: ActionType) =>
  state.choices.filter((choice) => choice.type === type);

/** A state in which player 1 draws this card after rolling a double one from the given space. */
function drawing(
  deck: DeckName,
  card: number,
  from: number,
  changes: Parameters<typeof position>[0],
) {
  // The double one moves the player two spaces, so the start lies two before the card space: 36
  // needs a start on 34. A position for player 1 in `changes` would win over this one.
  const state = position({ ...changes, positions: { 1: from - 2, ...changes?.positions } });
  // The card is moved to the front, not added, so the deck still has each card once. Cards are
  // drawn from the front.
  const others = state.deck[deck].filter((other) => other !== card);
  return { ...state, deck: { ...state.deck, [deck]: [card, ...others] } };
}

// A game saved between two moves must load as the same state. Damage to a single field must make
// loading fail instead of giving a table that can't be played on.
describe("saved tables", () => {
  it.each(Object.entries(positions))("can be restored after every random move: %s", (_, saved) => {
    for (let seed = 1; seed <= 5; seed++) {
      // Only the first word of the generator depends on the seed, so each run can be repeated
      // exactly.
      const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [seed, 2, 3, 4] });
      let state = saved;
      for (let moves = 0; state.turn !== null; moves++) {
        // A game that never finishes fails here instead of hanging the run.
        expect(moves).toBeLessThan(10_000);
        state = rules.applyMove(
          state,
          state.turn,
          anyMove(rules.legalActions(state, state.turn), random),
          random,
        );
        // Loading is costly, so it is checked after the moves numbered 0 to 30 and then at 40, 60,
        // 80 and so on.
        if (moves > 30 && moves % 20 > 0) continue;
        // The trip through JSON gives `readState` a separate copy, as a stored game would, so
        // nothing it does to its input can touch `state`.
        const read = rules.readState(JSON.parse(JSON.stringify(state)));
        // The message carries the whole state, so that a refused table can be examined without
        // playing the game again.
        if (!read) throw new Error(`Refused after ${moves} moves: ${JSON.stringify(state)}`);
        expect(read).toEqual(state);
      }
    }
  });

  const { estate, lastHouse, offer, debtOutOfTurn, finished, bankOrder, draft, auction } =
    positions;
  // Each row is a valid table plus the fields that replace its own. The replacement is shallow, so
  // nested records are spread by hand. Some damage breaks a rule directly: level 2 on street 1
  // beside level 0 on street 3 is a gap of two. Other damage is harmless by itself: cash of 801
  // could occur, but no longer fits the saved worth.
  it.each<[string, PropertyState, object]>([
    ["an unknown field", estate, { note: 1 }],
    ["a card that is both held and in the deck", estate, { deck: position().deck }],
    ["another's turn", estate, { turn: 2 }],
    ["a net worth that doesn't match the cash", estate, { cash: { ...estate.cash, 1: 801 } }],
    ["unevenly built streets", estate, { buildings: { 1: 2 } }],
    ["a building on a mortgaged street", estate, { buildings: { 1: 1 }, mortgages: { 3: true } }],
    ["an illegal choice", estate, { choices: [{ type: "roll" }, { type: "buy" }] }],
    ["more turns than the round has", estate, { primaryTurns: 40 }],
    ["a field that is set only during a move", estate, { forceEnd: true }],
    ["a receipt of an unknown type", estate, { receipts: [{ type: "gift", player: 1 }] }],
    ["an owner of a space without a deed", estate, { owners: estate.owners.with(20, 1) }],
    ["a deed that is offered and owned", draft, { owners: draft.owners.with(3, 2) }],
    [
      "a claim without a street to build on",
      lastHouse,
      { auction: { ...lastHouse.auction, claims: { 2: 6 } } },
    ],
    ["a bid without a bidder", auction, { auction: { ...auction.auction, highBidder: null } }],
    ["an offer of another player's deed", offer, { trade: { ...offer.trade, offeredDeeds: [6] } }],
    ["a debt in another phase", estate, { debt: debtOutOfTurn.debt }],
    [
      "an order that the bank refuses",
      bankOrder,
      { bankOrder: { ...bankOrder.bankOrder, ops: [{ type: "sell", position: 1 }] } },
    ],
    ["a winner who is not the richest", finished, { rankings: [2, 1, 4, 3], winner: 2 }],
  ])("are refused with %s", (_, state, damage) => {
    expect(rules.readState({ ...state, ...damage })).toBeNull();
  });
});

describe("a turn", () => {
  it("starts with the opening deeds: one is returned, the others are paid", () => {
    // Player 1 was offered 1, 3, 15 and 39. Returning 39 keeps the other three, which cost 60, 60
    // and 200, so 1500 falls to 1180.
    const state = played(positions.draft, [{ type: "draftReturn", position: 39 }]);
    expect(state).toMatchObject({ turn: 2, cash: { 1: 1500 - 60 - 60 - 200 } });
    expect([1, 3, 15, 39].map((deed) => state.owners[deed])).toEqual([1, 1, 1, null]);
    // The offers are read from the state after the first return, where the other three players
    // still have theirs. Once the last of them has returned a deed, the draft record goes and
    // player 1 starts the first turn.
    const all = played(
      state,
      [2, 3, 4].map((player) => ({
        type: "draftReturn",
        position: state.draft!.offers[player]![0],
      })),
    );
    expect(all).toMatchObject({ phase: "pre", turn: 1, draft: null });
  });

  // Columns are the name, the changes to the table, the two dice and the fields expected
  // afterwards. The sums start from 800: passing the start adds 200, the tax takes 200 and bail
  // takes 50. From 39, a roll of 1 and 3 wraps round the 40 spaces to 3. From 25, a roll of 1 and
  // 4 reaches 30, which sends the player to 10.
  it.each<[string, Parameters<typeof position>[0], number[], object]>([
    [
      "past the start",
      { positions: { 1: 39 } },
      [1, 3],
      { positions: { 1: 3 }, cash: { 1: 1000 } },
    ],
    ["onto an unsold deed", {}, [2, 4], { phase: "buy", turn: 1 }],
    ["onto a tax", { positions: { 1: 1 } }, [1, 2], { phase: "post", cash: { 1: 600 } }],
    [
      "into detention",
      { positions: { 1: 25 } },
      [1, 4],
      { positions: { 1: 10 }, jailed: { 1: true }, turn: 2 },
    ],
    [
      "a third double",
      { doubles: 2 },
      [3, 3],
      { positions: { 1: 10 }, jailed: { 1: true }, turn: 2, doubles: 0 },
    ],
    [
      "a double out of detention",
      { phase: "detention", jailed: { 1: true }, positions: { 1: 10 } },
      [5, 5],
      { jailed: { 1: false }, positions: { 1: 20 }, extraRoll: false, phase: "post" },
    ],
    [
      "no double in detention, with bail",
      { phase: "detention", jailed: { 1: true }, positions: { 1: 10 } },
      [4, 6],
      { jailed: { 1: false }, positions: { 1: 20 }, cash: { 1: 750 } },
    ],
    [
      "bail that the player can't pay",
      { phase: "detention", jailed: { 1: true }, positions: { 1: 10 }, cash: { 1: 30 } },
      [4, 6],
      { phase: "debt", positions: { 1: 10 }, debt: { amount: 50, reason: "bail" } },
    ],
  ])("continues with a roll: %s", (_, changes, dice, result) => {
    // `toMatchObject` compares just the listed fields, so a row says nothing about the others.
    expect(played(position(changes), [{ type: "roll" }], rolling(...dice))).toMatchObject(result);
  });

  it("continues after detention once the player has paid the bank", () => {
    const paid = played(positions.detention, [{ type: "jailPay" }]);
    expect(paid).toMatchObject({ phase: "pre", jailed: { 1: false } });
    // Receipts are cleared at the start of a move, so this list holds the bail and nothing from
    // earlier moves.
    expect(paid.receipts).toEqual([{ type: "bail", player: 1, amount: 50 }]);
    // Loading checks that the phase and the detention flag agree, so leaving detention has to
    // change both.
    expect(rules.readState(paid)).toEqual(paid);
  });

  it("ends the game with the last round; the richest player wins, and equal players share a place", () => {
    // With two seats, round 14 is the last, and player 2 has its last turn. Player 1 has 100 less,
    // so the places differ and `tiers` stays empty.
    const last = position({ seats: 2, round: 14, mainPlayer: 2, phase: "post", cash: { 1: 700 } });
    expect(played(last, [{ type: "endTurn" }])).toMatchObject({
      phase: "finished",
      endReason: "round_limit",
      rankings: [2, 1],
      winner: 2,
      tiers: [],
    });
    // Without the changed cash both players are equal, which makes the result a draw.
    const level = position({ seats: 2, round: 14, mainPlayer: 2, phase: "post" });
    expect(rules.checkResult(played(level, [{ type: "endTurn" }]))).toMatchObject({ draw: true });
    // `tiers` gives the size of each place in ranking order. Here 1, 2, 1 means that player 1 is
    // first, players 2 and 4 share the second place and player 3 is last.
    const { tiers, rankings } = rules.checkResult(positions.finished);
    expect([rankings, tiers]).toEqual([
      [1, 2, 4, 3],
      [1, 2, 1],
    ]);
  });

  it("ends the game for all when one player resigns, also out of turn", () => {
    // `applyMove` is called directly, because `played` would make the move for the player on turn.
    const state = rules.applyMove(positions.auction, 3, { type: "resign" }, rolling());
    expect(state).toMatchObject({ endReason: "resign", auction: null, winner: 4 });
    expect(state.rankings.at(-1)).toBe(3);
    // Resigning is accepted out of turn only as a bare intent. With an extra field the move is
    // looked up among the legal choices, where it isn't found.
    const more = { type: "resign", position: 1 };
    expect(() => rules.validateMove(positions.auction, 3, more)).toThrow("invalid_action");
  });
});

describe("cards", () => {
  // Player 3 owns a single utility, for which the ordinary rent would be four times the dice.
  const power = { 3: [28] };
  // The numbers are the card and the space it is drawn on. Station: 800 + 200 for the start - 2 ×
  // 25 = 950. Utility: the fresh roll 3 + 4 is paid ten times, so 70 changes hands. Repairs: level
  // 4 is the hotel, so there are 1 + 1 + 3 + 3 = 8 houses at 40 and one hotel at 115. Neighbours:
  // 3 × 50 leaves 650.
  it.each<[string, DeckName, number, number, Parameters<typeof position>[0], number[], object]>([
    [
      "to the next station, for double rent",
      "news",
      4,
      36,
      { owned: { 2: [5] } },
      [1, 1],
      { positions: { 1: 5 }, cash: { 1: 950, 2: 850 } },
    ],
    [
      "to the next utility, for a fresh roll",
      "news",
      6,
      22,
      { owned: power },
      [1, 1, 3, 4],
      { positions: { 1: 28 }, cash: { 1: 730, 3: 870 } },
    ],
    ["three back, onto a tax", "news", 8, 7, {}, [1, 1], { positions: { 1: 4 }, cash: { 1: 600 } }],
    ["kept", "fund", 2, 33, {}, [1, 1], { heldCards: { 1: ["fund"] }, phase: "post" }],
    [
      "repairs",
      "fund",
      15,
      33,
      { owned: { 1: [1, 3, 6, 8, 9] }, buildings: { 1: 1, 3: 1, 6: 4, 8: 3, 9: 3 } },
      [1, 1],
      { cash: { 1: 800 - 8 * 40 - 115 } },
    ],
    ["to each neighbour", "news", 15, 36, {}, [1, 1], { cash: { 1: 650, 2: 850, 3: 850, 4: 850 } }],
  ])("%s", (_, deck, card, from, changes, dice, result) => {
    const state = drawing(deck, card, from, changes);
    const after = played(state, [{ type: "roll" }], rolling(...dice));
    expect(after).toMatchObject(result);
    // Card 2 is the one in this table that the player keeps, so it must leave the deck. The others
    // must still be in it after use.
    expect(after.deck[deck].includes(card)).toBe(card !== 2);
  });

  it("are missing in the deck while a player holds them, and end a detention when returned", () => {
    const free = played(positions.detention, [{ type: "jailCard", deck: "news" }]);
    expect(free).toMatchObject({ phase: "pre", jailed: { 1: false }, heldCards: { 1: [] } });
    // The returned card goes to the bottom, so it is drawn again only after the rest of the deck.
    expect(free.deck.news.at(-1)).toBe(10);
  });
});

describe("auctions", () => {
  it("go to the highest bid, start at half the price, and skip the leading player", () => {
    const opened = played(positions.buy, [{ type: "decline" }]);
    // The two amounts are the ends of the allowed range: half of the price as the first bid, and
    // all the cash of the bidder. 129 and 801 lie just outside.
    expect(offers(opened, "bid").map(({ amount }) => amount)).toEqual([130, 800]);
    const bid = (amount: number) => ({ type: "bid", amount });
    expect(() => played(opened, [bid(129)])).toThrow("monopoly.errors.invalid_action");
    expect(() => played(opened, [bid(801)])).toThrow("monopoly.errors.invalid_action");
    const pass = { type: "pass" };
    // Player 1 opens with 130, 2 passes, 3 bids 200, 4 passes, 1 bids 201 and 3 passes. Player 2
    // isn't asked again, and the auction ends without asking the leader, who pays 201 of 800.
    const sold = played(opened, [bid(130), pass, bid(200), pass, bid(201), pass]);
    expect(sold).toMatchObject({ phase: "post", turn: 1, cash: { 1: 599 }, auction: null });
    expect(sold.owners[27]).toBe(1);
    // Four passes without a bid leave the deed with the bank.
    const unsold = played(opened, [pass, pass, pass, pass]);
    expect([unsold.phase, unsold.owners[27]]).toEqual(["post", null]);
  });

  it("for the last house include everybody who could use it, and remember its price", () => {
    // Player 1 gives up the claim, so player 2 gets the house at the normal price of 100 and has
    // the turn again.
    const asked = played(positions.lastHouse, [{ type: "skipClaim" }]);
    expect(asked).toMatchObject({ phase: "pre", turn: 2, buildings: { 13: 3 }, cash: { 2: 700 } });
    // A claim by player 1 turns the sale into an auction, in which player 2, who wanted the house
    // first, is also the first to bid.
    const both = played(positions.lastHouse, [{ type: "claim", position: 3 }]);
    expect(both).toMatchObject({ phase: "auction", turn: 2, auction: { invited: [2, 1] } });
    const won = played(both, [
      { type: "bid", amount: 1 },
      { type: "bid", amount: 7 },
      { type: "pass" },
    ]);
    // Player 1 wins at 7, so the house goes to street 3 and street 13 stays at two. The price
    // differs from the normal one and is stored under position and level, "3:1".
    expect(won).toMatchObject({
      phase: "pre",
      turn: 2,
      buildings: { 3: 1, 13: 2 },
      buildingPrices: { "3:1": 7 },
    });
    expect(won.cash[1]).toBe(793);
    // The same table with player 1 on turn, so that the house can be sold. The deeds are listed
    // again as `owned`.
    const mine = position({
      ...won,
      mainPlayer: 1,
      turn: 1,
      owned: { 1: [1, 3], 2: [11, 13, 14, 26, 27, 29], 3: [31, 32, 34, 37, 39] },
    });
    const sold = played(mine, [{ type: "sell", position: 3 }]);
    // The sale pays half of the 7 that was paid, rounded down: 793 + 3 = 796. The stored price
    // goes with the building, and the whole field disappears with its last entry.
    expect(sold.cash[1]).toBe(796);
    expect(sold).not.toHaveProperty("buildingPrices");
  });
});

describe("the bank", () => {
  it("applies an order as a whole, and asks the others before it sells the last house", () => {
    // The house for street 1 is built at once. The one for street 3 is the last in the bank, so it
    // waits until the others have been asked, and player 2 is on turn meanwhile.
    const after = played(positions.bankOrder, [{ type: "bankCommit" }]);
    expect(after).toMatchObject({
      phase: "buildingClaims",
      turn: 2,
      managementLeft: 110,
      bankOrder: null,
    });
    expect(after.buildings).toMatchObject({ 1: 1 });
    expect(after.buildings).not.toHaveProperty("3");
    const built = played(after, [{ type: "skipClaim" }]);
    expect(built).toMatchObject({
      phase: "pre",
      turn: 1,
      buildings: { 1: 1, 3: 1 },
      cash: { 1: 700 },
    });
  });

  it("allows one order per turn, even if it was given up", () => {
    // Giving up the order leaves the buildings as they were but still uses up the order of this
    // turn. Single builds remain possible.
    const after = played(positions.bankOrder, [{ type: "bankCancel" }]);
    expect(after).toMatchObject({ phase: "pre", buildings: positions.bankOrder.buildings });
    expect(offers(after, "bankStart")).toEqual([]);
    expect(offers(after, "build")).toHaveLength(2);
  });

  it("sells all buildings of a district if the bank has no houses to replace a hotel", () => {
    const { hotelWithoutHouses } = positions;
    const after = played(hotelWithoutHouses, [{ type: "sellGroup", position: 37 }]);
    expect(after).toMatchObject({ cash: { 1: 885 }, bank: { hotels: 12 } });
    // The list is compared as a whole, so it also shows that neither paying nor bankruptcy is
    // offered here.
    expect(after.choices.map(({ type }) => type)).toEqual(["mortgage", "mortgage", "bankStart"]);
  });

  it("limits the number of lines per turn", () => {
    // Station 5 could be mortgaged, but with no lines left the bank moves vanish. Rolling and a
    // trade with each of the other three players remain.
    const none = position({ managementLeft: 0, owned: { 1: [5] } });
    expect(none.choices.map(({ type }) => type)).toEqual([
      "roll",
      "tradeStart",
      "tradeStart",
      "tradeStart",
    ]);
  });
});

describe("trades", () => {
  const { offer, counteredOffer } = positions;

  it("exchange deeds, cards and cash, plus the interest for mortgaged deeds", () => {
    const id = offer.trade!.id;
    const sent = played(offer, [{ type: "tradeSend", id }]);
    expect([sent.phase, sent.turn]).toEqual(["tradeReply", 2]);
    // Player 2 first chooses to lift the mortgage on 5, which it receives, and then accepts.
    const done = played(sent, [
      { type: "tradeRedeem", id, position: 5 },
      { type: "tradeAccept", id },
    ]);
    expect(done).toMatchObject({ phase: "pre", turn: 1, trade: null, mortgages: {} });
    expect([5, 8, 23].map((deed) => done.owners[deed])).toEqual([2, 1, 1]);
    // Lifting a mortgage costs its value plus a tenth. Player 1 pays 120 to the partner and 50 + 5
    // for deed 8. Player 2 receives the 120 and pays 100 + 10 for deed 5.
    expect(done.cash).toMatchObject({ 1: 800 - 120 - 50 - 5, 2: 800 + 120 - 100 - 10 });
    expect(done.heldCards).toMatchObject({ 1: [], 2: ["fund", "news"] });
    expect(offers(done, "tradeStart")).toEqual([]);
  });

  it("can be countered once, with the same exchange seen from the other side", () => {
    const id = offer.trade!.id;
    const sent = played(offer, [{ type: "tradeSend", id }]);
    const countered = played(sent, [{ type: "tradeCounter", id }]);
    expect(countered).toMatchObject({ phase: "tradeDraft", turn: 2 });
    // Sender and recipient swap, and so do their deeds, cards and redemptions. The cash changes
    // its sign, so player 1 still pays 120. `originActor` stays 1, because the turn goes back to
    // that player.
    expect(countered.trade).toMatchObject({
      sender: 2,
      offeredDeeds: [8, 23],
      requestedDeeds: [5],
      cashFromSender: -120,
      recipientRedeems: [8],
      requestedCards: ["news"],
      originActor: 1,
    });
    expect(offers(counteredOffer, "tradeCounter")).toEqual([]);
    const refused = played(counteredOffer, [{ type: "tradeReject", id: 58 }]);
    expect(refused).toMatchObject({ phase: "pre", turn: 1, owners: counteredOffer.owners });
  });

  it("don't lift the mortgage of a deed that was removed from the offer", () => {
    const id = offer.trade!.id;
    // Choosing a deed that is already in the offer takes it out, and its planned redemption must
    // go with it.
    const after = played(offer, [{ type: "tradeDeed", id, position: 8 }]);
    expect(after.trade).toMatchObject({ requestedDeeds: [23], senderRedeems: [] });
  });

  it("are visible only to both partners", () => {
    // A partner sees the trade in its own view, others get `null`. Before sending, this is the
    // sender alone.
    const seen = (state: PropertyState) =>
      [1, 2, 3].map((player) => rules.forPlayer!(state, player).trade !== null);
    expect(seen(offer)).toEqual([true, false, false]);
    expect(seen(played(offer, [{ type: "tradeSend", id: offer.trade!.id }]))).toEqual([
      true,
      true,
      false,
    ]);
    expect(rules.forPublic!(offer)).toMatchObject({ trade: null, choices: [], deck: [] });
  });
});

describe("debts", () => {
  it("postpone the payments after them, whoever is on turn", () => {
    const { debtOutOfTurn } = positions;
    // The mortgage brings in enough cash for the debt, so bankruptcy is no longer offered.
    const raised = played(debtOutOfTurn, [{ type: "mortgage", position: 1 }]);
    expect(offers(raised, "bankrupt")).toEqual([]);
    const paid = played(raised, [{ type: "payDebt" }]);
    // Paying the debt also settles the payments that waited behind it, and the turn returns to
    // player 3, although player 1 was the one to pay.
    expect(paid).toMatchObject({ phase: "post", turn: 3, debt: null, payments: [] });
    expect(paid.cash).toMatchObject({ 1: 24, 2: 790, 3: 820 });
  });

  it("that can't be paid end the game, and the creditor gets everything", () => {
    const owed = {
      payer: 1,
      creditor: 2,
      amount: 400,
      reason: "rent",
      tradeUsed: true,
      bankUsed: false,
    } as const;
    const state = position({
      phase: "debt",
      owned: { 1: [5, 15], 2: [39] },
      mortgages: { 5: true, 15: true },
      cash: { 1: 0, 2: 5 },
      heldCards: { 1: ["news"] },
      debt: owed,
    });
    // Player 1 has no cash, both deeds are mortgaged already and the trade is used up, so
    // bankruptcy is the one way on.
    expect(state.choices).toEqual([{ type: "bankrupt" }]);
    const after = played(state, [{ type: "bankrupt" }]);
    expect(after).toMatchObject({
      phase: "finished",
      endReason: "bankruptcy",
      cash: { 1: 0, 2: 0 },
    });
    // The two mortgaged stations cost the creditor 10 each in interest. Its cash of 5 covers part
    // of the 20, which leaves a charge of 15. Its worth is deed 39 at 400 and two stations at half
    // price, 100 each, less that charge: 585.
    expect(after).toMatchObject({ closingCharges: { 2: 15 }, worth: { 2: 400 + 200 - 15 } });
    expect(after.heldCards[2]).toEqual(["news"]);
    expect(after.rankings.at(-1)).toBe(1);
  });
});

// Each row names a table, the absent player and the move expected for that player. Nothing that
// starts a trade, a purchase or a bank order may be picked.
it.each<[keyof typeof positions, PlayerId, GameMove]>([
  ["buy", 1, { type: "decline" }],
  ["doubles", 1, { type: "endTurn" }],
  ["debtOutOfTurn", 1, { type: "mortgage", position: 1 }],
  ["hotelWithoutHouses", 1, { type: "sellGroup", position: 37 }],
  ["counteredOffer", 1, { type: "tradeReject", id: 58 }],
  ["draft", 1, { type: "draftReturn", position: 1 }],
  ["estate", 1, { type: "roll" }],
])("plays a harmless move for an absent player: %s", (name, player, move) => {
  // The type that was sent doesn't matter: with `standIn` set, the rules replace the move by their
  // own choice.
  const chosen = rules.standInAction!(positions[name], player, { type: "any", standIn: true });
  expect(chosen).toEqual({ ...move, standIn: true });
  // Throws if the choice isn't legal. The `standIn` mark has to be ignored by this check.
  rules.validateMove(positions[name], player, chosen);
});
