// @vitest-environment happy-dom
import { renderToString } from "react-dom/server";
import { expect, it } from "vitest";
import { SettingsProvider } from "@/account/settings/SettingsProvider";
import { registration } from "@/core/session/registration";
import { sessionToken } from "@/core/session/sessionToken";
import { createMemoryHistory } from "@/navigation/memoryHistory";
import { HistoryContext, LocationContext, RouteParamsContext } from "@/navigation/router";
import SettingsSectionPage from "./SettingsSectionPage";

// Each case's flag is used twice: as the provider's `deviceOnly` and as the expected presence of a
// switch.
it.each([
  ["waits for the account's settings", false],
  ["shows its switches without a network", true],
])("a section %s", (_, offline) => {
  registration.mark("1|a");
  // Makes the page render for a member. A visitor's sections don't include "notifications", so
  // there would be no such section to show.
  sessionToken.set("1|a");
  const history = createMemoryHistory("/settings/notifications");
  // Rendering to a string runs no effects, so this checks the very first output, before any schema
  // could arrive.
  const page = renderToString(
    <HistoryContext value={history}>
      <LocationContext value={history.current().location}>
        <RouteParamsContext value={{ section: "notifications" }}>
          <SettingsProvider deviceOnly={offline}>
            <SettingsSectionPage />
          </SettingsProvider>
        </RouteParamsContext>
      </LocationContext>
    </HistoryContext>,
  );
  // While the account's settings are awaited, a skeleton stands where the switches will be.
  expect(page.includes('role="switch"')).toBe(offline);
});
