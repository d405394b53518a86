import "./support.css";
import type { ReactNode, Ref } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { IconButton } from "@/ui/buttons/IconButton";

/** What the sheet hands to each of its views. */
export interface SupportViewProps {
  /** The view's heading names the sheet by this id. */
  headingId: string;
  /** Something is being sent: nothing closes the sheet until it ends. */
  busy: boolean;
  setBusy: (busy: boolean) => void;
  onClose: () => void;
}

interface SupportHeaderProps extends Omit<SupportViewProps, "setBusy"> {
  title: ReactNode;
  headingRef?: Ref<HTMLHeadingElement>;
  onBack?: (() => void) | false;
}

/** The head of each view of the support sheet: the way back, what this is, and the way out. */
export function SupportHeader({
  headingId,
  title,
  headingRef,
  onBack,
  onClose,
  busy,
}: SupportHeaderProps) {
  const { t } = useTranslation();
  return (
    <div className="ds-support-header">
      {onBack ? (
        <IconButton icon="arrowPrev" label={t("common.back")} disabled={busy} onClick={onBack} />
      ) : (
        <span className="ds-support-header__spacer" />
      )}
      <h2
        ref={headingRef}
        id={headingId}
        tabIndex={-1}
        dir="auto"
        className="ds-support-header__title"
      >
        {title}
      </h2>
      <IconButton icon="close" label={t("common.close")} disabled={busy} onClick={onClose} />
    </div>
  );
}
