import { fnv1a } from "@/core/fnv1a";
import { readStoredJson, writeStoredJson } from "@/core/storage";
import { scopedProgressKey } from "@/device/checkpoints/scope";

/**
 * Remembers saves that were sent without getting a response, because it was lost or the page
 * closed. If the server later returns such a save, it came from this device and is no conflict.
 */
export interface SentSaves {
  add(slot: string, save: string): void;
  has(slot: string, save: string): boolean;
  /** Call this when the slot is in sync with the server. */
  clear(slot: string): void;
}

const MAX_PER_SLOT = 8;

export function sentSavesOf(code: string): SentSaves {
  const key = scopedProgressKey(code, "sent");
  const read = () => readStoredJson<Record<string, number[]>>(key, {});
  const marksOf = (slot: string) => {
    const marks = read()[slot];
    return Array.isArray(marks) ? marks : [];
  };
  return {
    add(slot, save) {
      const marks = [...new Set([...marksOf(slot), fnv1a(save)])].slice(-MAX_PER_SLOT);
      writeStoredJson(key, { ...read(), [slot]: marks });
    },
    has: (slot, save) => marksOf(slot).includes(fnv1a(save)),
    clear(slot) {
      const { [slot]: cleared, ...others } = read();
      if (cleared) writeStoredJson(key, others);
    },
  };
}
