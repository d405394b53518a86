/*
 * Shows the signed-in account as a row that leads to the profile editor, and provides the hook
 * that loads this account. The hook combines the shared user data with a local failure flag and
 * starts one reload on mount. Data that is already there stays visible during the reload and after
 * a failed one, so the skeleton and the error appear only without an account.
 */
import { useEffect, useState } from "react";
import { useMe } from "@/account/useMe";
import { paths } from "@/catalog/paths";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { Avatar } from "@/ui/avatars/Avatar";
import { NavRow } from "@/ui/navigation/NavRow";
import { Card } from "@/ui/surfaces/Card";
import { Skeleton } from "@/ui/surfaces/Skeleton";
import { Toast } from "@/ui/toasts/Toast";

/** The signed-in account, with a button to sign out. */
export function AccountCard() {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const { me, failed, retry } = useAccount();
  if (!me && failed)
    return <Toast icon="lock" messageKey="settings.account.loadFailed" onRetry={retry} />;
  if (!me) {
    return (
      <Card aria-busy="true" className="flex items-center gap-3">
        <Skeleton className="size-11 shrink-0 rounded-ds-control" />
        <span className="flex flex-1 flex-col gap-2">
          <Skeleton className="h-3.5 w-1/2" />
          <Skeleton className="h-3 w-1/3" />
        </span>
      </Card>
    );
  }
  return (
    <Card pad="none">
      <NavRow
        icon={
          <Avatar
            url={me.avatarUrl}
            avatar={me.avatar}
            appearance={me.appearance}
            mark={me}
            className="size-11"
          />
        }
        iconSurface="none"
        label={me.name}
        name={t("settings.account.edit")}
        meta={t("settings.account.editShort")}
        description={<bdi dir="ltr" className="break-all">{`@${me.username}`}</bdi>}
        onClick={() => navigate(paths.editProfile)}
      />
    </Card>
  );
}

/** The account's data, reloaded when the screen opens. */
export function useAccount() {
  const { me, reload } = useMe();
  const [failed, setFailed] = useState(false);
  const retry = () => {
    // Clears the old failure first, so that without an account the skeleton replaces the error
    // during the new attempt.
    setFailed(false);
    // Any status except 200 counts as a failure, even if `me` still holds earlier data.
    void reload().then((status) => setFailed(status !== 200));
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: loads once per visit.
  useEffect(retry, []);
  return { me, failed, retry };
}
