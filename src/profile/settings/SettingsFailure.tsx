/*
 * Shows the error held by the shared settings state as a toast with retry and dismiss, or nothing
 * when there is none.
 */
import { useSettings } from "@/account/settings/useSettings";
import type { IconName } from "@/ui/icons/iconRegistry";
import { Toast } from "@/ui/toasts/Toast";

export function SettingsFailure({ icon = "settings" }: { icon?: IconName }) {
  const { error, reload, dismissError } = useSettings();
  if (!error) return null;
  return <Toast icon={icon} messageKey={error} onRetry={reload} onDismiss={dismissError} />;
}
