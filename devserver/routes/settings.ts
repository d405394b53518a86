/*
 * Keeps players' settings on their accounts and answers with the complete set and its schema. A
 * PATCH body is checked, laid over the stored values and saved, and the spectators are reviewed
 * before the answer is built. Defaults are added only when settings are read, so they aren't
 * copied into the account by a change.
 */
import { defaultSettingsSchema } from "../../src/account/settings/settingsSchema";
import { DEFAULT_SETTINGS, sanitizeSettingValues } from "../../src/account/settings/settingsValues";
import { entriesOf, isFlag, isNumber, isText, where } from "../../src/core/checks";
import type { SettingsSchema, SettingsValues } from "../../src/domain/settingsTypes";
import type { Account } from "../accounts";
import { createSpectators } from "../matches/spectators";
import { type Platform, type RouteGroup, refuse, signedIn } from "../routeGroup";

/** Settings that are synchronised between a player's devices. */
export default function settings(platform: Platform): RouteGroup {
  const spectators = platform.part(createSpectators);
  return {
    calls: {
      "GET /me/settings": (call) => answer(signedIn(call).account),
      "PATCH /me/settings": (call) => {
        const { account } = signedIn(call);
        account.settings = merged(account.settings, readPatch(call.body));
        // Runs after the assignment, so that the review meets the new settings and not the old
        // ones.
        spectators.review();
        return answer(account);
      },
    },
  };
}

/** The clients' default settings, and the notification settings that need a server. */
const SCHEMA: SettingsSchema = defaultSettingsSchema().map(({ group, settings }) =>
  group === "notifications"
    ? {
        group,
        settings: [
          { key: "push", type: "boolean", default: DEFAULT_SETTINGS.notifications.push },
          ...settings,
          { key: "reminders", type: "boolean", default: DEFAULT_SETTINGS.notifications.reminders },
        ],
      }
    : { group, settings },
);

/** Includes the defaults of settings that the player hasn't changed. */
const answer = (account: Account) => ({ settings: settingsOf(account), schema: SCHEMA });

/**
 * Stored values are the patch here, so they win over the defaults.
 */
export const settingsOf = ({ settings }: Pick<Account, "settings">) =>
  merged(sanitizeSettingValues(DEFAULT_SETTINGS), settings);

const isValue = (value: unknown): value is boolean | string | number =>
  isFlag(value) || isText(value) || isNumber(value);
/**
 * Accepts groups of plain values, such as {"notifications": {"push": false}}. A body without a
 * group is refused, as is a value that is itself an object.
 */
const areGroups = where(entriesOf(entriesOf(isValue)), (groups) => Object.keys(groups).length > 0);

function readPatch(body: unknown): SettingsValues {
  return areGroups(body) ? body : refuse(422, { message: "settings.errors.invalid" });
}

/**
 * Merges two levels deep and changes neither argument. A patch with only notifications.push keeps
 * the other notification settings, which a plain spread of the outer objects would drop. A group
 * that the values lack is added.
 */
function merged(values: SettingsValues, patch: SettingsValues): SettingsValues {
  const groups = Object.entries(patch).map(([name, group]) => [
    name,
    { ...values[name], ...group },
  ]);
  return { ...values, ...Object.fromEntries(groups) };
}
