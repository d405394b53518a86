import { fields, isNumber, isText, oneOf } from "@/core/checks";
import { type Clock, repeat, systemClock } from "@/core/clock";
import { apiRequest } from "@/core/requests/request";
import { sessionToken } from "@/core/session/sessionToken";
import { createStore, patchStore, type Store } from "@/core/store";
import { createCodeSignIn } from "./codeSignIn";
import { type CodeReader, createCodeReader } from "./oneTimeCode";
import { createOperations } from "./operations";
import { editPhone } from "./phoneNumber";
import { createSignInForm, EMPTY_FIELDS, type SignInFields, type SignInMethod } from "./signInForm";

/** Sign-in methods that can be added. */
export type SignInWay = SignInMethod | "google";

export interface AddingState {
  /** Null if nothing is being added. */
  way: SignInWay | null;
  /** A code was sent to the account's existing number or address, to verify the player. */
  challenge: Challenge | null;
  /** Proof that the player is verified; valid for a limited time. */
  proof: Proof | null;
}

interface Challenge {
  id: string;
  channel: SignInMethod;
  /** The destination of the code, partly hidden. */
  destination: string;
}

interface Proof {
  token: string;
  expiresAt: number;
}

/**
 * Adds a sign-in method in two steps: a code to the existing contact verifies the player, another
 * one the new contact.
 */
export interface AddSignInWay {
  form: Pick<Store<SignInFields>, "get" | "subscribe">;
  adding: Pick<Store<AddingState>, "get" | "subscribe">;
  /** Starts timers and follows the session. Returns a function that stops. */
  begin(): () => void;
  /** `email` is for Google: the account's own address, to which the code is sent. */
  open(way: SignInWay, email?: string): void;
  close(): void;
  typePhone(text: string): void;
  typeEmail(text: string): void;
  typeCode(text: string): void;
  sendCode(): Promise<void>;
  verifyCode(): Promise<void>;
  /** Returns to the number or address, which is kept. */
  changeTarget(): void;
  /** Returns the proof for a request. If it has expired, the player is asked to verify again. */
  authorization(): string | null;
  /** Reports why Google wasn't added (text key); the player must verify again. */
  failed(key: string): void;
}

/** Dependencies, so that tests can replace them. */
export interface AddingWorld {
  request: typeof apiRequest;
  clock: Clock;
  token: Pick<typeof sessionToken, "get" | "subscribe">;
  codeReader: CodeReader;
}

const world = (): AddingWorld => ({
  request: apiRequest,
  clock: systemClock,
  token: sessionToken,
  codeReader: createCodeReader(),
});

const NOTHING: AddingState = { way: null, challenge: null, proof: null };
const PROOF_REQUIRED = "auth.proof.required";
/** Errors that mean that the account has changed since the form was opened. */
const OUTDATED = ["auth.phone.locked", "auth.email.locked", "auth.proof.unavailable"];

export interface AddingEvents {
  /** The account's sign-in methods have changed. */
  onChanged(): void;
  /** The form has closed; a Google popup is no longer needed. */
  onClosed(): void;
}

export function createAddSignInWay(events: AddingEvents, outside = world()): AddSignInWay {
  const { clock, token, codeReader } = outside;
  const form = createSignInForm({});
  const adding = createStore(NOTHING);
  const change = (next: Partial<AddingState>) => patchStore(adding, next);
  const operations = createOperations(form, token.get);

  const code = createCodeSignIn(form, operations, outside, {
    auth: true,
    anyAnswerDelays: true,
    knowsTarget: () => adding.get().way === "google",
    sending(target) {
      const { way } = adding.get();
      const contact = { [form.get().method]: target };
      const proof = validProof();
      return proof && way !== "google"
        ? [`/me/${way}`, { ...contact, authorization: proof.token }]
        : [`/me/${way}/proof`, contact];
    },
    sent(answer) {
      if (adding.get().proof) return true;
      const challenge = readChallenge(answer);
      if (challenge) change({ challenge });
      return challenge !== null;
    },
    checking(typed) {
      const { way, challenge } = adding.get();
      if (challenge)
        return ["/me/credential-proof/verify", { challenge: challenge.id, code: typed }];
      const { method, target } = form.get();
      const authorization = validProof()?.token;
      if (authorization)
        return [`/me/${way}/verify`, { [method]: target, code: typed, authorization }];
      forgetProof();
      form.fail({ where: "form", key: PROOF_REQUIRED });
      return null;
    },
    accept(answer) {
      if (!adding.get().challenge) return true;
      const proof = readProof(answer, clock.now());
      if (proof) change({ proof });
      return proof !== null;
    },
    goOn() {
      const { way, challenge } = adding.get();
      if (!challenge) return finish();
      change({ challenge: null });
      // The next step has its own code, without a waiting time.
      code.forget();
      if (way !== "google") void code.send();
    },
    refused(key) {
      if (OUTDATED.includes(key)) finish();
      else if (key === PROOF_REQUIRED) forgetProof();
    },
  });

  function validProof(): Proof | null {
    const { proof } = adding.get();
    if (proof && proof.expiresAt <= clock.now()) change({ proof: null });
    return adding.get().proof;
  }

  function forgetProof(): void {
    code.forget();
    change({ challenge: null, proof: null });
  }

  function close(): void {
    codeReader.cancel();
    operations.drop();
    code.forget();
    form.set(EMPTY_FIELDS);
    adding.set(NOTHING);
    events.onClosed();
  }

  function finish(): void {
    close();
    events.onChanged();
  }

  /** A new number or address requires a new verification. */
  function type(fields: Partial<SignInFields>): void {
    change({ challenge: null, proof: null });
    form.change({ ...fields, error: null });
  }

  return {
    form,
    adding,
    begin() {
      const stops = [token.subscribe(close), repeat(clock, 1000, code.tick)];
      return () => {
        for (const stop of stops) stop();
        close();
      };
    },
    open(way, email = "") {
      close();
      const method = way === "phone" ? "phone" : "email";
      form.change({ method, email, refocus: form.get().refocus + 1 });
      change({ way });
    },
    close,
    typePhone: (text) => type({ phone: editPhone(form.get().phone, text) }),
    typeEmail: (email) => type({ email }),
    typeCode: code.type,
    sendCode: code.send,
    verifyCode: code.verify,
    changeTarget() {
      codeReader.cancel();
      operations.drop();
      const refocus = form.get().refocus + 1;
      form.change({ target: null, code: "", devCode: null, expired: false, error: null, refocus });
      change({ challenge: null, proof: null });
    },
    authorization() {
      const proof = validProof();
      if (!proof) form.fail({ where: "form", key: PROOF_REQUIRED });
      return proof?.token ?? null;
    },
    failed(key) {
      forgetProof();
      form.fail({ where: "form", key });
    },
  };
}

const isChallenge = fields({
  challenge: isText,
  channel: oneOf("phone", "email"),
  destinationHint: isText,
});

function readChallenge(answer: unknown): Challenge | null {
  if (!isChallenge(answer)) return null;
  const { challenge, channel, destinationHint } = answer;
  return { id: challenge, channel, destination: destinationHint };
}

const isProof = fields({ authorization: isText, expiresIn: isNumber });

function readProof(answer: unknown, now: number): Proof | null {
  if (!isProof(answer)) return null;
  return { token: answer.authorization, expiresAt: now + answer.expiresIn * 1000 };
}
