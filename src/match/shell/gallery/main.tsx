/**
 * The frame around tables on show, with every kind of seating, turn and result. The development
 * server shows it at /src/match/shell/gallery/; it is no part of the product.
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
