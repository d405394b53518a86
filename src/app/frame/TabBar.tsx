import { useTranslation } from "@/i18n/useTranslation";
import { useAppLocation } from "@/navigation/router";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { lateJourney } from "@/offline/journey/lateJourney";
import { NavBar } from "@/ui/navigation/NavBar";
import { NavIcon } from "@/ui/navigation/NavIcon";
import { screenTransitions } from "../navigation/screenTransition";
import { type AppTab, NAV_TABS, type TabId, tabOfPath } from "../navigation/tabs";
import { tabScreens } from "../routes/offlineScreens";

const tabs: readonly AppTab[] = NAV_TABS;

/** The bar at the foot, with one place for each tab. */
export function TabBar() {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const { pathname } = useAppLocation();
  const tabOf = (id: string) => tabs.find((tab) => tab.id === id) as AppTab;
  return (
    <NavBar<TabId>
      label={t("nav.primary")}
      value={tabOfPath(pathname)}
      destinations={NAV_TABS.map(({ id, label, icon }) => ({
        value: id,
        label: t(label),
        icon: <NavIcon name={icon} />,
      }))}
      onIntent={(id) => tabScreens[id].preload?.()}
      onNavigate={(id) => {
        lateJourney.use((journey) => journey.tap(`nav_${id}`));
        screenTransitions.markTabNavigation();
        navigate(tabOf(id).path);
      }}
    />
  );
}
