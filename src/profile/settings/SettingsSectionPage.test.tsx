// @vitest-environment happy-dom
import { renderToString } from "react-dom/server";
import { expect, it } from "vitest";
import { DEFAULT_SETTINGS } from "@/account/settings/settingsValues";
import { SettingsContext, type SettingsState } from "@/account/settings/useSettings";
import { ConnectivityContext } from "@/core/connection/connectivityContext";
import { sessionToken } from "@/core/session/sessionToken";
import { createMemoryHistory } from "@/navigation/memoryHistory";
import { HistoryContext, LocationContext, RouteParamsContext } from "@/navigation/router";
import SettingsSectionPage from "./SettingsSectionPage";

it.each([
  ["waits for the account's settings", false],
  ["shows its switches without a network", true],
])("a section %s", (_, offline) => {
  sessionToken.set("1|a");
  const history = createMemoryHistory("/settings/notifications");
  const settings = { status: "loading", schema: null, values: {}, settings: DEFAULT_SETTINGS };
  const page = renderToString(
    <HistoryContext value={history}>
      <LocationContext value={history.current().location}>
        <RouteParamsContext value={{ section: "notifications" }}>
          <ConnectivityContext value={{ offline, probing: false, retry() {} }}>
            <SettingsContext value={settings as unknown as SettingsState}>
              <SettingsSectionPage />
            </SettingsContext>
          </ConnectivityContext>
        </RouteParamsContext>
      </LocationContext>
    </HistoryContext>,
  );
  expect(page.includes('role="switch"')).toBe(offline);
});
