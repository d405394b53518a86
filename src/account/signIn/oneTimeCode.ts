import { type Clock, systemClock } from "@/core/clock";
import { isNativePlatform } from "@/core/native/nativeShell";
import { digitsOnly } from "./phoneNumber";

export const CODE_LENGTH = 6;

/** Reads the code from the text message, in browsers that support it. */
export interface CodeReader {
  /** Waits for a message. The code is delivered once, and only after `accept`. */
  listen(deliver: (code: string) => void): Listening;
  cancel(): void;
}

export interface Listening {
  /** Call it when the server has sent a code, so that the message can be trusted. */
  accept(): void;
  cancel(): void;
}

const WAIT_MS = 60_000;

export function createCodeReader(
  ask: ((signal: AbortSignal) => Promise<string>) | null = browserReader(),
  clock: Clock = systemClock,
): CodeReader {
  let current: Listening | null = null;

  function listen(deliver: (code: string) => void): Listening {
    current?.cancel();
    const abort = new AbortController();
    const stopWaiting = clock.after(WAIT_MS, cancel);
    let code: string | null = null;
    let accepted = false;

    function cancel(): void {
      stopWaiting();
      abort.abort();
    }
    function deliverWhenReady(): void {
      if (!accepted || code === null || abort.signal.aborted) return;
      cancel();
      deliver(code);
    }
    ask?.(abort.signal).then((text) => {
      // One digit more than a code has, to reject longer numbers.
      const digits = digitsOnly(text, CODE_LENGTH + 1);
      if (digits.length !== CODE_LENGTH) return cancel();
      code = digits;
      deliverWhenReady();
    }, cancel);

    current = {
      accept() {
        accepted = true;
        deliverWhenReady();
      },
      cancel,
    };
    return current;
  }

  return { listen, cancel: () => current?.cancel() };
}

/** Returns null if the browser doesn't support it. */
function browserReader(): ((signal: AbortSignal) => Promise<string>) | null {
  if (!globalThis.isSecureContext || isNativePlatform() || !("OTPCredential" in window)) {
    return null;
  }
  return async (signal) => {
    const options = { otp: { transport: ["sms"] }, signal } as CredentialRequestOptions;
    const credential = await navigator.credentials.get(options);
    return (credential as { code?: string } | null)?.code ?? "";
  };
}
