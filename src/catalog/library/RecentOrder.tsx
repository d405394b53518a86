import { useEffect, useMemo } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { type PlayedMatches, recentGameOrder, useDeviceActivity } from "../deviceActivity";
import { SAVED_SLOTS } from "../savedSlots";
import { LibraryLine } from "./LibraryLine";

interface RecentOrderProps {
  history: PlayedMatches | null;
  historyFailed: boolean;
  /** Gets the game ids, the last played first. */
  onOrder: (gameIds: readonly string[]) => void;
}

/** Finds out what was played last, and says where that is not known in full. */
export default function RecentOrder({ history, historyFailed, onOrder }: RecentOrderProps) {
  const { t } = useTranslation();
  const activity = useDeviceActivity(SAVED_SLOTS);
  const recent = useMemo(() => recentGameOrder(history, activity), [history, activity]);
  useEffect(() => onOrder(recent), [recent, onOrder]);
  if (historyFailed) return <LibraryLine>{t("savedGames.recentFailed")}</LibraryLine>;
  return recent.length === 0 && <LibraryLine>{t("savedGames.recentEmpty")}</LibraryLine>;
}
