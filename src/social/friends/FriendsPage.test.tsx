// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it, vi } from "vitest";
import { sessionToken } from "@/core/session/sessionToken";
import { applyLanguage } from "@/i18n/language";
import { loadTexts } from "@/i18n/texts";
import { createMemoryHistory } from "@/navigation/memoryHistory";
import { HistoryContext, LocationContext } from "@/navigation/router";
import { OpenChatDrawerContext } from "../chat/chatDrawer";
import FriendsPage from "./FriendsPage";

it("shows the requests when a notification leads to the page that is already open", async () => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  const incoming = [{ publicId: "ab12cd", name: "Lina" }];
  vi.stubGlobal("fetch", async () => Response.json({ incoming }));
  await loadTexts("friends", "profile");
  await applyLanguage("en");
  sessionToken.set("one");
  const history = createMemoryHistory("/friends?tab=requests");
  const page = document.body.appendChild(document.createElement("div"));
  const root = createRoot(page);
  const show = () =>
    act(async () =>
      root.render(
        <HistoryContext value={history}>
          <LocationContext value={history.current().location}>
            <OpenChatDrawerContext value={() => {}}>
              <FriendsPage />
            </OpenChatDrawerContext>
          </LocationContext>
        </HistoryContext>,
      ),
    );
  const tabs = () => [...page.querySelectorAll<HTMLElement>("[role=tab]")];
  const chosen = () => tabs().findIndex((tab) => tab.getAttribute("aria-selected") === "true");

  await show();
  await vi.waitFor(() => expect(page.textContent).toContain("Lina"));
  expect(chosen()).toBe(1);
  await act(async () => tabs()[0]!.click());
  expect(chosen()).toBe(0);
  history.push("/friends?tab=requests");
  await show();
  expect(chosen()).toBe(1);
  act(() => root.unmount());
});
