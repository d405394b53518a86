import type { ComponentProps } from "react";
import { isNativePlatform } from "@/core/native/nativeShell";

/** Leads to another application: in a tab of its own, or the way that the native shell opens it. */
export function OutsideLink(props: ComponentProps<"a">) {
  const ownTab = !isNativePlatform() && { target: "_blank", rel: "noopener noreferrer" };
  return <a {...ownTab} {...props} />;
}
