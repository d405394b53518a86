/*
 * Keeps the settings and passes them down through a context. The object from `createSettingsSync`
 * holds the stored record; the component combines its values with defaults, applies the result to
 * language, sounds and haptics in an effect, and gives the same result to its children with the
 * functions that change it.
 */
import { type ReactNode, useEffect, useMemo } from "react";
import { useSessionToken } from "@/core/session/useSession";
import { useStore } from "@/core/useStore";
import type { Language, Settings } from "@/domain/settingsTypes";
import { applyLanguage } from "@/i18n/language";
import { haptics } from "@/ui/foundations/haptics";
import { createSettingsSync } from "./settingsSync";
import { DEFAULT_SETTINGS, defaultsFromSchema, normalizeSettings } from "./settingsValues";
import { sounds } from "./sounds";
import { SettingsContext, type SettingsState } from "./useSettings";

interface SettingsProviderProps {
  children: ReactNode;
  /** Uses only this device's settings, not the account's. */
  deviceOnly?: boolean;
  /** Overrides the saved language. */
  locale?: Language;
}

/** Provides the settings and applies them. */
export function SettingsProvider({ children, deviceOnly = false, locale }: SettingsProviderProps) {
  // A different `deviceOnly` creates a new object; the effect below then stops the old one and
  // starts the new one.
  const sync = useMemo(() => createSettingsSync(deviceOnly), [deviceOnly]);
  const record = useStore(sync.record);
  const signedIn = useSessionToken() !== null;
  useEffect(() => sync.start(), [sync]);

  const { values, schema } = record;
  // Defaults come from the schema as soon as there is one. `locale` replaces the language only in
  // this result, not in `record`, so the saved language stays as it is.
  const settings = useMemo(() => {
    const defaults = schema ? defaultsFromSchema(schema) : DEFAULT_SETTINGS;
    const saved = normalizeSettings(values, defaults);
    return locale ? { ...saved, appearance: { ...saved.appearance, locale } } : saved;
  }, [values, schema, locale]);
  useEffect(() => putIntoEffect(settings), [settings]);

  const state = useMemo<SettingsState>(
    () => ({
      ...record,
      settings,
      synced: signedIn && !deviceOnly,
      update: sync.update,
      reload: sync.reload,
      dismissError: sync.dismissError,
    }),
    [record, settings, signedIn, deviceOnly, sync],
  );
  return <SettingsContext value={state}>{children}</SettingsContext>;
}

function putIntoEffect({ appearance, audio }: Settings): void {
  document.documentElement.style.colorScheme = "dark";
  void applyLanguage(appearance.locale);
  sounds.configure(audio);
  haptics.configure(audio);
}
