import { type ReactNode, useEffect, useState } from "react";
import { useGames } from "@/catalog/online/useGames";
import { systemClock } from "@/core/clock";
import { justUpdated } from "@/core/updateMarker";
import { BootLoader, LAUNCH_MIN_MS } from "../boot/BootLoader";

/** The full bar is seen for this long. */
const COMPLETE_MS = 360;

/** Goes on with the launch screen until the platform has told which games there are. */
export function LaunchSplash({ children }: { children: ReactNode }) {
  const { loading } = useGames();
  const [mode] = useState<"launch" | "update">(() => (justUpdated() ? "update" : "launch"));
  const [stoodLongEnough, setStoodLongEnough] = useState(!loading || mode === "update");
  const [gone, setGone] = useState(false);
  const complete = !loading && stoodLongEnough;

  useEffect(() => {
    // It has been on the page since before this ran.
    const left = Math.max(0, LAUNCH_MIN_MS - performance.now());
    return systemClock.after(left, () => setStoodLongEnough(true));
  }, []);
  useEffect(
    () => (complete ? systemClock.after(COMPLETE_MS, () => setGone(true)) : undefined),
    [complete],
  );
  return gone ? children : <BootLoader complete={complete} mode={mode} />;
}
