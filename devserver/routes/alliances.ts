/*
 * Answers the calls that list, show, found, edit and disband alliances, and decides who may join
 * an alliance's presence channel. Reads find the alliance through `named` and shape it for one
 * viewer in `allianceFor`; edits and disbanding first pass a gate for a permission or for the
 * leader. The handlers share one alliance store, whose records they change in place. The public
 * calls for the directory and a single alliance run the same functions with a null session, so the
 * answer never depends on who asks.
 */
import { matchesSearch } from "../../src/catalog/searchText";
import type { Alliance, AllianceMember } from "../../src/domain/alliances";
import { type Account, cardOf } from "../accounts";
import { readAllianceFields, readFounding, tagFault } from "../alliances/allianceFields";
import { allianceNamed, callingLeader, callingMember, refuseAs } from "../alliances/allianceGate";
import {
  createAlliances,
  type KeptAlliance,
  ROLE_PERMISSIONS,
  summaryOf,
} from "../alliances/alliances";
import { nowSeconds } from "../clock";
import { createReportDesk, takeReport } from "../reportDesk";
import { type Call, type Platform, type RouteGroup, refuse, signedIn } from "../routeGroup";

const PAGE = 10;
/**
 * 30 days, or 2,592,000 seconds, the unit of `nowSeconds`.
 */
const TAG_COOLDOWN_S = 30 * 86_400;

