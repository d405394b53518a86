/*
 * Offers Button under a second set of tone names, translated by a fixed table in which only
 * `secondary` changes, to `special`.
 */
import { Button, type ButtonProps } from "./Button";

const VARIANTS = {
  primary: "primary",
  secondary: "special",
  ghost: "ghost",
  danger: "danger",
} as const;

export interface ToneButtonProps extends Omit<ButtonProps, "variant"> {
  tone?: keyof typeof VARIANTS;
}

export function ToneButton({ tone = "primary", ...rest }: ToneButtonProps) {
  return <Button variant={VARIANTS[tone]} {...rest} />;
}
