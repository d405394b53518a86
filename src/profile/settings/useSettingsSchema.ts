import { useState } from "react";
import { useSettings } from "@/account/settings/useSettings";
import { useSessionToken } from "@/core/session/useSession";
import type { SettingsSchema } from "@/domain/settingsTypes";

/**
 * The server's schema of settings, or null until it has loaded. It is kept when the connection
 * drops, because rows that move could make the player change another setting.
 */
export function useSettingsSchema(): SettingsSchema | null {
  const { schema } = useSettings();
  const token = useSessionToken();
  const [kept, setKept] = useState({ token, schema });
  if (schema ? schema !== kept.schema : token !== kept.token) setKept({ token, schema });
  return kept.schema;
}
