import { type ReactNode, useEffect } from "react";
import { afterPaint } from "@/core/defer/afterPaint";
import { useLanguage } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import type { TableModule } from "@/runtime/contract";
import { gameArtwork } from "@/ui/artwork/gameArtwork";
import { isFocusIdle } from "@/ui/foundations/idleFocus";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { GameStage } from "@/ui/hud/GameStage";
import { GameTopbar } from "@/ui/hud/GameTopbar";
import { TablePage } from "@/ui/hud/TablePage";
import { GameLoadingScreen } from "@/ui/surfaces/GameLoadingScreen";
import { TableStatusScreen, type TableStatusScreenProps } from "./TableStatusScreen";
import type { ShownTable } from "./useTableSession";

interface DevicePageProps extends Omit<TableStatusScreenProps, "status" | "onRetry"> {
  "data-testid": string;
  table: Pick<ShownTable<BoardHolder, never>, "status" | "save" | "session" | "retry">;
  names: { fa: string; en: string };
  /** The game's artwork name in the catalog. */
  artwork: string;
  subtitle?: string;
  /** Whether the top bar has room for the game's icon. */
  hasIcon?: boolean;
  actions: ReactNode;
  loadingText: string;
  /** Shown above the board when the game can't be saved; null if `children` show it themselves. */
  unsavedText: string | null;
  /** Covers the board once it's ready. */
  cover?: ReactNode;
  /** The game is paused until the player answers something. */
  isPaused?: boolean;
  children: ReactNode;
  sheets: ReactNode;
}

interface BoardHolder {
  module(): TableModule | null;
}

/** The page of a game that runs on this device, in all modes. */
export function DevicePage({
  table,
  names,
  artwork,
  subtitle,
  hasIcon = true,
  actions,
  loadingText,
  unsavedText,
  cover = null,
  isPaused = false,
  children,
  sheets,
  "data-testid": testId,
  ...statusScreen
}: DevicePageProps) {
  const { t } = useTranslation();
  const name = names[useLanguage()];
  const { status, save, session } = table;
  const isReady = status === "ready";
  const isLoading = status === "loading";
  const shownCover = coverOf();
  const isCovered = shownCover !== null;
  useBoardFocus(isCovered || isPaused ? null : session);

  function coverOf(): ReactNode {
    if (isLoading) {
      return <GameLoadingScreen artwork={artwork} gameName={name} label={loadingText} />;
    }
    if (status === "ready") return cover;
    return <TableStatusScreen {...statusScreen} status={status} onRetry={table.retry} />;
  }

  return (
    <TablePage
      backgroundSrc={gameArtwork(artwork, "background")}
      data-testid={testId}
      data-status={status}
    >
      <GameStage fit flush>
        <GameTopbar
          title={name}
          subtitle={subtitle}
          iconSrc={hasIcon ? gameArtwork(artwork, "icon") : undefined}
          backLabel={t("local.back")}
          onBack={statusScreen.onExit}
          action={actions}
        />
        {isReady && save === "unavailable" && unsavedText && (
          <p role="status" className="px-ds-gutter text-center text-ds-muted text-ds-xs">
            {unsavedText}
          </p>
        )}
        <div className="relative flex min-h-0 flex-1 flex-col">
          <div
            inert={isCovered}
            className={joinClasses("flex min-h-0 flex-1 flex-col", isCovered && "invisible")}
          >
            {children}
          </div>
          {isCovered && (
            <div
              className={joinClasses(
                "inset-0 z-(--ds-z-raised)",
                // `fixed` puts the loading screen exactly where the route's own loading screen was.
                isLoading ? "fixed" : "absolute",
              )}
            >
              {shownCover}
            </div>
          )}
        </div>
      </GameStage>
      {sheets}
    </TablePage>
  );
}

/** Focuses the board as soon as it's playable, unless the focus is in use elsewhere. */
function useBoardFocus(open: BoardHolder | null): void {
  useEffect(() => {
    if (!open) return;
    return afterPaint(() => {
      if (isFocusIdle()) open.module()?.focusGameplay();
    });
  }, [open]);
}
