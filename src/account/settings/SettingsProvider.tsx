import { type ReactNode, useEffect, useMemo, useState } from "react";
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
  /** Keeps to this device's own settings, whoever is signed in. */
  deviceOnly?: boolean;
  /** Shows this language whatever is saved. */
  locale?: Language;
}

/** Holds the player's settings and puts them into effect. */
export function SettingsProvider({ children, deviceOnly = false, locale }: SettingsProviderProps) {
  const sync = useMemo(() => createSettingsSync(deviceOnly), [deviceOnly]);
  const record = useStore(sync.record);
  const token = useSessionToken();
  useEffect(() => sync.start(), [sync]);

  const { values } = record;
  // What can be set stays in its place while the line comes and goes.
  const [told, setTold] = useState({ token, schema: record.schema });
  if (record.schema ? record.schema !== told.schema : token !== told.token) {
    setTold({ token, schema: record.schema });
  }
  const { schema } = told;
  const settings = useMemo(() => {
    const defaults = schema ? defaultsFromSchema(schema) : DEFAULT_SETTINGS;
    const saved = normalizeSettings(values, defaults);
    return locale ? { ...saved, appearance: { ...saved.appearance, locale } } : saved;
  }, [values, schema, locale]);
  useEffect(() => putIntoEffect(settings), [settings]);

  const state = useMemo<SettingsState>(
    () => ({
      ...record,
      schema,
      settings,
      synced: token !== null && !deviceOnly,
      update: sync.update,
      reload: sync.reload,
      dismissError: sync.dismissError,
    }),
    [record, schema, settings, token, deviceOnly, sync],
  );
  return <SettingsContext value={state}>{children}</SettingsContext>;
}

function putIntoEffect({ appearance, audio }: Settings): void {
  document.documentElement.style.colorScheme = "dark";
  void applyLanguage(appearance.locale);
  sounds.configure(audio);
  haptics.configure(audio);
}
