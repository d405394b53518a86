import { createContext, useContext } from "react";
import type { Settings } from "@/domain/settingsTypes";
import type { SettingsRecord, SettingsSync } from "./settingsSync";

export interface SettingsState
  extends SettingsRecord,
    Pick<SettingsSync, "update" | "reload" | "dismissError"> {
  /** The settings that hold, with every key present. */
  settings: Settings;
  /** They are kept with the account, not on this device alone. */
  synced: boolean;
}

export const SettingsContext = createContext<SettingsState | null>(null);

export function useSettings(): SettingsState {
  const state = useContext(SettingsContext);
  if (!state) throw new Error("useSettings must be used inside <SettingsProvider>");
  return state;
}

/** The settings, or null where no provider is mounted. */
export function useOptionalSettings(): SettingsState | null {
  return useContext(SettingsContext);
}
