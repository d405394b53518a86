import { DEFAULT_SETTINGS, sanitizeSettingValues } from "../../src/account/settings/settingsValues";
import type { SettingsValues } from "../../src/core/settingsTypes";
import type { Account } from "../accounts";
import { type Family, type Platform, refuse, signedIn } from "../family";
import { createSpectators } from "../matches/spectators";
import { isRecord } from "../readRequest";

/** The preferences that follow a player from device to device. */
export default function settings(platform: Platform): Family {
  const spectators = platform.part(createSpectators);
  return {
    calls: {
      "GET /me/settings": (call) => answer(signedIn(call).account),
      "PATCH /me/settings": (call) => {
        const { account } = signedIn(call);
        account.settings = merged(account.settings, readPatch(call.body));
        spectators.review();
        return answer(account);
      },
    },
  };
}

/** Every setting, also those that the player has never touched. */
const answer = ({ settings }: Account) => ({
  settings: merged(sanitizeSettingValues(DEFAULT_SETTINGS), settings),
});

function readPatch(body: Record<string, unknown>): SettingsValues {
  const groups = Object.values(body);
  const isSound = groups.every((group) => isRecord(group) && Object.values(group).every(isValue));
  if (!isSound || groups.length === 0) refuse(422, { message: "settings.errors.invalid" });
  return body as SettingsValues;
}

function isValue(value: unknown): boolean {
  return ["boolean", "string", "number"].includes(typeof value);
}

function merged(values: SettingsValues, patch: SettingsValues): SettingsValues {
  const groups = Object.entries(patch).map(([name, group]) => [
    name,
    { ...values[name], ...group },
  ]);
  return { ...values, ...Object.fromEntries(groups) };
}
