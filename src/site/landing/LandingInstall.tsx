/*
 * Presents the reasons to install and a panel of instructions for each platform, with buttons to
 * switch between them. The choice lives in the parent: a button calls `onChoose`, and the new
 * `chosen` comes back as a prop. All panels are always rendered and merely marked with attributes,
 * so the markup has the same structure before and after the device is known. `PlatformAction`
 * supplies what each panel offers to do.
 */
import { useOffline } from "@/core/connection/connectivityContext";
import { IS_IN_STORES } from "@/core/native/storeLinks";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { chipVariants } from "@/ui/controls/chipVariants";
import { Icon } from "@/ui/icons/Icon";
import { DownloadLink } from "./DownloadLink";
import { DEVICES, type Device } from "./installing";
import { LandingSectionHeading } from "./LandingSectionHeading";
import { SiteOrnament } from "./SiteOrnament";

/**
 * `as const` keeps the icon names as exact types; otherwise they would widen to `string`.
 */
const REASONS = [
  { key: "browser", icon: "desktop" },
  { key: "offline", icon: "offline" },
  { key: "account", icon: "profile" },
] as const;

interface LandingInstallProps {
  /** The visitor's device; null while rendering the static page. */
  device: Device | null;
  /**
   * The platform whose panel is marked as shown. The parent falls back to `device` until something
   * is chosen, so this is null only while the device is unknown too.
   */
  chosen: Device | null;
  onChoose: (device: Device) => void;
  onPlay: () => void;
  /**
   * Takes no device, because only the `ios` panel calls it and the parent opens the guide for that
   * one.
   */
  onGuide: () => void;
}

/** Explains how to install the application on each kind of device. */
export function LandingInstall({ device, chosen, onChoose, onPlay, onGuide }: LandingInstallProps) {
  const { t } = useTranslation();
  // Buttons and panels both run through `DEVICES`, which keeps them in the same order. With
  // `chosen` set to "ios", only that panel has `data-shown`, and none has `data-own`. With null it
  // is the reverse: no panel is shown by choice and each carries its own name, which gives
  // selectors something to match before React knows the device. The note compares with `device`,
  // not `chosen`: on an `ios` device the `android` panel says it is for another platform even
  // while selected. For a null device each panel is compared with itself, so all get the
  // recommended text.
  return (
    <section
      id="landing-install"
      className="landing-section landing-install"
      aria-labelledby="landing-install-title"
      tabIndex={-1}
    >
      <SiteOrnament className="landing-install-pattern" />
      <div className="landing-container landing-install-grid">
        <div className="landing-install-copy">
          <LandingSectionHeading
            id="landing-install-title"
            icon="phone"
            eyebrow="website.installEyebrow"
            title="website.installTitle"
            description={
              IS_IN_STORES ? "website.installDescription" : "website.installDescriptionDirect"
            }
          />
          <ul className="landing-reasons" data-reveal-group="">
            {REASONS.map(({ key, icon }) => (
              <li key={key}>
                <Icon name={icon} />
                <p>
                  <strong>{t(`website.installReasons.${key}.title`)}</strong>{" "}
                  {t(`website.installReasons.${key}.description`)}
                </p>
              </li>
            ))}
          </ul>
        </div>
        <div className="landing-platforms" data-reveal="">
          {/* biome-ignore lint/a11y/useSemanticElements: these buttons aren't form fields. */}
          <div
            role="group"
            className="landing-platform-choice"
            aria-label={t("website.choosePlatform")}
          >
            {DEVICES.map((each) => (
              <button
                key={each}
                type="button"
                className={chipVariants({ className: "flex-1 whitespace-nowrap px-2" })}
                aria-pressed={each === chosen}
                aria-controls="landing-platform-panel"
                onClick={() => onChoose(each)}
              >
                {t(`website.platforms.${each}.short`)}
              </button>
            ))}
          </div>
          <div id="landing-platform-panel" className="landing-platform-panel">
            {DEVICES.map((each) => (
              <div
                key={each}
                className="landing-platform"
                data-shown={each === chosen || undefined}
                data-own={chosen ? undefined : each}
              >
                <Icon
                  name={each === "web" ? "desktop" : "phone"}
                  size="xl"
                  className="landing-platform-icon"
                />
                <p className="landing-platform-note">
                  {t(
                    each === (device ?? each)
                      ? "website.recommendedPlatform"
                      : "website.otherPlatform",
                  )}
                </p>
                <h3>{t(`website.platforms.${each}.title`)}</h3>
                <p>{t(`website.platforms.${each}.description`)}</p>
                <PlatformAction platform={each} onPlay={onPlay} onGuide={onGuide} />
              </div>
            ))}
          </div>
          <p className="landing-caption">
            <Icon name="offline" size="sm" />
            {t("website.offlineHint")}
          </p>
        </div>
      </div>
    </section>
  );
}

/**
 * Picks the action for one panel: start at once, open the guide, or download.
 */
function PlatformAction({
  platform,
  onPlay,
  onGuide,
}: { platform: Device } & Pick<LandingInstallProps, "onPlay" | "onGuide">) {
  const { t } = useTranslation();
  // Only the last branch uses this, but a hook has to run before the returns.
  const offline = useOffline();
  // There is nothing to download here, so the button starts the application directly, through the
  // same callback as the hero's.
  if (platform === "web") {
    return (
      <Button icon={<Icon name="play" size="sm" />} onClick={onPlay} data-play="">
        {t("website.play")}
      </Button>
    );
  }
  if (platform === "ios") return <Button onClick={onGuide}>{t("website.installHelp")}</Button>;
  // What is left is `android`. Offline, the direct link already turns into a status message. The
  // store links are dropped and their section is closed, so the message appears once instead of
  // three times; when the connection returns, `open` becomes true again and the links come back.
  return (
    <>
      <DownloadLink channel="direct" />
      {IS_IN_STORES && (
        <details className="landing-stores" open={!offline}>
          <summary>
            {t("website.otherDownloads")}
            <Icon name="expand" size="sm" />
          </summary>
          {!offline && (
            <div className="landing-store-links">
              <DownloadLink channel="bazaar" />
              <DownloadLink channel="myket" />
            </div>
          )}
        </details>
      )}
    </>
  );
}
