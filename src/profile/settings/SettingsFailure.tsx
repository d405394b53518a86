import { useSettings } from "@/account/settings/useSettings";
import { safeLocaleKey } from "@/i18n/texts";
import type { IconName } from "@/ui/icons/iconRegistry";
import { Toast } from "@/ui/toasts/Toast";

export function SettingsFailure({ icon = "settings" }: { icon?: IconName }) {
  const { error, reload, dismissError } = useSettings();
  if (!error) return null;
  const messageKey = safeLocaleKey(error, "settings.errors.generic");
  return <Toast icon={icon} messageKey={messageKey} onRetry={reload} onDismiss={dismissError} />;
}
