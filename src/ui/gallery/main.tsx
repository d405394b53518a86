/**
 * The component kit on show, for whoever works on it: every component in every state, in both
 * languages. The development server shows it at /src/ui/gallery/; it is no part of the product.
 */
import "../styles/main.css";
import { createRoot } from "react-dom/client";
import { languageReady } from "@/i18n/language";
import { loadTexts } from "@/i18n/texts";
import { Gallery } from "./Gallery";

await languageReady;
await loadTexts("economy", "profile", "leaderboard", "damavand", "friends", "alliance");
createRoot(document.getElementById("root")!).render(<Gallery />);
