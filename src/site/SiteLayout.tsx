import "./site.css";
import { type ReactNode, useLayoutEffect, useRef } from "react";
import { isLandingSection } from "@/catalog/paths";
import { useTranslation } from "@/i18n/useTranslation";
import { SiteFooter } from "./SiteFooter";
import { SiteHeader } from "./SiteHeader";
import { type SiteGuide, useSiteGuides } from "./siteGuides";
import { useSiteMotion } from "./siteMotion";

interface SiteLayoutProps {
  /** Id of the page's own `main`, where the first link leads. */
  mainId: string;
  /** Offers to play, in the header. */
  onPlay?: () => void;
  /** Whether the page can be read in another language. */
  languageSwitch?: boolean;
  /** A page that links guides of games is told which there are. */
  children: ReactNode | ((guides: readonly SiteGuide[]) => ReactNode);
}

/** What all public pages have around them. Their links load the next page anew. */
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

/** Whoever reads the page as the host sent it is there already, and may have gone on. */
function showAddressedSection(): void {
  const id = location.hash.slice(1);
  if (window.scrollY > 0 || !isLandingSection(id)) return;
  document.getElementById(id)?.scrollIntoView({ behavior: "instant" });
}
