/*
 * Draws two error pages, one for code that couldn't be loaded and one for content that threw, on a
 * shared layout that takes the buttons as children. The caller supplies what "home" and "retry"
 * do, while a reload is done here and goes through the update state, which knows the screen to
 * return to.
 */
import type { ReactNode } from "react";
import { lateJourney } from "@/analytics/lateJourney";
import { reloadAt, updates } from "@/core/update/updateState";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import type { Tone } from "@/ui/foundations/tones";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { PlayerPage } from "@/ui/surfaces/PlayerPage";

interface ChunkCrashScreenProps {
  onHome?: () => void;
}

/** Shown when code couldn't be loaded, which only a reload can fix. */
export function ChunkCrashScreen({ onHome }: ChunkCrashScreenProps) {
  const { t } = useTranslation();
  const retry = () => {
    // Recorded before the reload, which ends this page. If the journey isn't available yet, the
    // press goes uncounted and the reload still happens.
    lateJourney.get()?.retry("chunk");
    reload();
  };
  return (
    <CrashPage tone="info" title={t("crash.chunkTitle")} body={t("crash.chunkBody")}>
      <Button onClick={retry}>{t("crash.reload")}</Button>
      {onHome && (
        <Button variant="neutral" onClick={onHome}>
          {t("crash.home")}
        </Button>
      )}
    </CrashPage>
  );
}

interface CrashScreenProps extends ChunkCrashScreenProps {
  onRetry: () => void;
}

/**
 * In `CrashBoundary`, `onRetry` clears the error and renders the same children again, so an error
 * that persists brings this screen back. Without `onHome`, as in the root boundary, the second
 * button reloads instead, and its label is chosen by the same condition.
 */
export function CrashScreen({ onRetry, onHome }: CrashScreenProps) {
  const { t } = useTranslation();
  return (
    <CrashPage tone="danger" title={t("crash.title")} body={t("crash.body")}>
      <Button onClick={onRetry}>{t("common.retry")}</Button>
      <Button variant="neutral" onClick={onHome ?? reload}>
        {t(onHome ? "crash.home" : "crash.reload")}
      </Button>
    </CrashPage>
  );
}

/** The URL doesn't contain the current screen, so it is passed on. */
function reload(): void {
  reloadAt(updates.restoreTarget().target);
}

interface CrashPageProps {
  tone: Tone;
  title: string;
  body: string;
  children: ReactNode;
}

function CrashPage({ tone, title, body, children }: CrashPageProps) {
  return (
    <PlayerPage pattern="home" contentClassName="min-h-[70dvh] justify-center">
      <EmptyState
        icon="error"
        artwork="tryAgain"
        tone={tone}
        title={title}
        action={<div className="flex flex-wrap justify-center gap-ds-row">{children}</div>}
      >
        {body}
      </EmptyState>
    </PlayerPage>
  );
}
