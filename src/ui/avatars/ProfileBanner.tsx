/*
 * Stacks two layers for the equipped banner: an SVG with sky, disc, scenery and a strip of ground,
 * then the banner's picture. Both are decoration and hidden from screen readers.
 */
import "./banners.css";
import { useId } from "react";
import type { Appearance } from "@/domain/appearance";
import { Picture } from "../artwork/Picture";
import { BannerScene } from "./BannerScene";
import { BANNER_PICTURES } from "./bannerPictures";
import { cosmeticBannerId } from "./cosmetics";
import { useUnexpired } from "./useUnexpired";

/** Shows a drawn scene immediately, and the picture when it has loaded. */
export function ProfileBanner({ appearance }: { appearance?: Appearance | null }) {
  // Unknown ids become null here, so `BannerScene` and `BANNER_PICTURES` are only given ids they
  // have an entry for.
  const banner = useUnexpired(cosmeticBannerId(appearance?.banner), appearance?.bannerExpiresAt);
  // Ids are shared by the whole page. With a fixed one, several banners would all refer to the
  // first one's gradient.
  const skyId = useId();
  // Must stay below the hooks, which have to run in the same order on every render, with or
  // without a banner.
  if (!banner) return null;
  return (
    <div className="ds-banner-art" aria-hidden="true">
      <svg
        viewBox="0 0 360 96"
        preserveAspectRatio="xMidYMid slice"
        className="ds-profile-banner"
        data-banner={banner}
        aria-hidden="true"
      >
        <linearGradient id={skyId} x2="0.18" y2="1">
          <stop className="ds-profile-banner__sky" />
          <stop offset="1" className="ds-profile-banner__glow" />
        </linearGradient>
        <path d="M0 0h360v96H0Z" fill={`url(#${skyId})`} />
        <circle cx="261" cy="36" r="19" opacity="0.88" className="ds-profile-banner__light" />
        <g className="ds-profile-banner__near">
          <BannerScene scene={banner} />
          <path d="M0 88c60-9 120 5 190-1s110-13 170-7v16H0Z" />
        </g>
      </svg>
      <Picture key={banner} src={BANNER_PICTURES[banner]} width={840} height={224} loading="lazy" />
    </div>
  );
}
