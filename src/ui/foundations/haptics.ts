/** Milliseconds of buzzing, or of buzzing and pausing in turn. */
export const hapticPatterns = {
  light: 12,
  medium: 35,
  success: [25, 60, 45],
} as const;

const TAP_MS = 8;

/** The one vibrator of the page. */
export const haptics = {
  enabled: true,
  /** A finger has just gone down on a control and was answered; the click to come stays silent. */
  pointerTapPending: false,

  get available(): boolean {
    return typeof navigator !== "undefined" && typeof navigator.vibrate === "function";
  },

  /** Follows the sound settings. */
  configure(audio: { readonly haptics: boolean }): void {
    haptics.enabled = audio.haptics;
  },

  fire(kind: keyof typeof hapticPatterns): void {
    haptics.buzz(hapticPatterns[kind]);
  },

  /** For click handlers: buzzes unless the finger already felt it. */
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
      // A device that refuses to vibrate is no reason to lose the press.
    }
  },
};
