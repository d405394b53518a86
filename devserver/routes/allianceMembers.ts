/*
 * Handles how players join, leave and are managed in alliances, including invitations, join
 * requests and roles. Handlers first resolve the caller, the alliance and the target through small
 * helpers that throw a refusal, and change state only after these have passed. Invitations and
 * requests are kept inside their alliance under random ids, and accepting either one ends in
 * `enter`, which checks again whether the player may join. Changes are made on the shared
 * `alliances` state, then announced through events, `changed` or notifications.
 */
import type { AlliancePermission } from "../../src/domain/alliances";
import { ALLIANCE_ROLE_LADDER, ALLIANCE_ROLE_RANK } from "../../src/social/alliance/roles";
import { type Account, cardOf, createAccounts, playerBy } from "../accounts";
import {
  allianceNamed,
  type CallingMember,
  callingLeader,
  callingMember,
  refuseAs,
} from "../alliances/allianceGate";
import { createAlliances, type KeptAlliance } from "../alliances/alliances";
import { createFriendships, isBlocked } from "../friendships";
import { createNotifications } from "../notifications/notifications";
import { type Call, type Platform, type RouteGroup, signedIn } from "../routeGroup";

const MAX_APPLICATIONS = 5;
const MAX_INVITATIONS = 30;

/** Joining and leaving, invitations, requests and roles. */
export default function allianceMembers(platform: Platform): RouteGroup {
  const alliances = platform.part(createAlliances);
  const accounts = platform.part(createAccounts);
  const friendships = platform.part(createFriendships);
  const { notify } = platform.part(createNotifications);

  const named = ({ params }: Call) => allianceNamed(alliances, params.id);
  const member = (call: Call, permission?: AlliancePermission) =>
    callingMember(call, named(call), permission);

  /** Returns the member named in the path; refuses the caller themselves. */
  function otherMember({ params }: Call, { account, alliance }: CallingMember) {
    // Ids are compared in lower case, so `AB12CD` in the path still counts as the caller or member
    // `ab12cd`.
    const publicId = params.publicId!.toLowerCase();
    if (publicId === account.publicId) refuseAs("self", 422);
    const membership = alliance.members.get(publicId) ?? refuseAs("target_not_member", 404);
    return { publicId, membership };
  }

  /** The same, but also refuses members whose role isn't below the caller's. */
  function lowerMember(call: Call, own: CallingMember) {
    const other = otherMember(call, own);
    // Strictly lower: a co-leader can't manage another co-leader, whatever permissions the role
    // has.
    const isLower = ALLIANCE_ROLE_RANK[other.membership.role] < ALLIANCE_ROLE_RANK[own.role];
    return isLower ? other : refuseAs("rank_too_low", 403);
  }

  // Checks everything that stops a player from joining, whichever way they come in. A player can
  // be in one alliance at a time; the reason tells whether it is this one or another.
  function mustBeFree(account: Account, alliance: KeptAlliance): void {
    if (alliance.disbanded) refuseAs("disbanded", 410);
    const own = alliances.of(account.publicId);
    if (own) refuseAs(own === alliance ? "already_member" : "already_affiliated");
    // Nothing is awaited between this check and the entry, so simultaneous requests can't share a
    // place. With a capacity of 50, the first takes 49 members to 50 and the second is refused.
    if (alliance.members.size >= alliance.capacity) refuseAs("full");
  }

  function enter(alliance: KeptAlliance, account: Account): void {
    // Invitations and requests may be answered long after they were made, when the alliance has
    // filled up or the player has joined another.
    mustBeFree(account, alliance);
    alliances.enter(alliance, account);
  }

  function apply(alliance: KeptAlliance, account: Account): void {
    // Requests are stored per alliance, so the player's own are gathered from all of them. The
    // limit covers the sum: with five open, a sixth is refused.
    const open = [...alliances.byId.values()].filter(({ requests }) =>
      [...requests.values()].includes(account),
    );
    // Comes before the limit, so that a repeated request is named as such even when the player has
    // five open.
    if (open.includes(alliance)) refuseAs("already_requested");
    if (open.length >= MAX_APPLICATIONS) refuseAs("request_limit");
    alliance.requests.set(crypto.randomUUID(), account);
    alliances.changed(alliance);
    for (const reviewer of alliances.reviewers(alliance)) {
      notify(reviewer, "alliance.application", newsOf(alliance, account));
    }
  }

  function invitation(call: Call) {
    // Comes before the search, so that a caller without a session gets 401 and not 410.
    signedIn(call);
    const id = call.params.id!;
    // The path names no alliance, so the id is searched for in all of them.
    const alliance = [...alliances.byId.values()].find(({ invitations }) => invitations.has(id));
    if (!alliance) refuseAs("invite_gone", 410);
    return { id, alliance, ...alliance.invitations.get(id)! };
  }

  // For answers by the invitee. Withdrawing uses `invitation` directly, because there the caller
  // is a member of the alliance.
  function ownInvitation(call: Call) {
    const own = invitation(call);
    return own.invitee === signedIn(call).account ? own : refuseAs("not_your_invite", 403);
  }

  function application(call: Call) {
    signedIn(call);
    const id = call.params.id!;
    const alliance = [...alliances.byId.values()].find(({ requests }) => requests.has(id));
    if (!alliance) refuseAs("request_gone", 410);
    return { id, alliance, applicant: alliance.requests.get(id)! };
  }

  /** A join request that the caller may answer. */
  function reviewed(call: Call) {
    const request = application(call);
    // Called for its refusal alone. The permission is checked in the alliance that holds the
    // request, so a reviewer of another alliance can't answer it.
    callingMember(call, request.alliance, "review_requests");
    return request;
  }

  return {
    calls: {
      "POST /alliances/:id/join": (call) => {
        const { account } = signedIn(call);
        const alliance = named(call);
        // Comes before the policy, so players who already have an alliance can't apply either, and
        // a full alliance answers `full` even if it is by invitation only.
        mustBeFree(account, alliance);
        const invitees = [...alliance.invitations.values()].map(({ invitee }) => invitee);
        // An open invitation lets the player in under any policy, without a request.
        if (alliance.joinPolicy === "open" || invitees.includes(account)) enter(alliance, account);
        else if (alliance.joinPolicy === "invite_only") refuseAs("invite_only", 403);
        else apply(alliance, account);
      },
      "POST /alliances/:id/leave": (call) => {
        const { account, alliance, role } = member(call);
        // Leaving would leave the alliance without a leader, so the role has to be handed over
        // first.
        if (role === "leader") refuseAs("leader_must_transfer");
        alliances.remove(alliance, account.publicId);
        alliances.postEvent(alliance, { type: "member_left", member: account.publicId });
      },
      "DELETE /alliances/:id/members/:publicId": (call) => {
        const own = member(call, "remove_members");
        const { publicId } = lowerMember(call, own);
        alliances.remove(own.alliance, publicId);
        const actor = own.account.publicId;
        alliances.postEvent(own.alliance, { type: "member_kicked", member: publicId, actor });
      },
      "PATCH /alliances/:id/members/:publicId/role": (call) => {
        const own = member(call, "assign_roles");
        const { publicId, membership } = lowerMember(call, own);
        const role = ALLIANCE_ROLE_LADDER.find((each) => each === call.body.role);
        // The ladder doesn't contain `leader`, so that role ends here, as does any unknown value.
        // Leadership changes hands through its own call below.
        if (!role) refuseAs("leader_by_transfer", 422);
        const steps = ALLIANCE_ROLE_RANK[role] - ALLIANCE_ROLE_RANK[membership.role];
        // The new role must be below the caller's too. A co-leader may manage a plain member, but
        // not make them a co-leader.
        if (ALLIANCE_ROLE_RANK[role] >= ALLIANCE_ROLE_RANK[own.role]) refuseAs("rank_too_low", 403);
        // Setting the role a member already has succeeds without an event.
        if (steps === 0) return;
        membership.role = role;
        const type = steps > 0 ? "member_promoted" : "member_demoted";
        const actor = own.account.publicId;
        alliances.postEvent(own.alliance, { type, member: publicId, actor, role });
        alliances.changed(own.alliance);
      },
      "POST /alliances/:id/leader/:publicId": (call) => {
        const own = callingLeader(call, named(call));
        const { publicId, membership } = otherMember(call, own);
        const actor = own.account.publicId;
        // Both roles change in the same step with no await between them, so no other request sees
        // two leaders or none. The new leader may have had any role before.
        membership.role = "leader";
        own.alliance.members.get(actor)!.role = "co_leader";
        alliances.postEvent(own.alliance, {
          type: "leadership_transferred",
          member: publicId,
          actor,
        });
        alliances.changed(own.alliance);
      },
      "POST /alliances/:id/invitations/:publicId": (call) => {
        const { account, alliance } = member(call, "invite_members");
        const invitee = playerBy(accounts, call.params.publicId) ?? refuseAs("unavailable", 404);
        if (invitee === account) refuseAs("self", 422);
        if (alliance.members.has(invitee.publicId)) refuseAs("already_member");
        // Uses the same reason as for an unknown player, though with status 403 instead of 404.
        if (isBlocked(friendships, account, invitee)) refuseAs("unavailable", 403);
        const open = [...alliance.invitations.values()];
        if (open.some((each) => each.invitee === invitee)) refuseAs("already_invited");
        // Counts the open invitations of the whole alliance, whoever sent them; the 31st is
        // refused.
        if (open.length >= MAX_INVITATIONS) refuseAs("invite_limit");
        alliance.invitations.set(crypto.randomUUID(), { invitee, by: account });
        alliances.changed(alliance);
        notify(invitee, "alliance.invite", newsOf(alliance, account));
      },
      "POST /alliance-invitations/:id/accept": (call) => {
        const { alliance, invitee } = ownInvitation(call);
        enter(alliance, invitee);
      },
      "POST /alliance-invitations/:id/reject": (call) => {
        const { alliance, id } = ownInvitation(call);
        alliance.invitations.delete(id);
        alliances.changed(alliance);
      },
      "DELETE /alliance-invitations/:id": (call) => {
        const { alliance, id, invitee } = invitation(call);
        // Any member with this permission may withdraw an invitation, not just the one who sent
        // it.
        callingMember(call, alliance, "invite_members");
        alliance.invitations.delete(id);
        alliances.changed(alliance);
        // Needed only here and not when the invitee rejects, since this time the invitation ends
        // without their doing.
        alliances.endFor(alliance, invitee);
      },
      "POST /alliance-requests/:id/approve": (call) => {
        const { alliance, applicant } = reviewed(call);
        enter(alliance, applicant);
      },
      "POST /alliance-requests/:id/reject": (call) => {
        const { alliance, id, applicant } = reviewed(call);
        alliance.requests.delete(id);
        alliances.changed(alliance);
        alliances.endFor(alliance, applicant);
      },
      "DELETE /alliance-requests/:id": (call) => {
        const { alliance, id, applicant } = application(call);
        // Only the applicant may withdraw a request; reviewers reject it through the call above.
        if (applicant !== signedIn(call).account) refuseAs("not_your_request", 403);
        alliance.requests.delete(id);
        alliances.changed(alliance);
      },
    },
  };
}

/**
 * `by` is the player who caused the news: the applicant for reviewers, the inviting member for an
 * invitee.
 */
const newsOf = ({ id, name }: KeptAlliance, by: Account) => ({
  user: cardOf(by),
  alliance: { id, name },
});
