import { type CSSProperties, useState } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { fadeInWhenLoaded } from "@/ui/artwork/fadeInWhenLoaded";
import { Logo } from "@/ui/surfaces/Logo";

/** Minimum time, so that the launch screen doesn't flash. */
export const LAUNCH_MIN_MS = 700;

interface BootLoaderProps {
  /** Fills the progress bar. */
  complete?: boolean;
  mode?: "launch" | "update";
}

const STATUS_KEYS = { launch: "loading.launch", update: "loading.update.status" };

/**
 * Replaces the static boot screen of the page without a visible change. Its styles are in
 * `index.html`.
 */
export function BootLoader({ complete = false, mode = "launch" }: BootLoaderProps) {
  const { t } = useTranslation();
  const [age] = useState(bootAge);
  const [scene] = useState(() => launchScene(mode));
  const [broken, setBroken] = useState(false);
  return (
    <div
      role="status"
      className="boot"
      data-complete={complete || undefined}
      style={{ "--boot-age": `${-age}ms` } as CSSProperties}
    >
      <div className="boot-outline">
        {OUTLINED.map((place) => (
          <span key={place} />
        ))}
      </div>
      {scene && !broken && (
        <img
          ref={fadeInWhenLoaded}
          className="boot-art"
          src={scene.address}
          style={{ objectPosition: scene.focus }}
          width={1024}
          height={1536}
          alt=""
          decoding="sync"
          onError={() => setBroken(true)}
        />
      )}
      <span className="boot-scrim" />
      <div className="boot-frame">
        <Logo className="boot-lockup" decoding="sync" sizes={LOGO_SIZES} />
        <span className="sr-only">{t(complete ? "loading.ready" : STATUS_KEYS[mode])}</span>
        <div className="boot-loading">
          <span className="boot-progress">
            <span />
          </span>
        </div>
      </div>
    </div>
  );
}

/** Search field and first games. */
const OUTLINED = [0, 1, 2, 3, 4, 5, 6];
const LOGO_SIZES = "(orientation: landscape) 136px, (max-width: 565px) 34vw, 192px";

/** Returns how long the animation has been running, so that it continues at the same position. */
function bootAge(): number {
  const [movement] = document.querySelector(".boot-progress > span")?.getAnimations?.() ?? [];
  return Number(movement?.currentTime ?? 0);
}

/**
 * The picture chosen for this launch. When an update is ready, the files may be those of the new
 * build, so only the first picture is sure to exist.
 */
function launchScene(mode: "launch" | "update"): { address: string; focus: string } | null {
  const name = document.documentElement.dataset.launchArtwork;
  const catalogue = document.querySelector<HTMLTemplateElement>("#qeb-launch-artworks");
  const chosen = mode === "update" ? "[data-scene]" : `[data-scene="${name}"]`;
  const picture = catalogue?.content.querySelector<HTMLElement>(chosen);
  const address = picture?.querySelector("img")?.getAttribute("src");
  return address ? { address, focus: `${picture?.dataset.focusX ?? 50}% 35%` } : null;
}
