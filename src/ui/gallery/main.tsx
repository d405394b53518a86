/**
 * Shows all components of the kit in all states and both languages, at /src/ui/gallery/ of the
 * development server. Not part of the product.
 */
import "../styles/main.css";
import { createRoot } from "react-dom/client";
import { languageReady } from "@/i18n/language";
import { loadTexts } from "@/i18n/texts";
import { Gallery } from "./Gallery";

await languageReady;
await loadTexts("economy", "profile", "leaderboard", "damavand", "friends", "alliance");
createRoot(document.getElementById("root")!).render(<Gallery />);
