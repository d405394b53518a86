import type { Appearance, LookSlot } from "../../src/domain/appearance";

/** Slot → the fields of an appearance with its look and the end of a loan. */
const FIELDS = {
  frame: ["frame", "expiresAt"],
  banner: ["banner", "bannerExpiresAt"],
  name_color: ["nameColor", "nameColorExpiresAt"],
} as const satisfies Record<LookSlot, readonly (keyof Appearance)[]>;

export const SLOTS = Object.keys(FIELDS) as LookSlot[];

/** The appearance without looks whose loan has ended. */
export function wornNow(appearance: Appearance | null, now: number): Appearance | null {
  if (!appearance) return null;
  const ended = SLOTS.filter((slot) => (appearance[FIELDS[slot][1]] ?? Infinity) <= now);
  return ended.reduce((worn, slot) => dressed(worn, slot, null, null), appearance);
}

export function wornIn(appearance: Appearance | null, slot: LookSlot): string | null {
  return appearance?.[FIELDS[slot][0]] ?? null;
}

/** Returns the appearance with this look in the slot; null empties it. */
export function dressed(
  appearance: Appearance | null,
  slot: LookSlot,
  slug: string | null,
  end: number | null,
): Appearance {
  const [look, until] = FIELDS[slot];
  return { ...BARE, ...appearance, [look]: slug, [until]: end };
}

const BARE: Appearance = Object.fromEntries(
  Object.values(FIELDS).flatMap((fields) => fields.map((field) => [field, null])),
);
