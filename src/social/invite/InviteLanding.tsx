/*
 * Redeems the code in the URL as soon as the page is shown, then sends the player to the party,
 * match or room it leads to. Landing runs the redemption in an effect, stores the outcome and
 * turns it into a waiting screen, a question, an error or a redirect. Raising the attempt counter
 * runs it again for the same code, whereas a new code remounts Landing through its key. Outcomes
 * that name a game also depend on the catalog, because a game's page is opened only if the catalog
 * contains that game.
 */
import "./invite.css";
import { useEffect, useState } from "react";
import { ensureMe } from "@/account/currentUser";
import { useGames } from "@/catalog/online/useGames";
import { paths } from "@/catalog/paths";
import { sessionToken } from "@/core/session/sessionToken";
import { safeLocaleKey } from "@/i18n/texts";
import { useTranslation } from "@/i18n/useTranslation";
import { Redirect } from "@/navigation/Redirect";
import { useRouteParams } from "@/navigation/router";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { useGoBack } from "@/navigation/useGoBack";
import { Button } from "@/ui/buttons/Button";
import { ConfirmModal } from "@/ui/overlays/ConfirmModal";
import { Card } from "@/ui/surfaces/Card";
import { GameLoadingScreen } from "@/ui/surfaces/GameLoadingScreen";
import { Illustration } from "@/ui/surfaces/Illustration";
import { PlayerPage } from "@/ui/surfaces/PlayerPage";
import { RetryState } from "@/ui/surfaces/RetryState";
import { partyApi } from "../party/partyApi";
import { refreshPending } from "../pending/pending";
import { InviteCodeForm } from "./InviteCodeForm";
import { isInviteCode, normalizeInviteCode } from "./inviteCode";
import { type InviteCodeOutcome, redeemInviteCode } from "./redeemCode";

/** `/join/:code` and `/party/join/:code`: joins the friend who sent the link. */
export default function InviteLanding() {
  const code = normalizeInviteCode(useRouteParams().code ?? "");
  // The key gives each code a fresh Landing, so the outcome of one code can't show up under the
  // next. A parameter such as "-" normalizes to an empty string and has nothing to redeem.
  return code === "" ? <Redirect to={paths.home} /> : <Landing key={code} code={code} />;
}

/** Errors that another attempt can't fix; the code must be entered again. */
const WRONG_CODE = ["invite.unknown", "invite.sheet.invalid"];

