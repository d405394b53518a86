import { randomBytes, randomUUID } from "node:crypto";
import { accountFor, createAccounts, findAccount } from "../accounts";
import { createAuthorizations, needAuthorization } from "../authorizations";
import { serverClock } from "../clock";
import { textOf } from "../fields";
import { createNotifications } from "../notifications/notifications";
import { type Call, type Platform, type RouteGroup, refuse, signedIn } from "../routeGroup";
import { checkCode, createSignInCodes } from "../signInCodes";
import { openSessionFor, readDevice, readEmail } from "./signIn";

interface Attempt {
  secret: string;
  expires: number;
  /** Set once the player has returned from Google. */
  returned: { email: string; proof: string } | null;
}

const ATTEMPT_LIFE_SECONDS = 600;

/**
 * Signing in with Google. An attempt only gets a session together with the proof from the window
 * that returned from Google. Otherwise an attacker could start an attempt and let someone else
 * complete it. Google can't be reached from here, so a control simulates the return.
 */
export default function google(platform: Platform): RouteGroup {
  const accounts = platform.part(createAccounts);
  const codes = platform.part(createSignInCodes);
  const authorizations = platform.part(createAuthorizations);
  const attempts = new Map<string, Attempt>();
  let available = false;

  function attemptOf({ body }: Call): Attempt {
    const attempt = attempts.get(textOf(body.ticket));
    const isOpen = attempt && attempt.secret === body.secret && attempt.expires > serverClock.now();
    return isOpen ? attempt : refuse(410, { error: "auth.google.expired" });
  }

  function begin() {
    if (!available) refuse(503, { error: "auth.google.unavailable" });
    const ticket = randomUUID();
    const secret = randomBytes(32).toString("hex");
    const expires = serverClock.now() + ATTEMPT_LIFE_SECONDS * 1000;
    attempts.set(ticket, { secret, expires, returned: null });
    const url = `https://accounts.google.com/o/oauth2/v2/auth?state=${ticket}`;
    return { url, ticket, secret, expiresIn: ATTEMPT_LIFE_SECONDS };
  }

  return {
    calls: {
      "GET /auth/providers": () => ({ google: available, nativePlatforms: [] }),
      "POST /auth/google/start": begin,
      "POST /auth/google/result": (call) => {
        const { returned } = attemptOf(call);
        if (!returned) return { pending: true };
        if (returned.proof !== call.body.returnProof) return { awaitingReturn: true };
        const isNew = !findAccount(accounts, "google", returned.email);
        if (isNew && findAccount(accounts, "email", returned.email)) {
          return { emailProof: returned.email };
        }
        const account = accountFor(accounts, "google", returned.email);
        // Google has already verified the address.
        account.email ??= returned.email;
        return openSessionFor(platform, account, readDevice(call.body));
      },
      "POST /auth/google/verify-email": (call) => {
        const { returned } = attemptOf(call);
        if (!returned) refuse(409, { error: "auth.google.retry" });
        checkCode(codes, returned.email, call.body.code);
        const account = accountFor(accounts, "email", returned.email);
        if (account.google && account.google !== returned.email) {
          refuse(409, { error: "auth.google.conflict" });
        }
        account.google = returned.email;
        return openSessionFor(platform, account, readDevice(call.body));
      },
      "POST /me/google/start": (call) => {
        needAuthorization(authorizations, signedIn(call).account, call.body);
        return begin();
      },
      "POST /me/google/result": (call) => {
        const { account } = signedIn(call);
        needAuthorization(authorizations, account, call.body);
        const { returned } = attemptOf(call);
        if (!returned) return { pending: true };
        if (returned.proof !== call.body.returnProof) return { awaitingReturn: true };
        if (returned.email !== account.email) refuse(409, { error: "auth.google.emailMismatch" });
        if (findAccount(accounts, "google", returned.email)) {
          refuse(409, { error: "auth.google.conflict" });
        }
        account.google = returned.email;
        platform.part(createNotifications).notify(account, "account.credential.added");
        return { linked: true };
      },
    },
    controls: {
      "POST /google": ({ body }) => {
        available = body.available === true;
      },
      "POST /google/return": ({ body }) => {
        const attempt = attempts.get(textOf(body.ticket)) ?? refuse(404, {});
        const proof = randomBytes(32).toString("hex");
        attempt.returned = { email: readEmail(body.email), proof };
        return { ticket: body.ticket, proof };
      },
    },
  };
}
