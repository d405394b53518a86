import { pathSegment } from "@/core/requests/pathSegment";

/* Configurable addresses. Those not set aren't shown. */

export const DEVELOPER_SITE: string | null = import.meta.env.VITE_DEVELOPER_SITE || null;

/** Page of the business registry that vouches for the site. */
export const TRUST_SEAL_URL: string | null = import.meta.env.VITE_TRUST_SEAL_URL || null;

/** The registry's picture; the owner adds it to `public/brand/`. */
export const TRUST_SEAL_IMAGE = "/brand/trust-seal.png";

/* The blog is another site on the same host. */

export const BLOG_URL = "/blog/";
export const BLOG_CATALOG_URL = "/blog/game-catalog/";

export const blogPageUrl = (slug: string) => `/blog/${pathSegment(slug)}/`;

/** Articles for new visitors, keyed by text key. */
export const BLOG_POSTS = Object.entries({
  remote: "remote-two-player-games",
  friends: "play-with-friends",
  guest: "guest-three-games",
  local: "two-players-one-phone",
  offline: "offline-puzzle-games",
  four: "hokm-or-pasur-for-four",
}).map(([key, slug]) => ({ key, href: `/blog/posts/${slug}/` }));

/** `sizes` of the blog's pictures. */
export const BLOG_IMAGE_SIZES =
  "(max-width: 47.99rem) min(85vw, 368px), (max-width: 72rem) 50vw, 576px";
