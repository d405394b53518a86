import { useState } from "react";
import { useSettings } from "@/account/settings/useSettings";
import { useSessionToken } from "@/core/session/useSession";
import type { SettingsSchema } from "@/domain/settingsTypes";

/**
 * What the server offers to set; null while it has not said. Rows stay in their place when the line
 * drops, for a press that is on its way must not change another setting.
 */
export function useSettingsSchema(): SettingsSchema | null {
  const { schema } = useSettings();
  const token = useSessionToken();
  const [told, setTold] = useState({ token, schema });
  if (schema ? schema !== told.schema : token !== told.token) setTold({ token, schema });
  return told.schema;
}
