import type { ComponentProps } from "react";
import { isNativePlatform } from "@/core/native/nativeShell";

/**
 * A link to another site. Opens a new tab in browsers; the Android application handles links
 * itself.
 */
export function OutsideLink(props: ComponentProps<"a">) {
  const ownTab = !isNativePlatform() && { target: "_blank", rel: "noopener noreferrer" };
  return <a {...ownTab} {...props} />;
}
