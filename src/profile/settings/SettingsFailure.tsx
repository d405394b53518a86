import { useSettings } from "@/account/settings/useSettings";
import type { IconName } from "@/ui/icons/iconRegistry";
import { Toast } from "@/ui/toasts/Toast";

export function SettingsFailure({ icon = "settings" }: { icon?: IconName }) {
  const { error, status, reload, dismissError } = useSettings();
  if (!error) return null;
  return (
    <Toast
      icon={icon}
      messageKey={error}
      retrying={status === "loading"}
      onRetry={reload}
      onDismiss={dismissError}
    />
  );
}
