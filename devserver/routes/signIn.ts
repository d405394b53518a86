/*
 * Signs players in with a code sent to a phone or an e-mail address. Requesting and verifying read
 * the address with the same function, so both use the same key for the code. Verifying checks the
 * code first, then gets the account and opens a session with a description of the device. The
 * readers refuse bad input themselves, so their callers get only valid text.
 */
import {
  type Account,
  accountFor,
  createAccounts,
  type Device,
  openSession,
  userOf,
} from "../accounts";
import { textOf } from "../fields";
import { type Platform, type RouteGroup, refuse, signedIn } from "../routeGroup";
import { checkCode, createSignInCodes, sendCode } from "../signInCodes";

/**
 * Eleven digits that begin with 09. Numbers with a country code, spaces or other digits than 0 to
 * 9 don't match.
 */
const MOBILE = /^09\d{9}$/;
const EMAIL = /^\S+@\S+\.\S+$/;
/** Checked first, because the pattern takes minutes on very long texts. */
const MAX_EMAIL_LENGTH = 254;
const PLATFORMS = ["web", "android", "ios"];
const MAX_LABEL_LENGTH = 80;

/** Signing in with a code sent by SMS or e-mail, and signing out. */
export default function signIn(platform: Platform): RouteGroup {
  const accounts = platform.part(createAccounts);
  const codes = platform.part(createSignInCodes);
  return {
    calls: {
      "POST /auth/otp/request": ({ body }) => sendCode(codes, readMobile(body.phone)),
      "POST /auth/email/request": ({ body }) => sendCode(codes, readEmail(body.email)),
      "POST /auth/otp/verify": ({ body }) => {
        const phone = readMobile(body.phone);
        // The result isn't used, so a wrong code has to stop the handler by throwing. The account
        // is looked up only after that.
        checkCode(codes, phone, body.code);
        return openSessionFor(platform, accountFor(accounts, "phone", phone), readDevice(body));
      },
      "POST /auth/email/verify": ({ body }) => {
        const email = readEmail(body.email);
        checkCode(codes, email, body.code);
        return openSessionFor(platform, accountFor(accounts, "email", email), readDevice(body));
      },
      "POST /auth/logout": (call) => platform.endSession(signedIn(call)),
    },
  };
}

/** Signs the device in. Returns the response to every successful sign-in. */
export function openSessionFor(platform: Platform, account: Account, device: Device) {
  const { token } = openSession(platform.part(createAccounts), account, device);
  return { token, user: userOf(account) };
}

export function readDevice(body: Record<string, unknown>): Device {
  // A platform that isn't listed becomes "unknown" and doesn't prevent the sign-in. A missing
  // device name is replaced by the platform, so the label is never empty.
  const platform = PLATFORMS.find((known) => known === body.devicePlatform) ?? "unknown";
  return { platform, label: textOf(body.deviceName).slice(0, MAX_LABEL_LENGTH) || platform };
}

export function readMobile(value: unknown): string {
  const phone = textOf(value);
  return MOBILE.test(phone) ? phone : refuse(422, { error: "auth.phone.invalid" });
}

export function readEmail(value: unknown): string {
  // Lower case makes differently typed forms of an address lead to the same code and the same
  // account.
  const email = textOf(value).toLowerCase();
  return email.length <= MAX_EMAIL_LENGTH && EMAIL.test(email)
    ? email
    : refuse(422, { error: "auth.email.invalid" });
}
