/*
 * Assembles the page of one alliance: header, tabs, the content of the chosen tab, and the sheets
 * for editing and inviting. It owns the state that has to outlast a tab, such as the open sheets
 * and the danger zone, because only the current tab is mounted. Permissions are worked out here
 * once and mostly passed down as callbacks that are undefined when the right is missing. The main
 * part becomes inert when the data is unavailable; the sheets lie outside it and are handled
 * separately.
 */
import { type ReactNode, useState } from "react";
import type { Alliance } from "@/domain/alliances";
import { useTranslation } from "@/i18n/useTranslation";
import { AllianceHeader } from "@/ui/alliances/AllianceHeader";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { Tabs } from "@/ui/navigation/Tabs";
import { tabId, tabPanelId } from "@/ui/navigation/tabIds";
import { Illustration } from "@/ui/surfaces/Illustration";
import { ListSkeleton } from "@/ui/surfaces/ListSkeleton";
import { Toast } from "@/ui/toasts/Toast";
import { AllianceHeaderMenu } from "../AllianceHeaderMenu";
import { canManageAlliance, hasAlliancePermission } from "../roles";
import { useAllianceRun } from "../useAllianceRun";
import type { MyAllianceView } from "../useMyAlliance";
import { AllianceEditorSheet } from "./AllianceEditorSheet";
import { AllianceHomeTab } from "./AllianceHomeTab";
import { AllianceManageTab } from "./AllianceManageTab";
import { AllianceMembersTab } from "./AllianceMembersTab";
import { InviteFriendsSheet } from "./InviteFriendsSheet";

/**
 * The values also complete translation keys, as in alliance.tabs.home, so a new tab needs a text
 * and a picture too.
 */
type WorkspaceTab = "home" | "members" | "manage";

const TAB_PICTURES = {
  home: { name: "alliance", icon: "alliance" },
  members: { name: "friends", icon: "friends" },
  manage: { name: "settings", icon: "settings" },
} as const;

interface AllianceWorkspaceProps {
  mine: MyAllianceView;
  alliance: Alliance;
  back: ReactNode;
  /** The data may be outdated, so all actions are disabled. */
  unavailable: boolean;
}

/** The alliance's page for its members. */
export function AllianceWorkspace({ mine, alliance, back, unavailable }: AllianceWorkspaceProps) {
  const { t } = useTranslation();
  const { members, me, pending, pendingFailed, act, refresh } = mine;
  // One instance serves the header menu, the tabs and the invitation sheet, so all of them see the
  // same busy value.
  const actions = useAllianceRun(act, alliance.id);
  // What the user asked for. It may name a tab that is no longer allowed, so rendering uses tab
  // instead.
  const [chosen, setChosen] = useState<WorkspaceTab>("home");
  const [editing, setEditing] = useState(false);
  const [inviting, setInviting] = useState(false);
  // Kept here so that the section stays open or closed when the user switches tabs and comes back.
  const [dangerOpen, setDangerOpen] = useState(false);
  /** Incremented with each attempt of the leader to leave, which scrolls to that section. */
  const [reveals, setReveals] = useState(0);

  const mayManage = canManageAlliance(alliance);
  const mayEdit = hasAlliancePermission(alliance, "edit_profile");
  const mayInvite = hasAlliancePermission(alliance, "invite_members");
  // If the viewer loses the right to manage while on that tab, home is shown at once. The choice
  // itself isn't overwritten, so the tab returns if the right does.
  const tab = chosen === "manage" && !mayManage ? "home" : chosen;
  const tabs: WorkspaceTab[] = mayManage ? ["home", "members", "manage"] : ["home", "members"];
  // An alliance has at least one member, so an empty list means that loading failed.
  const knowsMembers = mine.loaded && (members.length > 0 || !unavailable);
  // Counts applications only, not sent invitations. Zero leaves the badge out.
  const waiting = pending?.requests.length ?? 0;
  // Doubles as the permission: the header button, the menu and the manage tab all check whether it
  // is defined.
  const edit = mayEdit ? () => setEditing(true) : undefined;
  const invite = mayInvite ? () => setInviting(true) : undefined;

  // Chooses the tab and opens the section in the same update, so the tab is mounted with the
  // section already open. The counter makes repeated attempts distinguishable: going from 1 to 2
  // is a change, while a flag that is already true would stay the same.
  function showDangerZone(): void {
    setChosen("manage");
    setDangerOpen(true);
    setReveals(reveals + 1);
  }

  // The sheets sit outside the inert element, so each needs its own protection. The editor stays
  // open with its draft and is told that saving is unavailable, whereas the invitation sheet is
  // closed for as long as the data is unavailable or the right is missing. It reappears
  // afterwards, because inviting remains set.
  return (
    <>
      <div inert={unavailable} className="contents">
        <AllianceHeader
          alliance={alliance}
          compact={tab !== "home"}
          back={back}
          actions={
            <>
              {tab === "home" && edit && (
                <Button
                  size="sm"
                  variant="neutral"
                  icon={<Icon name="edit" size="sm" />}
                  onClick={edit}
                >
                  {t("alliance.header.edit")}
                </Button>
              )}
              <AllianceHeaderMenu
                alliance={alliance}
                busy={actions.busy}
                onRun={actions.run}
                onEdit={tab === "home" ? undefined : edit}
                onLeaderLeave={showDangerZone}
              />
            </>
          }
        />
        <Tabs<WorkspaceTab>
          className="ds-alliance-tabs"
          label={t("alliance.tabs.label")}
          value={tab}
          onChange={(next) => {
            setChosen(next);
            // Choosing a tab by hand starts the counter again. Without this, returning to the
            // manage tab would mount it with the old count, as if the leader had just tried to
            // leave.
            setReveals(0);
          }}
          tabs={tabs.map((value) => ({
            value,
            label: t(`alliance.tabs.${value}`),
            icon: <Illustration {...TAB_PICTURES[value]} size="badge" />,
            ...(value === "manage" &&
              waiting > 0 && {
                badge: waiting,
                badgeLabel: t("alliance.tabs.requestsCount", { count: waiting }),
              }),
          }))}
        />
        {pendingFailed && (
          <Toast icon="mailQuestion" messageKey="alliance.queueLoadFailed" onRetry={refresh} />
        )}
        <div
          role="tabpanel"
          id={tabPanelId(tab)}
          aria-labelledby={tabId(tab)}
          className="flex flex-col gap-ds-stack"
        >
          {tab === "home" && (
            <AllianceHomeTab
              allianceId={alliance.id}
              onInvite={invite}
              onMembers={() => setChosen("members")}
            />
          )}
          {tab === "members" && knowsMembers && (
            <AllianceMembersTab alliance={alliance} members={members} me={me} {...actions} />
          )}
          {tab === "members" && !knowsMembers && !unavailable && <ListSkeleton rows={3} />}
          {tab === "manage" && (
            <AllianceManageTab
              alliance={alliance}
              members={members}
              me={me}
              pending={pending}
              onEdit={edit}
              onInvite={invite}
              danger={{ open: dangerOpen, onOpenChange: setDangerOpen, reveals }}
              {...actions}
            />
          )}
        </div>
      </div>
      <AllianceEditorSheet
        open={editing}
        alliance={alliance}
        unavailable={unavailable || !mayEdit}
        act={act}
        refresh={refresh}
        onClose={() => setEditing(false)}
      />
      <InviteFriendsSheet
        open={inviting && !unavailable && mayInvite}
        allianceId={alliance.id}
        members={members}
        invitations={pending?.invitations ?? []}
        onClose={() => setInviting(false)}
        {...actions}
      />
    </>
  );
}
