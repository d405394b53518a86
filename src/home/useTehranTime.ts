/*
 * Supplies the current hour and day in Tehran, and sorts an hour into a part of the day for a sky
 * or a greeting. While mounted, a timer refreshes the hour every five minutes; the day changes
 * only on mounting or when the app becomes visible again.
 */
import { useEffect, useState } from "react";
import { onBecomeVisible } from "@/core/appActivity";
import { repeat, systemClock } from "@/core/clock";
import { tehranDay, tehranHour } from "@/core/format";

const LOOK_AGAIN_MS = 300_000;

/** The current hour in Tehran, and the day on which the screen was last opened. */
export function useTehranTime(): { hour: number; day: number } {
  const [hour, setHour] = useState(() => tehranHour(Date.now()));
  const [day, setDay] = useState(() => tehranDay(Date.now()));
  useEffect(() => {
    const look = () => setHour(tehranHour(Date.now()));
    const arrive = () => {
      look();
      // Recommendations change daily, but not while the screen is visible.
      setDay(tehranDay(Date.now()));
    };
    arrive();
    const stops = [onBecomeVisible(arrive), repeat(systemClock, LOOK_AGAIN_MS, look)];
    return () => {
      for (const stop of stops) stop();
    };
  }, []);
  return { hour, day };
}

export function skyAt(hour: number): "dawn" | "day" | "dusk" | "night" {
  if (hour >= 5 && hour < 8) return "dawn";
  if (hour >= 8 && hour < 17) return "day";
  // Hours 20 to 23 and 0 to 4 end up here as night.
  return hour >= 17 && hour < 20 ? "dusk" : "night";
}

/**
 * The limits differ from those of `skyAt`: at 20 the sky is night already, but the greeting is
 * still evening.
 */
export function greetingAt(hour: number): "morning" | "day" | "evening" | "night" {
  if (hour >= 5 && hour < 11) return "morning";
  if (hour >= 11 && hour < 17) return "day";
  return hour >= 17 && hour < 21 ? "evening" : "night";
}
