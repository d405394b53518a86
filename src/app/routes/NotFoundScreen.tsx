/*
 * Tells the player that the current path leads to no screen, and offers ways back to the home
 * screen and the games. LaterRoutes renders it when none of its routes match.
 */
import { paths } from "@/catalog/paths";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppLocation } from "@/navigation/router";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { Button } from "@/ui/buttons/Button";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { PlayerPage } from "@/ui/surfaces/PlayerPage";

/**
 * A reason replaces only the title. The body text, the path and both buttons stay the same.
 */
export default function NotFoundScreen({ reason }: { reason?: string }) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  // Shown as text below the message. It is set left to right, so that its slashes keep their order
  // in right-to-left languages.
  const { pathname } = useAppLocation();
  return (
    <PlayerPage pattern="library">
      <EmptyState
        icon="search"
        tone="info"
        title={reason ?? t("notFound.title")}
        action={
          <div className="flex flex-wrap justify-center gap-ds-row">
            <Button onClick={() => navigate(paths.home)}>{t("notFound.home")}</Button>
            <Button variant="neutral" onClick={() => navigate(paths.games)}>
              {t("notFound.browse")}
            </Button>
          </div>
        }
      >
        <p>{t("notFound.body")}</p>
        <code dir="ltr" className="mt-2 block break-all font-mono">
          {pathname}
        </code>
      </EmptyState>
    </PlayerPage>
  );
}
