import type { ComponentProps } from "react";

interface LogoProps extends Omit<ComponentProps<"img">, "src" | "srcSet" | "alt"> {
  /** Omit it if text next to the logo says the name. */
  label?: string;
}

export function Logo({ label = "", sizes = "192px", ...rest }: LogoProps) {
  return (
    <img
      width={768}
      height={258}
      decoding="async"
      draggable={false}
      {...rest}
      src="/brand/tarnivo-header-logo-384.webp"
      srcSet="/brand/tarnivo-header-logo-384.webp 384w, /brand/tarnivo-header-logo-768.webp 768w"
      sizes={sizes}
      alt={label}
    />
  );
}
