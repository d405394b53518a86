// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it, vi } from "vitest";
import { applyLanguage } from "@/i18n/language";
import { loadTexts } from "@/i18n/texts";
import { testSeats } from "../shell/testSeats";
import { TableTalk } from "./TableTalk";

it("announces the others' messages to screen readers in the current language", async () => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  await loadTexts("match", "online");
  await applyLanguage("en");
  document.body.innerHTML = '<div id="root"></div>';
  const root = createRoot(document.getElementById("root")!);
  const table = { seats: testSeats(2), seatColors: [], outcome: null };
  const heard = (playerId: number, aside = false) => {
    // The name is left empty and the account id null, so the expected "P2" has to come from the
    // seat that is found by `playerId`.
    const from = { publicId: null, playerId, name: "" };
    const notice = { id: `${playerId}`, kind: "quick", body: "nice", from, aside };
    act(() =>
      root.render(
        <TableTalk table={table} notices={[notice]} onDismiss={vi.fn()} onSend={() => true} />,
      ),
    );
    // Finds the first status element in the document, which is the hidden paragraph at the start
    // of `TableTalk`.
    return document.querySelector('[role="status"]')?.textContent;
  };
  expect(heard(2)).toBe("P2: Great move! 👏");
  // Nothing but the sender has changed, so the silence comes from the seat being the user's own;
  // the next case is silenced by `aside`.
  expect(heard(1)).toBe("");
  expect(heard(2, true)).toBe("");
  act(() => root.unmount());
});
