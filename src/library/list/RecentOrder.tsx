import { useEffect, useMemo } from "react";
import { useMyMatches } from "@/account/myMatches";
import { useTranslation } from "@/i18n/useTranslation";
import { recentGameOrder, useDeviceActivity } from "@/progress/deviceActivity";
import { SAVED_SLOTS } from "@/progress/savedSlots";
import { LibraryLine } from "./LibraryLine";

interface RecentOrderProps {
  offline: boolean;
  /** Called with the game ids, last played first. */
  onOrder: (gameIds: readonly string[]) => void;
}

/** Loads the order of recently played games, with a notice if it is incomplete. */
export default function RecentOrder({ offline, onOrder }: RecentOrderProps) {
  const { t } = useTranslation();
  const { matches, loading, failed } = useMyMatches();
  const activity = useDeviceActivity(SAVED_SLOTS);
  const recent = useMemo(() => recentGameOrder(matches, activity), [matches, activity]);
  useEffect(() => onOrder(recent), [recent, onOrder]);
  if (failed && !offline) return <LibraryLine>{t("savedGames.recentFailed")}</LibraryLine>;
  return (
    recent.length === 0 && !loading && <LibraryLine>{t("savedGames.recentEmpty")}</LibraryLine>
  );
}
