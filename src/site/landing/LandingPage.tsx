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
  () => import("./InstallGuide"),
  "InstallGuide",
  ({ device }) => device !== null,
);

export interface LandingPageProps {
  /** Starts the application, on a game's page if one was chosen. */
  onPlay(gameId?: string): void;
}

/**
 * Always Persian, so the document's language must be set before rendering. The first render must
 * produce the markup of the static page (`staticLanding`), which React hydrates. There must be no
 * `Suspense` around it.
 */
export default function LandingPage({ onPlay }: LandingPageProps) {
  const device = useDevice();
  const installing = useInstalling(device);
  const [platform, choosePlatform] = usePlatform(device);
  usePageMeta("landing");
  useEffect(() => trackAcquisitionEvent("visit"), []);
  useEffect(() => {
    // Wait for `device`, because some buttons depend on it.
    if (device) repeatEarlyPress();
  }, [device]);
  // The button for it should work even if the connection is lost by then.
  useEffect(() => afterLoad(InstallGuide.fetch), []);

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

/** The platform to show instructions for: the visitor's own until they choose another. */
function usePlatform(device: Device | null) {
  const [chosen, choose] = useState<Device | null>(null);
  useEffect(() => {
    if (device !== "web") return;
    // This link is for visitors on a computer who want the application on their phone.
    const follow = () => {
      if (location.hash === INSTALL_HASH) choose("android");
    };
    follow();
    window.addEventListener("hashchange", follow);
    return () => window.removeEventListener("hashchange", follow);
  }, [device]);
  return [chosen ?? device, choose] as const;
}
