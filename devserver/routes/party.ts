/*
 * Serves the routes of a party, from opening and inviting to choosing a game, starting matches and
 * chatting. Many handlers begin with one of three nested guards, member, leader and gathering,
 * which end the request with a refusal, so the code after them can rely on the caller's rights.
 * The tables live in the shared parties part. Handlers that edit a table's settings in place
 * finish with parties.changed, whose result becomes the reply. Joining by code and accepting an
 * invitation both end in the same enter function.
 */
import { catalogGames, seatCountsOf } from "../../src/catalog/games";
import { fieldsOf } from "../../src/core/reading";
import type { PartyInboxInvite, PartyMessage } from "../../src/social/party/party";
import { type Account, cardOf, createAccounts, playerBy } from "../accounts";
import { nowSeconds } from "../clock";
import { textOf } from "../fields";
import { createFriendships, hiddenFrom, relationship } from "../friendships";
import { createNotifications } from "../notifications/notifications";
import {
  CAPACITY,
  createParties,
  isFull,
  openInvites,
  type PartyTable,
  partyGame,
  recordOf,
  seatMore,
} from "../party/parties";
import { createReportDesk, fileReport } from "../reportDesk";
import { Answer, type Call, type Platform, type RouteGroup, refuse, signedIn } from "../routeGroup";
import { createStatusBoard, mustBeOn } from "../statusBoard";
import { publishToUser } from "../userChannel";

/**
 * In seconds, like nowSeconds(): an invitation made at 1000 expires at 1300.
 */
const INVITATION_S = 300;
const MESSAGE_KINDS: readonly PartyMessage["kind"][] = ["text", "quick", "sticker"];
const MAX_MESSAGE = 500;

