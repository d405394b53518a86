/*
 * Lets a player befriend, report or block someone from the match. The relationship's status
 * decides whether the friend row exists and which rows are disabled, and the friend and block rows
 * share one `act` and its busy flag. Reporting swaps the action sheet for a dialog: `open` comes
 * from the parent, `reporting` is kept here, and together they show at most one of the two.
 */
import { useState } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { befriending, useRelationship } from "@/social/friends/useRelationship";
import { LateReportDialog } from "@/social/reports/LateReportDialog";
import { reportApi } from "@/social/reports/reports";
import { Icon } from "@/ui/icons/Icon";
import { ActionRow } from "@/ui/navigation/ActionRow";
import { ActionSheet } from "@/ui/navigation/ActionSheet";
import { useToast } from "@/ui/toasts/useToast";

interface PlayerActionsSheetProps {
  open: boolean;
  matchId: string;
  playerPublicId: string;
  playerName: string;
  onClose: () => void;
}

export function PlayerActionsSheet({
  open,
  matchId,
  playerPublicId,
  playerName,
  onClose,
}: PlayerActionsSheetProps) {
  const { t } = useTranslation();
  const notify = useToast();
  const { status, busy, act } = useRelationship(playerPublicId);
  const [reporting, setReporting] = useState(false);
  const blocked = status === "blocked";
  // Undefined while the status is unknown, and for a status without an entry such as "blocked".
  // The friend row is then left out.
  const friendKey = status && FRIEND_KEYS[status];

  async function addFriend(): Promise<void> {
    // A returned key means that the request failed, so it is shown as a danger toast. Success
    // shows no toast.
    const messageKey = await act(befriending(status));
    if (messageKey) notify({ messageKey, icon: "addFriend", tone: "danger" });
  }

  return (
    <>
      <ActionSheet open={open && !reporting} title={<bdi>{playerName}</bdi>} onClose={onClose}>
        {friendKey && (
          <ActionRow
            icon={<Icon name={status === "pending_out" ? "check" : "addFriend"} />}
            label={t(friendKey)}
            disabled={busy || status === "pending_out"}
            onClick={() => void addFriend()}
          />
        )}
        <ActionRow
          icon={<Icon name="info" />}
          label={t("moderation.reportPlayer")}
          onClick={() => setReporting(true)}
        />
        <ActionRow
          icon={<Icon name="lock" />}
          label={t(blocked ? "moderation.blocked" : "moderation.blockPlayer")}
          tone="danger"
          disabled={busy || blocked}
          onClick={() => void act("block")}
        />
        {blocked && (
          <p role="status" className="text-ds-muted text-ds-sm">
            {t("moderation.blockedInMatchNote")}
          </p>
        )}
      </ActionSheet>
      <LateReportDialog
        open={open && reporting}
        title={playerName}
        onSubmit={(reason) => reportApi.player(playerPublicId, reason, matchId)}
        onClose={() => {
          // Without this reset, the next opening would start in the report dialog instead of the
          // list of actions.
          setReporting(false);
          onClose();
        }}
      />
    </>
  );
}

/**
 * A request already sent keeps its row, but with a check mark and disabled, so it can't be sent
 * twice.
 */
const FRIEND_KEYS: Partial<Record<string, string>> = {
  none: "friends.add",
  pending_in: "friends.accept",
  pending_out: "friends.requested",
};
