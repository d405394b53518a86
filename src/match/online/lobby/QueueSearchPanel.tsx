/*
 * Shows a running quick search: the seats found so far, other games searched at the same time, and
 * the ways out. What it displays comes from the store of `play.search`, and the buttons call
 * methods of that same search, whose results return through the store. Only the open state of the
 * games sheet is kept here. The sheet reports a list of game ids, which is passed on to widen the
 * search.
 */
import "./lobby.css";
import { useState } from "react";
import type { GameProfile } from "@/catalog/online/gameProfile";
import { useGames } from "@/catalog/online/useGames";
import { latePart } from "@/core/defer/latePart";
import { useStore } from "@/core/useStore";
import type { PlayerCard } from "@/domain/people";
import { useLanguage, useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { gameArtwork } from "@/ui/artwork/gameArtwork";
import { TableSeat } from "@/ui/avatars/TableSeat";
import { TableSeats } from "@/ui/avatars/TableSeats";
import { Button } from "@/ui/buttons/Button";
import { Icon, type IconName } from "@/ui/icons/Icon";
import { GameIcon } from "@/ui/lobby/GameIcon";
import { ActionRow } from "@/ui/navigation/ActionRow";
import { GameLoadingBackdrop } from "@/ui/surfaces/GameLoadingScreen";
import { Spinner } from "@/ui/surfaces/Spinner";
import type { OnlinePlay } from "../onlinePlay";
import type { AlsoGame, QueueView } from "./queueSearch";

/**
 * The sheet comes through a dynamic import, with `open` as the condition for needing it, so its
 * code stays out of this module.
 */
const QueueGamesSheet = latePart(
  () => import("./QueueGamesSheet"),
  "QueueGamesSheet",
  ({ open }) => open,
);

export interface QueueSearchPanelProps {
  play: OnlinePlay;
  profile: GameProfile;
  onExit: () => void;
  /**
   * Without it the row for playing against a bot is left out.
   */
  onPlayBot?: () => void;
}

export function QueueSearchPanel({ play, profile, onExit, onPlayBot }: QueueSearchPanelProps) {
  const { t } = useTranslation();
  const language = useLanguage();
  const { search } = play;
  const { queue, botExit, widening, widenFailed, canSwitchToBot } = useStore(search.view);
  const [choosing, setChoosing] = useState(false);
  const { artwork } = profile.presentation;
  // Disables the games row and the bot row while the queue is being left for a bot game.
  // Cancelling stays possible.
  const isLeaving = botExit === "pending";

  // The player leaves the screen at once and does not wait for the server to confirm the
  // cancellation.
  const cancel = () => {
    onExit();
    void search.cancel();
  };
  return (
    <GameLoadingBackdrop artwork={artwork} fullscreen className="queue-page">
      <div className="queue-panel" data-testid="queue">
        <header className="queue-head">
          <span className="queue-signal">
            <GameIcon src={gameArtwork(artwork, "icon")} eager className="size-24" />
          </span>
          <h2 className="font-bold text-ds-xl">{profile.names[language]}</h2>
          <p role="status" className="text-ds-muted">
            {t("queue.searching")}
          </p>
        </header>
        <QueueSeatProgress queue={queue} profile={profile} me={play.me()} />
        {queue.also.length > 0 && <QueueAlsoList games={queue.also} />}
        <Button variant="neutral" size="lg" block onClick={cancel}>
          {t("queue.cancel")}
        </Button>
        <div className="flex flex-col gap-2">
          {queue.maxGames > 1 && (
            <ActionRow
              icon={<Waiting for="games" busy={widening} />}
              label={t(queue.also.length > 0 ? "queue.editGames" : "queue.addGames")}
              description={t("queue.moreHint")}
              disabled={widening || isLeaving}
              onClick={() => setChoosing(true)}
            />
          )}
          {widenFailed && <Problem>{t("queue.addFailed")}</Problem>}
          {onPlayBot && (
            <ActionRow
              icon={<Waiting for="bot" busy={isLeaving} />}
              label={t("queue.playBot")}
              description={t("queue.botHint")}
              disabled={!canSwitchToBot || isLeaving}
              onClick={() => void search.switchToBot(onPlayBot)}
            />
          )}
          {botExit === "failed" && <Problem>{t("queue.botExitFailed")}</Problem>}
        </div>
        <p className="text-center text-ds-muted text-ds-xs">{t("queue.skillRange")}</p>
      </div>
      <QueueGamesSheet
        open={choosing}
        gameId={profile.id}
        queue={queue}
        busy={widening}
        onApply={(gameIds) => {
          // The sheet closes before the request has an answer. Progress and failure then show on
          // this panel, through `widening` and `widenFailed`.
          setChoosing(false);
          void search.widen(gameIds);
        }}
        onClose={() => setChoosing(false)}
      />
    </GameLoadingBackdrop>
  );
}

/**
 * `for` is a reserved word and cannot name a variable, hence the renaming.
 */
function Waiting({ for: name, busy }: { for: IconName; busy: boolean }) {
  return busy ? <Spinner /> : <Icon name={name} />;
}

function Problem({ children }: { children: string }) {
  return (
    <p role="alert" className="text-ds-danger text-ds-sm">
      {children}
    </p>
  );
}

interface QueueSeatProgressProps {
  queue: QueueView;
  profile: GameProfile;
  me: PlayerCard | null;
}

function QueueSeatProgress({ queue, profile, me }: QueueSeatProgressProps) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  // `||` also skips a `required` of 0, which would draw a table without seats. The profile then
  // decides: an online capacity of 4 gives 4 seats, and without one the game's minimum counts.
  const required = queue.required || (profile.online?.capacity ?? profile.capacity.min);
  // An empty list is treated like a missing one: the player's own card fills the first seat. If
  // that is unknown too, every seat is drawn as open.
  const known = queue.players?.length ? queue.players : me ? [me] : [];
  // Cut to the table size so that the text below cannot report 3 of 2 seats found.
  const players = known.slice(0, required);
  const mine = players.findIndex(({ publicId }) => publicId === me?.publicId);
  return (
    <section aria-label={t("queue.table")} className="flex flex-col gap-2">
      <TableSeats>
        {Array.from({ length: required }, (_, seat) => {
          const player = players[seat];
          // `mine` is -1 when no listed card has the player's id, and the first seat then counts
          // as their own. An open seat is never marked.
          const isMine = player !== undefined && seat === Math.max(0, mine);
          const label = isMine ? t("queue.you") : (player?.name ?? t("queue.openSeat"));
          return (
            // biome-ignore lint/suspicious/noArrayIndexKey: a seat is identified by its position.
            <TableSeat key={seat} player={player} label={label} mine={isMine} searching={!player} />
          );
        })}
      </TableSeats>
      <p aria-live="polite" className="text-center text-ds-sm">
        {t("queue.seatsFound", { found: format(players.length), required: format(required) })}
      </p>
    </section>
  );
}

/**
 * Lists the other games with their own seat counts. A game the catalog does not know appears under
 * its id.
 */
function QueueAlsoList({ games }: { games: readonly AlsoGame[] }) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const language = useLanguage();
  const { byId } = useGames();
  return (
    <section className="flex flex-col gap-1 text-ds-sm">
      <h3 className="font-bold">{t("queue.alsoTitle")}</h3>
      <ul>
        {games.map(({ gameId, found, required }) => (
          <li key={gameId} className="flex justify-between gap-2">
            <span>{byId.get(gameId)?.names[language] ?? gameId}</span>
            <span className="text-ds-muted">
              {t("queue.alsoSeats", { found: format(found), required: format(required) })}
            </span>
          </li>
        ))}
      </ul>
    </section>
  );
}
