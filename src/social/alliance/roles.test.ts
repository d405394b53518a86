/*
 * Checks the role and join rules of `roles.ts` with two tables, one pairing a viewer's role with a
 * member's role, the other laying changes over a single alliance that can be joined.
 */
import { expect, it } from "vitest";
import { ALLIANCE_PERMISSIONS, type Alliance, type AllianceRole } from "@/domain/alliances";
import { allianceJoinState, allianceMemberActions, allianceRoleChoices } from "./roles";

/**
 * Each viewer gets the same permissions, so the refusals in the first table come from rank alone.
 */
const seenBy = (role: AllianceRole) => ({
  viewer: { role, isLeader: role === "leader", permissions: ALLIANCE_PERMISSIONS },
});

it.each<[viewer: AllianceRole, member: AllianceRole, roles: AllianceRole[], kick: boolean]>([
  ["leader", "co_leader", ["member", "elder"], true],
  ["leader", "member", ["elder", "co_leader"], true],
  ["co_leader", "elder", ["member"], true],
  ["co_leader", "co_leader", [], false],
  ["co_leader", "leader", [], false],
  ["member", "member", [], false],
])("a %s can give a %s the roles %j", (viewer, role, roles, canKick) => {
  const member = { publicId: "omid", role };
  expect(allianceRoleChoices(seenBy(viewer), member, "sara")).toEqual(roles);
  // No row pairs a leader with another leader, so the viewer's role alone decides this. `any` can
  // leave out role choices, because each row that has some also allows a kick.
  const canTransfer = viewer === "leader";
  expect(allianceMemberActions(seenBy(viewer), member, "sara")).toEqual({
    canKick,
    canTransfer,
    any: canKick || canTransfer,
  });
  expect(allianceMemberActions(seenBy(viewer), member, "omid").any).toBe(false);
});

const free = { id: "a1", viewer: null, memberCount: 3, memberCapacity: 50, joinPolicy: "open" };

// Rows also fix the order of the checks: 50 of 50 members gives "full", but "elsewhere" once the
// player has an alliance.
it.each<[state: string, alliance: object, around?: object]>([
  ["join", {}],
  ["apply", { joinPolicy: "approval_required" }],
  ["invite_only", { joinPolicy: "invite_only" }],
  ["full", { memberCount: 50 }],
  ["elsewhere", { memberCount: 50 }, { inAlliance: true }],
  ["requested", {}, { inAlliance: true, requestedIds: ["a1"] }],
  ["member", seenBy("elder"), { inAlliance: true }],
])("says %s of an alliance", (state, alliance, around) => {
  const shown = { ...free, ...alliance } as Alliance;
  expect(
    allianceJoinState({ alliance: shown, requestedIds: [], inAlliance: false, ...around }),
  ).toBe(state);
});
