import type { SettingsValues } from "../../src/core/settingsTypes";
import { type Family, type Platform, refuse, signedIn } from "../family";
import { createSpectators } from "../matches/spectators";
import { isRecord } from "../readRequest";

/** The preferences that follow a player from device to device. */
export default function settings(platform: Platform): Family {
  const spectators = platform.part(createSpectators);
  return {
    calls: {
      "GET /me/settings": (call) => ({ settings: signedIn(call).account.settings }),
      "PATCH /me/settings": (call) => {
        const { account } = signedIn(call);
        account.settings = merged(account.settings, readPatch(call.body));
        spectators.review();
        return { settings: account.settings };
      },
    },
  };
}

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
