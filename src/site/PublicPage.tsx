import { useLayoutEffect } from "react";
import { documentRouteOf } from "@/catalog/paths";
import { ContactPage } from "./ContactPage";
import { DirectDownloadPage } from "./DirectDownloadPage";
import { LegalPage } from "./LegalPage";

/** The public page at an address, which stands in the application's place while the page lives. */
export default function PublicPage({ address }: { address: string }) {
  useLayoutEffect(showAddressedSection, []);
  const name = documentRouteOf(address);
  if (name === "contact") return <ContactPage />;
  if (name === "directUpdate") return <DirectDownloadPage address={address} />;
  return name && <LegalPage document={name} />;
}

/**
 * The browser may have looked for the section before there was one. The host sends pages in Persian:
 * whoever reads them in that language already stays where they are.
 */
function showAddressedSection(): void {
  if (window.scrollY > 0 && document.documentElement.lang === "fa") return;
  const id = location.hash.slice(1);
  if (id) document.querySelector(`.legal-copy > #${CSS.escape(id)}`)?.scrollIntoView();
}
