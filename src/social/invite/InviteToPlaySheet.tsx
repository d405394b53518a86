/*
 * Lets the player invite one friend, to the current party or to a new one with a game picked here.
 * The outer component first handles the cases without a form: offline, not loaded yet, or not
 * friends. Only then does it mount the form and pass on the invitation object from
 * usePlayInvitation, which supplies the party, the request state and the send function. The form
 * combines this with the catalog, the player's matches and the saved games to decide which game is
 * meant and whether sending is allowed.
 */
import { useState } from "react";
import { primaryActiveMatch, recentGameIds, useMyMatches } from "@/account/myMatches";
import { useGames } from "@/catalog/online/useGames";
import { paths } from "@/catalog/paths";
import { useSavedGames } from "@/catalog/saved/useSavedGames";
import { isolateText } from "@/core/format";
import { useLanguage } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import type { ArtworkKey } from "@/ui/artwork/artworkTable";
import { Button } from "@/ui/buttons/Button";
import { SelectField } from "@/ui/controls/SelectField";
import { Icon, type IconName } from "@/ui/icons/Icon";
import { Illustration } from "@/ui/surfaces/Illustration";
import { RetryState } from "@/ui/surfaces/RetryState";
import { Skeleton } from "@/ui/surfaces/Skeleton";
import { orderPartyGames } from "../party/orderPartyGames";
import { isCalled } from "./playInvitation";
import { type PlayInvitation, usePlayInvitation } from "./usePlayInvitation";

interface InviteToPlaySheetProps {
  publicId: string;
  name: string;
  onClose: () => void;
}

/** Invites a friend to the current party, or to a new one with a selected game. */
export default function InviteToPlaySheet(props: InviteToPlaySheetProps) {
  const { t } = useTranslation();
  const invitation = usePlayInvitation(props.publicId);
  const { offline, ready, error, isFriend, retry } = invitation;
  if (offline) return <p>{t("invitePlay.offline")}</p>;
  // An error before the data is ready replaces the skeleton with a retry. Once ready, the form
  // stays mounted and shows the error itself, so the player's choice of game isn't lost.
  if (!ready) {
    return error ? (
      <RetryState message={t(error)} onRetry={retry} />
    ) : (
      <Skeleton className="h-56 rounded-ds-card" />
    );
  }
  if (!isFriend) return <p>{t("invitePlay.friendsOnly")}</p>;
  return <InvitationForm {...props} invitation={invitation} />;
}

interface InvitationFormProps extends InviteToPlaySheetProps {
  invitation: PlayInvitation;
}

function InvitationForm({ publicId, name, onClose, invitation }: InvitationFormProps) {
  const { t } = useTranslation();
  const language = useLanguage();
  const navigate = useAppNavigate();
  const catalog = useGames();
  const mine = useMyMatches();
  const saved = useSavedGames();
  // Null means that the player hasn't chosen yet, so the preselection can still follow the matches
  // as they load.
  const [choice, setChoice] = useState<string | null>(null);
  const { party, sent, busy, error, send } = invitation;

  const pinned = saved.games.map(({ gameId }) => gameId);
  const games = orderPartyGames(catalog.profiles, recentGameIds(mine.matches), pinned);
  // While the matches are loading or have failed, the first game in the list may not be the most
  // recent one, so nothing is preselected. Sending stays disabled too, because a running match
  // can't be ruled out yet.
  const isKnown = !mine.loading && !mine.failed;
  // Preselects the most recently played game.
  const picked = choice ?? (isKnown ? games[0]?.id : null) ?? "";
  // The game of an existing party wins over the selection, which isn't offered in that case. A
  // party without a game, or with one that isn't in the list, gives undefined, and that disables
  // sending.
  const game = games.find(({ id }) => id === (party ? party.gameId : picked));
  const title = game?.names[language];
  // A running match doesn't hide the form. It adds a button to resume the match and disables
  // sending.
  const active = primaryActiveMatch(mine.matches);
  const isMember = party?.members.some((member) => member.publicId === publicId) ?? false;
  // Also true for a friend who is already a member, since isCalled looks at members and invites.
  // The form then shows a status instead of the send button, and isMember decides between "joined"
  // and "sent".
  const isInvited = sent || (party !== null && isCalled(party, publicId));
  // Open invitations take up places as well: with a capacity of 4, three members and one
  // invitation already make the party full.
  const isFull = party !== null && party.members.length + party.invites.length >= party.capacity;
  // Any status other than "gathering" blocks new invitations.
  const isPlaying = party !== null && party.status !== "gathering";

  // Closes the sheet first, so that it doesn't stay open over the page that follows.
  const go = (path: string) => {
    onClose();
    navigate(path);
  };

  return (
    <div className="flex flex-col gap-ds-row">
      {active && (
        <Button variant="special" block onClick={() => go(paths.game.resume(active.gameId))}>
          {t("hub.resumeTitle")}
        </Button>
      )}
      {party && <p>{t("invitePlay.existing", { game: title ?? t("invitePlay.noGame") })}</p>}
      {!party && games.length > 0 && (
        <SelectField
          label={t("invitePlay.game")}
          placeholder={t("invitePlay.noGame")}
          value={picked}
          onChange={setChoice}
          options={games.map(({ id, names }) => ({ value: id, label: names[language] }))}
        />
      )}
      {catalog.failed && (
        <RetryState message={t("gamesPage.loadFailed")} onRetry={catalog.reload} />
      )}
      {!catalog.failed && !catalog.loading && games.length === 0 && (
        <p>{t("invitePlay.unavailable")}</p>
      )}
      {isInvited ? (
        <Status
          artwork={isMember ? "party" : "invitation"}
          icon={isMember ? "friends" : "mail"}
          text={t(isMember ? "invitePlay.joined" : "invitePlay.sent")}
        />
      ) : (
        <>
          {title && (
            <p className="text-ds-muted text-ds-sm">
              {t("invitePlay.confirm", { name: isolateText(name), game: title })}
            </p>
          )}
          {isFull && <p>{t("invitePlay.full")}</p>}
          {isPlaying && <p>{t("invitePlay.inProgress")}</p>}
          <Button
            block
            icon={<Icon name="mailPlus" size="sm" />}
            busy={busy}
            disabled={!game || isFull || isPlaying || active !== null || !isKnown}
            onClick={() => game && void send(game.id)}
          >
            {t("invitePlay.send")}
          </Button>
        </>
      )}
      {mine.failed && <RetryState message={t("invitePlay.loadFailed")} onRetry={mine.reload} />}
      {error && (
        <p role="alert" className="text-ds-danger text-ds-sm">
          {t(error)}
        </p>
      )}
      {party && (
        <Button variant="ghost" block onClick={() => go(paths.party)}>
          {t("invitePlay.manage")}
        </Button>
      )}
    </div>
  );
}

/**
 * Takes the place of the send button after an invitation. The status role makes it a polite live
 * region, since this change happens without a new page or a move of the focus.
 */
function Status({ artwork, icon, text }: { artwork: ArtworkKey; icon: IconName; text: string }) {
  return (
    <p role="status" className="flex items-center gap-3 font-extrabold">
      <Illustration name={artwork} icon={icon} size="sm" />
      {text}
    </p>
  );
}
