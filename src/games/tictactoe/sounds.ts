/** Sound keys and their files; the table plays on without them. */
export const SOUNDS = {
  "sfx-place": "sfx-place.wav",
  "sfx-win": "sfx-win.wav",
  "sfx-lose": "sfx-lose.wav",
  "sfx-tie": "sfx-tie.wav",
  "sfx-urgent": "sfx-urgent.wav",
} as const;
