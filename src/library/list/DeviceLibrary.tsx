import { useMemo } from "react";
import { useLanguage } from "@/i18n/useFormats";
import { GameLibrary } from "./GameLibrary";
import { libraryCards } from "./libraryCards";

/** The games of this device, for when the server cannot be had. */
export default function DeviceLibrary({ onBack }: { onBack?: () => void }) {
  const language = useLanguage();
  const games = useMemo(() => libraryCards(language), [language]);
  return <GameLibrary device cards={games} onBack={onBack} />;
}
