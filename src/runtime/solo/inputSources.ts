/**
 * Records which controls are held, and by which source: a finger, a key, or a focused pad. A
 * control that two sources hold stays held when one of them releases it. Each game combines the
 * sources as it needs:
 *
 *     const held = createInputSources<"throttle" | "brake">();
 *     held.set(`pointer:${event.pointerId}`, "throttle");
 *     table.control({ type: "control", throttle: held.has("throttle"), brake: held.has("brake") });
 *
 * A source can also hold a number, such as how far a finger steers; `values` returns all of them.
 */
export interface InputSources<Held> {
  /** Replaces what the source holds; null releases it. Returns true if this changed anything. */
  set(source: string, held: Held | null): boolean;
  of(source: string): Held | null;
  /** True if at least one source holds this. */
  has(held: Held): boolean;
  values(): Iterable<Held>;
  /** Releases everything. Returns true if anything was held. */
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
