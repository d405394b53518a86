/*
 * Draws a currency as a line icon at first and as a picture once the browser has loaded it. The
 * picture is mounted from the start but invisible, since its own load event brings about the
 * switch.
 */
import pictures from "virtual:pictures/kit/reward/gem";
import { useState } from "react";
import type { CurrencyKind } from "@/domain/vocabulary";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { Icon, type IconName } from "@/ui/icons/Icon";

interface CurrencyIconProps {
  currency: CurrencyKind;
  size?: "sm" | "md" | "lg";
  className?: string;
}

const FALLBACK_ICONS: Record<CurrencyKind, IconName> = { gem: "gem" };

/** Shows a line icon until the picture has loaded. */
export function CurrencyIcon({ currency, size = "sm", className }: CurrencyIconProps) {
  // Without a picture, the empty string keeps the line icon and leaves out the `img`.
  const picture = pictures[`reward/${currency}`] ?? "";
  // Holds the loaded address instead of a flag, so that one picture's load doesn't count for
  // another after `currency` changes.
  const [loaded, setLoaded] = useState<string | null>(null);
  const ready = picture !== "" && loaded === picture;
  return (
    <span
      className={joinClasses("ds-currency-icon", className)}
      style={{ width: `var(--ds-icon-${size})`, height: `var(--ds-icon-${size})` }}
      aria-hidden="true"
    >
      {!ready && <Icon name={FALLBACK_ICONS[currency]} size={size} className="size-full" />}
      {picture && (
        <img
          src={picture}
          alt=""
          width={16}
          height={16}
          draggable={false}
          className={joinClasses("size-full object-contain", !ready && "invisible")}
          onLoad={() => setLoaded(picture)}
          onError={() => setLoaded(null)}
        />
      )}
    </span>
  );
}
