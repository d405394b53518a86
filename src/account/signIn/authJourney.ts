import { matching } from "@/core/checks";
import { type Clock, systemClock } from "@/core/clock";
import { fieldsOf } from "@/core/reading";
import { apiRequest } from "@/core/requests/request";

/** Anonymous statistics of one sign-in attempt: the methods tried and their results. */
export interface AuthJourney {
  /** Call it when the screen mounts. Returns a function for unmounting. */
  attach(): () => void;
  observe(method: string, event?: string): void;
  /** The attempt's id, sent as a header with its requests. */
  header(): string | undefined;
  /** The player has signed in. */
  finish(): void;
}

export interface AttemptFacts {
  surface: "android" | "ios" | "pwa" | "web";
  locale: "fa" | "en";
  context: "page" | "sheet";
  capability: "google" | "otp";
}

const LASTS_MS = 30 * 60_000;
const MAX_WAITING = 9;
const isReference = matching(/^[0-9a-f]{64}$/);

export function createAuthJourney(
  facts: AttemptFacts,
  { request, clock }: { request: typeof apiRequest; clock: Clock } = {
    request: apiRequest,
    clock: systemClock,
  },
): AuthJourney {
  let closed = false;
  let deadline: number | null = null;
  let reference: string | null = null;
  let mounts = 0;
  /** Events recorded before the attempt had an id. */
  let waiting: { method: string; event: string }[] = [];

  const isOver = () => closed || (deadline !== null && clock.now() >= deadline);

  async function start(): Promise<void> {
    deadline = clock.now() + LASTS_MS;
    const answer = await request("/auth/journey", { auth: false, body: facts });
    if (isOver()) return;
    const { attempt } = fieldsOf(answer.data);
    if (!answer.ok || !isReference(attempt)) {
      close();
      return;
    }
    reference = attempt;
    for (const seen of waiting.splice(0)) send(seen);
  }

  function send(seen: { method: string; event: string }): void {
    void request("/auth/journey/events", { auth: false, body: { attempt: reference, ...seen } });
  }

  function close(): void {
    closed = true;
    reference = null;
    waiting = [];
  }

  return {
    attach() {
      mounts += 1;
      if (deadline === null && !closed) void start();
      return () => {
        mounts -= 1;
        // The screen may only be re-rendering.
        queueMicrotask(() => {
          if (mounts === 0) close();
        });
      };
    },
    observe(method, event = "selected") {
      if (isOver()) return;
      const seen = { method, event };
      const isKnown = waiting.some((other) => other.method === method && other.event === event);
      if (reference) send(seen);
      else if (!isKnown && waiting.length < MAX_WAITING) waiting.push(seen);
    },
    header: () => (reference && !isOver() ? reference : undefined),
    finish: close,
  };
}
