/*
 * Joins a seated table to its page, its shell and its sheets, for games against bots and on a
 * shared device alike. Requests to leave, change game, sign up or begin anew all go through
 * steps.take, while Play again calls table.restart directly. The open states of menu and settings
 * live here, because the buttons that set them and the sheets that read them sit in different
 * parts of the page.
 */
import { type ReactNode, useState } from "react";
import { latePart } from "@/core/defer/latePart";
import type { DeviceProfile } from "@/device/profiles";
import { withTexts } from "@/i18n/texts";
import { useTranslation } from "@/i18n/useTranslation";
import type { TablePresence } from "@/runtime/contract";
import type { PlayerId } from "@/runtime/rules/state";
import { IconButton } from "@/ui/buttons/IconButton";
import { NavIcon } from "@/ui/navigation/NavIcon";
import type { MatchSeat } from "../matchSeat";
import { useTableMenu } from "../shell/useTableMenu";
import { DevicePage } from "./DevicePage";
import { LateGuestNote, usePlaysAsGuest } from "./LateGuestNote";
import { LateSeatedSheets } from "./LateSeatedSheets";
import type { LevelChoice } from "./levelChoice";
import { SeatedShell } from "./SeatedShell";
import type { StatusTexts } from "./TableStatusScreen";
import type { ShownSeats } from "./useSeatedTable";

const DeviceTalk = latePart(
  withTexts(() => import("../talk/DeviceTalk"), "online", "tables"),
  "DeviceTalk",
  // Loads after the board.
  ({ table }) => table.seats.length > 0,
);

/**
 * Has no test, so nothing beyond being rendered is asked for; the shell receives it as part of the
 * result.
 */
const NextSteps = latePart(
  withTexts(() => import("./NextSteps"), "play"),
  "NextSteps",
);

/** All players use this device, so nobody is ever disconnected. */
const ALL_HERE: TablePresence = { connection: "live", absentSeats: [] };

interface SeatedScreenProps {
  profile: DeviceProfile;
  mode: "bot" | "local";
  /**
   * Carries the view, the session, the board ref, restart and the costly steps, and is handed on
   * whole to the page and the sheets.
   */
  table: ShownSeats<unknown>;
  roster: readonly MatchSeat[];
  /** Null if all players share this device. */
  myUserId: PlayerId | null;
  subtitle: string;
  /**
   * Anything truthy counts as covering the board, so pass null or undefined when the board should
   * be open.
   */
  cover?: ReactNode;
  statusTexts?: StatusTexts;
  /** Absent without bots, or if they have no levels. */
  levels?: LevelChoice;
}

export function SeatedScreen({
  profile,
  mode,
  table,
  roster,
  myUserId,
  subtitle,
  cover,
  statusTexts,
  levels,
}: SeatedScreenProps) {
  const { t } = useTranslation();
  const { status, session, steps } = table;
  const { presentation, id: gameId } = profile;
  const isGuest = usePlaysAsGuest();
  const [settingsOpen, setSettingsOpen] = useState(false);
  // False while the session or its module is missing. In that time the shell gets no onHelp at
  // all, and the sheets are told that there are no rules.
  const hasRules = session?.module()?.supportsAction("rules") ?? false;
  const openRules = () => session?.module()?.runAction("rules");
  const menu = useTableMenu(openRules);
  // Shared by the page and the shell, so that both ways of leaving raise the same step and the
  // same question.
  const leave = () => steps.take("exit");
  // A table that isn't ready counts as covered even without a cover. Status "loading" with no
  // cover gives true; "ready" with no cover gives false. Guidance and talk both depend on it.
  const isCovered = status !== "ready" || Boolean(cover);

  // The view goes to SeatedShell unread, because reading it here would render the whole page on
  // each move. The matchId is "device:chess" for chess against a bot and "local:chess" on a shared
  // device. Without levels, NextSteps gets no onChangeLevel and leaves out that button; with them,
  // the button opens the level sheet instead of restarting at once.
  return (
    <DevicePage
      data-testid={`device-${mode}-table`}
      table={table}
      names={profile.names}
      artwork={presentation.artwork}
      subtitle={subtitle}
      actions={
        <IconButton
          emblem={<NavIcon name="settings" caption={t("match.tools.settings")} />}
          label={t("match.settings.title")}
          className="ds-header-control"
          onClick={() => setSettingsOpen(true)}
        />
      }
      loadingText={t("loading.game")}
      unsavedText={t("device.saveUnavailable")}
      cover={cover}
      ownTexts={statusTexts}
      onNewGame={() => steps.take("newGame")}
      onExit={leave}
      sheets={
        <LateSeatedSheets
          mode={mode}
          gameId={gameId}
          seats={roster.length}
          table={table}
          menu={menu}
          hasRules={hasRules}
          settingsOpen={settingsOpen}
          onSettingsClose={() => setSettingsOpen(false)}
          levels={levels}
        />
      }
    >
      <SeatedShell
        view={table.view}
        profile={profile}
        roster={roster}
        myUserId={myUserId}
        presence={ALL_HERE}
        {...(mode === "bot" && { turnSeconds: 0 })}
        matchId={`${mode === "bot" ? "device" : "local"}:${gameId}`}
        guidanceBlocked={isCovered}
        canSurrender={false}
        showPresence={false}
        {...(hasRules && { onHelp: openRules })}
        talk={(seated) => (
          <DeviceTalk
            mode={mode}
            table={seated}
            session={session}
            handoverMs={presentation.handoverMs}
            disabled={isCovered}
          />
        )}
        onOpenOptions={() => menu.setOpen(true)}
        optionsOpen={menu.open}
        onLeave={leave}
        onChangeGame={() => steps.take("changeGame")}
        result={{
          mode,
          next: (
            <NextSteps
              onPlayAgain={table.restart}
              onChangeLevel={levels && (() => levels.setOpen(true))}
            />
          ),
          ...(isGuest && {
            receipts: <LateGuestNote compact onSignUp={() => steps.take("signUp")} />,
          }),
        }}
      >
        <div ref={table.board} className="h-full" />
      </SeatedShell>
    </DevicePage>
  );
}
