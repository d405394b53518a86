import type { ComponentProps } from "react";
import type { Appearance } from "@/domain/appearance";
import { cosmeticNameColorId } from "./cosmetics";
import { useUnexpired } from "./useUnexpired";

interface PlayerNameProps extends ComponentProps<"bdi"> {
  appearance?: Appearance | null;
}

/** A name in the colour its player wears; it never turns the sentence around it. */
export function PlayerName({ appearance, ...rest }: PlayerNameProps) {
  const color = useUnexpired(
    cosmeticNameColorId(appearance?.nameColor),
    appearance?.nameColorExpiresAt,
  );
  return <bdi {...rest} data-name-color={color ?? undefined} />;
}