function Landing({ code }: { code: string }) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const goBack = useGoBack(paths.home);
  const catalog = useGames();
  const [attempt, setAttempt] = useState(0);
  const [outcome, setOutcome] = useState<InviteCodeOutcome | null>(null);
  const [leaving, setLeaving] = useState(false);

  // biome-ignore lint/correctness/useExhaustiveDependencies: redeems the code again with each attempt.
  useEffect(() => {
    let overtaken = false;
    // Returns to the connecting screen, which also takes away the question about leaving the party
    // while the next attempt runs.
    setOutcome(null);
    void redeem(code).then((next) => {
      // The home screen shows the player's party, also if the player has already gone back there.
      refreshPending(["party"]);
      // Only the latest attempt of a mounted page may set the outcome. A null belongs to an
      // earlier session and is ignored.
      if (!overtaken && next) setOutcome(next);
    });
    return () => {
      overtaken = true;
    };
  }, [code, attempt]);

  const retry = () => setAttempt(attempt + 1);

  async function leaveAndJoin(): Promise<void> {
    setLeaving(true);
    const { ok, status } = await partyApi.leave();
    setLeaving(false);
    // A 404 is treated like a successful leave: there is no party left that could block the code,
    // so it is redeemed again.
    const hasEnded = status === 404;
    if (ok || hasEnded) retry();
    else setOutcome({ kind: "failed", key: "party.errors.generic" });
  }

  // The key may be a message taken straight from the server, so it passes through safeLocaleKey
  // before it is translated.
  const failure = (key: string) => (
    <PlayerPage pattern="party" className="invite-page">
      <RetryState message={t(safeLocaleKey(key, "room.joinFailed"))} onRetry={retry} />
      <Button variant="ghost" className="self-center" onClick={goBack}>
        {t("local.back")}
      </Button>
    </PlayerPage>
  );

  // Also drawn behind the question about leaving, so the screen stays the same when the modal
  // appears. The artwork is only known once an outcome names a game.
  const connecting = (artwork?: string) => (
    <GameLoadingScreen
      fullscreen
      artwork={artwork}
      icon="friends"
      illustration="invitation"
      tone="info"
      label={t("online.connecting")}
    >
      <p className="flex flex-col items-center gap-1">
        <span className="text-ds-muted text-ds-sm">{t("room.codeLabel")}</span>
        <bdi dir="ltr" className="font-bold font-mono text-ds-lg tracking-widest">
          {code}
        </bdi>
      </p>
    </GameLoadingScreen>
  );

  if (outcome === null) return connecting();
  switch (outcome.kind) {
    case "inParty":
      return (
        <>
          {connecting()}
          <ConfirmModal
            open
            tone="primary"
            title={t("invite.inParty.title")}
            description={t("invite.inParty.body")}
            confirmLabel={t("invite.inParty.leave")}
            cancelLabel={t("invite.inParty.stay")}
            busy={leaving}
            onConfirm={() => void leaveAndJoin()}
            onClose={() => navigate(paths.party, { replace: true })}
          />
        </>
      );
    case "failed":
      if (!WRONG_CODE.includes(outcome.key)) return failure(outcome.key);
      return <WrongCode code={code} onBack={goBack} />;
    case "party":
      return <Redirect to={paths.party} />;
  }

  // Only "table", "waiting" and "room" get this far, the outcomes that carry a gameId.
  const { gameId } = outcome;
  const game = catalog.byId.get(gameId);
  // A game that is already in the catalog opens even if the catalog is loading or has failed.
  // Those states matter only while the game is missing.
  if (!game && catalog.failed) {
    return (
      <PlayerPage pattern="party" className="invite-page">
        <RetryState message={t("gamesPage.loadFailed")} onRetry={catalog.reload} />
      </PlayerPage>
    );
  }
  if (!game && catalog.loading) return connecting(`${gameId}.webp`);
  // The catalog is there but lacks the game. For a room nothing has been joined yet, so this is a
  // failure. After "table" or "waiting" the player already belongs to the party, so its page is
  // shown instead.
  if (!game)
    return outcome.kind === "room" ? failure("room.joinFailed") : <Redirect to={paths.party} />;
  // A "table" resumes the running match, while "waiting" and "room" open the join page with their
  // code. The check also narrows the type, since only those two have a code.
  const isRunning = outcome.kind === "table";
  return (
    <Redirect
      to={isRunning ? paths.game.resume(gameId) : paths.game.roomJoin(gameId, outcome.code)}
    />
  );
}

/** Returns null if another player has signed in meanwhile. */
async function redeem(code: string): Promise<InviteCodeOutcome | null> {
  if (!isInviteCode(code)) return { kind: "failed", key: "invite.sheet.invalid" };
  // Each await leaves time for a sign-in or sign-out, so the token from the start is compared
  // again after both of them.
  const owner = sessionToken.get();
  const { me } = await ensureMe();
  // Stops before the join request, which would otherwise change the party on the server in a
  // session that didn't open the link.
  if (owner !== sessionToken.get()) return null;
  // The publicId is needed to tell whether the player has a seat in a running match.
  if (!me) return { kind: "failed", key: "party.errors.generic" };
  const outcome = await redeemInviteCode(code, me.publicId);
  return owner === sessionToken.get() ? outcome : null;
}

/**
 * Lets the player correct the code. The field starts with the failed code, which counts as
 * rejected until it is edited. Another code goes to its own URL, where the keyed Landing starts
 * over, and replacing the history entry keeps the way back from leading to the wrong code again.
 */
function WrongCode({ code, onBack }: { code: string; onBack: () => void }) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const [text, setText] = useState(code);
  return (
    <PlayerPage pattern="party" className="invite-page">
      <Card pad="lg" className="flex flex-col gap-ds-row">
        <div className="flex items-center gap-3">
          <Illustration name="invitation" icon="mail" size="sm" />
          <h1 className="font-extrabold text-ds-xl">{t("invite.sheet.title")}</h1>
        </div>
        <InviteCodeForm
          value={text}
          onChange={setText}
          rejectedCode={code}
          onJoin={(next) => navigate(paths.joinByCode(next), { replace: true })}
        />
        {/* Codes of parties and of players look the same, so offer to search for a player. */}
        <Button
          variant="ghost"
          block
          onClick={() =>
            navigate(`${paths.friends}?code=${encodeURIComponent(text)}`, { replace: true })
          }
        >
          {t("landing.findByCode")}
        </Button>
        <Button variant="neutral" block onClick={onBack}>
          {t("local.back")}
        </Button>
      </Card>
    </PlayerPage>
  );
}
