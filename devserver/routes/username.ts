/*
 * Lets a player replace the generated username with a chosen one. The checks and the change run
 * without a pause, so no other request can take the name in between. The answer is the player's
 * updated profile.
 */
import english from "../../src/i18n/texts/auth.en";
import persian from "../../src/i18n/texts/auth.fa";
import { createAccounts } from "../accounts";
import { textOf } from "../fields";
import { type Platform, type RouteGroup, refuse, signedIn } from "../routeGroup";

/**
 * One letter and 2 to 19 more characters, so 3 to 20 in all.
 */
const USERNAME = /^[a-z][a-z\d_]{2,19}$/;

/** The unique name by which players are found. It can be chosen once. */
export default function username(platform: Platform): RouteGroup {
  const accounts = platform.part(createAccounts);
  return {
    calls: {
      "PATCH /me/username": (call) => {
        const session = signedIn(call);
        const { account } = session;
        const wanted = textOf(call.body.username).toLowerCase();
        // The player's own account is left out, so that the generated name can be confirmed as the
        // chosen one.
        const others = [...accounts.byPublicId.values()].filter((other) => other !== account);
        // The order decides which reason is shown: a player who has already chosen reads "locked",
        // even if the new name is invalid too.
        const reason = !account.usernameGenerated
          ? "locked"
          : !USERNAME.test(wanted)
            ? "invalid"
            : others.some((other) => other.username === wanted)
              ? "taken"
              : null;
        if (reason) {
          const texts = call.headers["x-locale"] === "en" ? english : persian;
          refuse(422, { errors: { username: [texts.auth.username[reason]] } });
        }
        account.username = wanted;
        // From here on, each further attempt by this player ends as "locked".
        account.usernameGenerated = false;
        return platform.call(session, "GET /me/profile");
      },
    },
  };
}
