/*
 * Renders the rematch panel to static markup in three phases and checks that a running request is
 * announced exactly once.
 */
import { renderToStaticMarkup } from "react-dom/server";
import { expect, it } from "vitest";
import { applyLanguage } from "@/i18n/language";
import { loadTexts } from "@/i18n/texts";
import { RematchPanel } from "./RematchPanel";
import type { RematchPhase } from "./rematchOffers";

it.each<RematchPhase>([
  { kind: "idle" },
  { kind: "over", reason: "expired" },
  { kind: "incoming", until: 0 },
])("says that a request is being sent: %o", async (phase) => {
  await loadTexts("online");
  await applyLanguage("en");
  const panel = (busy: boolean) =>
    renderToStaticMarkup(
      <RematchPanel
        opponent={{ name: "Sara" }}
        phase={phase}
        busy={busy}
        onAccept={() => {}}
        onDecline={() => {}}
        onPlayAgain={() => {}}
      />,
    );
  expect(panel(false)).not.toContain("Sending");
  // Two places can say it: the status line for an incoming offer, and the play-again button in the
  // other two phases. Both at once would fail here.
  expect(panel(true).match(/Sending/g)).toHaveLength(1);
});
