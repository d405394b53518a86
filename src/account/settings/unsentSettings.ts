import { fieldsOf } from "@/core/reading";
import { tokenId } from "@/core/session/tokenId";
import { readStoredJson, writeStoredJson } from "@/core/storage";
import type { SettingsPatch, SettingsValues } from "@/domain/settingsTypes";
import { mergeSettingsPatch, sanitizeSettingValues } from "./settingsValues";

/*
 * What a player has changed and the server does not know yet. It is kept on the device, so that a
 * change made at a table, without a line or just before the page closed is not lost.
 */

const UNSENT_KEY = "tarnivo.settings-unsent.v1";

/** What a full storage did not take; it holds for as long as this page. */
let unkept: { session: string | null; values: SettingsValues } | null = null;

/** The changes that wait in this session, from whichever tab. */
export function unsentSettings(token: string | null): SettingsValues {
  const { session, values } = fieldsOf(unkept ?? readStoredJson(UNSENT_KEY, null));
  const id = tokenId(token);
  return sanitizeSettingValues(id !== null && session === id ? values : null);
}

export function keepUnsent(token: string | null, patch: SettingsPatch): void {
  write(token, mergeSettingsPatch(unsentSettings(token), patch));
}

/** Forgets changes that the server has answered, unless they were changed again meanwhile. */
export function dropUnsent(token: string | null, answered: SettingsPatch | SettingsValues): void {
  const sent = answered as SettingsValues;
  const groups = Object.entries(unsentSettings(token)).map(([name, group]) => [
    name,
    Object.fromEntries(Object.entries(group).filter(([key, value]) => sent[name]?.[key] !== value)),
  ]);
  write(token, Object.fromEntries(groups.filter(([, group]) => Object.keys(group!).length > 0)));
}

function write(token: string | null, values: SettingsValues): void {
  const record = { session: tokenId(token), values };
  unkept = writeStoredJson(UNSENT_KEY, record) ? null : record;
}
