import { directApkUrl, FIXED_PACKAGE, STORE_LINKS } from "@/core/native/storeLinks";
import { useTranslation } from "@/i18n/useTranslation";
import { buttonClasses } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { SiteLayout } from "./SiteLayout";
import { usePageMeta } from "./usePageMeta";

/**
 * Download page of the Android package, for installation without a store. The URL can ask for a
 * version.
 */
export function DirectDownloadPage({ address }: { address: string }) {
  const { t } = useTranslation();
  usePageMeta("directUpdate");

  return (
    <SiteLayout mainId="direct-download">
      <main id="direct-download" className="legal-page landing-container" tabIndex={-1}>
        <header className="legal-heading">
          <h1>{t("appUpdate.directDownload.title")}</h1>
          <p className="legal-intro">{t("appUpdate.directDownload.body")}</p>
        </header>
        <a
          className={buttonClasses({ className: "landing-download" })}
          href={packageAskedFor(address) ?? STORE_LINKS.direct}
        >
          <Icon name="download" size="sm" />
          {t("website.download.direct")}
        </a>
      </main>
    </SiteLayout>
  );
}

function packageAskedFor(address: string): string | null {
  const version = Number(new URL(address, location.origin).searchParams.get("version"));
  // Older versions than the built-in one are refused: a link must not lead to a package with known
  // flaws.
  return version > FIXED_PACKAGE ? directApkUrl(version) : null;
}
