/*
 * Offers a party's members the step that follows a finished match: enter a match already running,
 * start another, declare readiness, or go back to the party page. The gate decides whether the
 * block is mounted, the inner component compares the live party with `matchId`, and `useNext`
 * turns a party between matches into a button and a note. Requests pass through `run`, which holds
 * the busy flag and the error text. The parent learns through `onPrimary` whether this block is
 * the main action, and through `onNextMatch` when to switch tables.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { useGames } from "@/catalog/online/useGames";
import { paths } from "@/catalog/paths";
import { useOffline } from "@/core/connection/connectivityContext";
import { isolateText } from "@/core/format";
import { useSessionToken } from "@/core/session/useSession";
import { useListFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { partyNextStep, partyRole } from "@/social/party/nextStep";
import type { Party } from "@/social/party/party";
import { partyApi } from "@/social/party/partyApi";
import { useParty } from "@/social/party/useParty";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { Skeleton } from "@/ui/surfaces/Skeleton";

interface PartyResultNextProps {
  matchId: string;
  /** Reports whether this is the primary action after the match. */
  onPrimary: (primary: boolean) => void;
  /** Called when the party has started its next match, in which this player has a seat. */
  onNextMatch: (gameId: string, matchId: string) => void;
}

/** The next steps of a party after its match. Renders nothing while offline or signed out. */
export function PartyResultNextGate(props: PartyResultNextProps) {
  const token = useSessionToken();
  const offline = useOffline();
  const isShown = token !== null && !offline;
  const { onPrimary } = props;
  useEffect(() => {
    // If the inner component was never mounted, nobody else would tell the parent that there is no
    // party action here.
    if (!isShown) onPrimary(false);
  }, [isShown, onPrimary]);
  // The key remounts the component for another session or match, so `ownId`, `busy` and `problem`
  // can't carry over.
  return isShown && <PartyResultNext key={`${token}:${props.matchId}`} {...props} />;
}

interface PrimaryAction {
  label: string;
  disabled?: boolean;
  act: () => void;
}

