/** Items that match each other, by the name of the set. */
export const LOOK_SETS = {
  island: ["frame-lagoon", "banner-reef", "name-aqua"],
  garden: ["frame-blossom", "banner-sakura", "name-rose"],
  travel: ["frame-galaxy", "banner-orbit", "name-ice"],
} as const;

export type LookSet = keyof typeof LOOK_SETS;
