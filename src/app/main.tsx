import "@/ui/styles/main.css";
import { lazy, StrictMode, Suspense } from "react";
import { createRoot } from "react-dom/client";
import { languageReady } from "@/i18n/language";
import { loadApp } from "./loadApp";

const App = lazy(loadApp);

await languageReady;
createRoot(document.getElementById("root")!).render(
  <StrictMode>
    <Suspense>
      <App initialRoute={location.pathname + location.search} />
    </Suspense>
  </StrictMode>,
);
