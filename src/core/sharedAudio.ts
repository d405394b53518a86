/**
 * Browsers start sound only after a user gesture. So the first tap creates one audio context for
 * the page, and every game opened later uses it.
 */

let shared: AudioContext | null = null;
/**
 * True while a game uses a context of its own, because it opened before any gesture. Then no second
 * one is created.
 */
let ownContextInUse = false;

/** Returns null before the first gesture. */
export function sharedAudio(): AudioContext | null {
  return shared?.state === "closed" ? null : shared;
}

export function noteOwnAudio(isInUse: boolean): void {
  ownContextInUse = isInUse;
}

/** Call this on user gestures. Creates the context, or resumes it. */
export function resumeSharedAudio(): void {
  if (ownContextInUse && !shared) return;
  shared = sharedAudio() ?? makeContext();
  // In some browsers even a context created during a gesture starts suspended.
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
