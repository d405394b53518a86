import { createContext, useContext } from "react";
import type { Settings } from "@/domain/settingsTypes";
import type { SettingsRecord, SettingsSync } from "./settingsSync";

export interface SettingsState
  extends SettingsRecord,
    Pick<SettingsSync, "update" | "reload" | "dismissError"> {
  /** Complete settings, with defaults for missing keys. */
  settings: Settings;
  /** Stored with the account, not only on this device. */
  synced: boolean;
}

export const SettingsContext = createContext<SettingsState | null>(null);

export function useSettings(): SettingsState {
  const state = useContext(SettingsContext);
  if (!state) throw new Error("useSettings must be used inside <SettingsProvider>");
  return state;
}

/** Returns null without a provider. */
export function useOptionalSettings(): SettingsState | null {
  return useContext(SettingsContext);
}
