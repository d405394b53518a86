/*
 * Renders the landing section with three pillars: play, together and fair. The outer section takes
 * its accessible name from the heading, so the id passed to LandingSectionHeading must equal its
 * `aria-labelledby`. Each pillar combines its own artwork with copy from a shared helper, and the
 * fair one adds a list of points.
 */
import { useTranslation } from "@/i18n/useTranslation";
import { artworkSrc } from "@/ui/artwork/artworkTable";
import { Picture } from "@/ui/artwork/Picture";
import { Icon } from "@/ui/icons/Icon";
import { Illustration } from "@/ui/surfaces/Illustration";
import { LandingSectionHeading } from "./LandingSectionHeading";
import { SiteOrnament } from "./SiteOrnament";

/**
 * Each name completes a key under `website.why.pillars.fair.points`, so "skill" shows the text of
 * `website.why.pillars.fair.points.skill`. The order here is the display order.
 */
const FAIR_POINTS = ["referee", "skill", "ranks"];

export function LandingWhy() {
  const { t } = useTranslation();
  // A plain function that returns markup, not a component, so it can use `t` from the closure. The
  // name must have both a title and a description under `website.why.pillars`.
  const pillar = (name: string) => (
    <div className="landing-pillar-copy">
      <h3>{t(`website.why.pillars.${name}.title`)}</h3>
      <p>{t(`website.why.pillars.${name}.description`)}</p>
    </div>
  );
  // LANDING_NAV links to the id `landing-why`, so both must change together. The negative
  // `tabIndex` lets the section receive focus from a link or script without adding a tab stop.
  return (
    <section
      id="landing-why"
      className="landing-section landing-why"
      aria-labelledby="landing-why-title"
      tabIndex={-1}
    >
      <div className="landing-container">
        <LandingSectionHeading
          id="landing-why-title"
          layout="split"
          eyebrow="website.why.eyebrow"
          title="website.why.title"
          description="website.why.description"
        />
        <div className="landing-pillars" data-reveal-group="">
          <article className="landing-pillar landing-pillar--play">
            <div className="landing-company-art">
              <Picture
                src={artworkSrc("scene/company")}
                width={720}
                height={480}
                loading="lazy"
                fallback={<Icon name="friends" size="xl" />}
              />
              <span className="landing-pillar-label">{t("website.why.invite")}</span>
            </div>
            {pillar("play")}
          </article>
          <article className="landing-pillar landing-pillar--together">
            <Illustration name="benefitTogether" icon="friends" />
            {pillar("together")}
            <span className="landing-pillar-label">{t("website.why.social")}</span>
          </article>
          <article className="landing-pillar landing-pillar--fair">
            <SiteOrnament className="landing-fair-pattern" />
            <Illustration name="benefitFair" icon="shieldPlus" />
            {pillar("fair")}
            <ul className="landing-fair-points">
              {FAIR_POINTS.map((point) => (
                <li key={point}>
                  <Icon name="check" size="sm" />
                  {t(`website.why.pillars.fair.points.${point}`)}
                </li>
              ))}
            </ul>
          </article>
        </div>
      </div>
    </section>
  );
}
