/*
 * Lays out the room of an existing party: a card with the game and the dock, the strip of seats
 * with a hint for the leader, and the chat. Presses on seats and buttons become PartySheet values
 * for onSheet, and the parent decides what to open. The viewer's leadership and the party's status
 * determine which controls and hints appear.
 */
import type { ReactNode } from "react";
import type { GameProfile } from "@/catalog/online/gameProfile";
import { useGameNames } from "@/catalog/online/useGames";
import { playerCountText } from "@/catalog/playerCountText";
import { useLanguage } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { gameArtwork } from "@/ui/artwork/gameArtwork";
import { Button } from "@/ui/buttons/Button";
import { SpokenAs } from "@/ui/buttons/SpokenAs";
import { GameIcon } from "@/ui/lobby/GameIcon";
import { Card } from "@/ui/surfaces/Card";
import { useOpenPlayerProfile } from "../friends/useOpenPlayerProfile";
import { partyNextStep } from "./nextStep";
import { PartyChat } from "./PartyChat";
import { PartyDock } from "./PartyDock";
import { PartySeats } from "./PartySeats";
import type { PartySheet } from "./PartySheets";
import type { Party } from "./party";
import type { PartyView } from "./useParty";
import type { PartyActions } from "./usePartyActions";

interface PartyRoomProps {
  party: Party;
  view: PartyView;
  /**
   * Undefined if no game is chosen or its profile isn't in the catalogue.
   */
  game: GameProfile | undefined;
  actions: PartyActions;
  onSheet: (sheet: PartySheet) => void;
}

/** The player's party: game, members and chat. */
export function PartyRoom({ party, view, game, actions, onSheet }: PartyRoomProps) {
  const { t } = useTranslation();
  const { me } = view;
  const openProfile = useOpenPlayerProfile();
  const { leaderId, status, limits, members } = party;
  // Without a profile this is null, and partyNextStep then accepts any number within the party's
  // limits.
  const seatCounts = game?.roomSeatCounts ?? null;
  // A viewer without an id never counts as the leader.
  const leads = me !== null && me === leaderId;
  const isGathering = status === "gathering";
  // True if the leader has to pick who plays. Five members with a maximum of 4 are enough for
  // this, whatever the seats. Four members with three participants also qualify if the game allows
  // only 2 or 4, because the next step is then "seatCount". Without limits the maximum is
  // infinite, so the first test fails.
  const choosesPlayers =
    members.length > (limits.match?.max ?? Number.POSITIVE_INFINITY) ||
    partyNextStep(party, seatCounts).kind === "seatCount";

  // Pressing a member opens the sheet with seat and removal rows only for the leader; others get
  // the player's profile directly. The chat is keyed by the party's id, so a different party
  // mounts a new chat instead of inheriting the old one's state.
  return (
    <>
      <PartyGameCard party={party} game={game} canChange={leads && isGathering} onSheet={onSheet}>
        <PartyDock
          party={party}
          me={me}
          game={game}
          actions={actions}
          onPickGame={() => onSheet({ kind: "game" })}
          onInvite={() => onSheet({ kind: "invite" })}
        />
      </PartyGameCard>
      <div className="party-aside">
        <PartySeats
          party={party}
          onInvite={() => onSheet({ kind: "invite" })}
          onMember={leads ? (publicId) => onSheet({ kind: "member", publicId }) : openProfile}
          onInvitee={(publicId) => onSheet({ kind: "invitee", publicId })}
        />
        {leads && isGathering && choosesPlayers && (
          <p className="text-center text-ds-2xs text-ds-muted">{t("party.membersHint")}</p>
        )}
      </div>
      <PartyChat key={party.id} partyId={party.id} />
    </>
  );
}

interface PartyGameCardProps {
  party: Party;
  game: GameProfile | undefined;
  /**
   * The change button also needs a chosen game. Before that, dockPlan gives the leader "pickGame"
   * as the dock's action.
   */
  canChange: boolean;
  onSheet: (sheet: PartySheet) => void;
  children: ReactNode;
}

function PartyGameCard({ party, game, canChange, onSheet, children }: PartyGameCardProps) {
  const { t } = useTranslation();
  const language = useLanguage();
  const nameOf = useGameNames();
  // Goes by the id and not by the profile, because a game can be chosen while its profile is
  // missing. The heading then uses the name from nameOf if there is one, and the player count is
  // left out.
  const isChosen = party.gameId !== null;
  return (
    <Card className="party-game">
      <div className="flex items-center gap-3">
        <GameIcon
          src={game ? gameArtwork(game.presentation.artwork, "icon") : ""}
          className="size-12 shrink-0"
        />
        <div className="min-w-0 flex-1">
          <h2 className={isChosen ? "font-black" : "font-black text-ds-muted"}>
            {nameOf(party.gameId) ?? t("party.game.none")}
          </h2>
          {game && (
            <p className="truncate text-ds-2xs text-ds-muted">
              {playerCountText(game.capacity, game.roomSeatCounts, language, t)}
            </p>
          )}
        </div>
        {canChange && isChosen && (
          <Button size="sm" variant="neutral" onClick={() => onSheet({ kind: "game" })}>
            <SpokenAs name={t("party.game.changeLabel")}>{t("party.game.change")}</SpokenAs>
          </Button>
        )}
      </div>
      {children}
    </Card>
  );
}
