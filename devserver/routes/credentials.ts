import { randomUUID } from "node:crypto";
import { type Account, createAccounts, findAccount } from "../accounts";
import { authorize, createAuthorizations, needAuthorization } from "../authorizations";
import { textOf } from "../fields";
import { createNotifications } from "../notifications/notifications";
import {
  type Call,
  type Handler,
  type Platform,
  type RouteGroup,
  refuse,
  signedIn,
} from "../routeGroup";
import { checkCode, createSignInCodes, sendCode } from "../signInCodes";
import { readEmail, readMobile } from "./signIn";

type Contact = "phone" | "email";

/** A code that was sent to the account's existing phone or e-mail. */
interface Challenge {
  account: Account;
  /**
   * The key under which the code is stored. Differs from the contact itself, so that the code can't
   * be used to sign in.
   */
  codeName: string;
}

/**
 * Adds a phone number or e-mail address to an account. One code proves that the caller owns the
 * account, a second one that they own the new contact.
 */
export default function credentials(platform: Platform): RouteGroup {
  const accounts = platform.part(createAccounts);
  const codes = platform.part(createSignInCodes);
  const authorizations = platform.part(createAuthorizations);
  const { notify } = platform.part(createNotifications);
  const challenges = new Map<string, Challenge>();

  function challenge(account: Account, channel: Contact | null) {
    const known = channel && account[channel];
    if (!known) refuse(422, { error: "auth.proof.noMethod" });
    const codeName = `proof ${known}`;
    const sent = sendCode(codes, codeName);
    const id = randomUUID();
    challenges.set(id, { account, codeName });
    return { ...sent, challenge: id, channel, destinationHint: hintOf(known) };
  }

  function callsOf(contact: Contact, read: (value: unknown) => string): Record<string, Handler> {
    const other = contact === "phone" ? "email" : "phone";
    const wanted = (call: Call) => {
      const { account } = signedIn(call);
      if (account[contact]) refuse(409, { error: `auth.${contact}.locked` });
      return { account, target: read(call.body[contact]) };
    };
    const authorized = (call: Call) => {
      const { account, target } = wanted(call);
      needAuthorization(authorizations, account, call.body);
      if (findAccount(accounts, contact, target)) refuse(422, { error: `auth.${contact}.taken` });
      return { account, target, codeName: `${account.publicId} ${target}` };
    };
    return {
      [`POST /me/${contact}/proof`]: (call) => challenge(wanted(call).account, other),
      [`POST /me/${contact}`]: (call) => sendCode(codes, authorized(call).codeName),
      [`POST /me/${contact}/verify`]: (call) => {
        const { account, target, codeName } = authorized(call);
        checkCode(codes, codeName, call.body.code);
        account[contact] = target;
        notify(account, "account.credential.added");
      },
    };
  }

  return {
    calls: {
      ...callsOf("phone", readMobile),
      ...callsOf("email", readEmail),
      "POST /me/google/proof": (call) => {
        const { account } = signedIn(call);
        if (account.google) refuse(409, { error: "auth.google.alreadyLinked" });
        return challenge(account, "email");
      },
      "POST /me/credential-proof/verify": (call) => {
        const { account } = signedIn(call);
        const pendingProof = challenges.get(textOf(call.body.challenge));
        if (pendingProof?.account !== account) refuse(422, { error: "auth.otp.invalid" });
        checkCode(codes, pendingProof.codeName, call.body.code);
        return authorize(authorizations, account);
      },
    },
  };
}

/** Masks a contact so that only its owner recognises it. */
function hintOf(contact: string): string {
  const [name = "", host] = contact.split("@");
  return host ? `${name.slice(0, 1)}•••@${host}` : `${name.slice(0, 4)}•••${name.slice(-2)}`;
}
