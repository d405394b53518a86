/*
 * Wraps the settings update so that a row can await its change and the player is told when it was
 * kept.
 */
import { useCallback } from "react";
import { useSettings } from "@/account/settings/useSettings";
import { sessionToken } from "@/core/session/sessionToken";
import type { SettingsPatch, SettingValue } from "@/domain/settingsTypes";
import { useToast } from "@/ui/toasts/useToast";
import { groupLook } from "./settingsSections";

/** Returns a function that changes one setting and shows a toast when it is saved. */
export function useSettingChange() {
  const { update } = useSettings();
  const pushToast = useToast();
  return useCallback(
    async (group: string, key: string, value: SettingValue): Promise<void> => {
      // Remembered before the wait. If the session changes meanwhile, the toast would tell a
      // different player about someone else's change.
      const owner = sessionToken.get();
      // The patch names only one key of one group, so other settings aren't sent along.
      const kept = await update({ [group]: { [key]: value } } as SettingsPatch);
      if (!kept || owner !== sessionToken.get()) return;
      pushToast({ icon: groupLook(group).icon, messageKey: "settings.saved", tone: "success" });
    },
    [update, pushToast],
  );
}
