// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it } from "vitest";
import { createMemoryHistory } from "@/navigation/memoryHistory";
import { LocationContext, useAppLocation } from "@/navigation/router";
import { FullScreenGate } from "@/ui/overlays/FullScreenGate";
import { KeptScreen } from "./KeptScreen";

Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

it("removes its gates and locks while another screen is shown", () => {
  document.body.innerHTML = '<div id="root"></div>';
  const mount = document.getElementById("root") as HTMLElement;
  const root = createRoot(mount);
  const history = createMemoryHistory("/games");
  const show = (active: boolean) =>
    act(() =>
      root.render(
        <LocationContext value={history.current().location}>
          <KeptScreen active={active}>
            <FullScreenGate label="offline">
              <Place />
            </FullScreenGate>
          </KeptScreen>
        </LocationContext>,
      ),
    );
  const gate = () => document.querySelector<HTMLElement>('[role="dialog"]');

  show(true);
  expect([gate()?.textContent, mount.inert]).toEqual(["/games", true]);
  history.push("/g/chess/bot");
  show(false);
  expect([gate()?.style.display, mount.inert]).toEqual(["none", false]);
  history.back();
  show(true);
  expect([gate()?.style.display, mount.inert]).toEqual(["", true]);
  expect(gate()?.textContent).toBe("/games");
});

function Place() {
  return useAppLocation().pathname;
}
