// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it } from "vitest";
import { ConnectivityContext } from "@/core/connection/connectivityContext";
import { createMemoryHistory } from "@/navigation/memoryHistory";
import { HistoryContext } from "@/navigation/router";
import { BackButton } from "./BackButton";

Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

it.each([
  [["/profile", "/settings", "/settings/help"], "/settings"],
  [["/profile", "/friends"], "/profile"],
  [["/friends", "/g/chess/bot"], "/"],
])(
  "offline, Back leads from %j to %s, the same as online if that screen works offline",
  async (way, back) => {
    const history = createMemoryHistory("/");
    for (const address of way) history.push(address);
    const root = createRoot(document.createElement("div"));
    await act(async () =>
      root.render(
        <ConnectivityContext value={{ offline: true, probing: false, retry() {} }}>
          <HistoryContext value={history}>
            <BackButton />
          </HistoryContext>
        </ConnectivityContext>,
      ),
    );
    window.dispatchEvent(new PopStateEvent("popstate", { state: "tarnivo.spare" }));
    expect(history.current().location.pathname).toBe(back);
    await act(async () => root.unmount());
  },
);
