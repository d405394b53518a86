import type { AlliancePermission, AllianceRole } from "../../src/domain/alliances";
import type { Account } from "../accounts";
import { type Call, refuse, signedIn } from "../routeGroup";
import { type Alliances, type KeptAlliance, ROLE_PERMISSIONS } from "./alliances";

/** The caller and their role in an alliance. */
export interface CallingMember {
  account: Account;
  alliance: KeptAlliance;
  role: AllianceRole;
}

export function allianceNamed({ byId }: Alliances, id = ""): KeptAlliance {
  return byId.get(id) ?? refuse(404, { message: "alliance.notFound" });
}

/** Refuses callers who are not members or lack the permission. */
export function callingMember(
  call: Call,
  alliance: KeptAlliance,
  permission?: AlliancePermission,
): CallingMember {
  const { account } = signedIn(call);
  if (alliance.disbanded) refuseAs("disbanded", 410);
  const role = alliance.members.get(account.publicId)?.role ?? refuseAs("not_member", 403);
  if (permission && !ROLE_PERMISSIONS[role].includes(permission)) refuseAs("forbidden", 403);
  return { account, alliance, role };
}

export function callingLeader(call: Call, alliance: KeptAlliance): CallingMember {
  const own = callingMember(call, alliance);
  return own.role === "leader" ? own : refuseAs("not_leader", 403);
}

/** Refuses the call with an error that clients have a text for. */
export function refuseAs(code: string, status = 409): never {
  refuse(status, { message: `alliance.errors.${code}` });
}
