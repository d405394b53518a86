/*
 * Keeps alliances in memory and carries out changes to their members and chat. `createAlliances`
 * builds one registry around the `byId` map, and its methods call each other through the returned
 * object, so that `enter` also clears pending entries, posts an event and publishes it. Changes go
 * out on a channel per alliance and, for a player's own joining or leaving, on that user's
 * channel. Membership is held twice, in `members` and in `account.alliance`; `enter` and `remove`
 * update both. Permissions and capacity are not checked here, so that is up to the callers.
 */
import { randomUUID } from "node:crypto";
import {
  ALLIANCE_PERMISSIONS,
  type AllianceFlagDesign,
  type AlliancePermission,
  type AllianceRole,
  type AllianceSummary,
  type JoinPolicy,
} from "../../src/domain/alliances";
import type { PlayerCard } from "../../src/domain/people";
import type { AllianceLine } from "../../src/social/alliance/chat/allianceLines";
import type { ChatMessage } from "../../src/social/chat/chatMessages";
import { type Account, cardOf, createAccounts, playerBy } from "../accounts";
import { appendLine, removeLine } from "../chat/room";
import { nowSeconds } from "../clock";
import { createQueueBots } from "../matches/queueBots";
import type { Platform } from "../routeGroup";
import { publishToUser } from "../userChannel";
import { type AllianceRoom, allianceLine, type Happening, openAllianceRoom } from "./allianceRoom";

export interface KeptAlliance {
  id: string;
  name: string;
  tag: string;
  flag: AllianceFlagDesign | null;
  description: string | null;
  joinPolicy: JoinPolicy;
  capacity: number;
  createdAt: number;
  /**
   * While this is set, `callingMember` answers 410 before it looks at the membership.
   */
  disbanded: boolean;
  tagChangeableAt: number | null;
  /** Keyed by public id, in order of joining. Includes bots of the matchmaking queue. */
  members: Map<string, Membership>;
  /** Pending invitations and requests, keyed by their own ids. */
  invitations: Map<string, { invitee: Account; by: Account }>;
  requests: Map<string, Account>;
  room: AllianceRoom;
}

export interface Membership {
  role: AllianceRole;
  joinedAt: number;
}

export interface Alliances {
  byId: Map<string, KeptAlliance>;
  create(fields: FoundingFields): KeptAlliance;
  /** The alliance that a player belongs to. */
  of(publicId: string): KeptAlliance | undefined;
  cardOf(publicId: string): PlayerCard;
  /** Notifies the members of a change. */
  changed(alliance: KeptAlliance): void;
  /** Adds a member and deletes their pending requests and invitations everywhere. */
  enter(alliance: KeptAlliance, account: Account): void;
  /** Also removes the player from the alliance's live channel. */
  remove(alliance: KeptAlliance, publicId: string): void;
  /** Tells a player that their membership or pending request has ended. */
  endFor(alliance: KeptAlliance, account: Account): void;
  /** Posts an event in the chat room. */
  postEvent(alliance: KeptAlliance, happening: Happening): void;
  /** The message as sent to members. */
  lineOf(alliance: KeptAlliance, line: ChatMessage): AllianceLine;
  /** Sends a message to the members who are online. */
  postMessage(alliance: KeptAlliance, line: ChatMessage): AllianceLine;
  deleteMessage(alliance: KeptAlliance, line: ChatMessage): void;
  /** Members who may answer join requests. */
  reviewers(alliance: KeptAlliance): Account[];
}

/**
 * Any optional field given here replaces the default in `create`; the seeds set an older
 * `createdAt` this way.
 */
export type FoundingFields = Pick<KeptAlliance, "name" | "tag" | "joinPolicy"> &
  Partial<KeptAlliance>;

export const CAPACITY = 50;

/**
 * `callingMember` and `reviewers` look permissions up here. The `Record` type demands an entry for
 * every role, and the empty list makes each permission check fail for plain members.
 */
export const ROLE_PERMISSIONS: Record<AllianceRole, readonly AlliancePermission[]> = {
  leader: ALLIANCE_PERMISSIONS,
  co_leader: ALLIANCE_PERMISSIONS,
  elder: ["view_admin", "review_requests", "invite_members"],
  member: [],
};

