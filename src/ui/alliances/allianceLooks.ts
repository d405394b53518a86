/*
 * Assigns a tone and an icon to each join policy and each role, so that screens showing them
 * agree.
 */
import type { AllianceRole, JoinPolicy } from "@/domain/alliances";
import type { Tone } from "@/ui/foundations/tones";
import type { IconName } from "@/ui/icons/Icon";
import type { AllianceArtSlot } from "./AllianceArt";

/**
 * The `Record` type demands an entry for each policy, so a new policy won't compile until it has a
 * look.
 */
export const POLICY_LOOKS: Readonly<Record<JoinPolicy, { tone: Tone; icon: IconName }>> = {
  open: { tone: "success", icon: "signIn" },
  approval_required: { tone: "reward", icon: "mailQuestion" },
  invite_only: { tone: "neutral", icon: "lock" },
};

export const ROLE_LOOKS: Readonly<
  Record<AllianceRole, { tone: Tone; icon: IconName; slot: AllianceArtSlot }>
> = {
  leader: { tone: "reward", icon: "crownHost", slot: "roleLeader" },
  co_leader: { tone: "special", icon: "alliance", slot: "roleCoLeader" },
  elder: { tone: "info", icon: "medal", slot: "roleElder" },
  member: { tone: "neutral", icon: "profile", slot: "roleMember" },
};

/**
 * Falls back to `neutral` for null, undefined or a role that has no entry at run time.
 */
export function allianceRoleTone(role: AllianceRole | null | undefined): Tone {
  return (role && ROLE_LOOKS[role]?.tone) ?? "neutral";
}
