import type { Table } from "../table/table";

/** Implemented by `RunModule`. */
type PlayedTable = Table & { isPlaying(): boolean; pause(): void };

/** The keys are values of `KeyboardEvent.code`, which don't depend on the keyboard's language. */
export type KeyTable<Held> = Readonly<Record<string, Held>>;

/**
 * Calls `hold` when a key is pressed, and with null when it is released. Escape pauses the run.
 * Call this in `afterLayout`:
 *
 *     const KEYS = { ArrowUp: "throttle", KeyW: "throttle" } as const;
 *     bindHeldKeys(this, KEYS, (source, control) => this.hold(source, control));
 */
export function bindHeldKeys<Held>(
  table: PlayedTable,
  keys: KeyTable<Held>,
  hold: (source: string, held: Held | null) => void,
): void {
  function down(event: KeyboardEvent): void {
    const { code, repeat, altKey, ctrlKey, metaKey } = event;
    const isKnown = code === "Escape" || code in keys;
    if (!isKnown || altKey || ctrlKey || metaKey || !table.isPlaying()) return;
    // Space presses the focused button, unless it is a pad of the game.
    if (code === "Space" && isButton(event.target)) return;
    event.preventDefault();
    if (code === "Escape") table.pause();
    else if (!repeat) hold(`key:${code}`, keys[code]!);
  }

  // The focus may be outside the table, for example on a button of the top bar.
  table.listen(table.doc(), "keydown", (event) => down(event as KeyboardEvent));
  table.listen(table.doc(), "keyup", (event) => {
    const { code } = event as KeyboardEvent;
    if (code in keys) hold(`key:${code}`, null);
  });
}

const isButton = (target: EventTarget | null) =>
  target instanceof Element && target.closest("button:not(.qeb-thumb-pad)") !== null;
