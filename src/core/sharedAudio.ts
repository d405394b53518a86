/**
 * One audio context for the whole page. Browsers start sound only after a gesture, so the context
 * that the first tap woke is handed to every game that opens later.
 */

let shared: AudioContext | null = null;
/** A game that opened before any gesture made its own context; a second one beside it is wasted. */
let ownContextInUse = false;

/** The context, once a gesture has made it. */
export function sharedAudio(): AudioContext | null {
  return shared?.state === "closed" ? null : shared;
}

export function noteOwnAudio(isInUse: boolean): void {
  ownContextInUse = isInUse;
}

/** To be called on gestures: makes the context, and wakes it. */
export function resumeSharedAudio(): void {
  if (ownContextInUse && !shared) return;
  shared = sharedAudio() ?? makeContext();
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
