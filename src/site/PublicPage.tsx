import { useLayoutEffect } from "react";
import { documentRouteOf } from "@/catalog/paths";
import { ContactPage } from "./ContactPage";
import { DirectDownloadPage } from "./DirectDownloadPage";
import { LegalPage } from "./LegalPage";

/** Renders a public page instead of the application. */
export default function PublicPage({ address }: { address: string }) {
  useLayoutEffect(showAddressedSection, []);
  const name = documentRouteOf(address);
  if (name === "contact") return <ContactPage />;
  if (name === "directUpdate") return <DirectDownloadPage address={address} />;
  return name && <LegalPage document={name} />;
}

/**
 * When the browser looked for the section, it didn't exist yet. Persian pages arrive complete from
 * the server, so there the position is already right.
 */
function showAddressedSection(): void {
  if (window.scrollY > 0 && document.documentElement.lang === "fa") return;
  const id = location.hash.slice(1);
  if (id) document.querySelector(`.legal-copy > #${CSS.escape(id)}`)?.scrollIntoView();
}
