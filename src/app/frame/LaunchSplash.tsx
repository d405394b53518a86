import { type ReactNode, useEffect, useState } from "react";
import { useMyMatches } from "@/account/myMatches";
import { useGames } from "@/catalog/online/useGames";
import { systemClock } from "@/core/clock";
import { justUpdated } from "@/core/update/updateMarker";
import { fetchHomeNews } from "@/home/HomeScreen";
import { BootLoader, LAUNCH_MIN_MS } from "../boot/BootLoader";
import type { Screen } from "../boot/LateScreen";

/** Maximum time from the start of the page until the launch screen stops waiting for the list of games. */
const LAUNCH_MAX_MS = 3000;
/** The full bar is seen for this long. */
const COMPLETE_MS = 360;

interface LaunchSplashProps {
  /** What it leads to; one that is fetched comes before it goes. */
  screen: Pick<Screen, "fetch"> | undefined;
  children: ReactNode;
}

/** Goes on with the launch screen until the platform has told which games there are. */
export function LaunchSplash({ screen, children }: LaunchSplashProps) {
  const { loading } = useGames();
  const [mode] = useState<"launch" | "update">(() => (justUpdated() ? "update" : "launch"));
  const [stoodLongEnough, setStoodLongEnough] = useState(!loading || mode === "update");
  const [stoodTooLong, setStoodTooLong] = useState(false);
  // Who comes from a game or from signing in has the launch behind them, and who has waited for the
  // scripts that long is not held up further.
  const [gone, setGone] = useState(
    () => !document.querySelector(".boot") || performance.now() > LAUNCH_MAX_MS,
  );
  const [fetched, setFetched] = useState(() => !screen?.fetch || !document.querySelector(".boot"));
  const complete = fetched && ((!loading && stoodLongEnough) || stoodTooLong);

  useEffect(() => {
    // It has been on the page since before this ran.
    const age = performance.now();
    const stops = [
      systemClock.after(Math.max(0, LAUNCH_MIN_MS - age), () => setStoodLongEnough(true)),
      systemClock.after(Math.max(0, LAUNCH_MAX_MS - age), () => setStoodTooLong(true)),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, []);
  // biome-ignore lint/correctness/useExhaustiveDependencies: only the first screen is waited for.
  useEffect(() => {
    if (!fetched) void screen?.fetch?.().then(() => setFetched(true));
  }, []);
  useEffect(
    () => (complete ? systemClock.after(COMPLETE_MS, () => setGone(true)) : undefined),
    [complete],
  );
  if (gone && fetched) return children;
  return (
    <>
      <BootLoader complete={complete} mode={mode} />
      <EarlyReads />
    </>
  );
}

/** Asks already for what home opens with, so that it need not ask before it can say it. */
function EarlyReads() {
  useMyMatches();
  useEffect(() => {
    // Where the files are on the device, nothing waits for these, and news do not push games aside.
    if (navigator.serviceWorker?.controller) fetchHomeNews();
  }, []);
  return null;
}
