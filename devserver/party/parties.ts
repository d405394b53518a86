import { randomInt, randomUUID } from "node:crypto";
import { catalogGames, seatCountsOf } from "../../src/catalog/games";
import { DEVICE_PROFILES } from "../../src/device/profiles";
import type { Party, PartyMessage } from "../../src/social/party/party";
import { type Account, cardOf, createAccounts, sessionsOf } from "../accounts";
import { nowSeconds } from "../clock";
import { createMatches, hasRules, type Match, seatedAccount } from "../matches/matches";
import { type Platform, refuse } from "../routeGroup";
import { publishToUser } from "../userChannel";

export interface PartyTable {
  id: string;
  code: string;
  version: number;
  leader: Account;
  /** In order of joining. */
  members: Account[];
  /** Players of the next or current match, in seat order. */
  lineUp: Account[];
  ready: Set<Account>;
  requireReady: boolean;
  gameId: string | null;
  options: Record<string, unknown>;
  quickSeats: number | null;
  capacity: number;
  /** Its match is being created. */
  starting: boolean;
  /** The match that it is playing. */
  match: Match | null;
  lastMatch: Match | null;
  invites: Map<Account, { by: Account; expiresAt: number }>;
  messages: PartyMessage[];
}

export interface Parties {
  all: Set<PartyTable>;
  /** Whether players of new parties must confirm each match. */
  requireReady: boolean;
  open(leader: Account, gameId: string | null, quickSeats: number | null): PartyTable;
  of(account: Account): PartyTable | undefined;
  /**
   * Frees a player for another party or match: closes their party if nobody else is in it or
   * invited, otherwise refuses.
   */
  release(account: Account): void;
  /** Raises the version and notifies the members. */
  changed(party: PartyTable): Party;
  enter(party: PartyTable, account: Account): Promise<void>;
  /** Removing the last member closes the party. */
  remove(party: PartyTable, account: Account): void;
  start(party: PartyTable): Promise<Match>;
}

export const CAPACITY = 8;
/**
 * A page that reloads closes its party. If the host opens a new one within this time, it gets the
 * same code, because friends may have it.
 */
const CODE_HELD_S = 60;
/** Members without any request for this long are removed. */
const SILENT_S = 180;

export function createParties(platform: Platform): Parties {
  const matches = platform.part(createMatches);
  const accounts = platform.part(createAccounts);
  const all = new Set<PartyTable>();
  /** Each host's last closed party. */
  const closed = new Map<Account, { code: string; gameId: string | null; until: number }>();

  /** Reuses the code of the host's last party if possible. */
  function codeFor(leader: Account, gameId: string | null): string {
    const last = closed.get(leader);
    closed.delete(leader);
    const isHeld = last && last.gameId === gameId && last.until > nowSeconds();
    const isFree = ![...all].some(({ code }) => code === last?.code);
    return isHeld && isFree ? last.code : freshCode(all);
  }

  const parties: Parties = {
    all,
    requireReady: false,
    open(leader, gameId, quickSeats) {
      const party: PartyTable = {
        id: randomUUID(),
        code: codeFor(leader, gameId),
        version: 1,
        leader,
        members: [leader],
        lineUp: [leader],
        ready: new Set(),
        requireReady: parties.requireReady && quickSeats === null,
        gameId,
        options: {},
        quickSeats,
        capacity: CAPACITY,
        starting: false,
        match: null,
        lastMatch: null,
        invites: new Map(),
        messages: [],
      };
      all.add(party);
      return party;
    },
    of(account) {
      const party = [...all].find(({ members }) => members.includes(account));
      if (party) dropSilent(party, account);
      return party;
    },
    release(account) {
      const party = parties.of(account);
      if (!party) return;
      const isAlone = party.members.length === 1 && openInvites(party).length === 0;
      if (!isAlone || party.match) refuse(409, { message: "party.errors.already_in_party" });
      parties.remove(party, account);
    },
    changed(party) {
      party.version += 1;
      const record = recordOf(party);
      platform.publish(`presence-party.${party.id}`, "party.updated", { party: record });
      return record;
    },
    async enter(party, account) {
      if (isFull(party, account)) refuse(409, { message: "party.errors.full" });
      parties.release(account);
      party.invites.delete(account);
      party.members.push(account);
      if (!party.match) seatMore(party);
      parties.changed(party);
      const isComplete = party.quickSeats !== null && party.lineUp.length === party.quickSeats;
      // If a player is busy elsewhere, the leader can start the match later.
      if (isComplete && !obstacleOf(party)) await parties.start(party);
    },
    remove(party, account) {
      party.members = party.members.filter((member) => member !== account);
      party.lineUp = party.lineUp.filter((member) => member !== account);
      party.ready.delete(account);
      platform.expel(`presence-party.${party.id}`, account.publicId);
      for (const [invited, { by }] of party.invites) {
        if (by === account || party.members.length === 0) withdraw(party, invited);
      }
      const [next] = party.members;
      if (!next) {
        all.delete(party);
        const { code, gameId } = party;
        closed.set(account, { code, gameId, until: nowSeconds() + CODE_HELD_S });
        return;
      }
      if (party.leader === account) party.leader = next;
      if (!party.match) seatMore(party);
      parties.changed(party);
    },
    async start(party) {
      const obstacle = obstacleOf(party);
      if (obstacle) refuse(409, { message: `party.errors.${obstacle}` });
      party.starting = true;
      try {
        return await matches.start(party.gameId!, party.lineUp.map(seatedAccount), "party");
      } finally {
        party.starting = false;
      }
    },
  };

  /** Returns why the next match can't start, or null. */
  function obstacleOf(party: PartyTable): string | null {
    const { gameId, lineUp, match, requireReady, ready, leader } = party;
    if (party.starting) return "busy";
    if (match) return "in_match";
    if (gameId === null) return "no_game";
    const { min, max } = DEVICE_PROFILES[gameId]!.capacity;
    if (lineUp.length < min) return "tooFew";
    if (lineUp.length > max) return "tooMany";
    if (!seatCountsOf(catalogGames.get(gameId)!).includes(lineUp.length)) return "seatCount";
    if (requireReady && lineUp.some((each) => each !== leader && !ready.has(each))) {
      return "not_ready";
    }
    return lineUp.some((each) => matches.runningOf(each)) ? "participant_busy" : null;
  }

  function dropSilent(party: PartyTable, caller: Account): void {
    if (party.match) return;
    const since = nowSeconds() - SILENT_S;
    const isSilent = (member: Account) =>
      member !== caller &&
      sessionsOf(accounts, member).every(({ lastUsedAt }) => lastUsedAt < since);
    for (const member of party.members.filter(isSilent)) parties.remove(party, member);
  }

  function withdraw(party: PartyTable, invited: Account): void {
    party.invites.delete(invited);
    publishToUser(platform, invited, "party.invite.withdrawn", { partyId: party.id });
  }

  // Also covers rematches that the players start themselves.
  matches.onStarted.add((match) => {
    const people = match.seats.flatMap(({ account }) => account ?? []);
    const party = [...all].find(({ members }) => people.every((each) => members.includes(each)));
    if (!party || match.source !== "party") return;
    party.match = match;
    party.lineUp = people;
    party.quickSeats = null;
    parties.changed(party);
  });
  matches.onEnded.add((match) => {
    const party = [...all].find((each) => each.match === match);
    if (!party) return;
    party.match = null;
    party.lastMatch = match;
    party.ready.clear();
    // The next match begins with another player.
    party.lineUp = [...party.lineUp.slice(1), ...party.lineUp.slice(0, 1)];
    seatMore(party);
    parties.changed(party);
  });

  return parties;
}

