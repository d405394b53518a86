import { paths } from "@/catalog/paths";
import { buildSettings } from "@/core/requests/buildSettings";
import { useTranslation } from "@/i18n/useTranslation";
import { Icon } from "@/ui/icons/Icon";
import { Illustration } from "@/ui/surfaces/Illustration";
import { Panel } from "@/ui/surfaces/Panel";
import { DEVELOPER_SITE } from "./publicAddresses";
import { SiteLayout } from "./SiteLayout";
import { usePageMeta } from "./usePageMeta";

export function ContactPage() {
  const { t } = useTranslation();
  const { supportEmail } = buildSettings;
  usePageMeta("contact");

  return (
    <SiteLayout mainId="contact-main">
      <main id="contact-main" className="contact-page landing-container" tabIndex={-1}>
        <div className="contact-content">
          <a className="contact-back" href={paths.home}>
            <Icon name="arrowPrev" size="sm" />
            {t("legal.home")}
          </a>
          <Panel
            pad="none"
            className="contact-panel"
            aria-labelledby="contact-title"
            data-reveal=""
          >
            <header className="contact-heading">
              <Illustration name="support" icon="chat" size="md" />
              <h1 id="contact-title">{t("website.contact.title")}</h1>
              <p>{t("website.contact.intro")}</p>
            </header>
            <div className="contact-body">
              <section className="contact-channel" aria-labelledby="contact-email-title">
                <h2 id="contact-email-title">{t("website.contact.email")}</h2>
                <a
                  className="contact-email-link"
                  href={`mailto:${supportEmail}`}
                  aria-labelledby="contact-email-address"
                  aria-describedby="contact-email-hint"
                >
                  <span className="contact-email-copy">
                    <bdi id="contact-email-address" dir="ltr">
                      {supportEmail}
                    </bdi>
                    <span>{t("website.contact.writeEmail")}</span>
                  </span>
                  <Icon name="arrowNext" size="lg" className="contact-email-arrow" />
                </a>
                <a className="contact-link" href={paths.supportCenter}>
                  <Icon name="mailQuestion" />
                  {t("support.center.title")}
                </a>
                <p id="contact-email-hint" className="contact-hint">
                  {t("website.contact.emailHint")}
                </p>
              </section>
              {DEVELOPER_SITE && <Developer site={DEVELOPER_SITE} />}
            </div>
          </Panel>
        </div>
      </main>
    </SiteLayout>
  );
}

function Developer({ site }: { site: string }) {
  const { t } = useTranslation();
  return (
    <section className="contact-developer" aria-labelledby="contact-developer-title">
      <div className="contact-developer-credit">
        <Icon name="desktop" className="contact-developer-mark" />
        <h2 id="contact-developer-title">{t("website.contact.developer")}</h2>
        <p>{t("website.contact.developerBody")}</p>
      </div>
      <a className="contact-link" href={`https://${site}`}>
        <bdi dir="ltr">{site}</bdi>
        <Icon name="arrowNext" size="sm" />
      </a>
    </section>
  );
}
