import "./support.css";
import type { ReactNode, Ref } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { IconButton } from "@/ui/buttons/IconButton";

/** Props that all views of the sheet get. */
export interface SupportViewProps {
  /** Id of the view's heading, which names the sheet. */
  headingId: string;
  /** A request is running; the sheet can't be closed until it ends. */
  busy: boolean;
  setBusy: (busy: boolean) => void;
  onClose: () => void;
}

interface SupportHeaderProps extends Omit<SupportViewProps, "setBusy"> {
  title: ReactNode;
  headingRef?: Ref<HTMLHeadingElement>;
  onBack?: (() => void) | false;
}

/** Header of a view, with buttons to go back and to close. */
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
