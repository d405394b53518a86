/**
 * One audio context for the whole page. Browsers start sound only after a gesture, so the context
 * that the first tap woke is handed to every game that opens later.
 */

/** What of an engine game matters here. */
export interface AudioGame {
  config: { audio?: { context?: AudioContext | null } | null };
  sound: { destroy(): void };
  events: {
    once(event: "destroy", listener: () => void): unknown;
    off(event: "destroy", listener: () => void, context: unknown): unknown;
  };
}

let shared: AudioContext | null = null;
/** A game that opened before any gesture made its own context; a second one beside it is wasted. */
let ownContextInUse = false;

/** The audio settings of a new game. */
export function sharedAudioConfig(): { context?: AudioContext } {
  if (shared && shared.state !== "closed") return { context: shared };
  ownContextInUse = true;
  return {};
}

/** To be called with each new game, so that its end leaves the shared context running. */
export function attachSharedAudio({ config, sound, events }: AudioGame): void {
  const context = config.audio?.context;
  if (!context || context !== shared) {
    events.once("destroy", () => {
      ownContextInUse = false;
    });
    return;
  }
  events.off("destroy", sound.destroy, sound);
  events.once("destroy", () => {
    // The engine suspends the context of a game that ends; the next game may already play on it.
    context.suspend = () => Promise.resolve();
    try {
      sound.destroy();
    } finally {
      delete (context as Partial<AudioContext>).suspend; // the platform's own shows through again
    }
  });
}

/** To be called on gestures: makes the context, and wakes it. */
export function resumeSharedAudio(): void {
  if (ownContextInUse && !shared) return;
  if (!shared || shared.state === "closed") shared = makeContext();
  // Some browsers let even a context made in a gesture begin asleep.
  if (shared && shared.state !== "running") shared.resume().catch(() => {});
}

function makeContext(): AudioContext | null {
  const Context =
    globalThis.AudioContext ??
    (globalThis as { webkitAudioContext?: typeof AudioContext }).webkitAudioContext;
  try {
    return Context ? new Context() : null;
  } catch {
    return null;
  }
}
