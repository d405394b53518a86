import "./landing.css";
import { useEffect, useState } from "react";
import { trackAcquisitionEvent } from "@/account/acquisition/acquisitionEvent";
import { latePart } from "@/core/defer/latePart";
import { afterLoad } from "@/core/defer/whenIdle";
import { addTexts } from "@/i18n/translation";
import { SiteLayout } from "../SiteLayout";
import { usePageMeta } from "../usePageMeta";
import { repeatEarlyPress } from "./earlyPress";
import { type Device, useDevice, useInstalling } from "./installing";
import { LandingFaq } from "./LandingFaq";
import { LandingGallery } from "./LandingGallery";
import { LandingHero } from "./LandingHero";
import { LandingInstall } from "./LandingInstall";
import { LandingReading } from "./LandingReading";
import { LandingWhy } from "./LandingWhy";
import { landingTexts } from "./landingTexts";

addTexts("fa", landingTexts);

const InstallGuide = latePart(
  async () => (await import("./InstallGuide")).InstallGuide,
  ({ device }) => device !== null,
);

export interface LandingPageProps {
  /** Starts the application in place of this page, with a game's page where one was chosen. */
  onPlay(gameId?: string): void;
}

/**
 * Where newcomers begin. It speaks Persian whatever the device has chosen, so the document must be Persian
 * before it is drawn. The host sends the same markup (`staticLanding`), which the first render takes over:
 * no `Suspense` may stand between.
 */
export default function LandingPage({ onPlay }: LandingPageProps) {
  const device = useDevice();
  const installing = useInstalling(device);
  const [platform, choosePlatform] = usePlatform(device);
  usePageMeta("landing");
  useEffect(() => trackAcquisitionEvent("visit"), []);
  useEffect(() => {
    // What a button does may depend on the device.
    if (device) repeatEarlyPress();
    // On an iPhone the page's main button opens it, also where the line is lost by then.
    if (device === "ios") return afterLoad(() => void InstallGuide.fetch());
  }, [device]);

  function play(gameId?: string): void {
    trackAcquisitionEvent("play");
    if (gameId === undefined) onPlay();
    else onPlay(gameId);
  }
  const start = () => play();

  return (
    <SiteLayout mainId="landing-main" onPlay={start} languageSwitch={false}>
      {(guides) => (
        <main id="landing-main" tabIndex={-1}>
          <LandingHero
            device={device}
            installing={installing}
            onPlay={start}
            onWantMobile={() => choosePlatform("android")}
          />
          <LandingInstall
            device={device}
            chosen={platform}
            onChoose={choosePlatform}
            onPlay={start}
            onGuide={() => installing.showGuide("ios")}
          />
          <LandingReading />
          <LandingGallery onPlay={play} guides={guides} />
          <LandingWhy />
          <LandingFaq />
          <InstallGuide device={installing.guide} onClose={installing.closeGuide} />
        </main>
      )}
    </SiteLayout>
  );
}

const INSTALL_HASH = "#landing-install";

/** For which platform to install: the visitor's own, until they choose another. */
function usePlatform(device: Device | null) {
  const [chosen, choose] = useState<Device | null>(null);
  useEffect(() => {
    if (device !== "web") return;
    // Who is led here from a computer already plays on it: they look for the one on their phone.
    const follow = () => {
      if (location.hash === INSTALL_HASH) choose("android");
    };
    follow();
    window.addEventListener("hashchange", follow);
    return () => window.removeEventListener("hashchange", follow);
  }, [device]);
  return [chosen ?? device, choose] as const;
}
