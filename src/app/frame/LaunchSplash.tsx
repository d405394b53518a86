import { type ReactNode, useEffect, useState } from "react";
import { useMyMatches } from "@/account/myMatches";
import { useGames } from "@/catalog/online/useGames";
import { returnsToMatch } from "@/catalog/paths";
import { systemClock } from "@/core/clock";
import { justUpdated } from "@/core/update/updateMarker";
import { fetchHomeNews } from "@/home/HomeScreen";
import { useAppLocation } from "@/navigation/router";
import { BootLoader, LAUNCH_MIN_MS } from "../boot/BootLoader";
import type { Screen } from "../boot/LateScreen";

/** Maximum time from the start of the page until the launch screen stops waiting for the list of games. */
const LAUNCH_MAX_MS = 3000;
/** How long the full progress bar is shown. */
const COMPLETE_MS = 360;

interface LaunchSplashProps {
  /** The first screen, which is loaded before the launch screen disappears. */
  screen: Pick<Screen, "fetch"> | undefined;
  children: ReactNode;
}

/** Keeps the launch screen until the list of games has loaded. */
export function LaunchSplash({ screen, children }: LaunchSplashProps) {
  const games = useGames();
  const { search } = useAppLocation();
  const loading = games.loading && !returnsToMatch(search);
  const [mode] = useState<"launch" | "update">(() => (justUpdated() ? "update" : "launch"));
  const [stoodLongEnough, setStoodLongEnough] = useState(!loading || mode === "update");
  const [stoodTooLong, setStoodTooLong] = useState(false);
  // Skipped if the launch screen is already gone, or if loading the scripts took very long.
  const [gone, setGone] = useState(
    () => !document.querySelector(".boot") || performance.now() > LAUNCH_MAX_MS,
  );
  const [fetched, setFetched] = useState(() => !screen?.fetch || !document.querySelector(".boot"));
  const complete = fetched && ((!loading && stoodLongEnough) || stoodTooLong);

  useEffect(() => {
    // The boot screen has been visible since the page was opened.
    const age = performance.now();
    const stops = [
      systemClock.after(Math.max(0, LAUNCH_MIN_MS - age), () => setStoodLongEnough(true)),
      systemClock.after(Math.max(0, LAUNCH_MAX_MS - age), () => setStoodTooLong(true)),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, []);
  // biome-ignore lint/correctness/useExhaustiveDependencies: waits only for the first screen.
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

/** Starts requests that the home screen needs. */
function EarlyReads() {
  useMyMatches();
  useEffect(() => {
    // On first visits, the downloads have priority, and late news would move the games.
    if (navigator.serviceWorker?.controller) fetchHomeNews();
  }, []);
  return null;
}
