import type { PlayerId } from "@/runtime/rules/state";
import { applyBankOp, nextPiece } from "./bankRegister";
import { contendersFor } from "./claims";
import { kit } from "./kit";
import type { AuctionRecord, ManagementPhase, PropertyState } from "./state";

/**
 * Auctions of deeds that nobody bought, and of the bank's last buildings. All functions change the
 * given state.
 */

export function openDeedAuction(state: PropertyState): void {
  const { mainPlayer } = state;
  state.auction = {
    kind: "deed",
    position: state.positions[mainPlayer]!,
    highBid: 0,
    highBidder: null,
    passed: [],
    claims: {},
    invited: [...state.players],
    origin: "post",
    originActor: mainPlayer,
  };
  state.phase = "auction";
  state.turn = mainPlayer;
}

/**
 * Handles a bid, or a pass if `amount` is null. Settles the auction when no player is left to ask.
 */
export function auctionStep(state: PropertyState, player: PlayerId, amount: number | null): void {
  const auction = openAuction(state);
  if (amount === null) auction.passed.push(player);
  else Object.assign(auction, { highBid: amount, highBidder: player });
  const next = kit
    .seatsAfter(state, player)
    .find(
      (seat) =>
        auction.invited.includes(seat) &&
        !auction.passed.includes(seat) &&
        seat !== auction.highBidder,
    );
  if (next !== undefined) {
    state.turn = next;
    return;
  }
  settle(state, auction);
  close(state, auction);
}

function settle(state: PropertyState, { kind, claims, highBid, ...auction }: AuctionRecord): void {
  const winner = auction.highBidder;
  if (winner === null) return;
  let { position } = auction;
  if (kind === "building") {
    position = claims[winner] ?? position;
    build(state, winner, position, highBid);
  } else {
    state.cash[winner]! -= highBid;
    state.owners[position] = winner;
  }
  state.receipts.push({ type: "auctionWon", player: winner, position, amount: highBid });
}

/**
 * Builds at once, unless this takes the bank's last piece and others could use it too. Then they
 * are asked first.
 */
export function startBuild(state: PropertyState, builder: PlayerId, position: number): void {
  const contenders = contendersFor(state, builder, position);
  if (contenders.length === 0) {
    build(state, builder, position);
    return;
  }
  if (!["pre", "post", "detention", "debt"].includes(state.phase)) {
    throw new Error("A management action outside a management phase.");
  }
  state.auction = {
    kind: "building",
    piece: nextPiece(state, position),
    position,
    highBid: 0,
    highBidder: null,
    passed: [],
    claims: { [builder]: position },
    invited: contenders,
    origin: state.phase as ManagementPhase,
    originActor: builder,
  };
  state.phase = "buildingClaims";
  state.turn = contenders[0]!;
}

/**
 * Handles a claim for a street, or none if `position` is null. After the last answer the builder
 * gets the piece, or if others claimed it too, it is auctioned.
 */
export function claimStep(state: PropertyState, player: PlayerId, position: number | null): void {
  const auction = openAuction(state);
  if (position !== null) auction.claims[player] = position;
  auction.invited.shift();
  const [next] = auction.invited;
  if (next !== undefined) {
    state.turn = next;
    return;
  }
  const builder = auction.originActor;
  const claimants = kit
    .seatsAfter(state, builder)
    .filter((seat) => seat !== builder && seat in auction.claims);
  if (claimants.length === 0) {
    build(state, builder, auction.position);
    close(state, auction);
    return;
  }
  auction.invited = [builder, ...claimants];
  state.phase = "auction";
  state.turn = builder;
}

function build(
  state: PropertyState,
  player: PlayerId,
  position: number,
  price: number | null = null,
): void {
  applyBankOp(state, player, { type: "build", position }, price);
  state.receipts.push({ type: "build", player, position });
}

function openAuction({ auction }: PropertyState): AuctionRecord {
  if (!auction) throw new Error("Missing auction");
  return auction;
}

function close(state: PropertyState, { origin, originActor }: AuctionRecord): void {
  state.phase = origin;
  state.turn = originActor;
  state.auction = null;
}
