import type { ComponentProps } from "react";
import type { Appearance } from "@/domain/appearance";
import { cosmeticNameColorId } from "./cosmetics";
import { useUnexpired } from "./useUnexpired";

interface PlayerNameProps extends ComponentProps<"bdi"> {
  appearance?: Appearance | null;
}

/**
 * A player's name in its colour, isolated so that it doesn't change the direction of the text
 * around it.
 */
export function PlayerName({ appearance, ...rest }: PlayerNameProps) {
  const color = useUnexpired(
    cosmeticNameColorId(appearance?.nameColor),
    appearance?.nameColorExpiresAt,
  );
  return <bdi {...rest} data-name-color={color ?? undefined} />;
}
