/*
 * Renders one live match as a card with a button for watching it. The players first pass through
 * `liveMatchup`, which decides the shape of the card: one side alone, two sides against each
 * other, or one side plus a button that stands for the rest. That button opens a sheet with the
 * players, from which the match can be watched too. The visible facts and the accessible name of
 * the watch button both come from `liveCardTexts`, so they agree.
 */
import "./liveCard.css";
import { useState } from "react";
import { catalogGames } from "@/catalog/games";
import { useGameProfile } from "@/catalog/online/useGames";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { PlayerProfileLink } from "@/social/friends/PlayerProfileLink";
import { useOpenPlayerProfile } from "@/social/friends/useOpenPlayerProfile";
import type { LiveMatch, LivePlayer } from "@/social/watching/liveMatch";
import { gameArtwork } from "@/ui/artwork/gameArtwork";
import { Picture } from "@/ui/artwork/Picture";
import { Avatar } from "@/ui/avatars/Avatar";
import { PlayerName } from "@/ui/avatars/PlayerName";
import { Pressable } from "@/ui/buttons/Pressable";
import { Icon } from "@/ui/icons/Icon";
import { GameIcon } from "@/ui/lobby/GameIcon";
import { LivePlayersSheet } from "./LivePlayersSheet";
import { liveCardTexts } from "./liveCardTexts";
import { liveMatchup } from "./liveMatches";

export interface LiveTableCardProps {
  table: LiveMatch;
  /**
   * Epoch milliseconds, whereas `startedAt` of the match is in seconds. The card runs no timer of
   * its own, so the elapsed time moves on only when this value changes.
   */
  nowMs: number;
  /** `list`: below each other. `rail`: side by side. */
  layout: "list" | "rail";
  /** Shows the game's wide picture and the players' portraits. */
  featured?: boolean;
  /**
   * Used by the watch button and also handed to the sheet of players.
   */
  onWatch: () => void;
  /**
   * Receives the root element of the card when it is mounted and null when it is removed. React
   * detaches and attaches a ref function again whenever its identity changes, so a stable one
   * avoids needless calls.
   */
  seenRef?: (element: Element | null) => void;
}

export function LiveTableCard(props: LiveTableCardProps) {
  const { table, nowMs, layout, featured = false, onWatch, seenRef } = props;
  const words = useTranslation();
  const { language, t } = words;
  const offer = useGameProfile(table.gameId);
  const matchup = liveMatchup(table.players);
  // A match without players renders nothing. The hooks stand above this return because React needs
  // the same hooks to run on each render.
  if (!matchup) return null;

  // Artwork comes from the local catalog alone, so a game missing there gets neither banner nor
  // icon, even if `offer` has a name for it.
  const known = catalogGames.get(table.gameId);
  // The name from `offer` wins over the catalog's; the raw id is shown if no name is found in this
  // language.
  const game = (offer ?? known)?.names[language] ?? table.gameId;
  // `second` and a positive `others` exclude each other: two players give two sides, while five
  // give the first player and a count of 4.
  const { first, second, others } = matchup;
  // The facts below are hidden from screen readers because `summary` already carries them in the
  // label of the watch button. It keeps the elapsed time even when a featured card leaves that out
  // in favour of the spectators.
  const { summary, spectators, elapsed } = liveCardTexts(table, matchup, nowMs, words);
  return (
    <article
      ref={seenRef}
      className="ds-live-card"
      data-layout={layout}
      data-featured={featured}
      data-table={table.matchId}
    >
      {known && featured && (
        <Picture
          src={gameArtwork(known.artwork, "banner")}
          loading="lazy"
          className="ds-live-card__banner"
        />
      )}
      {known && !featured && (
        <GameIcon
          src={gameArtwork(known.artwork, "icon")}
          className="size-18 min-[22rem]:size-20"
        />
      )}
      <h3 className="ds-live-card__game">{game}</h3>
      <div className="ds-live-card__sides">
        <Side featured={featured} player={first} isFriend={isFriend(table, first)} />
        {second && <span className="ds-live-card__against">{t("live.card.against")}</span>}
        {second && <Side featured={featured} player={second} />}
        {others > 0 && <Others {...props} game={game} first={first} count={others} />}
      </div>
      <p className="ds-live-card__facts" aria-hidden="true">
        {spectators && (
          <span className="ds-live-card__fact" data-kind="spectators">
            <Icon name="eye" size="sm" />
            {spectators}
          </span>
        )}
        {elapsed && !(featured && spectators) && (
          <span className="ds-live-card__fact">
            <Icon name="timer" size="sm" />
            {elapsed}
          </span>
        )}
      </p>
      <Pressable
        scale="none"
        className="ds-live-card__watch"
        label={t("live.card.open", { game, sides: summary })}
        onClick={onWatch}
      >
        <Icon name="play" size="sm" />
        {t("live.card.watch")}
      </Pressable>
    </article>
  );
}