export default function allianceCalls(platform: Platform): RouteGroup {
  const alliances = platform.part(createAlliances);
  const desk = platform.part(createReportDesk);

  const named = ({ params }: Call) => allianceNamed(alliances, params.id);

  // The tag is checked before anything is written, so a refused tag also keeps the other fields of
  // the same request from being applied.
  function applyChange(alliance: KeptAlliance, body: Call["body"]): void {
    const change = readAllianceFields(body);
    // Sending the current tag again is not a change: it passes during the cooldown and doesn't
    // restart it.
    if (change.tag !== undefined && change.tag !== alliance.tag) {
      // An alliance without a stored time counts as changeable since 0, so it isn't held back.
      if ((alliance.tagChangeableAt ?? 0) > nowSeconds()) refuseAs("tag_cooldown");
      const fault = tagFault(change.tag, alliances.byId.values());
      if (fault) refuse(422, { message: `alliance.tag.${fault}` });
      alliance.tagChangeableAt = nowSeconds() + TAG_COOLDOWN_S;
    }
    Object.assign(alliance, change);
  }

  // Without a viewer, or for one who isn't a member, `role` is undefined and the `viewer` part of
  // the answer is null. A cooldown that has passed is also sent as null, so clients only receive
  // times in the future.
  function allianceFor(alliance: KeptAlliance, viewer: Account | undefined): Alliance {
    const role = viewer && alliance.members.get(viewer.publicId)?.role;
    const { tagChangeableAt, disbanded } = alliance;
    return {
      ...summaryOf(alliance),
      status: disbanded ? "disbanded" : "active",
      tagChangeableAt: (tagChangeableAt ?? 0) > nowSeconds() ? tagChangeableAt : null,
      viewer: role
        ? { role, isLeader: role === "leader", permissions: ROLE_PERMISSIONS[role] }
        : null,
    };
  }

  function directory({ query, session }: Call) {
    const wanted = query.get("q") ?? "";
    // A missing, non-numeric or zero page becomes 1 through `||`, and a negative one through
    // `Math.max`.
    const page = Math.max(1, Number(query.get("page")) || 1);
    const viewer = session?.account;
    // Copied to an array and filtered before sorting, so the order of the store itself doesn't
    // change. Alliances of equal size keep their store order.
    const found = [...alliances.byId.values()]
      .filter(({ disbanded, joinPolicy, members, name, tag }) => {
        // Invite-only alliances are listed only for their own members.
        const isShown = joinPolicy !== "invite_only" || members.has(viewer?.publicId ?? "");
        return !disbanded && isShown && matchesSearch(wanted, [name, tag]);
      })
      .sort((one, other) => other.members.size - one.members.size);
    // With 23 matches, page 2 takes indexes 10 to 19 and has more, since 23 > 20; page 3 takes the
    // last three and has none, since 23 < 30.
    return {
      alliances: found
        .slice((page - 1) * PAGE, page * PAGE)
        .map((alliance) => allianceFor(alliance, viewer)),
      meta: { page, hasMore: found.length > page * PAGE },
    };
  }

  const show = (call: Call) => ({ alliance: allianceFor(named(call), call.session?.account) });

  const members = (call: Call): { members: AllianceMember[] } => ({
    members: [...named(call).members].map(([publicId, { role, joinedAt }]) => ({
      ...alliances.cardOf(publicId),
      role,
      joinedAt,
    })),
  });

  // `signedIn` returns an object, so `signedIn(call) && …` gives the result of the right-hand
  // side. It stands first so that the session is checked before any data is read.
  return {
    calls: {
      "GET /alliances": (call) => signedIn(call) && directory(call),
      "GET /public/alliances": (call) => directory({ ...call, session: null }),
      "GET /alliances/:id": (call) => signedIn(call) && show(call),
      "GET /public/alliances/:id": (call) => show({ ...call, session: null }),
      "GET /alliances/:id/members": (call) => signedIn(call) && members(call),
      "GET /public/alliances/:id/members": members,
      "GET /alliances/mine": (call) => {
        const { account } = signedIn(call);
        const own = alliances.of(account.publicId);
        // Invitations and requests are kept on each alliance, not on the account, so finding the
        // caller's own takes a pass over all alliances. Accounts are compared by identity.
        const all = [...alliances.byId.values()];
        return {
          alliance: own ? allianceFor(own, account) : null,
          invitations: all.flatMap((alliance) =>
            [...alliance.invitations]
              .filter(([, { invitee }]) => invitee === account)
              .map(([id, { by }]) => ({
                id,
                alliance: summaryOf(alliance),
                invitedBy: cardOf(by),
              })),
          ),
          applications: all.flatMap((alliance) =>
            [...alliance.requests]
              .filter(([, applicant]) => applicant === account)
              .map(([id]) => ({ id, alliance: summaryOf(alliance) })),
          ),
        };
      },
      "GET /alliances/:id/pending": (call) => {
        const { alliance } = callingMember(call, named(call), "view_admin");
        return {
          invitations: [...alliance.invitations].map(([id, { invitee }]) => ({
            id,
            invitee: cardOf(invitee),
          })),
          requests: [...alliance.requests].map(([id, applicant]) => ({
            id,
            applicant: cardOf(applicant),
          })),
        };
      },
      "GET /alliances/tag-available": (call) => {
        signedIn(call);
        const fault = tagFault(call.query.get("tag") ?? "", alliances.byId.values());
        // Spreading null adds nothing, so `reason` is present only when the tag has a fault.
        return { available: fault === null, ...(fault && { reason: fault }) };
      },
      "POST /alliances": (call) => {
        const { account } = signedIn(call);
        // An account belongs to one alliance at most, so this is checked before the fields are
        // even read.
        if (alliances.of(account.publicId)) refuseAs("already_affiliated");
        const fields = readFounding(call.body);
        const fault = tagFault(fields.tag, alliances.byId.values());
        if (fault) refuse(422, { message: `alliance.tag.${fault}` });
        const founded = alliances.create(fields);
        alliances.enter(founded, account);
        // The member entry exists only once `enter` has run, so the role can't be set earlier. The
        // answer is built afterwards and already shows the founder as leader.
        founded.members.get(account.publicId)!.role = "leader";
        return { alliance: allianceFor(founded, account) };
      },
      "PATCH /alliances/:id": (call) => {
        const { alliance } = callingMember(call, named(call), "edit_profile");
        applyChange(alliance, call.body);
        alliances.changed(alliance);
      },
      "DELETE /alliances/:id": (call) => {
        const { alliance } = callingLeader(call, named(call));
        // Set first, so the alliance already counts as disbanded while members and waiting
        // accounts are released below.
        alliance.disbanded = true;
        // Collected before the two maps are cleared, because the last loop still needs these
        // accounts.
        const waiting = [
          ...[...alliance.invitations.values()].map(({ invitee }) => invitee),
          ...alliance.requests.values(),
        ];
        alliance.invitations.clear();
        alliance.requests.clear();
        // A Map can lose entries while its keys are being iterated, so removing members inside the
        // loop skips nobody.
        for (const publicId of alliance.members.keys()) alliances.remove(alliance, publicId);
        for (const account of waiting) alliances.endFor(alliance, account);
      },
      "POST /alliances/:id/report": (call) => {
        // The result isn't needed; the lookup is there to stop a report about an unknown alliance.
        named(call);
        takeReport(desk, call);
      },
    },
    channels: {
      "presence-alliance.:id": (account, { id }) =>
        alliances.of(account.publicId)?.id === id && { id: account.id },
    },
  };
}
