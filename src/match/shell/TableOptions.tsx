import type { ReactNode } from "react";
import { useTranslation } from "react-i18next";
import { Icon } from "@/ui/icons/Icon";
import { ActionRow } from "@/ui/navigation/ActionRow";
import { ActionSheet } from "@/ui/navigation/ActionSheet";

interface TableOptionsProps {
  open: boolean;
  onClose: () => void;
  finished: boolean;
  /** Whether the table goes on without the player; nothing is said where it does not matter. */
  leaving?: "continues" | "ends";
  onLeave: () => void;
  /** Absent where nobody can concede. */
  onConcede?: () => void;
  /** What conceding means here. */
  consequence: string;
  children?: ReactNode;
}

const LEAVING = {
  continues: "match.menu.leaveContinues",
  ends: "match.menu.leaveEnds",
} as const;

/** What can be done at a table beside playing. */
export function TableOptions({
  finished,
  leaving,
  onLeave,
  onConcede,
  consequence,
  children,
  ...sheet
}: TableOptionsProps) {
  const { t } = useTranslation();
  return (
    <ActionSheet title={t("match.more")} {...sheet}>
      {children}
      <ActionRow
        icon={<Icon name="leave" />}
        label={t(finished ? "match.backToHub" : "match.menu.leave")}
        description={!finished && leaving && t(LEAVING[leaving])}
        onClick={onLeave}
      />
      {!finished && onConcede && (
        <div className="game-menu-danger">
          <ActionRow
            icon={<Icon name="flag" />}
            label={t("match.surrender.action")}
            description={consequence}
            tone="danger"
            onClick={onConcede}
          />
        </div>
      )}
    </ActionSheet>
  );
}
