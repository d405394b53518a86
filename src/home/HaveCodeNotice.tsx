import { Suspense, useState } from "react";
import { useAppNavigate } from "@/account/navigation/useAppNavigate";
import { useSignInRedirect } from "@/account/navigation/useSignInRedirect";
import { paths } from "@/catalog/paths";
import { lazyWithPreload } from "@/core/lazyLoad";
import { withTexts } from "@/i18n/texts";
import { useTranslation } from "@/i18n/useTranslation";
import { Icon } from "@/ui/icons/Icon";
import { NavRow } from "@/ui/navigation/NavRow";
import { useMyParty } from "./useMyParty";

const InviteCodeSheet = lazyWithPreload(
  withTexts(
    async () => ({ default: (await import("@/social/invite/InviteCodeSheet")).InviteCodeSheet }),
    "friends",
  ),
);

/** The way in for whoever was told a code. */
export function HaveCodeNotice({ offline, signedIn }: { offline: boolean; signedIn: boolean }) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const signIn = useSignInRedirect();
  const { inParty, invited, loading, failed } = useMyParty();
  /** Undefined until the sheet is opened first. */
  const [asking, setAsking] = useState<boolean>();
  const isBusy = signedIn && (inParty || invited || loading || failed);
  if (!asking && (offline || isBusy)) return null;

  function join(code: string): void {
    const path = paths.joinByCode(code);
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
        onIntent={InviteCodeSheet.preload}
        className="ds-card"
      />
      {asking !== undefined && (
        <Suspense>
          <InviteCodeSheet
            open={asking}
            onClose={() => setAsking(false)}
            onJoin={join}
            disabled={offline}
          />
        </Suspense>
      )}
    </>
  );
}
