import { type ReactNode, useState } from "react";
import { latePart } from "@/core/defer/latePart";
import { isNativePlatform } from "@/core/native/nativeShell";
import { withTexts } from "@/i18n/texts";
import { Gated } from "./Gated";

/** Undefined in browsers, so that they don't load it. */
const StoreUpdates =
  isNativePlatform() &&
  latePart(
    withTexts(() => import("../native/StoreUpdates"), "appUpdate"),
    "StoreUpdates",
  );

/** Closes the online screens if the server requires a newer Android version. */
export function UpdateRequiredLock({ children }: { children: ReactNode }) {
  const [locked, setLocked] = useState(false);
  return (
    <>
      <Gated closed={locked} testId="update-locked-app">
        {children}
      </Gated>
      {StoreUpdates && <StoreUpdates onLock={setLocked} />}
    </>
  );
}
