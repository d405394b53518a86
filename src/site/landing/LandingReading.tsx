/*
 * Renders a titled list of links to blog articles, or nothing while offline or in the native
 * application. The key of each BLOG_POSTS entry also selects the link's text, so a new article
 * needs a matching text under `website.reading`.
 */
import { useOffline } from "@/core/connection/connectivityContext";
import { isNativePlatform } from "@/core/native/nativeShell";
import { useTranslation } from "@/i18n/useTranslation";
import { Icon } from "@/ui/icons/Icon";
import { BLOG_POSTS } from "../publicAddresses";

/** Links to articles about choosing a game. */
export function LandingReading() {
  const { t } = useTranslation();
  const offline = useOffline();
  // Must stay below both hooks: React needs the same hooks on each render, also when the
  // connection changes.
  if (offline || isNativePlatform()) return null;
  return (
    <nav className="landing-container landing-reading" aria-labelledby="landing-reading">
      <h2 id="landing-reading">{t("website.reading.title")}</h2>
      <ul data-reveal-group="">
        {BLOG_POSTS.map(({ key, href }) => (
          <li key={key}>
            <a href={href}>
              {t(`website.reading.${key}`)}
              <Icon name="arrowNext" size="sm" />
            </a>
          </li>
        ))}
      </ul>
    </nav>
  );
}
