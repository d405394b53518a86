import type { Table } from "../table/table";

/** A `RunModule`. */
type PlayedTable = Table & { isPlaying(): boolean; pause(): void };

/** Keys by their place on the keyboard, whatever its language. */
export type KeyTable<Held> = Readonly<Record<string, Held>>;

/**
 * Keys that hold a control for as long as they are down, over a record of what is held. Escape pauses.
 * Call it in `afterLayout`:
 *
 *     const KEYS = { ArrowUp: "throttle", KeyW: "throttle" } as const;
 *     bindHeldKeys(this, KEYS, (source, control) => this.hold(source, control));
 */
export function bindHeldKeys<Held>(
  table: PlayedTable,
  keys: KeyTable<Held>,
  hold: (source: string, held: Held | null) => void,
): void {
  const { root } = table;
  if (!root) return;

  function down(event: KeyboardEvent): void {
    const { code, repeat, altKey, ctrlKey, metaKey } = event;
    const isKnown = code === "Escape" || code in keys;
    if (!isKnown || altKey || ctrlKey || metaKey || !table.isPlaying()) return;
    // Space presses the button that has the focus; only pads are part of the game.
    if (code === "Space" && isButton(event.target)) return;
    event.preventDefault();
    if (code === "Escape") table.pause();
    else if (!repeat) hold(`key:${code}`, keys[code]!);
  }

  table.listen(root, "keydown", (event) => down(event as KeyboardEvent));
  // It may be let go of anywhere on the page.
  table.listen(root.ownerDocument, "keyup", (event) => {
    const { code } = event as KeyboardEvent;
    if (code in keys) hold(`key:${code}`, null);
  });
}

const isButton = (target: EventTarget | null) =>
  target instanceof Element && target.closest("button:not(.qeb-thumb-pad)") !== null;
