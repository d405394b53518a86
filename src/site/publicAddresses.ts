import { pathSegment } from "@/core/requests/pathSegment";

/* Where people find the product and those who make it. Whatever its owner has not set is not shown. */

/** Host name of those who run the service; null while it is not set. */
export const DEVELOPER_SITE: string | null = import.meta.env.VITE_DEVELOPER_SITE || null;

/** Where the state's registry of online businesses vouches for this site; null while it does not. */
export const TRUST_SEAL_URL: string | null = import.meta.env.VITE_TRUST_SEAL_URL || null;

/** The registry's own picture of its seal, which the owner adds to `public/brand/`. */
export const TRUST_SEAL_IMAGE = "/brand/trust-seal.png";

/* The blog is a site of its own behind the same host. */

export const BLOG_URL = "/blog/";
export const BLOG_CATALOG_URL = "/blog/game-catalog/";

export const blogPageUrl = (slug: string) => `/blog/${pathSegment(slug)}/`;

/** What newcomers may like to read, by the key of its text. */
export const BLOG_POSTS = Object.entries({
  remote: "remote-two-player-games",
  friends: "play-with-friends",
  guest: "guest-three-games",
  local: "two-players-one-phone",
  offline: "offline-puzzle-games",
  four: "hokm-or-pasur-for-four",
}).map(([key, slug]) => ({ key, href: `/blog/posts/${slug}/` }));

/** How wide the blog's pictures are drawn, for `sizes`. */
export const BLOG_IMAGE_SIZES =
  "(max-width: 47.99rem) min(85vw, 368px), (max-width: 72rem) 50vw, 576px";
