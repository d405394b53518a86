import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { SiteLayout } from "../SiteLayout";

export interface LandingPageProps {
  /** Starts the application in place of this page, with a game's page where one was chosen. */
  onPlay(gameId?: string): void;
}

/**
 * Where newcomers begin: it speaks Persian whatever the device has chosen, so the document must be
 * Persian before it is drawn. `loadLanding` brings it with its texts.
 *
 * The host sends the same markup (`landingCopy`), and the first render equals it: `hydrateRoot` can take
 * that over where no `Suspense` stands between. A press on "Play" before the scripts were there is not
 * lost: the page calls `onPlay` by itself once it is mounted.
 */
export function LandingPage({ onPlay }: LandingPageProps) {
  const { t } = useTranslation();
  return (
    <SiteLayout mainId="landing-main" languageSwitch={false}>
      <main id="landing-main" tabIndex={-1}>
        <section className="landing-container" aria-labelledby="landing-title">
          <h1 id="landing-title">{t("website.title")}</h1>
          <Button size="lg" icon={<Icon name="play" />} onClick={() => onPlay()}>
            {t("website.play")}
          </Button>
        </section>
      </main>
    </SiteLayout>
  );
}
