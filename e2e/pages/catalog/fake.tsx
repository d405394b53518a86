/*
 * Renders the real library and hub screens with made-up data, built from the local game catalog
 * and a few switches in the address. Callbacks that would leave the screen do nothing, go back in
 * the history or write to the console.
 */
import { useMemo } from "react";
import { useLanguage } from "@/i18n/useFormats";
import { GameHub } from "@/catalog/hub/GameHub";
import { GameLibrary } from "@/catalog/library/GameLibrary";
import { libraryCards } from "@/catalog/library/libraryCards";
import { gameCatalog, seatCountsOf } from "@/catalog/games";
import { useRouteGameId } from "@/account/navigation/router";
import { DEVICE_PROFILES } from "@/runtime/device/profiles";
import { sessionToken } from "@/core/sessionToken";

export function FakeLibrary() {
  const language = useLanguage();
  const cards = useMemo(() => libraryCards(language).map((c) => {
    // Each card must have an entry in the catalog, or reading `g.solo` throws.
    const g = gameCatalog.find((x) => x.id === c.id)!;
    // One game is marked unavailable, so the list shows both kinds of card.
    return { ...c, coming: false, available: c.id !== "ludo", solo: g.solo, bot: g.bot, localSeatCounts: g.modes.includes("local") ? seatCountsOf(g) : [] };
  }), [language]);
  return <GameLibrary cards={cards} device={location.search.includes("device")} />;
}
export function FakeHub() {
  const id = useRouteGameId()!;
  const g = gameCatalog.find((x) => x.id === id)!;
  const d = DEVICE_PROFILES[id];
  const signedIn = sessionToken.get() !== null;
  // `onStart` only logs its arguments as JSON, which makes the chosen settings readable from the
  // console.
  return <GameHub signedIn={signedIn} onBack={() => history.back()} onResume={() => {}} onStart={(...a) => console.log("warning", JSON.stringify(a))} onRequireLogin={() => {}}
    profile={{ id, names: g.names, modes: g.modes, capacity: d?.capacity ?? g.players, roomSeatCounts: seatCountsOf(g), localSeatCounts: d?.localSeatCounts ?? [], botSeatCounts: d?.botSeatCounts ?? [], requiresPrivacyHandoff: false, popularity: 1, online: null, availability: { available: true, matchmaking: true, ranked: location.search.includes("ranked"), status: "open" }, ranking: null, presentation: { hubKey: g.hubKey, artwork: g.artwork, categories: g.categories, featured: true, handoverMs: 0, supportsRematch: true, supportsSpectators: true } }} />;
}
