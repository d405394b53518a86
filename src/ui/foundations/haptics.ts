/** Vibration patterns: milliseconds on, off, on … */
export const hapticPatterns = {
  light: 12,
  medium: 35,
  success: [25, 60, 45],
} as const;

const TAP_MS = 8;

export const haptics = {
  enabled: true,
  /** A pointer press has already vibrated, so the click that follows must not. */
  pointerTapPending: false,

  get available(): boolean {
    return typeof navigator !== "undefined" && typeof navigator.vibrate === "function";
  },

  /** Applies the sound settings. */
  configure(audio: { readonly haptics: boolean }): void {
    haptics.enabled = audio.haptics;
  },

  fire(kind: keyof typeof hapticPatterns): void {
    haptics.buzz(hapticPatterns[kind]);
  },

  /** For click handlers: vibrates unless the pointer press already did. */
  tap(): void {
    if (!haptics.pointerTapPending) haptics.buzz(TAP_MS);
  },

  pointerTap(): void {
    haptics.pointerTapPending = true;
    haptics.buzz(TAP_MS);
  },

  finishPointerTap(): void {
    haptics.pointerTapPending = false;
  },

  buzz(pattern: number | readonly number[]): void {
    if (!haptics.enabled || !haptics.available) return;
    try {
      navigator.vibrate(typeof pattern === "number" ? pattern : [...pattern]);
    } catch {
      // Some devices throw; that must not break the press.
    }
  },
};
