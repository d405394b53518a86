/*
 * Shows and edits the signed-in player's own profile. An edit checks all fields before it writes
 * the first one, so a refused request changes nothing. Apart from name, avatar and the onboarding
 * flag, a key must appear in the FACTS table, which therefore decides what can be stored.
 */
import { GAME_IDS } from "../../src/catalog/games";
import { readName } from "../../src/core/safeTexts";
import { type Account, cardOf, type ProfileFacts } from "../accounts";
import { textOf } from "../fields";
import { recordsOf } from "../playerRecords";
import { type Platform, type RouteGroup, refuse, signedIn } from "../routeGroup";
import { createSeasons } from "../season/seasons";
import { honorOf } from "../season/standing";

/** Checks of the optional profile fields. Clients send null for an empty one. */
const FACTS: Record<keyof ProfileFacts, (value: unknown) => boolean> = {
  bio: (value) => typeof value === "string" && value.length <= 200,
  province: (value) => typeof value === "string" && /^[a-z-]{2,30}$/.test(value),
  favoriteGame: (value) => typeof value === "string" && GAME_IDS.includes(value),
  gender: (value) => value === "male" || value === "female",
  birthYear: (value) => Number.isInteger(value),
};
const AVATAR = /^[a-z-]{3,30}$/;

/** The player's own profile, including the name that completes a sign-up. */
export default function profile(platform: Platform): RouteGroup {
  const seasons = platform.part(createSeasons);

  const answer = (account: Account) => ({
    ...cardOf(account),
    rawName: account.name,
    usernameChangeable: account.usernameGenerated,
    memberSince: account.createdAt,
    honor: honorOf(account.standing),
    standing: seasons.standingOf(account),
    stats: recordsOf(account.standing).stats,
    ...account.facts,
  });

  return {
    calls: {
      "GET /me/profile": (call) => answer(signedIn(call).account),
      "PATCH /me/profile": (call) => {
        const { account } = signedIn(call);
        // What remains in written is treated as facts, so an unknown key is refused and not
        // ignored.
        const { onboarding, name, avatar, ...written } = call.body;
        const refused = Object.keys(written).filter((fact) => !isFact(fact, written[fact]));
        if (!isName(name, onboarding === true)) refused.push("name");
        if (avatar !== undefined && !AVATAR.test(textOf(avatar))) refused.push("avatar");
        if (refused.length > 0) refuse(422, refusalOf(refused, onboarding === true));
        // A missing name keeps the old one, and a name that reads as empty is stored as null.
        if (name !== undefined) account.name = readName(textOf(name)) || null;
        if (avatar !== undefined) account.avatar = textOf(avatar);
        // Once true, this stays true through later edits without the flag.
        account.nameChosen ||= onboarding === true;
        // Relies on the checks above, since it copies whatever keys are left. Facts that weren't
        // sent keep their values, and null clears one.
        Object.assign(account.facts, written);
        return answer(account);
      },
    },
  };
}

function isFact(name: string, value: unknown): boolean {
  // hasOwn keeps inherited names such as "toString" from passing as facts.
  return Object.hasOwn(FACTS, name) && (value === null || FACTS[name as keyof ProfileFacts](value));
}

function isName(value: unknown, isRequired: boolean): boolean {
  // Edits may leave the name out, but a sign-up can't be completed without one.
  if (value === null || value === undefined) return !isRequired;
  // Spreading counts code points and not UTF-16 units, so a simple emoji counts as 1 and not 2.
  const { length } = [...readName(textOf(value))];
  return length >= 2 && length <= 30;
}

/** Sign-up shows the message; the profile editor marks the fields that are listed. */
function refusalOf(fields: string[], onboarding: boolean): Record<string, unknown> {
  if (onboarding) return { message: "auth.identity.nameInvalid" };
  return { errors: Object.fromEntries(fields.map((field) => [field, ["profile.errors.field"]])) };
}
