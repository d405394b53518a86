import { useEffect } from "react";
import { lazyWithPreload } from "@/core/late/lazyLoad";
import { useUpdateState } from "@/core/update/useUpdate";
import { useTranslation } from "@/i18n/useTranslation";
import { loadApp } from "../loadApp";
import { BootLoader } from "./BootLoader";
import { LateScreen } from "./LateScreen";
import { PortraitGate } from "./PortraitGate";

export const App = lazyWithPreload(loadApp);

/** What the page is: the application, from this screen on. */
export function RootChooser({ initialRoute }: { initialRoute: string }) {
  return (
    <PortraitGate>
      <AppTitle />
      <UpdateLoader />
      <LateScreen screen={App} loader={<BootLoader />} isApp>
        <App initialRoute={initialRoute} />
      </LateScreen>
    </PortraitGate>
  );
}

/** Names the page after the application; its screens are nothing to search for. */
function AppTitle() {
  const { t } = useTranslation();
  const name = t("app.name");
  useEffect(() => {
    document.title = name;
    if (document.querySelector('meta[name="robots"]')) return;
    const robots = Object.assign(document.createElement("meta"), {
      name: "robots",
      content: "noindex",
    });
    document.head.append(robots);
    return () => robots.remove();
  }, [name]);
  return null;
}

function UpdateLoader() {
  return useUpdateState() === "applying" && <BootLoader mode="update" />;
}
