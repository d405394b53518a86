/*
 * Shows a button that opens a sheet of actions for one alliance, and a dialog that confirms
 * leaving. The optional callbacks and the viewer's role decide which rows appear. A chosen row
 * closes the sheet first and then acts. For a member who isn't the leader, leaving goes from the
 * sheet to the dialog, and only its confirmation sends the request through `onRun`.
 */
import { useState } from "react";
import { paths } from "@/catalog/paths";
import { isolateText } from "@/core/format";
import { buildSettings } from "@/core/requests/buildSettings";
import type { Alliance } from "@/domain/alliances";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { copyText } from "@/ui/buttons/copyText";
import { IconButton } from "@/ui/buttons/IconButton";
import { Icon } from "@/ui/icons/Icon";
import { ActionRow } from "@/ui/navigation/ActionRow";
import { ActionSheet } from "@/ui/navigation/ActionSheet";
import { ConfirmModal } from "@/ui/overlays/ConfirmModal";
import { useToast } from "@/ui/toasts/useToast";
import { allianceApi } from "./allianceApi";
import type { AllianceRun } from "./useAllianceRun";

interface AllianceHeaderMenuProps {
  alliance: Alliance;
  /**
   * Key of the running request, or null. Only the value "leave" has an effect here: it disables
   * the row and marks the dialog as busy.
   */
  busy?: AllianceRun["busy"];
  /** Set on the members' own page, where they can leave. */
  onRun?: AllianceRun["run"];
  /**
   * Adds the row for editing; without the callback the row is left out. `onReport` works the same
   * way.
   */
  onEdit?: () => void;
  /** A leader has to do something else before leaving; this opens it. */
  onLeaderLeave?: () => void;
  onReport?: () => void;
}

export function AllianceHeaderMenu({
  alliance,
  busy = null,
  onRun,
  onEdit,
  onLeaderLeave,
  onReport,
}: AllianceHeaderMenuProps) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const pushToast = useToast();
  const [open, setOpen] = useState(false);
  const [leaving, setLeaving] = useState(false);
  // Null without `onRun`, even if the alliance has a viewer. Both rows for leaving depend on this,
  // so neither appears on the public page.
  const viewer = onRun ? alliance.viewer : null;

  // Wraps an action in a click handler that closes the sheet before the action runs. The row for
  // leaving relies on this: the sheet goes away as the dialog opens, so the two don't overlap.
  const closing = (act: () => void) => () => {
    setOpen(false);
    act();
  };
  async function share(): Promise<void> {
    const copied = await copyText(buildSettings.siteOrigin + paths.allianceProfile(alliance.id));
    pushToast({
      icon: "share",
      messageKey: copied ? "alliance.menu.shared" : "alliance.menu.shareFailed",
      tone: copied ? "success" : "danger",
    });
  }
  function leave(): void {
    // The dialog closes at once, without waiting for the request. While that runs, `busy` keeps
    // the row in the sheet disabled.
    setLeaving(false);
    void onRun?.("leave", () => allianceApi.leave(alliance.id));
  }

  return (
    <>
      <IconButton
        icon="more"
        label={t("alliance.header.menu")}
        expanded={open}
        onClick={() => setOpen(true)}
      />
      <ActionSheet open={open} title={<bdi>{alliance.name}</bdi>} onClose={() => setOpen(false)}>
        {onEdit && (
          <ActionRow
            icon={<Icon name="edit" />}
            tone="primary"
            label={t("alliance.editor.title")}
            onClick={closing(onEdit)}
          />
        )}
        <ActionRow
          icon={<Icon name="share" />}
          label={t("alliance.menu.share")}
          description={t("alliance.menu.shareHint")}
          onClick={closing(() => void share())}
        />
        <ActionRow
          icon={<Icon name="search" />}
          label={t("alliance.menu.browse")}
          onClick={closing(() => navigate(paths.alliance))}
        />
        {viewer?.isLeader && (
          <ActionRow
            icon={<Icon name="leave" />}
            label={t("alliance.leave")}
            description={t("alliance.menu.leaderLeave")}
            onClick={closing(() => onLeaderLeave?.())}
          />
        )}
        {viewer && !viewer.isLeader && (
          <ActionRow
            icon={<Icon name="leave" />}
            tone="danger"
            label={t("alliance.leave")}
            disabled={busy === "leave"}
            onClick={closing(() => setLeaving(true))}
          />
        )}
        {onReport && (
          <ActionRow
            icon={<Icon name="flag" />}
            tone="danger"
            label={t("alliance.report")}
            onClick={closing(onReport)}
          />
        )}
      </ActionSheet>
      <ConfirmModal
        open={leaving}
        title={t("alliance.confirm.leave.title")}
        description={t("alliance.confirm.leave.body", { name: isolateText(alliance.name) })}
        confirmLabel={t("alliance.leave")}
        busy={busy === "leave"}
        onConfirm={leave}
        onClose={() => setLeaving(false)}
      />
    </>
  );
}
