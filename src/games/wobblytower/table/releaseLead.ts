import type { GameHost } from "@/runtime/contract";

/*
 * The floor keeps swinging while a drop is being sent. So the player sees the floor where it will
 * be when the drop arrives. The connection measures how long a request takes. Slow phones also
 * handle a press late; this extra delay is measured at each drop.
 */

/** A larger difference comes from the connection, so it is ignored. */
const MAX_EXTRA_MS = 350;
const FIRST_WEIGHT = 0.75;
const WEIGHT = 0.5;

export interface ReleaseLead {
  /** How far ahead the player sees the floor. */
  ms(): number;
  /** Updates the time that a request takes to arrive. */
  expect(sendMs: number): void;
  /** Called with the time from the press to the server's timestamp. */
  learn(sampleMs: number): void;
}

const isExtra = (ms: number) => Math.abs(ms) <= MAX_EXTRA_MS;

export function createReleaseLead(timing: GameHost["releaseTiming"]): ReleaseLead {
  const remembered = timing?.read() ?? 0;
  let sendMs = 0;
  let extraMs = isExtra(remembered) ? remembered : 0;
  let weight = FIRST_WEIGHT;
  return {
    ms: () => sendMs + extraMs,
    expect(ms) {
      sendMs = ms;
    },
    learn(sampleMs) {
      const sample = sampleMs - sendMs;
      if (!isExtra(sample)) return;
      extraMs += (sample - extraMs) * weight;
      weight = WEIGHT;
      timing?.remember(extraMs);
    },
  };
}
