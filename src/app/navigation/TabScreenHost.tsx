import { type ReactNode, useState } from "react";
import { useAppLocation } from "@/navigation/router";
import { LateScreen, type Screen } from "../boot/LateScreen";
import { KeptScreen } from "./KeptScreen";
import { useScrollPlace } from "./scrollPlace";
import { NAV_TABS, type TabId, tabAtRoot } from "./tabs";

interface TabScreenHostProps {
  screens: Record<TabId, Screen>;
  /** Shown while a tab's screen is loading. */
  loader: ReactNode;
  /** All other screens. */
  children: ReactNode;
}

/** Renders the screens of the tabs. Each stays mounted after the first visit, to keep its state. */
export function TabScreenHost({ screens, loader, children }: TabScreenHostProps) {
  const { pathname } = useAppLocation();
  const active = tabAtRoot(pathname);
  const [visited, setVisited] = useState<readonly TabId[]>([]);
  if (active && !visited.includes(active)) setVisited([...visited, active]);
  useScrollPlace(active, { keepOthers: true });

  return (
    <>
      {NAV_TABS.filter(({ id }) => visited.includes(id)).map(({ id }) => {
        const TabScreen = screens[id];
        return (
          <KeptScreen key={id} active={id === active}>
            <LateScreen screen={TabScreen} loader={loader}>
              <TabScreen />
            </LateScreen>
          </KeptScreen>
        );
      })}
      {active === null && children}
    </>
  );
}
