/*
 * Shows the player's party with its room and sheets, or the inbox and entrance if there is none,
 * with a skeleton until the first load and a retry state if that fails. The view from useParty
 * feeds usePartyActions, and the resulting actions object is shared by the inbox, entrance, room
 * and sheets, so they see the same busy state. Which sheet is open is kept here: PartyRoom sets
 * it, PartySheets shows and closes it. Accepting an invitation can lead straight on to the party's
 * game.
 */
import "./party.css";
import { useEffect, useState } from "react";
import { useGames } from "@/catalog/online/useGames";
import { paths } from "@/catalog/paths";
import { isRecord } from "@/core/isRecord";
import type { ApiResult } from "@/core/requests/request";
import { useOfflineHold } from "@/core/update/foregroundHold";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppHistory, useAppLocation } from "@/navigation/router";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { useGoBack } from "@/navigation/useGoBack";
import { IconButton } from "@/ui/buttons/IconButton";
import { Icon } from "@/ui/icons/Icon";
import { Illustration } from "@/ui/surfaces/Illustration";
import { ListSkeleton } from "@/ui/surfaces/ListSkeleton";
import { PageHeading } from "@/ui/surfaces/PageHeading";
import { PlayerPage } from "@/ui/surfaces/PlayerPage";
import { RetryState } from "@/ui/surfaces/RetryState";
import { CopyCode } from "@/ui/toasts/CopyCode";
import { partyJoinOutcome } from "../invite/redeemCode";
import { PartyEntrance } from "./PartyEntrance";
import { PartyInbox } from "./PartyInbox";
import { PartyRoom } from "./PartyRoom";
import { type PartySheet, PartySheets } from "./PartySheets";
import { readParty } from "./party";
import { partyApi } from "./partyApi";
import { useParty } from "./useParty";
import { usePartyActions } from "./usePartyActions";
import { usePartyMatchFollow } from "./usePartyMatchFollow";

/** `/party`: the player's party, or ways to join one. */
export default function PartyPage() {
  const { t } = useTranslation();
  const history = useAppHistory();
  const navigate = useAppNavigate();
  const goBack = useGoBack(paths.home);
  const { byId } = useGames();
  const view = useParty({ live: true });
  const { party, me, invites, loaded, failed, refresh } = view;
  const actions = usePartyActions(view);
  const { state, search, key } = useAppLocation();
  /** If the page was opened to leave the party, it asks immediately, but only once. */
  const isSentToLeave = isRecord(state) && state.toLeave === true;
  // The state keeps the initial value, so the question survives the navigation below, which
  // removes the flag from the location.
  const [toLeave, setToLeave] = useState(isSentToLeave);
  // Replaces the history entry without the flag, so that returning to it doesn't ask again. The
  // effect then runs once more with isSentToLeave false and does nothing.
  useEffect(() => {
    if (isSentToLeave) navigate(paths.party, { replace: true, state: null });
  }, [isSentToLeave, navigate]);
  const [sheet, setSheet] = useState<PartySheet | null>(null);
  // Setting state while rendering makes React render again before it shows anything, and the null
  // check ends the loop. Without this reset, a sheet that was open when the party ended would
  // reappear with the next party. Until loaded is true, a null party doesn't yet mean that there
  // is none.
  if (loaded && party === null && sheet !== null) setSheet(null);
  // PartySheets reads toLeave when it mounts, so a value left over from the old party would open
  // the leave question in the next one.
  if (loaded && party === null && toLeave) setToLeave(false);
  usePartyMatchFollow(party, me);
  useOfflineHold(party !== null);
  const game = byId.get(party?.gameId ?? "");

  async function accept(partyId: string): Promise<void> {
    // actions.run only tells whether the request succeeded, so the request stores its answer here
    // for the steps after it.
    let answer: ApiResult | undefined;
    const request = async () => {
      answer = await partyApi.accept(partyId);
      return answer;
    };
    const accepted = await actions.run("accept", request, partyId);
    // The key belongs to the render in which the invitation was accepted, while history.current()
    // gives the present location. If they differ, the player has moved on during the request and
    // must not be pulled into a game.
    if (!accepted || history.current().location.key !== key) return;
    // An answer that can't be read as a party gives no outcome, so the player stays here and no
    // navigation follows.
    const joined = readParty(answer?.data);
    const outcome = joined && partyJoinOutcome(joined, me);
    // A table that is already there is resumed by its game id, whereas a waiting room also needs
    // its code to be joined. With another outcome the player stays on this page.
    if (outcome?.kind === "table") navigate(paths.game.resume(outcome.gameId));
    if (outcome?.kind === "waiting") navigate(paths.game.roomJoin(outcome.gameId, outcome.code));
  }

  return (
    <PlayerPage pattern="party" viewport={party !== null} className="party-page">
      <PageHeading
        className="party-aside"
        // Without a picture, to leave space for the code.
        emblem={!party && <Illustration name="party" icon="party" size="sm" />}
        title={t("party.title")}
        description={
          party?.status === "gathering" && (
            <CopyCode code={party.code} className="gap-1.5">
              <bdi dir="ltr" className="font-bold font-mono tracking-wider">
                {party.code}
              </bdi>
              <Icon name="copy" size="sm" />
            </CopyCode>
          )
        }
        actions={
          <>
            {party && (
              <IconButton
                icon="more"
                label={t("party.more")}
                onClick={() => setSheet({ kind: "more" })}
              />
            )}
            <IconButton icon="arrowPrev" label={t("local.back")} onClick={goBack} />
          </>
        }
      />
      {!loaded && <ListSkeleton rows={3} />}
      {failed && !party && <RetryState message={t("party.loadFailed")} onRetry={refresh} />}
      {loaded && !failed && !party && (
        <>
          <PartyInbox
            invites={invites}
            expected={search === "?invited"}
            actions={actions}
            onAccept={(partyId) => void accept(partyId)}
            onReject={(partyId) =>
              void actions.run("reject", () => partyApi.reject(partyId), partyId)
            }
          />
          <PartyEntrance
            actions={actions}
            onCreate={async () => {
              // The reset during rendering closes a sheet while party is null, so the view has to
              // hold the new party by the time the invite sheet is set.
              const created = await actions.run("create", () => partyApi.create());
              if (created) setSheet({ kind: "invite" });
            }}
          />
        </>
      )}
      {party && (
        <div className="party-room">
          <PartyRoom party={party} view={view} game={game} actions={actions} onSheet={setSheet} />
          <PartySheets
            party={party}
            me={me}
            game={game}
            actions={actions}
            sheet={sheet}
            onClose={() => setSheet(null)}
            toLeave={toLeave}
            onLeft={toLeave ? goBack : undefined}
          />
        </div>
      )}
    </PlayerPage>
  );
}
