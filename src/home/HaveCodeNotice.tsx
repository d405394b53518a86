/*
 * Offers a row that opens a sheet for typing an invitation code, then takes the player to the
 * party's join path. The row is left out when joining makes no sense, but an open sheet outlives
 * that change. The sheet's code is fetched on intent or on opening.
 */
import { useState } from "react";
import { paths } from "@/catalog/paths";
import { latePart } from "@/core/defer/latePart";
import { withTexts } from "@/i18n/texts";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { useSignInRedirect } from "@/navigation/useSignInRedirect";
import { usePending } from "@/social/pending/pending";
import { Icon } from "@/ui/icons/Icon";
import { NavRow } from "@/ui/navigation/NavRow";

const InviteCodeSheet = latePart(
  withTexts(() => import("@/social/invite/InviteCodeSheet")),
  "InviteCodeSheet",
  ({ open }) => open,
);

/** For players who were given an invitation code. */
export function HaveCodeNotice({ offline, signedIn }: { offline: boolean; signedIn: boolean }) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const signIn = useSignInRedirect();
  const { currentParty, partyInvites, status } = usePending();
  const [asking, setAsking] = useState(false);
  // Until the party status is ready, a signed-in player counts as busy, so the row does not appear
  // and vanish again. Signed-out players skip this check.
  const isBusy = signedIn && (currentParty || partyInvites > 0 || status.party !== "ready");
  // `asking` comes first: going offline or receiving an invitation must not close the sheet while
  // a code is being typed.
  if (!asking && (offline || isBusy)) return null;

  function join(code: string): void {
    const path = paths.joinByCode(code);
    // The path goes along to sign-in, so the code is not lost on the way.
    if (signedIn) navigate(path);
    else signIn(path, { reason: "play" });
  }

  return (
    <>
      <NavRow
        icon={<Icon name="mail" />}
        label={t("landing.haveCode")}
        description={t("landing.haveCodeHint")}
        onClick={() => setAsking(true)}
        onIntent={InviteCodeSheet.fetch}
        className="ds-card"
      />
      <InviteCodeSheet
        open={asking}
        onClose={() => setAsking(false)}
        onJoin={join}
        disabled={offline}
      />
    </>
  );
}
