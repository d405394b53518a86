/** The meaning of a colour. `tones.css` defines the colours. */
export type Tone = "primary" | "reward" | "success" | "danger" | "info" | "special" | "neutral";

/** Applies a tone to a component and its content. */
export const toneClasses = {
  primary: "ds-tone-primary",
  reward: "ds-tone-reward",
  success: "ds-tone-success",
  danger: "ds-tone-danger",
  info: "ds-tone-info",
  special: "ds-tone-special",
  neutral: "ds-tone-neutral",
} as const satisfies Record<Tone, string>;

/** Colours only text or an icon. */
export const toneTextClasses = {
  primary: "text-ds-action",
  reward: "text-ds-gold",
  success: "text-ds-success",
  danger: "text-ds-danger",
  info: "text-ds-info",
  special: "text-ds-special",
  neutral: "text-ds-text",
} as const satisfies Record<Tone, string>;
