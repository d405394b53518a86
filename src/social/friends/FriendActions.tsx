import { type ReactNode, useState } from "react";
import { isolateText } from "@/core/format";
import type { RelationshipStatus } from "@/domain/people";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import type { Tone } from "@/ui/foundations/tones";
import { Icon } from "@/ui/icons/Icon";
import { ActionRow } from "@/ui/navigation/ActionRow";
import { ActionSheet } from "@/ui/navigation/ActionSheet";
import { ConfirmModal } from "@/ui/overlays/ConfirmModal";
import type { FriendAction } from "./friends";

interface FriendActionsProps {
  status: RelationshipStatus;
  name: string;
  busy: boolean;
  onAct: (action: FriendAction) => void;
  /** Additional buttons. */
  actions?: ReactNode;
  /** Additional rows of the menu; `close` closes it. */
  menu?: (close: () => void) => ReactNode;
}

/** Buttons by relationship, each with its text key and action. */
const BUTTONS: Record<RelationshipStatus, readonly (readonly [string, Tone, FriendAction])[]> = {
  self: [],
  none: [["friends.add", "special", "request"]],
  pending_in: [
    ["friends.accept", "special", "accept"],
    ["friends.reject", "neutral", "drop"],
  ],
  pending_out: [["friends.cancel", "neutral", "drop"]],
  friends: [],
  blocked: [["friends.unblock", "special", "unblock"]],
};

/** Buttons for a player, depending on the relationship. */
export function FriendActions({ status, name, busy, onAct, actions, menu }: FriendActionsProps) {
  const { t } = useTranslation();
  const [sheetOpen, setSheetOpen] = useState(false);
  const [confirming, setConfirming] = useState<"remove" | "block" | null>(null);
  if (status === "self") return null;

  const closeSheet = () => setSheetOpen(false);
  const closeQuestion = () => setConfirming(null);
  function ask(question: "remove" | "block"): void {
    closeSheet();
    setConfirming(question);
  }
  const isBlocked = status === "blocked";
  return (
    <div className="flex flex-wrap justify-center gap-2">
      {BUTTONS[status].map(([label, tone, action]) => (
        <Button
          key={label}
          variant={tone}
          busy={busy}
          className="flex-1 whitespace-nowrap"
          onClick={() => onAct(action)}
        >
          {t(label)}
        </Button>
      ))}
      <div className={actions ? "flex flex-1 gap-2" : "flex gap-2"}>
        {actions}
        {(!isBlocked || menu) && (
          <Button
            variant="neutral"
            aria-label={t("friends.more")}
            title={t("friends.more")}
            aria-haspopup="dialog"
            icon={<Icon name="more" />}
            onClick={() => setSheetOpen(true)}
          />
        )}
      </div>

      <ActionSheet open={sheetOpen} title={<bdi>{name}</bdi>} onClose={closeSheet}>
        {status === "friends" && (
          <ActionRow
            tone="danger"
            icon={<Icon name="removeFriend" />}
            label={t("friends.remove")}
            disabled={busy}
            onClick={() => ask("remove")}
          />
        )}
        {!isBlocked && (
          <ActionRow
            tone="danger"
            icon={<Icon name="block" />}
            label={t("friends.block")}
            description={t("friends.blockHint")}
            disabled={busy}
            onClick={() => ask("block")}
          />
        )}
        {menu?.(closeSheet)}
      </ActionSheet>
      <ConfirmModal
        open={confirming === "remove"}
        busy={busy}
        title={t("friends.confirm.remove.title")}
        description={t("friends.confirm.remove.body", { name: isolateText(name) })}
        confirmLabel={t("friends.remove")}
        onClose={closeQuestion}
        onConfirm={() => {
          closeQuestion();
          onAct("drop");
        }}
      />
      <ConfirmModal
        open={confirming === "block"}
        busy={busy}
        title={t("friends.confirm.block.title", { name: isolateText(name) })}
        description={t("friends.confirm.block.body")}
        confirmLabel={t("friends.block")}
        onClose={closeQuestion}
        onConfirm={() => {
          closeQuestion();
          onAct("block");
        }}
      />
    </div>
  );
}
