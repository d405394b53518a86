import { paths } from "@/catalog/paths";

/** Sections of the landing page that all public pages link to. */
export const LANDING_NAV = [
  { anchor: "landing-install", title: "website.installNav" },
  { anchor: "landing-games", title: "website.gamesNav" },
  { anchor: "landing-why", title: "website.whyNav" },
  { anchor: "landing-faq", title: "website.faqNav" },
].map(({ anchor, title }) => ({ href: `${paths.home}#${anchor}`, title }));
