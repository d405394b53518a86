import {
  type Alliance,
  type AllianceMember,
  type AlliancePermission,
  type AllianceRole,
  isAllianceFull,
} from "@/domain/alliances";

/** Members can only manage members of a lower rank. */
export const ALLIANCE_ROLE_RANK = {
  leader: 40,
  co_leader: 30,
  elder: 20,
  member: 10,
} as const satisfies Record<AllianceRole, number>;

/** Roles that can be assigned, in ascending order. Leadership is transferred instead. */
export const ALLIANCE_ROLE_LADDER = ["member", "elder", "co_leader"] as const;

/** Each of these gives access to the management tab. */
const MANAGE_PERMISSIONS: readonly AlliancePermission[] = [
  "view_admin",
  "edit_profile",
  "review_requests",
  "invite_members",
];

export function hasAlliancePermission(
  alliance: Pick<Alliance, "viewer"> | null | undefined,
  permission: AlliancePermission,
): boolean {
  return alliance?.viewer?.permissions.includes(permission) ?? false;
}

export function canManageAlliance(alliance: Pick<Alliance, "viewer"> | null): boolean {
  if (!alliance?.viewer) return false;
  return (
    alliance.viewer.isLeader ||
    MANAGE_PERMISSIONS.some((permission) => hasAlliancePermission(alliance, permission))
  );
}

/**
 * Returns the roles that the viewer (public id `me`) can assign to a member, except the current
 * one.
 */
export function allianceRoleChoices(
  alliance: Pick<Alliance, "viewer">,
  member: MemberPlace,
  me: string | null,
): readonly AllianceRole[] {
  if (!mayActOn(alliance, member, me, "assign_roles")) return [];
  const rank = ALLIANCE_ROLE_RANK[alliance.viewer!.role];
  return ALLIANCE_ROLE_LADDER.filter(
    (role) => role !== member.role && ALLIANCE_ROLE_RANK[role] < rank,
  );
}

/** Returns what the viewer can do with a member. */
export function allianceMemberActions(
  alliance: Pick<Alliance, "viewer">,
  member: MemberPlace,
  me: string | null,
): MemberActions {
  const isOther = me !== null && member.publicId !== me;
  const canKick = mayActOn(alliance, member, me, "remove_members");
  const canTransfer = isOther && (alliance.viewer?.isLeader ?? false) && member.role !== "leader";
  const canAssign = allianceRoleChoices(alliance, member, me).length > 0;
  return { canKick, canTransfer, any: canKick || canTransfer || canAssign };
}

export interface MemberActions {
  canKick: boolean;
  canTransfer: boolean;
  /** Whether any action is possible, including a change of role. */
  any: boolean;
}

type MemberPlace = Pick<AllianceMember, "publicId" | "role">;

function mayActOn(
  alliance: Pick<Alliance, "viewer">,
  { publicId, role }: MemberPlace,
  me: string | null,
  permission: AlliancePermission,
): boolean {
  if (!alliance.viewer || me === null || publicId === me) return false;
  const standsAbove = ALLIANCE_ROLE_RANK[alliance.viewer.role] > ALLIANCE_ROLE_RANK[role];
  return standsAbove && hasAlliancePermission(alliance, permission);
}

/** What a player can do to join an alliance. */
export type AllianceJoinState =
  "member" | "requested" | "elsewhere" | "full" | "invite_only" | "join" | "apply";

export function allianceJoinState({
  alliance,
  requestedIds,
  inAlliance,
}: {
  alliance: Alliance;
  /** Ids of alliances to which the player has applied. */
  requestedIds: readonly string[];
  /** The player is already in an alliance. */
  inAlliance: boolean;
}): AllianceJoinState {
  if (alliance.viewer) return "member";
  if (requestedIds.includes(alliance.id)) return "requested";
  if (inAlliance) return "elsewhere";
  if (isAllianceFull(alliance)) return "full";
  if (alliance.joinPolicy === "invite_only") return "invite_only";
  return alliance.joinPolicy === "open" ? "join" : "apply";
}
