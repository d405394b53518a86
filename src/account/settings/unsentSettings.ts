import { fieldsOf } from "@/core/reading";
import { tokenId } from "@/core/session/tokenId";
import { readStoredJson, writeStoredJson } from "@/core/storage";
import type { SettingsPatch, SettingsValues } from "@/domain/settingsTypes";
import { mergeSettingsPatch, sanitizeSettingValues } from "./settingsValues";

/*
 * Changes that the server hasn't confirmed yet. Stored on the device, so that changes made offline
 * or just before closing the page aren't lost.
 */

const UNSENT_KEY = "tarnivo.settings-unsent.v1";

/** Fallback for full storage; lasts as long as this page. */
let unkept: { session: string | null; values: SettingsValues } | null = null;

/** Unconfirmed changes of this session from all tabs. */
export function unsentSettings(token: string | null): SettingsValues {
  const { session, values } = fieldsOf(unkept ?? readStoredJson(UNSENT_KEY, null));
  const id = tokenId(token);
  return sanitizeSettingValues(id !== null && session === id ? values : null);
}

export function keepUnsent(token: string | null, patch: SettingsPatch): void {
  write(token, mergeSettingsPatch(unsentSettings(token), patch));
}

/**
 * Removes confirmed changes, unless they were changed again meanwhile. `later` are the changes that
 * are still being saved: they may have led back to the same value.
 */
export function dropUnsent(
  token: string | null,
  answered: SettingsPatch | SettingsValues,
  later: readonly SettingsPatch[] = [],
): void {
  const groups = Object.entries(unsentSettings(token)).map(([name, group]) => {
    const isIn = (patch: object, key: string, value: unknown) =>
      (patch as SettingsValues)[name]?.[key] === value;
    const isWaiting = ([key, value]: [string, unknown]) =>
      !isIn(answered, key, value) || later.some((patch) => isIn(patch, key, value));
    return [name, Object.fromEntries(Object.entries(group).filter(isWaiting))];
  });
  write(token, Object.fromEntries(groups.filter(([, group]) => Object.keys(group!).length > 0)));
}

function write(token: string | null, values: SettingsValues): void {
  const record = { session: tokenId(token), values };
  unkept = writeStoredJson(UNSENT_KEY, record) ? null : record;
}
