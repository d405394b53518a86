/**
 * Shows the table layout with all kinds of seats, turns and results. The development server serves
 * it at /src/match/shell/gallery/; it isn't part of the build.
 */
import "@/ui/styles/main.css";
import { createRoot } from "react-dom/client";
import { SettingsProvider } from "@/account/settings/SettingsProvider";
import { languageReady } from "@/i18n/language";
import { loadTexts } from "@/i18n/texts";
import { FixtureTable } from "./FixtureTable";

await languageReady;
await loadTexts("match", "tables", "settings", "play", "online");
createRoot(document.getElementById("root")!).render(
  <SettingsProvider deviceOnly>
    <FixtureTable scene={location.hash.slice(1)} />
  </SettingsProvider>,
);
