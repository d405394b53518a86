/*
 * Fills its container with an opaque panel that names the next player, and reports through onReady
 * once that player confirms.
 */
import { useEffect, useId, useRef } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { Illustration } from "@/ui/surfaces/Illustration";

interface PrivacyHandoffProps {
  /** The next player. */
  name: string;
  /**
   * Called by the button alone. The panel doesn't close itself; the owner has to stop rendering
   * it.
   */
  onReady: () => void;
}

/** Hides the last player's hand until the next player has the device. */
export function PrivacyHandoff({ name, onReady }: PrivacyHandoffProps) {
  const { t } = useTranslation();
  const titleId = useId();
  const ready = useRef<HTMLButtonElement>(null);
  // Runs once on mount, so that keyboard and screen reader users start at the button. Later
  // renders leave the focus where it is.
  useEffect(() => ready.current?.focus(), []);
  // The aria-modal attribute only informs assistive technology and doesn't stop input to what lies
  // behind. The page around it has to do that, as DeviceTable does with inert.
  return (
    <div
      role="dialog"
      aria-modal="true"
      aria-labelledby={titleId}
      data-testid="privacy-handoff"
      className="flex h-full flex-col items-center justify-center gap-ds-row bg-ds-canvas p-ds-panel text-center"
    >
      <Illustration name="toastLock" icon="lock" size="xl" />
      <h2 id={titleId} className="text-ds-lg text-ds-muted">
        {t("handoff.title")}
      </h2>
      <p className="font-bold text-ds-2xl">{name}</p>
      <p>{t("handoff.instruction")}</p>
      <p className="text-ds-muted text-ds-sm">{t("handoff.privacyNote")}</p>
      <Button ref={ready} size="lg" onClick={onReady}>
        {t("handoff.ready")}
      </Button>
    </div>
  );
}
