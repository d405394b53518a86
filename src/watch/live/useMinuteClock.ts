import { useEffect, useState } from "react";
import { onBecomeVisible } from "@/core/appActivity";
import { repeat, systemClock } from "@/core/clock";
import { serverNow, serverTimeCorrected } from "@/core/connection/serverTime";

const MINUTE_MS = 60_000;

/** Epoch milliseconds of the server's clock, updated every minute. */
export function useMinuteClock(): number {
  const [now, setNow] = useState(serverNow);
  useEffect(() => {
    const read = () => setNow(serverNow());
    // A hidden screen still has the time of the last visit.
    setNow((shown) => (Math.abs(serverNow() - shown) < MINUTE_MS ? shown : serverNow()));
    const stops = [
      repeat(systemClock, MINUTE_MS, read),
      onBecomeVisible(read),
      serverTimeCorrected.add(read),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, []);
  return now;
}
