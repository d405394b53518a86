import "./site.css";
import { type ReactNode, useLayoutEffect, useRef } from "react";
import { isLandingSection } from "@/catalog/paths";
import { useTranslation } from "@/i18n/useTranslation";
import { SiteFooter } from "./SiteFooter";
import { SiteHeader } from "./SiteHeader";
import { type SiteGuide, useSiteGuides } from "./siteGuides";
import { useSiteMotion } from "./siteMotion";

interface SiteLayoutProps {
  /** Id of the page's `main`, for the skip link. */
  mainId: string;
  /** Shows a button to play in the header. */
  onPlay?: () => void;
  /** Whether the page is available in another language. */
  languageSwitch?: boolean;
  /** A function gets the available guides. */
  children: ReactNode | ((guides: readonly SiteGuide[]) => ReactNode);
}

/** Header, footer and behaviour of all public pages. Links between them reload the page. */
export function SiteLayout({ mainId, onPlay, languageSwitch = true, children }: SiteLayoutProps) {
  const { t } = useTranslation();
  const root = useRef<HTMLDivElement>(null);
  const guides = useSiteGuides();
  const isLanding = mainId === "landing-main";
  useLayoutEffect(allowZoom, []);
  useLayoutEffect(() => {
    if (isLanding) showAddressedSection();
  }, [isLanding]);
  useSiteMotion(root);

  return (
    <div ref={root} className={isLanding ? "landing landing--home" : "landing"}>
      <a className="landing-skip" href={`#${mainId}`}>
        {t("website.skip")}
      </a>
      <SiteHeader isLanding={isLanding} onPlay={onPlay} languageSwitch={languageSwitch} />
      {typeof children === "function" ? children(guides) : children}
      <SiteFooter mainId={mainId} isLanding={isLanding} guides={guides} />
    </div>
  );
}

/** The application disables zooming; pages with text must allow it. */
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

/**
 * Scrolls to the section in the URL. If the page came complete from the server, the browser has
 * already done that, and the visitor may have scrolled on.
 */
function showAddressedSection(): void {
  const id = location.hash.slice(1);
  if (window.scrollY > 0 || !isLandingSection(id)) return;
  document.getElementById(id)?.scrollIntoView({ behavior: "instant" });
}
