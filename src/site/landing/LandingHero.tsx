/*
 * Builds the top of the landing page: title, promises, picture and the buttons that suit the
 * visitor's device. `ForDevice` calls `HeroActions` once for a known device, or once per device
 * while it is still null, so the buttons themselves are always made for a definite device. Device,
 * installation state and callbacks all come from the parent; only the connection is read here.
 */
import { gameCatalog } from "@/catalog/games";
import { paths } from "@/catalog/paths";
import { useOffline } from "@/core/connection/connectivityContext";
import { IS_IN_STORES } from "@/core/native/storeLinks";
import { useTranslation } from "@/i18n/useTranslation";
import { Button, buttonClasses } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { DownloadLink } from "./DownloadLink";
import { ForDevice } from "./ForDevice";
import type { Device, Installing } from "./installing";
import { LandingClubArt } from "./LandingClubArt";
import { SiteOrnament } from "./SiteOrnament";

/**
 * Each key completes a translation key under `website.promises`, in the order shown.
 */
const PROMISES = ["free", "guest", "devices"];

interface LandingHeroProps {
  /**
   * Null until the device is known; all variants are then rendered.
   */
  device: Device | null;
  installing: Installing;
  onPlay: () => void;
  /** A visitor on a computer asks for the mobile version. */
  onWantMobile: () => void;
}

export function LandingHero({ device, installing, onPlay, onWantMobile }: LandingHeroProps) {
  const { t } = useTranslation();
  return (
    <section className="landing-hero" aria-labelledby="landing-title">
      <div className="landing-container landing-hero-grid">
        <div className="landing-hero-copy">
          <h1 id="landing-title">
            {t("website.title")}{" "}
            <span className="landing-title-line">{t("website.titleSecondLine")}</span>
          </h1>
          <p className="landing-lead">{t("website.description")}</p>
          <ul className="landing-promises">
            {PROMISES.map((promise) => (
              <li key={promise}>
                <Icon name="check" size="sm" />
                {t(`website.promises.${promise}`)}
              </li>
            ))}
          </ul>
          <ForDevice device={device}>
            {(own) => <HeroActions device={own} {...{ installing, onPlay, onWantMobile }} />}
          </ForDevice>
          <noscript>
            <p className="landing-noscript">{t("website.noscript")}</p>
          </noscript>
        </div>
        <div className="landing-scene" aria-hidden="true">
          <SiteOrnament className="landing-scene-pattern" />
          <LandingClubArt />
        </div>
      </div>
    </section>
  );
}

/**
 * Takes the same props as the hero, but narrows `device` so that it can't be null. The comparisons
 * below therefore always describe one concrete variant.
 */
function HeroActions({
  device,
  installing,
  onPlay,
  onWantMobile,
}: LandingHeroProps & { device: Device }) {
  const { t } = useTranslation();
  const offline = useOffline();
  // Offline, `DownloadLink` would replace itself with a message. Leaving the links out and showing
  // one caption instead avoids repeating that message for each channel.
  const hasPackage = device === "android" && !offline;
  const canInstall = !installing.installed;
  // Made once and placed in one of two spots: among the main actions on `ios`, among the smaller
  // options elsewhere. Once the page is installed this is false, which React renders as nothing.
  const installButton = canInstall && <InstallButton device={device} installing={installing} />;
  // The link for the mobile version does two things: its click handler lets the parent choose a
  // platform, and its address scrolls to the instructions. The handler matters on a second click,
  // when the hash is already `#landing-install` and no `hashchange` follows. The options group is
  // left out when it has nothing to offer, for example on `android` when offline and already
  // installed, so that no empty labelled group is announced.
  return (
    <>
      <div className="landing-actions">
        {hasPackage && <DownloadLink channel="direct" compact />}
        {device === "ios" && installButton}
        <Button
          size="lg"
          className="landing-play"
          icon={<Icon name="play" />}
          onClick={onPlay}
          data-play=""
        >
          {t("website.play")}
        </Button>
        {device === "web" && (
          <a
            className={buttonClasses({ variant: "ghost", size: "lg" })}
            href={`${paths.home}#landing-install`}
            onClick={onWantMobile}
          >
            <Icon name="download" size="sm" />
            {t("website.welcome.download")}
          </a>
        )}
      </div>
      {device === "android" && offline && (
        <p className="landing-caption" role="status">
          {t("website.downloadOffline")}
        </p>
      )}
      <div className="landing-more">
        {device !== "ios" && (hasPackage || canInstall) && (
          // biome-ignore lint/a11y/useSemanticElements: these buttons aren't form fields.
          <div
            role="group"
            className="landing-install-options"
            aria-label={t("website.welcome.installOptions")}
          >
            {hasPackage && IS_IN_STORES && (
              <>
                <DownloadLink channel="bazaar" compact />
                <DownloadLink channel="myket" compact />
              </>
            )}
            {installButton}
          </div>
        )}
        <a className="landing-explore" href="#landing-games">
          {t("website.welcome.explore", { count: gameCatalog.length })}
          <Icon name="expand" size="sm" />
        </a>
      </div>
    </>
  );
}

/**
 * Calls the same `install` on every device and varies only in weight and icon. It is disabled
 * while `prompting` is true, so a second press can't start another request meanwhile.
 */
function InstallButton({ device, installing }: { device: Device; installing: Installing }) {
  const { t } = useTranslation();
  // On `ios` no package link is shown, so this button takes the prominent style that the direct
  // download has on `android`.
  const isMain = device === "ios";
  return (
    <Button
      variant={isMain ? "reward" : "ghost"}
      size={isMain ? "lg" : "sm"}
      className="landing-install-button"
      icon={<Icon name={device === "web" ? "desktop" : "phone"} size="sm" />}
      disabled={installing.prompting}
      onClick={installing.install}
    >
      {t("website.welcome.installWeb")}
    </Button>
  );
}
