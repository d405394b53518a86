import { paths } from "@/catalog/paths";
import { buildSettings } from "@/core/requests/buildSettings";
import { useTranslation } from "@/i18n/useTranslation";
import type { ArtworkKey } from "@/ui/artwork/artworkTable";
import { Icon, type IconName } from "@/ui/icons/Icon";
import { Illustration } from "@/ui/surfaces/Illustration";
import { LEGAL_SECTIONS, type LegalDocument } from "./legalSections";
import { DEVELOPER_SITE } from "./publicAddresses";
import { SiteLayout } from "./SiteLayout";
import { usePageMeta } from "./usePageMeta";

const PICTURES: Record<LegalDocument, { name: ArtworkKey; icon: IconName }> = {
  terms: { name: "gameGuide", icon: "board" },
  privacy: { name: "privacy", icon: "shieldPlus" },
  accountHelp: { name: "account", icon: "lock" },
};

/** Date of the last review, with its text key per document. */
const REVIEWED = "2026-12-13";
const REVIEW_TEXTS = { terms: "legal.date", privacy: "legal.privacy.date", accountHelp: null };

export function LegalPage({ document: name }: { document: LegalDocument }) {
  const { t } = useTranslation();
  const reviewed = REVIEW_TEXTS[name];
  usePageMeta(name);

  return (
    <SiteLayout mainId="legal-main">
      <main id="legal-main" className="legal-page landing-container" tabIndex={-1}>
        <header className="legal-heading">
          <a className="legal-back" href={paths.home}>
            <Icon name="arrowPrev" size="sm" />
            {t("legal.home")}
          </a>
          <Illustration {...PICTURES[name]} size="sm" />
          <h1>{t(`legal.${name}.title`)}</h1>
          {reviewed && (
            <p className="legal-updated">
              {t("legal.updated")} <time dateTime={REVIEWED}>{t(reviewed)}</time>
            </p>
          )}
          <p className="legal-intro">{t(`legal.${name}.intro`)}</p>
        </header>
        <div className="legal-layout">
          <Contents name={name} />
          <div className="legal-copy">
            {LEGAL_SECTIONS[name].map((key) => (
              <section key={key} id={key} aria-labelledby={`${key}-title`}>
                <h2 id={`${key}-title`}>{t(`legal.${name}.sections.${key}.title`)}</h2>
                {t(`legal.${name}.sections.${key}.body`)
                  .split("\n\n")
                  .map((paragraph) => (
                    <p key={paragraph}>{paragraph}</p>
                  ))}
              </section>
            ))}
            <Contact name={name} />
          </div>
        </div>
      </main>
    </SiteLayout>
  );
}

function Contents({ name }: { name: LegalDocument }) {
  const { t } = useTranslation();
  return (
    <nav className="legal-toc" aria-label={t("legal.contents")}>
      <h2>{t("legal.contents")}</h2>
      <ol>
        {LEGAL_SECTIONS[name].map((key) => (
          <li key={key}>
            <a href={`#${key}`}>{t(`legal.${name}.sections.${key}.title`)}</a>
          </li>
        ))}
        <li>
          <a href="#contact">{t("legal.contact.title")}</a>
        </li>
      </ol>
    </nav>
  );
}

function Contact({ name }: { name: LegalDocument }) {
  const { t } = useTranslation();
  const { supportEmail } = buildSettings;
  const other = name === "terms" ? "privacy" : "terms";
  return (
    <section id="contact" aria-labelledby="contact-title">
      <h2 id="contact-title">{t("legal.contact.title")}</h2>
      {DEVELOPER_SITE && (
        <p>
          {t("legal.contact.operator")} <bdi>{DEVELOPER_SITE}</bdi>
        </p>
      )}
      <p>{t("legal.contact.body")}</p>
      <p>
        <a href={`mailto:${supportEmail}`} dir="ltr">
          {supportEmail}
        </a>
      </p>
      <p>
        <a className="legal-support" href={paths.supportCenter}>
          {t("support.center.title")}
        </a>
      </p>
      <p className="legal-note">{t("legal.contact.signIn")}</p>
      <p className="legal-others">
        <a href={paths.accountHelp}>{t("auth.footer.help")}</a>
        <a href={paths[other]}>{t(`legal.${other}.title`)}</a>
      </p>
    </section>
  );
}
