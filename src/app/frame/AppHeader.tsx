/*
 * Draws the top bar in one of two forms, chosen by `signedIn`. The player's form is a separate
 * chunk that can be preloaded, while the visitor's form is bundled here because it is needed
 * without a session. Visitors get the brand, language, settings and sign-in buttons, and the
 * sign-in receives the current address.
 */
import { Suspense } from "react";
import { LanguageButton } from "@/account/settings/LanguageButton";
import { lateJourney } from "@/analytics/lateJourney";
import { paths } from "@/catalog/paths";
import { lazyWithPreload } from "@/core/defer/lazyLoad";
import { useTranslation } from "@/i18n/useTranslation";
import { addressOf } from "@/navigation/memoryHistory";
import { useAppLocation } from "@/navigation/router";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { useSignInRedirect } from "@/navigation/useSignInRedirect";
import { Button } from "@/ui/buttons/Button";
import { IconButton } from "@/ui/buttons/IconButton";
import { Pressable } from "@/ui/buttons/Pressable";
import { Logo } from "@/ui/surfaces/Logo";

/** Preloaded during the sign-in, so that the header is never empty. */
export const PlayerHeader = lazyWithPreload(() => import("./PlayerHeader"));

/** Shows the player, or a button to sign in. */
export function AppHeader({ signedIn }: { signedIn: boolean }) {
  // The boundary has no fallback: if the player's chunk is still loading, the header element stays
  // in place but is empty.
  return (
    <header className="ds-app-header">
      <Suspense>{signedIn ? <PlayerHeader /> : <VisitorHeader />}</Suspense>
    </header>
  );
}

/**
 * Settings and sign-in presses are counted before the navigation starts. The brand and the
 * language button report nothing from here.
 */
function VisitorHeader() {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const signIn = useSignInRedirect();
  const { pathname, search } = useAppLocation();
  return (
    <>
      <Pressable
        scale="control"
        label={t("app.name")}
        className="ds-app-header__brand"
        onClick={() => navigate(paths.home)}
      >
        <Logo sizes="7rem" />
      </Pressable>
      <LanguageButton />
      <IconButton
        icon="settings"
        label={t("settings.title")}
        onClick={() => {
          lateJourney.use((journey) => journey.tap("header_settings"));
          navigate(paths.settings);
        }}
      />
      <Button
        variant="ghost"
        size="sm"
        aria-label={t("auth.title")}
        onClick={() => {
          lateJourney.use((journey) => journey.tap("header_signin"));
          // Passes on the path and the query, so `/games?x=1` keeps its `?x=1`; a hash is dropped.
          signIn(addressOf({ pathname, search, hash: "" }));
        }}
      >
        {t("auth.headerSignIn")}
      </Button>
    </>
  );
}