/**
 * Without `friendIds` nobody counts as a friend. The card checks only its first player, so a
 * second friend gets no mark.
 */
const isFriend = ({ friendIds = [] }: LiveMatch, { publicId }: LivePlayer) =>
  friendIds.includes(publicId ?? "");

interface SideProps extends Pick<LiveTableCardProps, "featured"> {
  player: LivePlayer;
  isFriend?: boolean;
}

function Side({ player, featured, isFriend = false }: SideProps) {
  const { t } = useTranslation();
  const openProfile = useOpenPlayerProfile();
  const { publicId, name, appearance } = player;
  const content = (
    <>
      {featured && <Face player={player} />}
      <PlayerName appearance={appearance} className="ds-live-card__name">
        {name}
      </PlayerName>
      {isFriend && <span className="ds-live-card__friend">{t("live.card.reason.friend")}</span>}
    </>
  );
  // Without a public id there is no profile to open, so the same content is shown as plain text.
  if (!publicId) return <span className="ds-live-card__side">{content}</span>;
  return (
    <PlayerProfileLink
      publicId={publicId}
      name={name}
      className="ds-live-card__side"
      onOpen={openProfile}
    >
      {content}
    </PlayerProfileLink>
  );
}

function Face({ player: { avatarUrl, avatar, appearance } }: { player: LivePlayer }) {
  return <Avatar url={avatarUrl} avatar={avatar} appearance={appearance} className="size-12" />;
}

interface OthersProps extends LiveTableCardProps {
  game: string;
  /**
   * Must be the same object as in `table.players`, because the portraits leave it out by identity.
   * `liveMatchup` sorts a copy of the array but keeps the player objects.
   */
  first: LivePlayer;
  /**
   * Can exceed the number of portraits: with six players this is 5, while a featured card shows
   * three faces.
   */
  count: number;
}

/** Maximum number of overlapping portraits. */
const FACES = 3;

/** Represents all players except the first. Opens a list of them when pressed. */
function Others({ table, featured, game, first, count, onWatch }: OthersProps) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const [open, setOpen] = useState(false);
  return (
    <>
      <Pressable
        scale="control"
        className="ds-live-card__side ds-live-card__others"
        label={t("live.card.players", { game })}
        onClick={() => setOpen(true)}
      >
        {featured && (
          <span className="ds-live-card__faces">
            {table.players
              .filter((player) => player !== first)
              .slice(0, FACES)
              .map((player) => (
                <Face key={player.seat} player={player} />
              ))}
          </span>
        )}
        <span className="ds-live-card__name">
          {t("live.card.others", { count, n: format(count) })}
        </span>
      </Pressable>
      <LivePlayersSheet
        open={open}
        title={t("live.card.players", { game })}
        table={table}
        onClose={() => setOpen(false)}
        onWatch={onWatch}
      />
    </>
  );
}
