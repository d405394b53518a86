import type { GoogleAttempt } from "@/account/sessions/googleSignIn";
import { createStore, patchStore, type Store } from "@/core/store";
import { normalizeMobile } from "./phoneNumber";
import type { SignInError } from "./signInError";

export type SignInMethod = "phone" | "email";
/** `target`: phone or e-mail. `code`: the code. `name`: the name of a new player. */
export type SignInStep = "target" | "code" | "name";

export interface SignInFields {
  method: SignInMethod;
  /** The digits typed so far. */
  phone: string;
  email: string;
  /** The number or address to which the code was sent. */
  target: string | null;
  code: string;
  /** The code itself, sent only by a development server. */
  devCode: string | null;
  expired: boolean;
  /** Seconds until another code can be requested. */
  resendIn: number;
  /** Signed in, but without a name. */
  naming: boolean;
  name: string;
  /** An account with Google's address exists; a code to that address links them. */
  googleProof: GoogleAttempt | null;
  error: SignInError | null;
  busy: boolean;
  switchingAccount: boolean;
  /** Checking whether an earlier session is valid. */
  resuming: boolean;
  /** Increased to focus the visible field again. */
  refocus: number;
}

/** State of one sent code. */
export const NO_CODE = {
  target: null,
  code: "",
  devCode: null,
  expired: false,
  resendIn: 0,
  googleProof: null,
  error: null,
} satisfies Partial<SignInFields>;

export const EMPTY_FIELDS: SignInFields = {
  ...NO_CODE,
  method: "phone",
  phone: "",
  email: "",
  naming: false,
  name: "",
  busy: false,
  switchingAccount: false,
  resuming: false,
  refocus: 0,
};

export const NAME_MIN_LENGTH = 2;
export const NAME_MAX_LENGTH = 30;
const EMAIL = /^\S+@\S+\.\S+$/;

export function signInStepOf({ naming, target }: SignInFields): SignInStep {
  if (naming) return "name";
  return target === null ? "target" : "code";
}

/** Returns the destination of the code in the server's format, or null if it isn't valid. */
export function readTarget({ method, phone, email }: SignInFields): string | null {
  if (method === "phone") return normalizeMobile(phone);
  const address = email.trim().toLowerCase();
  return EMAIL.test(address) ? address : null;
}

export interface SignInForm extends Store<SignInFields> {
  change(next: Partial<SignInFields>): void;
  /** Shows an error and focuses the field again. */
  fail(error: SignInError): void;
}

export function createSignInForm(start: Partial<SignInFields>): SignInForm {
  const store = createStore<SignInFields>({ ...EMPTY_FIELDS, ...start });
  const change = (next: Partial<SignInFields>) => patchStore(store, next);
  return {
    ...store,
    change,
    fail: (error) => change({ error, refocus: store.get().refocus + 1 }),
  };
}
