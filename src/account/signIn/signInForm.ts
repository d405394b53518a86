import type { GoogleAttempt } from "@/account/sessions/googleSignIn";
import { createStore, patchStore, type Store } from "@/core/store";
import { normalizeMobile } from "./phoneNumber";
import type { SignInError } from "./signInError";

export type SignInMethod = "phone" | "email";
/** `target`: where to send the code; `code`: the code; `name`: what a new player is called. */
export type SignInStep = "target" | "code" | "name";

/** What is typed and shown while somebody signs in. */
export interface SignInFields {
  method: SignInMethod;
  /** The digits typed so far. */
  phone: string;
  email: string;
  /** The number or address that the code went to. */
  target: string | null;
  code: string;
  /** The code itself, where the server is one for development. */
  devCode: string | null;
  /** The code is too old to be taken. */
  expired: boolean;
  /** Seconds until another code may be sent. */
  resendIn: number;
  /** Signed in, but without a name yet. */
  naming: boolean;
  name: string;
  /** Google's address has an account: the code to it links the two. */
  googleProof: GoogleAttempt | null;
  error: SignInError | null;
  busy: boolean;
  switchingAccount: boolean;
  /** Looking whom the session belongs to that was here before. */
  resuming: boolean;
  /** Raised whenever the field on the screen should take the focus again. */
  refocus: number;
}

/** What belongs to one code that was sent. */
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

/** Where a code is to be sent, as the server takes it; null when that is no number or address. */
export function readTarget({ method, phone, email }: SignInFields): string | null {
  if (method === "phone") return normalizeMobile(phone);
  const address = email.trim().toLowerCase();
  return EMAIL.test(address) ? address : null;
}

/** The form that one sign-in fills. */
export interface SignInForm extends Store<SignInFields> {
  change(next: Partial<SignInFields>): void;
  /** Says what went wrong, and gives the field the focus again. */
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
