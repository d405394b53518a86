/*
 * Shows the roster and opens a sheet with actions for one chosen member. The roster's button
 * stores the member's id, and the sheet gets the matching entry from the current list on each
 * render.
 */
import { useState } from "react";
import { isolateText } from "@/core/format";
import type { Alliance, AllianceMember } from "@/domain/alliances";
import { useTranslation } from "@/i18n/useTranslation";
import { IconButton } from "@/ui/buttons/IconButton";
import { useOpenPlayerProfile } from "../../friends/useOpenPlayerProfile";
import { AllianceRoster } from "../AllianceRoster";
import { allianceMemberActions } from "../roles";
import type { AllianceRun } from "../useAllianceRun";
import { MemberSheet } from "./MemberSheet";

interface AllianceMembersTabProps extends AllianceRun {
  alliance: Alliance;
  members: readonly AllianceMember[];
  /**
   * Passed to allianceMemberActions, which decides per member whether there is anything to offer.
   * Members without an action get no button.
   */
  me: string | null;
}

export function AllianceMembersTab({ alliance, members, me, ...actions }: AllianceMembersTabProps) {
  const { t } = useTranslation();
  const openProfile = useOpenPlayerProfile();
  // Keeps the id rather than the member object, so after a refresh the open sheet shows the new
  // data, such as a changed role, instead of a copy from the time of the click.
  const [selected, setSelected] = useState<string | null>(null);
  return (
    <>
      <AllianceRoster
        alliance={alliance}
        members={members}
        me={me}
        onOpenProfile={openProfile}
        more={(member) =>
          allianceMemberActions(alliance, member, me).any && (
            <IconButton
              icon="more"
              label={t("alliance.memberActions", { name: isolateText(member.name) })}
              onClick={() => setSelected(member.publicId)}
            />
          )
        }
      />
      <MemberSheet
        alliance={alliance}
        // Closes the sheet if the member has left meanwhile.
        member={members.find(({ publicId }) => publicId === selected) ?? null}
        me={me}
        onOpenProfile={openProfile}
        onClose={() => setSelected(null)}
        {...actions}
      />
    </>
  );
}
