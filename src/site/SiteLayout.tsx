import "./site.css";
import { type ReactNode, useLayoutEffect } from "react";
import { paths } from "@/catalog/paths";
import type { Language } from "@/core/settingsTypes";
import { chooseLanguage } from "@/i18n/language";
import { useDateTimeFormat, useLanguage } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { Logo } from "@/ui/surfaces/Logo";

interface SiteLayoutProps {
  /** Id of the page's own `main`, where the first link leads. */
  mainId: string;
  /** Whether the page can be read in another language. */
  languageSwitch?: boolean;
  children: ReactNode;
}

/** What all public pages have around them. Their links load the next page anew. */
export function SiteLayout({ mainId, languageSwitch = true, children }: SiteLayoutProps) {
  const { t } = useTranslation();
  useLayoutEffect(allowZoom, []);
  return (
    <div className="landing">
      <a className="landing-skip" href={`#${mainId}`}>
        {t("website.skip")}
      </a>
      <header className="landing-header">
        <div className="landing-container landing-header-bar">
          <a href={paths.home} aria-label={t("legal.home")}>
            <Logo className="landing-logo" sizes="144px" />
          </a>
          {languageSwitch && <LanguageButton />}
        </div>
      </header>
      {children}
      <SiteFooter mainId={mainId} />
    </div>
  );
}

/** The application's screens cannot be zoomed; a text must be. */
function allowZoom(): (() => void) | undefined {
  const viewport = document.querySelector<HTMLMetaElement>('meta[name="viewport"]');
  if (!viewport) return;
  const before = viewport.content;
  viewport.content = before
    .split(",")
    .filter((entry) => !/maximum-scale|user-scalable/.test(entry))
    .join(",");
  return () => {
    viewport.content = before;
  };
}

function LanguageButton() {
  const { t } = useTranslation();
  const other: Language = useLanguage() === "fa" ? "en" : "fa";
  const name = t(`auth.language.${other}`);
  return (
    <Button
      variant="ghost"
      size="sm"
      className="landing-language"
      icon={<Icon name="language" />}
      aria-label={t("website.language", { language: name })}
      onClick={() => chooseLanguage(other)}
    >
      <span lang={other}>{name}</span>
    </Button>
  );
}

const LEGAL_LINKS = [
  [paths.terms, "legal.terms.title"],
  [paths.privacy, "legal.privacy.title"],
  [paths.accountHelp, "auth.footer.help"],
  [paths.contact, "website.contact.title"],
] as const;

function SiteFooter({ mainId }: { mainId: string }) {
  const { t } = useTranslation();
  const year = useDateTimeFormat({ year: "numeric" });
  return (
    <footer className="landing-footer">
      <div className="landing-container">
        <div className="landing-footer-grid">
          <div className="landing-footer-brand">
            <Logo className="landing-footer-logo" sizes="128px" label={t("app.name")} />
            <p>{t("website.footerTagline")}</p>
          </div>
          <nav aria-labelledby="landing-footer-legal">
            <h2 id="landing-footer-legal">{t("website.footerLegal")}</h2>
            <ul>
              {LEGAL_LINKS.map(([path, title]) => (
                <li key={path}>
                  <a href={path}>{t(title)}</a>
                </li>
              ))}
            </ul>
          </nav>
        </div>
        <div className="landing-footer-bottom">
          <span>{t("website.footerRights", { year: yearOf(year) })}</span>
          <a className="landing-footer-top" href={`#${mainId}`}>
            {t("website.backToTop")}
            <Icon name="chevronUp" size="sm" />
          </a>
        </div>
      </div>
    </footer>
  );
}

/** Persian writes the name of the era behind it, which nobody says. */
function yearOf(format: Intl.DateTimeFormat): string {
  const parts = format.formatToParts(Date.now());
  return parts.find(({ type }) => type === "year")?.value ?? "";
}
