/*
 * Shows a menu row that switches the whole page into or out of fullscreen, with an error text
 * below it if the browser refuses.
 */
import { useEffect, useState } from "react";
import { listenTo } from "@/core/events";
import { useTranslation } from "@/i18n/useTranslation";
import { Icon } from "@/ui/icons/Icon";
import { ActionRow } from "@/ui/navigation/ActionRow";

/** Renders nothing if the browser has no fullscreen mode. */
export function FullscreenRow() {
  const { t } = useTranslation();
  // Follows the browser's event and not the press, so the label stays right when the player leaves
  // fullscreen with a key or gesture.
  const [full, setFull] = useState(() => document.fullscreenElement !== null);
  const [busy, setBusy] = useState(false);
  const [failed, setFailed] = useState(false);
  useEffect(
    () =>
      listenTo(document, "fullscreenchange", () => setFull(document.fullscreenElement !== null)),
    [],
  );
  // Must stay below the hooks, because React needs the same hooks in every render.
  if (!document.fullscreenEnabled) return null;

  async function toggle(): Promise<void> {
    setBusy(true);
    setFailed(false);
    try {
      if (full) await document.exitFullscreen();
      else await document.documentElement.requestFullscreen({ navigationUI: "hide" });
    } catch {
      setFailed(true);
    }
    // Reached after a refusal too, since the error is caught above; otherwise the row would stay
    // disabled.
    setBusy(false);
  }
  return (
    <>
      <ActionRow
        icon={<Icon name="fullscreen" />}
        label={t(full ? "solo.windowed" : "solo.fullscreen")}
        disabled={busy}
        onClick={() => void toggle()}
      />
      {failed && (
        <p role="alert" className="text-ds-danger text-ds-sm">
          {t("solo.fullscreenFailed")}
        </p>
      )}
    </>
  );
}
