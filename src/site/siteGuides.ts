import { useEffect, useState } from "react";
import { catalogGames, gameCatalog } from "@/catalog/games";
import { isBrowserOffline } from "@/core/connection/connectivityContext";
import { isRecord } from "@/core/isRecord";
import { isNativePlatform } from "@/core/native/nativeShell";
import { blogPageUrl } from "./publicAddresses";

/** A game that has a guide in the blog. */
export interface SiteGuide {
  game: string;
  /** In Persian, like the guide. */
  name: string;
  url: string;
}

const SITE_GUIDES_URL = "/blog/guides.json";

const ALL_GUIDES = gameCatalog.map(({ id }) => guideOf(id));

/** The guides of the blog; none while offline. */
export function useSiteGuides(): readonly SiteGuide[] {
  const [guides, setGuides] = useState<readonly SiteGuide[]>(ALL_GUIDES);
  useEffect(() => {
    if (isNativePlatform() || isBrowserOffline()) {
      setGuides([]);
      return;
    }
    const leaving = new AbortController();
    fetch(SITE_GUIDES_URL, { credentials: "omit", signal: leaving.signal })
      .then((answer) => (answer.ok ? answer.json() : null))
      .then((list) => {
        const known = parseSiteGuides(list);
        if (known.length > 0 && !leaving.signal.aborted) setGuides(known);
      })
      // If the list is missing, assume that every game has a guide.
      .catch(() => {});
    return () => leaving.abort();
  }, []);
  return guides;
}

export function parseSiteGuides(value: unknown): SiteGuide[] {
  if (!isRecord(value) || !Array.isArray(value.fa)) return [];
  const games = value.fa.map((entry: unknown) => (isRecord(entry) ? String(entry.game) : ""));
  return [...new Set(games)].filter((game) => catalogGames.has(game)).map(guideOf);
}

function guideOf(game: string): SiteGuide {
  return { game, name: catalogGames.get(game)!.names.fa, url: blogPageUrl(game) };
}
