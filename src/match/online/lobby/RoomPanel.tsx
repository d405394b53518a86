/*
 * Shows a private room while its players gather: the code to pass on, the seats, and buttons to
 * start, share, go to the party or leave. The room's store drives all of it, and the buttons call
 * back into the same table object. `quick` decides much of the screen: without it there is no
 * host, no start button and no way to the party. Sharing keeps its own small state, which only
 * changes the label of its button.
 */
import "./lobby.css";
import { useEffect, useState } from "react";
import type { GameProfile } from "@/catalog/online/gameProfile";
import { paths } from "@/catalog/paths";
import { buildSettings } from "@/core/requests/buildSettings";
import { useStore } from "@/core/useStore";
import { useLanguage, useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { TableSeat } from "@/ui/avatars/TableSeat";
import { TableSeats } from "@/ui/avatars/TableSeats";
import { Button } from "@/ui/buttons/Button";
import { copyText } from "@/ui/buttons/copyText";
import { shareText } from "@/ui/buttons/shareText";
import { Icon } from "@/ui/icons/Icon";
import { GameLoadingBackdrop } from "@/ui/surfaces/GameLoadingScreen";
import { CopyCode } from "@/ui/toasts/CopyCode";
import type { RoomTable, RoomTableView, RoomView } from "./roomTable";

interface RoomPanelProps {
  room: RoomTable;
  profile: GameProfile;
  /** The player's own public id. */
  me: string | null;
}

/**
 * How long the share button says that the code was copied.
 */
const COPIED_MS = 1500;

/**
 * The prop is renamed because the view has a `room` of its own, which holds the seats and members.
 */
export function RoomPanel({ room: table, profile, me }: RoomPanelProps) {
  const { t } = useTranslation();
  const language = useLanguage();
  const view = useStore(table.view);
  const { roomCode, room, roomExit, quick } = view;
  const name = profile.names[language];
  // Must stay above the early return, since React needs the same hooks in the same order on each
  // render. That is why the hook accepts a view without a code.
  const sharing = useSharing(view, name);
  if (roomCode === null) return null;

  // Without `quick` nobody counts as host, so the last button offers to leave the room, not to
  // cancel it.
  const isHost = quick ? quick.leader : false;
  const isFull = quick?.full ?? false;
  const isClosing = roomExit === "pending";
  // Also decides which button stands out: sharing is primary until the host can start, then it
  // turns neutral.
  const canStart = isFull && isHost;
  // Locks the start, party and leave buttons against a second request while one is running.
  // Sharing and copying the code still work.
  const isBusy = isClosing || (quick?.starting ?? false);
  return (
    <GameLoadingBackdrop artwork={profile.presentation.artwork} fullscreen className="queue-page">
      <div className="queue-panel" data-testid="room">
        <header className="queue-head">
          <p role="status">{t("room.waiting")}</p>
          <h2 className="font-bold text-ds-xl">{name}</h2>
          <p className="text-ds-muted text-ds-sm">{t(hintOf(quick, isHost))}</p>
        </header>
        <CopyCode code={roomCode} className="ds-card room-code">
          <span className="text-ds-muted text-ds-sm">{t("room.codeLabel")}</span>
          <bdi dir="ltr" className="room-code__text">
            {roomCode}
          </bdi>
          <Icon name="copy" />
        </CopyCode>
        {room && <RoomSeats room={room} me={me} />}
        <div className="flex flex-col gap-2">
          {canStart && (
            <Button size="lg" block disabled={isBusy} onClick={() => void table.startQuickTable()}>
              {t(quick?.starting ? "common.loading" : "room.start")}
            </Button>
          )}
          <Button
            size="lg"
            block
            variant={canStart ? "neutral" : "primary"}
            icon={<Icon name="share" />}
            onClick={() => void sharing.share()}
          >
            {t(sharing.copied ? "room.copied" : "room.share")}
          </Button>
          {quick && (
            <Button variant="neutral" block disabled={isBusy} onClick={table.openParty}>
              {t("room.toParty")}
            </Button>
          )}
          <Button variant="ghost" block disabled={isBusy} onClick={() => void table.cancelRoom()}>
            {t(isClosing ? "common.loading" : isHost ? "room.cancel" : "room.leave")}
          </Button>
        </div>
        {quick?.startError && <Problem text={t(quick.startError)} />}
        {roomExit === "failed" && (
          <Problem text={t(isHost ? "room.cancelFailed" : "room.leaveFailed")} />
        )}
      </div>
    </GameLoadingBackdrop>
  );
}

/**
 * A full table is checked first, because asking for more players makes no sense then. The host and
 * the guests get different hints at that point.
 */
function hintOf(quick: RoomTableView["quick"], isHost: boolean): string {
  if (quick?.full) return isHost ? "room.heldHost" : "room.heldGuest";
  return quick ? "room.shareHintParty" : "room.shareHint";
}

function Problem({ text }: { text: string }) {
  return (
    <p role="alert" className="text-center text-ds-danger text-ds-sm">
      {text}
    </p>
  );
}

function RoomSeats({ room, me }: { room: RoomView; me: string | null }) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const { seats, members } = room;
  // Keeps the count within the table: 5 members at 4 seats read as 4 of 4, which matches the seats
  // drawn.
  const filled = Math.min(members.length, seats);
  return (
    <section className="flex flex-col gap-2">
      <TableSeats>
        {Array.from({ length: seats }, (_, seat) => {
          const player = members[seat];
          // If the player's own id is unknown, no seat is marked as theirs.
          const mine = player !== undefined && player.publicId === me;
          const label = mine ? t("queue.you") : (player?.name ?? t("room.openSeat"));
          // biome-ignore lint/suspicious/noArrayIndexKey: a seat is identified by its position.
          return <TableSeat key={seat} player={player} label={label} mine={mine} />;
        })}
      </TableSeats>
      <p aria-live="polite" className="text-center text-ds-sm">
        {t("room.seatCount", { filled: format(filled), seats: format(seats) })}
      </p>
    </section>
  );
}

/** Shares the code with the system's share sheet, or copies it. */
function useSharing({ roomCode, quick }: RoomTableView, game: string) {
  const { t } = useTranslation();
  const [copied, setCopied] = useState(false);
  // The cleanup stops the timer when the panel goes away. Copying again while the label still
  // shows does not extend it, because the state stays `true`: copies at 0 and 1000 ms both end at
  // 1500.
  useEffect(() => {
    if (!copied) return;
    const timer = setTimeout(() => setCopied(false), COPIED_MS);
    return () => clearTimeout(timer);
  }, [copied]);

  // The fallback only satisfies the type. Without a code the panel renders nothing, so no button
  // can call `share`.
  const code = roomCode ?? "";
  return {
    copied,
    async share() {
      const link = buildSettings.siteOrigin + paths.partyJoin(code);
      // Only the text for a `quick` room contains the link. The other one has just the game and
      // the code.
      const text = quick
        ? t("room.shareTextLink", { game, code, link })
        : t("room.shareText", { game, code });
      // Copying is the fallback for a failed share only, so any other result leaves the label
      // alone. It copies the bare code, not the whole text, and the label changes only if the copy
      // worked.
      if ((await shareText(text)) === "failed") setCopied(await copyText(code));
    },
  };
}
