import { paths } from "@/catalog/paths";
import { useOffline } from "@/core/connection/connectivityContext";
import { isNativePlatform } from "@/core/native/nativeShell";
import { useDateTimeFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { OfficialChannels } from "@/ui/contact/OfficialChannels";
import { Icon } from "@/ui/icons/Icon";
import { Logo } from "@/ui/surfaces/Logo";
import { LANDING_NAV } from "./landingNav";
import { BLOG_CATALOG_URL, BLOG_URL, TRUST_SEAL_URL } from "./publicAddresses";
import type { SiteGuide } from "./siteGuides";
import { TrustSeal } from "./TrustSeal";

const LEGAL_LINKS = [
  { href: paths.terms, title: "legal.terms.title" },
  { href: paths.privacy, title: "legal.privacy.title" },
  { href: paths.accountHelp, title: "auth.footer.help" },
  { href: paths.contact, title: "website.contact.title" },
];

interface SiteFooterProps {
  mainId: string;
  isLanding: boolean;
  guides: readonly SiteGuide[];
}

export function SiteFooter({ mainId, isLanding, guides }: SiteFooterProps) {
  const { t } = useTranslation();
  const year = useDateTimeFormat({ year: "numeric" });
  return (
    <footer className="landing-footer">
      <div className="landing-container">
        <div className="landing-footer-grid">
          <div className="landing-footer-brand">
            <Logo
              className="landing-footer-logo"
              sizes="128px"
              loading="lazy"
              label={t("app.name")}
            />
            <p>{t("website.footerTagline")}</p>
            {isLanding && <OfficialChannels compact />}
            {TRUST_SEAL_URL && <TrustSeal url={TRUST_SEAL_URL} />}
          </div>
          <ExploreColumn />
          {guides.length > 0 && <GuidesColumn guides={guides} />}
          <nav aria-labelledby="landing-footer-legal">
            <h2 id="landing-footer-legal">{t("website.footerLegal")}</h2>
            <LinkList links={LEGAL_LINKS} />
          </nav>
        </div>
        <div className="landing-footer-bottom">
          {/* The page may have been built in another year. */}
          <span suppressHydrationWarning>{t("website.footerRights", { year: yearOf(year) })}</span>
          <a className="landing-footer-top" href={`#${mainId}`}>
            {t("website.backToTop")}
            <Icon name="chevronUp" size="sm" />
          </a>
        </div>
      </div>
    </footer>
  );
}

function ExploreColumn() {
  const { t } = useTranslation();
  const offline = useOffline();
  const links = [...LANDING_NAV];
  if (!isNativePlatform()) {
    links.push({ href: BLOG_URL, title: "website.blogNav" });
    if (!offline) links.push({ href: BLOG_CATALOG_URL, title: "website.gameCatalog" });
  }
  return (
    <nav aria-labelledby="landing-footer-explore">
      <h2 id="landing-footer-explore">{t("website.footerExplore")}</h2>
      <LinkList links={links} />
    </nav>
  );
}

function GuidesColumn({ guides }: Pick<SiteFooterProps, "guides">) {
  const { t } = useTranslation();
  return (
    <nav aria-labelledby="landing-footer-guides">
      <h2 id="landing-footer-guides">{t("website.footerGuides")}</h2>
      <ul className="landing-footer-guides">
        {guides.map(({ game, name, url }) => (
          <li key={game}>
            <a href={url} lang="fa" hrefLang="fa">
              {name}
            </a>
          </li>
        ))}
        <li>
          <a href={BLOG_URL}>{t("website.footerAllGuides")}</a>
        </li>
      </ul>
    </nav>
  );
}

function LinkList({ links }: { links: readonly { href: string; title: string }[] }) {
  const { t } = useTranslation();
  return (
    <ul>
      {links.map(({ href, title }) => (
        <li key={href}>
          <a href={href}>{t(title)}</a>
        </li>
      ))}
    </ul>
  );
}

/** Persian formatting appends the era, which nobody uses. */
function yearOf(format: Intl.DateTimeFormat): string {
  const parts = format.formatToParts(Date.now());
  return parts.find(({ type }) => type === "year")?.value ?? "";
}
