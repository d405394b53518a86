/*
 * Builds the main navigation from NAV_TABS and puts the chat between the first tab and the rest.
 * Labels, icons and badges are prepared here, while NavBar reports intent and presses back by id.
 * The chat id isn't a route: it opens the drawer, and the other ids change the path or scroll.
 */
import { lateJourney } from "@/analytics/lateJourney";
import { useStore } from "@/core/useStore";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppLocation } from "@/navigation/router";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import type { ChatDrawerState } from "@/social/chat/chatDrawer";
import { waitingApplications } from "@/social/pending/waitingApplications";
import { scrollBehavior } from "@/ui/foundations/motion";
import { NavBar } from "@/ui/navigation/NavBar";
import { NavIcon } from "@/ui/navigation/NavIcon";
import { screenTransitions } from "../navigation/screenTransition";
import { type AppTab, NAV_TABS, type TabId, tabOfPath } from "../navigation/tabs";
import { tabScreens } from "../routes/firstOfflineScreens";

const tabs: readonly AppTab[] = NAV_TABS;

interface TabBarProps {
  chat: ChatDrawerState;
  /** Called when a press on the chat is likely. */
  onChatIntent: () => void;
}

export function TabBar({ chat, onChatIntent }: TabBarProps) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const { pathname } = useAppLocation();
  // The cast relies on onNavigate handling "chat" first, because the chat is added by hand below
  // and not looked up in tabs.
  const tabOf = (id: string) => tabs.find((tab) => tab.id === id) as AppTab;
  const { isOpen, unread } = chat;
  // Tabs missing here fall back to 0 below and get no badge label.
  const waiting: Partial<Record<TabId, number>> = { alliances: useStore(waitingApplications) };
  const [home, ...others] = NAV_TABS.map(({ id, label, icon }) => {
    const section = t(label);
    const count = waiting[id] ?? 0;
    return {
      value: id as TabId | "chat",
      label: section,
      icon: <NavIcon name={icon} />,
      badge: count,
      badgeLabel: count > 0 ? t("nav.pendingCount", { section, count }) : undefined,
    };
  });
  return (
    <NavBar<TabId | "chat">
      label={t("nav.primary")}
      value={tabOfPath(pathname)}
      destinations={[
        home!,
        {
          value: "chat",
          label: t("nav.chat"),
          icon: <NavIcon name="chat" />,
          badge: unread,
          badgeLabel: unread > 0 ? t("chat.drawer.unreadCount", { count: unread }) : undefined,
          expanded: isOpen,
        },
        ...others,
      ]}
      onIntent={(id) => (id === "chat" ? onChatIntent() : tabScreens[id].preload?.())}
      onNavigate={(id) => {
        // Counted before the branches, so chat presses and presses on the current tab are
        // included.
        lateJourney.use((journey) => journey.tap(`nav_${id}`));
        if (id === "chat") return chat.open();
        const { path } = tabOf(id);
        // Pressing the tab whose path is shown scrolls up without navigating; from a deeper path
        // the same press goes to the tab's own path.
        if (path === pathname) return window.scrollTo({ top: 0, behavior: scrollBehavior() });
        // Marked before navigate, so that the mark is set when the path changes.
        screenTransitions.markTabNavigation();
        navigate(path);
      }}
    />
  );
}