/** Gives free seats to the members who have waited longest. */
export function seatMore(party: PartyTable): void {
  const { lineUp, members, gameId, quickSeats } = party;
  const seats = quickSeats ?? (gameId ? DEVICE_PROFILES[gameId]!.capacity.max : CAPACITY);
  const waiting = members.filter((member) => !lineUp.includes(member));
  party.lineUp = [...lineUp, ...waiting].slice(0, Math.max(seats, lineUp.length));
}

/**
 * Whether there is no place for this player. Open invitations reserve places, including the
 * player's own.
 */
export function isFull(party: PartyTable, account: Account): boolean {
  const held = openInvites(party).filter(([invited]) => invited !== account);
  return party.members.length + held.length >= party.capacity;
}

export function openInvites({ invites }: PartyTable) {
  return [...invites].filter(([, { expiresAt }]) => expiresAt > nowSeconds());
}

/** Returns the game's id; refuses games that a party can't play. */
export function partyGame(value: unknown): string {
  const game = typeof value === "string" ? catalogGames.get(value) : undefined;
  if (!game) refuse(422, { message: "party.errors.unknown_game" });
  const isOffered = game.modes.includes("room") && hasRules(game.id);
  return isOffered ? game.id : refuse(422, { message: "party.errors.no_table" });
}

export function recordOf(party: PartyTable): Party {
  const { gameId, leader, lineUp, ready, match } = party;
  const isMissing = (member: Account) => member !== leader && !ready.has(member);
  const capacity = gameId === null ? null : DEVICE_PROFILES[gameId]!.capacity;
  return {
    id: party.id,
    code: party.code,
    version: party.version,
    gameId,
    options: party.options,
    requireReady: party.requireReady,
    quickSeats: party.quickSeats,
    status: match ? "in_match" : "gathering",
    leaderId: leader.publicId,
    notReady: party.requireReady && !match ? lineUp.filter(isMissing).map(idOf) : [],
    participants: lineUp.map(idOf),
    limits: { match: capacity && { min: capacity.min, max: capacity.max } },
    matchId: match?.id ?? null,
    lastMatch: party.lastMatch && { id: party.lastMatch.id },
    capacity: party.capacity,
    members: party.members.map((member) => ({ ...cardOf(member), leader: member === leader })),
    invites: openInvites(party).map(([invited, { by, expiresAt }]) => ({
      ...cardOf(invited),
      invitedBy: by.publicId,
      expiresAt,
    })),
  };
}

const idOf = ({ publicId }: Account) => publicId;

const CODE_LENGTH = 6;
/** Without characters that are easily confused when read aloud. */
const CODE_CHARACTERS = "ABCDEFGHJKMNPQRSTUVWXYZ23456789";

function freshCode(parties: Set<PartyTable>): string {
  const draw = () => CODE_CHARACTERS[randomInt(CODE_CHARACTERS.length)];
  const code = Array.from({ length: CODE_LENGTH }, draw).join("");
  return [...parties].some((party) => party.code === code) ? freshCode(parties) : code;
}
