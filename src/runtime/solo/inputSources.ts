/**
 * What is held down at this moment, by whatever holds it: a finger, a key, a button that was switched on
 * from the keyboard. A control that two of them hold stays held when one lets go. Each game adds them up
 * in its own way:
 *
 *     const held = createInputSources<"throttle" | "brake">();
 *     held.set(`pointer:${event.pointerId}`, "throttle");
 *     table.control({ type: "control", throttle: held.has("throttle"), brake: held.has("brake") });
 *
 * What is held may also be a number, such as how far a finger steers: `values` answers all of them.
 */
export interface InputSources<Held> {
  /** From now on the source holds this, and nothing else; null lets go. Answers whether that is new. */
  set(source: string, held: Held | null): boolean;
  /** What the source holds. */
  of(source: string): Held | null;
  /** At least one source holds this. */
  has(held: Held): boolean;
  values(): Iterable<Held>;
  /** Lets go of everything; answers whether anything was held. */
  clear(): boolean;
}

export function createInputSources<Held>(): InputSources<Held> {
  const sources = new Map<string, Held>();
  return {
    set(source, held) {
      if (held === null) return sources.delete(source);
      if (sources.get(source) === held) return false;
      sources.set(source, held);
      return true;
    },
    of: (source) => sources.get(source) ?? null,
    has(held) {
      for (const other of sources.values()) if (other === held) return true;
      return false;
    },
    values: () => sources.values(),
    clear() {
      const wasHeld = sources.size > 0;
      sources.clear();
      return wasHeld;
    },
  };
}
