/*
 * Draws a picture that links to the registry's page in a new tab, together with a hint that
 * describes the link. The connection decides both parts: offline the link loses its `href`, and
 * the hint, otherwise meant for screen readers alone, becomes visible with another text.
 */
import { useOffline } from "@/core/connection/connectivityContext";
import { useTranslation } from "@/i18n/useTranslation";
import { Picture } from "@/ui/artwork/Picture";
import { TRUST_SEAL_IMAGE } from "./publicAddresses";

const SEAL_PX = 56;

/** Link to the business registry, which requires a referrer. */
export function TrustSeal({ url }: { url: string }) {
  const { t } = useTranslation();
  // An anchor without `href` is no longer a link to assistive technology and drops out of the tab
  // order. The explicit `role`, `aria-disabled` and `tabIndex` make up for that offline.
  const offline = useOffline();
  const name = t("website.enamad.name");
  return (
    <div className="landing-footer-trust">
      <a
        className="landing-trust-seal"
        aria-label={name}
        aria-describedby="landing-enamad-hint"
        href={offline ? undefined : url}
        // biome-ignore lint/security/noBlankTarget: the registry's page must be able to check its opener.
        target="_blank"
        rel="opener"
        referrerPolicy="origin"
        role={offline ? "link" : undefined}
        aria-disabled={offline || undefined}
        tabIndex={0}
      >
        <span className="landing-trust-seal-art">
          <Picture
            src={TRUST_SEAL_IMAGE}
            width={SEAL_PX}
            height={SEAL_PX}
            loading="lazy"
            referrerPolicy="origin"
            alt={name}
            fallback={t("website.enamad.shortName")}
          />
        </span>
      </a>
      <p id="landing-enamad-hint" className={offline ? undefined : "sr-only"}>
        {t(offline ? "website.enamad.offline" : "website.enamad.hint")}
      </p>
    </div>
  );
}