export function createAlliances(platform: Platform): Alliances {
  const accounts = platform.part(createAccounts);
  const bots = platform.part(createQueueBots);
  const byId = new Map<string, KeptAlliance>();
  // Depends on the id alone, so a new name or tag keeps the same channel.
  const channelOf = ({ id }: KeptAlliance) => `presence-alliance.${id}`;

  // Visits all alliances, because an account can have entries in several. Accounts are compared by
  // identity, so the maps must hold the same object that `enter` receives. Two requests and one
  // invitation in an alliance give 3 > 0 and a single notice; alliances without a match get none.
  function deletePending(account: Account): void {
    for (const alliance of byId.values()) {
      const invitations = [...alliance.invitations].filter(
        ([, { invitee }]) => invitee === account,
      );
      const requests = [...alliance.requests].filter(([, applicant]) => applicant === account);
      for (const [id] of invitations) alliance.invitations.delete(id);
      for (const [id] of requests) alliance.requests.delete(id);
      if (invitations.length + requests.length > 0) alliances.changed(alliance);
    }
  }

  const alliances: Alliances = {
    byId,
    create(fields) {
      // `fields` is spread last to override the defaults. An explicit `undefined` would override
      // them too, so absent values are passed as `null` or left out.
      const alliance: KeptAlliance = {
        id: randomUUID(),
        flag: null,
        description: null,
        capacity: CAPACITY,
        createdAt: nowSeconds(),
        disbanded: false,
        tagChangeableAt: null,
        members: new Map(),
        invitations: new Map(),
        requests: new Map(),
        room: openAllianceRoom(),
        ...fields,
      };
      byId.set(alliance.id, alliance);
      return alliance;
    },
    // Returns the first match in order of creation, which relies on a player being in one alliance
    // at most.
    of: (publicId) => [...byId.values()].find(({ members }) => members.has(publicId)),
    // Bots are tried first; any other id must belong to an account. The inner `cardOf` is the
    // imported function, not this method.
    cardOf: (publicId) => bots.by(publicId)?.card() ?? cardOf(playerBy(accounts, publicId)!),
    changed: (alliance) => platform.publish(channelOf(alliance), "alliance.updated", {}),
    enter(alliance, account) {
      // Stored before the event is posted, because the line looks up the sender's role in
      // `members` and would otherwise show `null`. Entering again would reset an existing role to
      // `member`.
      alliance.members.set(account.publicId, { role: "member", joinedAt: nowSeconds() });
      account.alliance = alliance;
      deletePending(account);
      alliances.postEvent(alliance, { type: "member_joined", member: account.publicId });
      alliances.changed(alliance);
      publishToUser(platform, account, "alliance.joined", { allianceId: alliance.id });
    },
    remove(alliance, publicId) {
      alliance.members.delete(publicId);
      // The player leaves the channel before `changed` publishes, and hears of the end through
      // `endFor` on their own channel.
      platform.expel(channelOf(alliance), publicId);
      alliances.changed(alliance);
      const account = playerBy(accounts, publicId);
      if (!account) return;
      account.alliance = null;
      alliances.endFor(alliance, account);
    },
    endFor: (alliance, account) =>
      publishToUser(platform, account, "alliance.ended", { allianceId: alliance.id }),
    postEvent(alliance, happening) {
      // The actor counts as the sender. A join has no actor, so the new member is the sender.
      const user = alliances.cardOf(happening.actor ?? happening.member);
      const line = appendLine(alliance.room, { kind: "system", body: "", at: nowSeconds(), user });
      // Must precede `postMessage`: `allianceLine` finds the event by line id, and without it the
      // line would go out with no `activity`.
      alliance.room.happenings.set(line.id, happening);
      alliances.postMessage(alliance, line);
    },
    // Roles are read when the line is built, so old messages show the sender's present role, or
    // `null` after they left.
    lineOf: ({ room, members }, line) =>
      allianceLine(room, line, (id) => members.get(id)?.role ?? null, alliances.cardOf),
    // Doesn't store the line; it has to be in the room already, as in `postEvent`.
    postMessage(alliance, line) {
      const shown = alliances.lineOf(alliance, line);
      platform.publish(channelOf(alliance), "chat.message", shown);
      return shown;
    },
    deleteMessage(alliance, { id }) {
      removeLine(alliance.room, id);
      platform.publish(channelOf(alliance), "chat.removed", { id });
    },
    reviewers: ({ members }) =>
      [...members].flatMap(([publicId, { role }]) => {
        const account = playerBy(accounts, publicId);
        // `flatMap` drops the empty arrays, which removes plain members and those without an
        // account.
        return account && ROLE_PERMISSIONS[role].includes("review_requests") ? account : [];
      }),
  };
  return alliances;
}

/** The public data of an alliance. */
export function summaryOf(alliance: KeptAlliance): AllianceSummary {
  // Fields are picked by name, so invitations, requests and the room stay out of the summary.
  const { id, name, tag, flag, description, joinPolicy, createdAt } = alliance;
  const { members, capacity } = alliance;
  return {
    id,
    name,
    tag,
    flag,
    description,
    memberCount: members.size,
    memberCapacity: capacity,
    joinPolicy,
    createdAt,
  };
}
