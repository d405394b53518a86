import { useEffect, useState } from "react";
import { useAppHistory, useAppLocation } from "@/navigation/router";

export const HUB_TABS = ["play", "ranking", "howto"] as const;

export type HubTab = (typeof HUB_TABS)[number];

/** Reads the page's query: the open tab, a request to set up a bot game, and a mission. */
export function useHubAddress() {
  const history = useAppHistory();
  const { pathname, search } = useAppLocation();
  const query = new URLSearchParams(search);
  const [startsWithBots, setStartsWithBots] = useState(query.get("setup") === "bot");

  const replaceQuery = (change: (next: URLSearchParams) => void) => {
    const next = new URLSearchParams(search);
    change(next);
    const text = next.toString();
    history.replace(pathname + (text && `?${text}`));
  };

  // The request counts once: it must not open the sheet again after a reload, Back or a change of
  // tabs.
  // biome-ignore lint/correctness/useExhaustiveDependencies: only the initial query counts.
  useEffect(() => {
    setStartsWithBots(false);
    if (query.has("setup")) replaceQuery((next) => next.delete("setup"));
  }, []);

  return {
    startsWithBots,
    isForMission: query.get("mission") === "1",
    tab: HUB_TABS.find((tab) => tab === query.get("tab")) ?? "play",
    showTab: (tab: HubTab) =>
      replaceQuery((next) => (tab === "play" ? next.delete("tab") : next.set("tab", tab))),
  };
}
