/*
 * Tells a guest that the result isn't counted and offers to sign up, either as a compact line or
 * as a centred block.
 */
import { useTranslation } from "@/i18n/useTranslation";
import { useSignUpBlockedReason } from "@/navigation/useSignUpBlockedReason";
import { Button } from "@/ui/buttons/Button";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { Icon } from "@/ui/icons/Icon";

interface GuestResultNoteProps {
  onSignUp: () => void;
  /** One line with a small button. */
  compact?: boolean;
}

export function GuestResultNote({ onSignUp, compact = false }: GuestResultNoteProps) {
  const { t } = useTranslation();
  // Null if signing up is possible. Otherwise it is a text key that is used twice: to explain the
  // reason under the note and to disable the button, so a disabled button is never left
  // unexplained.
  const blocked = useSignUpBlockedReason();
  return (
    <div
      className={joinClasses(
        "flex items-center gap-2 text-ds-muted",
        compact ? "text-ds-xs" : "flex-col text-center text-ds-sm",
      )}
    >
      <div className="flex-1">
        <p>{t("device.guest.notCounted")}</p>
        {blocked && <p role="status">{t(blocked)}</p>}
      </div>
      <Button
        variant="ghost"
        size={compact ? "sm" : "md"}
        block={!compact}
        icon={<Icon name="signIn" />}
        disabled={blocked !== null}
        onClick={onSignUp}
      >
        {t("device.guest.signUp")}
      </Button>
    </div>
  );
}
