/*
 * Shows the game list in device mode, with cards built without a server list, and adds the lazily
 * loaded FAQ below it only while offline.
 */
import { useMemo } from "react";
import { useOffline } from "@/core/connection/connectivityContext";
import { latePart } from "@/core/defer/latePart";
import { withTexts } from "@/i18n/texts";
import { useLanguage } from "@/i18n/useFormats";
import { GameLibrary } from "./GameLibrary";
import { libraryCards } from "./libraryCards";

const FoldedFaq = latePart(
  withTexts(() => import("@/social/support/FoldedFaq"), "support", "website"),
  "FoldedFaq",
);

/** The games on this device, shown while the server can't be reached. */
export default function DeviceLibrary({ onBack }: { onBack?: () => void }) {
  const language = useLanguage();
  // No server games are passed, so the cards need rebuilding only when the language changes.
  const games = useMemo(() => libraryCards(language), [language]);
  const offline = useOffline();
  return (
    <GameLibrary device cards={games} onBack={onBack}>
      {offline && <FoldedFaq />}
    </GameLibrary>
  );
}