function PartyResultNext({ matchId, onPrimary, onNextMatch }: PartyResultNextProps) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const { party, me, loaded, act } = useParty({ live: true });
  const [busy, setBusy] = useState(false);
  const [problem, setProblem] = useState<string | null>(null);
  /**
   * The id of the party that played this match. Kept, because the party may already be in its next
   * one.
   */
  const [ownId, setOwnId] = useState<string | null>(null);
  // With `matchId` "7", a party now in match "8" whose last match is "7" still counts. Once
  // neither field holds "7", only `ownId` recognizes the party.
  const played = party !== null && [party.matchId, party.lastMatch?.id].includes(matchId);
  // Sets state during rendering. The comparison ends this after one extra render, since `ownId`
  // then equals the party's id.
  if (played && ownId !== party.id) setOwnId(party.id);
  const own = played || (party !== null && party.id === ownId) ? party : null;
  const isOurs = own !== null;
  const isPlaying = own?.status === "in_match";
  // The party's record still names this match as running, so its next step isn't known yet and a
  // skeleton is shown.
  const stillHere = isPlaying && own.matchId === matchId;
  const movedOn = isPlaying && !stillHere;
  const isSeated = own !== null && me !== null && own.participants.includes(me);
  // Stays null for a member who isn't among the participants: they are not taken to a match in
  // which they have no seat.
  const nextMatch = movedOn && isSeated ? own.matchId : null;

  const enterNext = () => {
    if (own?.gameId && nextMatch !== null) onNextMatch(own.gameId, nextMatch);
  };
  // Reads the latest `own` and `onNextMatch` without making them dependencies. Otherwise, each
  // update of the live party could enter the same match again.
  const followParty = useEffectEvent(enterNext);
  // biome-ignore lint/correctness/useExhaustiveDependencies: follows the party to each match once.
  useEffect(() => followParty(), [nextMatch]);
  useEffect(() => {
    // Reports nothing before the party is loaded, so the parent isn't told "no party" too early.
    // The cleanup withdraws the claim when the block disappears.
    if (loaded) onPrimary(isOurs);
    return () => onPrimary(false);
  }, [loaded, isOurs, onPrimary]);

  const run = async (request: Parameters<typeof act>[0]) => {
    setBusy(true);
    setProblem(null);
    // `act` resolves to null or to the key of an error text, which is translated when it is
    // rendered.
    setProblem(await act(request));
    setBusy(false);
  };
  const { action, note } = useNext(own, me, {
    isOpen: own !== null && !isPlaying,
    start: (version) => void run(() => partyApi.start(version)),
    ready: () => void run(() => partyApi.setReady(true)),
  });

  const isWaiting = !loaded || stillHere;
  // The party is loaded but didn't play this match, or there is no party: nothing to offer.
  if (!own && !isWaiting) return null;
  // A running next match comes before any other action. A member without a seat in it gets null
  // from both, and so sees only the button back to the party.
  const shown: PrimaryAction | null =
    nextMatch !== null ? { label: t("party.dock.returnToMatch"), act: enterNext } : action;
  const back = () => navigate(paths.party, { replace: true });
  return (
    <div className="flex flex-col gap-2" data-testid="party-next">
      {isWaiting ? (
        <Skeleton className="h-14" />
      ) : shown ? (
        <Button
          size="lg"
          block
          icon={<Icon name="play" />}
          disabled={busy || shown.disabled}
          onClick={shown.act}
        >
          {shown.label}
        </Button>
      ) : (
        <Button size="lg" block icon={<Icon name="party" />} onClick={back}>
          {t("party.next.back")}
        </Button>
      )}
      {problem ? (
        <p role="alert" className="text-center text-ds-danger text-ds-sm">
          {t(problem)}
        </p>
      ) : (
        note && <p className="text-center text-ds-muted text-ds-sm">{note}</p>
      )}
      {(shown || isWaiting) && (
        <Button size="sm" variant="ghost" onClick={back}>
          {t("party.next.back")}
        </Button>
      )}
    </div>
  );
}

interface NextSetting {
  /** Whether the party can start another match. */
  isOpen: boolean;
  start(version: number): void;
  ready(): void;
}

/** What this player can do for the party's next match, or what the party is waiting for. */
function useNext(
  party: Party | null,
  me: string | null,
  { isOpen, start, ready }: NextSetting,
): { action: PrimaryAction | null; note: string | null } {
  const { t } = useTranslation();
  const list = useListFormat({ type: "conjunction", style: "short" });
  const { byId } = useGames();
  if (!party || !isOpen) return { action: null, note: null };
  // Without a chosen or known game, the seat counts are null.
  const step = partyNextStep(party, byId.get(party.gameId ?? "")?.roomSeatCounts ?? null);
  // For any other kind of step there is no action here, and the caller falls back to the button to
  // the party page.
  if (step.kind !== "ready" && step.kind !== "waiting") return { action: null, note: null };
  const role = partyRole(party, me);
  if (role === "leader") {
    // The leader keeps the start button while others are missing, but disabled, with a note that
    // names them.
    const waiting = step.kind === "waiting";
    return {
      action: {
        label: t("party.next.start"),
        disabled: waiting,
        // Sends the version of the party that is on screen, not one read later.
        act: () => start(party.version),
      },
      note: waiting
        ? t("party.dock.waitingFor", { names: list.format(step.names.map(isolateText)) })
        : null,
    };
  }
  // Only seated players can declare readiness, and only if the party asks for it. Everyone else
  // gets the button to the party page.
  if (role !== "seated" || !party.requireReady) return { action: null, note: null };
  return party.notReady.includes(me ?? "")
    ? { action: { label: t("party.next.ready"), act: ready }, note: null }
    : { action: null, note: t("party.next.readyDone") };
}
