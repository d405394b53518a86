import { useEffect, useMemo } from "react";
import { useMyMatches } from "@/account/myMatches";
import { useTranslation } from "@/i18n/useTranslation";
import { recentGameOrder, useDeviceActivity } from "@/progress/deviceActivity";
import { SAVED_SLOTS } from "@/progress/savedSlots";
import { LibraryLine } from "./LibraryLine";

interface RecentOrderProps {
  offline: boolean;
  /** Gets the game ids, the last played first. */
  onOrder: (gameIds: readonly string[]) => void;
}

/** Finds out what was played last, and says where that is not known in full. */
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