/** Players who choose a game together and play it, as often as they like. */
export default function party(platform: Platform): RouteGroup {
  const parties = platform.part(createParties);
  const friendships = platform.part(createFriendships);
  const desk = platform.part(createReportDesk);
  const status = platform.part(createStatusBoard);
  const { notify } = platform.part(createNotifications);
  /** Keyed by party, author and request key, to recognise repeated requests. */
  const said = new Map<string, PartyMessage>();

  /** Returns the caller and their party. */
  function member(call: Call) {
    const { account } = signedIn(call);
    // fail returns never, so after this line the party is known to exist.
    return { account, party: parties.of(account) ?? fail("no_party", 404) };
  }

  /** The same, but refuses callers who aren't the leader. */
  function leader(call: Call) {
    const own = member(call);
    // Accounts are compared by identity here and throughout, so a copy of an account would not
    // count as the leader.
    if (own.party.leader !== own.account) fail("not_leader", 403);
    return own;
  }

  /** The same, but also refuses changes during a match. */
  function gathering(call: Call) {
    const own = leader(call);
    if (own.party.match) fail("in_match");
    return own;
  }

  // Call this after the last edit, because the reply is whatever parties.changed returns at that
  // moment.
  const answer = (changed: PartyTable) => ({ party: parties.changed(changed) });

  function playerOf({ params }: Call): Account {
    const accounts = platform.part(createAccounts);
    return playerBy(accounts, params.publicId) ?? fail("unavailable", 404);
  }

  // An unknown player is refused with "unavailable" by playerOf, and a known one outside the party
  // with "not_member".
  function memberOf(call: Call, { members }: PartyTable): Account {
    const player = playerOf(call);
    return members.includes(player) ? player : fail("not_member", 404);
  }

  // An unknown party and an invitation that is no longer open get the same 410, so the caller
  // can't tell the two apart.
  function invitation(call: Call) {
    const { account } = signedIn(call);
    const to = [...parties.all].find(({ id }) => id === call.params.partyId);
    const isOpen = to && openInvites(to).some(([invited]) => invited === account);
    return isOpen ? { account, to } : fail("invite_gone", 410);
  }

  async function enter(to: PartyTable, account: Account) {
    // Entering the party that the player is already in succeeds without a second entry, which
    // makes a repeated request harmless.
    if (parties.of(account) !== to) await parties.enter(to, account);
    return { party: recordOf(to) };
  }

  return {
    controls: {
      /** Sets whether new parties ask their players to confirm each match. */
      "POST /party-ready": ({ query }) => {
        // Everything except "0" switches this on, even a missing parameter.
        parties.requireReady = query.get("on") !== "0";
      },
    },
    calls: {
      "GET /party": (call) => {
        const { account } = signedIn(call);
        const own = parties.of(account);
        // Invitations are gathered from all parties, so a caller without a party gets them too.
        return { party: own ? recordOf(own) : null, invites: inboxOf(parties.all, account) };
      },
      "POST /party": (call) => {
        const { account } = signedIn(call);
        const { quick, gameId, seats } = call.body;
        // Null needs both a missing game and an ordinary party. A quick party goes through
        // partyGame even without a gameId, because its seats depend on the game.
        const game = gameId === undefined && !quick ? null : partyGame(gameId);
        parties.release(account);
        const opened = parties.open(account, game, quick ? quickSeats(game!, seats) : null);
        return { party: recordOf(opened) };
      },
      "POST /party/join": (call) => {
        const { account } = signedIn(call);
        const code = textOf(call.body.code).toUpperCase();
        // The input is put in upper case and then compared exactly, so "ab12" finds the code
        // "AB12".
        const to = [...parties.all].find((each) => each.code === code);
        return enter(to ?? fail("code_unknown", 404), account);
      },
      "POST /party/leave": (call) => {
        const { account, party } = member(call);
        parties.remove(party, account);
        // For the player's other devices.
        publishToUser(platform, account, "party.ended", { partyId: party.id });
        return { party: null };
      },
      "DELETE /party/quick": (call) => {
        const { party } = leader(call);
        // From here on inboxOf shows the party's own capacity again.
        party.quickSeats = null;
        return answer(party);
      },
      "POST /party/invites/:publicId": (call) => {
        const { account, party } = member(call);
        const guest = playerOf(call);
        // The first check that fails decides the error, so someone already in the party gets
        // "already_member" even when they aren't the caller's friend.
        if (guest === account) fail("self");
        if (party.members.includes(guest)) fail("already_member");
        if (relationship(friendships, account, guest) !== "friends") fail("friends_only", 403);
        if (openInvites(party).some(([invited]) => invited === guest)) fail("already_invited");
        if (isFull(party, guest)) fail("full");
        // The map holds one entry per guest, so this replaces an older invitation that openInvites
        // no longer lists.
        party.invites.set(guest, { by: account, expiresAt: nowSeconds() + INVITATION_S });
        const { id: partyId, gameId } = party;
        notify(guest, "party.invite", { user: cardOf(account), gameId, partyId });
        return answer(party);
      },
      "DELETE /party/invites/:publicId": (call) => {
        const { account, party } = member(call);
        const guest = playerOf(call);
        // Reads the map directly and not through openInvites, so an entry that isn't listed as
        // open can still be removed.
        const invite = party.invites.get(guest) ?? fail("invite_gone", 404);
        // The leader may withdraw any invitation, other members just their own.
        if (![party.leader, invite.by].includes(account)) fail("not_leader", 403);
        party.invites.delete(guest);
        publishToUser(platform, guest, "party.invite.withdrawn", { partyId: party.id });
        return answer(party);
      },
      "POST /party/inbox/:partyId/accept": (call) => {
        const { account, to } = invitation(call);
        return enter(to, account);
      },
      "POST /party/inbox/:partyId/reject": (call) => {
        const { account, to } = invitation(call);
        to.invites.delete(account);
        parties.changed(to);
      },
      "DELETE /party/members/:publicId": (call) => {
        const { account, party } = leader(call);
        const removed = memberOf(call, party);
        // Leaders can't remove themselves here; they use the leave route.
        if (removed === account) fail("self");
        parties.remove(party, removed);
        publishToUser(platform, removed, "party.ended", { partyId: party.id });
        return { party: recordOf(party) };
      },
      "POST /party/leader/:publicId": (call) => {
        const { party } = leader(call);
        // memberOf runs before the assignment, so a refusal leaves the old leader in place.
        party.leader = memberOf(call, party);
        return answer(party);
      },
      "PATCH /party/game": (call) => {
        const { party } = gathering(call);
        const { gameId, options } = call.body;
        // Comes before the other edits, so that the old choice stays whole if partyGame refuses
        // the id.
        party.gameId = partyGame(gameId);
        party.options = { ...fieldsOf(options) };
        party.quickSeats = null;
        // The line-up and the confirmations belong to the previous game. Both are emptied before
        // seatMore runs, so that it doesn't build on players seated for that game.
        party.lineUp = [];
        party.ready.clear();
        seatMore(party);
        return answer(party);
      },
      "PATCH /party/participants": (call) => {
        const { party } = gathering(call);
        const { participants } = call.body;
        if (!Array.isArray(participants)) fail("not_member", 422);
        // The set drops duplicates and keeps the order of first mention: ["b", "a", "b"] gives b,
        // then a. One unknown id refuses the whole list before the line-up is touched.
        const chosen = [...new Set(participants)].map(
          (id) => party.members.find(({ publicId }) => publicId === id) ?? fail("not_member", 422),
        );
        party.lineUp = chosen;
        return answer(party);
      },
      "PATCH /party/ready": (call) => {
        const { account, party } = member(call);
        if (party.match) fail("in_match");
        // Only a literal true confirms; any other value, or none, withdraws the confirmation.
        if (call.body.ready === true) party.ready.add(account);
        else party.ready.delete(account);
        return answer(party);
      },
      "PATCH /party/capacity": (call) => {
        const { party } = leader(call);
        const { capacity } = call.body;
        const isCapacity = Number.isInteger(capacity) && Number(capacity) <= CAPACITY;
        // Number.isInteger doesn't narrow the type, so the typeof check is what lets the compiler
        // accept capacity as a number below.
        if (!isCapacity || typeof capacity !== "number") fail("bad_options", 422);
        // This is also the lower bound: a party of three accepts 3 but refuses 2, 0 and -1.
        if (capacity < party.members.length) fail("capacity_below_size", 422);
        party.capacity = capacity;
        return answer(party);
      },
      "POST /party/match": async (call) => {
        const { party } = leader(call);
        // The leader must name the version they last saw, so a match can't start from a state they
        // don't know. A missing version is refused as well.
        if (call.body.version !== party.version) fail("stale");
        const { id } = await parties.start(party);
        return { matchId: id, party: recordOf(party) };
      },
      "POST /party/heartbeat": (call) => void member(call),
      "GET /party/messages": (call) => {
        const { account, party } = member(call);
        // Nothing is filtered here: all messages go out, with the hidden list beside them.
        return { messages: party.messages, hidden: hiddenFrom(friendships, account) };
      },
      "POST /party/messages/:id/report": (call) => {
        // Route parameters are text, so the numeric id is converted for the comparison. An unknown
        // id reaches fileReport as undefined.
        const line = member(call).party.messages.find(({ id }) => String(id) === call.params.id);
        fileReport(desk, call, line?.user.publicId);
      },
      "POST /party/messages": (call) => {
        const { account, party } = member(call);
        mustBeOn(status, "chat.party");
        const kind = MESSAGE_KINDS.find((each) => each === call.body.kind);
        // A longer text is cut to 500 characters and not refused.
        const body = textOf(call.body.body).slice(0, MAX_MESSAGE);
        if (!kind || !body) fail("empty_message", 422);
        // Clients choose the request key, so party and author are added to keep equal keys of
        // different players apart.
        const key = `${party.id} ${account.id} ${textOf(call.body.key)}`;
        // A repeated request gets the stored message and is neither saved nor published again.
        // Without a key the lookup is skipped, so two equal messages are both posted.
        const again = call.body.key && said.get(key);
        if (again) return new Answer(201, again);
        // Ids count up within the party: the first message gets 1, and the one after 7 gets 8.
        const id = (party.messages.at(-1)?.id ?? 0) + 1;
        const message: PartyMessage = {
          id,
          kind,
          body,
          at: nowSeconds(),
          // A getter, so the card is built on each read and old messages show the author's current
          // name and picture.
          get user() {
            return cardOf(account);
          },
        };
        party.messages.push(message);
        said.set(key, message);
        platform.publish(`presence-party.${party.id}`, "party.message", { message });
        return new Answer(201, message);
      },
    },
    channels: {
      "presence-party.:id": (account, { id }) =>
        parties.of(account)?.id === id ? { id: account.id } : false,
    },
  };
}

/**
 * The message is a text key: fail("full") answers 409 with "party.errors.full".
 */
function fail(code: string, status = 409): never {
  refuse(status, { message: `party.errors.${code}` });
}

/** The requested number of seats, otherwise the fewest that the game allows. */
function quickSeats(gameId: string, requested: unknown): number {
  const counts = seatCountsOf(catalogGames.get(gameId)!);
  // With counts of 2 and 4, a request for 3 finds nothing and is refused below. So is the string
  // "2", because the comparison is strict.
  const seats = requested === undefined ? counts[0] : counts.find((count) => count === requested);
  return seats ?? fail("seatCount", 422);
}

/**
 * For a quick party the reported capacity is its number of seats: with quickSeats 4 and capacity
 * 6, the guest sees 4.
 */
function inboxOf(parties: Iterable<PartyTable>, account: Account): PartyInboxInvite[] {
  return [...parties].flatMap((party) =>
    openInvites(party)
      .filter(([invited]) => invited === account)
      .map(([, { by, expiresAt }]) => ({
        partyId: party.id,
        invitedBy: cardOf(by),
        gameId: party.gameId,
        expiresAt,
        size: party.members.length,
        capacity: party.quickSeats ?? party.capacity,
      })),
  );
}
