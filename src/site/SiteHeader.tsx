import { useLayoutEffect, useRef } from "react";
import { paths } from "@/catalog/paths";
import { isNativePlatform } from "@/core/native/nativeShell";
import type { Language } from "@/domain/settingsTypes";
import { chooseLanguage } from "@/i18n/language";
import { useLanguage } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { Logo } from "@/ui/surfaces/Logo";
import { LANDING_NAV } from "./landingNav";
import { BLOG_URL } from "./publicAddresses";
import { SiteSupportLink } from "./SiteSupportLink";

interface SiteHeaderProps {
  isLanding: boolean;
  onPlay?: () => void;
  languageSwitch: boolean;
}

/** Header of all public pages, with links to the sections of the landing page. */
export function SiteHeader({ isLanding, onPlay, languageSwitch }: SiteHeaderProps) {
  const { t } = useTranslation();
  const header = useRef<HTMLElement>(null);
  useLayoutEffect(() => markTallHeader(header.current!), []);
  return (
    <header ref={header} className="landing-header">
      <div className="landing-container landing-header-bar">
        <a href={paths.home} aria-label={t("legal.home")}>
          <Logo className="landing-logo" sizes="144px" label={t("app.name")} />
        </a>
        <nav className="landing-nav" aria-label={t("website.navigation")}>
          {LANDING_NAV.map(({ href, title }) => (
            <a key={href} href={href}>
              {t(title)}
            </a>
          ))}
          {!isNativePlatform() && (
            <a className="landing-nav-blog" href={BLOG_URL}>
              {t("website.blogNav")}
            </a>
          )}
        </nav>
        <div className="landing-header-actions">
          {languageSwitch && <LanguageButton />}
          {onPlay && (
            <Button size="sm" icon={<Icon name="play" size="sm" />} onClick={onPlay} data-play="">
              {t("website.headerPlay")}
            </Button>
          )}
          {isLanding && <SiteSupportLink />}
        </div>
      </div>
      <div className="landing-progress" aria-hidden="true" />
    </header>
  );
}

const LARGEST_SHARE = 0.2;

/** With large text on a low screen the header would cover the page, so then it scrolls with it. */
function markTallHeader(header: HTMLElement): (() => void) | undefined {
  const page = header.parentElement!;
  if (!("ResizeObserver" in window)) return;
  const measure = () => {
    const isTall = header.offsetHeight > window.innerHeight * LARGEST_SHARE;
    page.toggleAttribute("data-tall-header", isTall);
  };
  const observer = new ResizeObserver(measure);
  observer.observe(header);
  window.addEventListener("resize", measure);
  return () => {
    observer.disconnect();
    window.removeEventListener("resize", measure);
    page.removeAttribute("data-tall-header");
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
