import { useEffect, useState } from "react";
import { friendsApi } from "@/account/friends";
import { isRecord } from "@/core/isRecord";
import type { ApiResult } from "@/core/request";
import { useTranslation } from "@/i18n/useTranslation";
import { IconButton } from "@/ui/buttons/IconButton";
import { Icon } from "@/ui/icons/Icon";

/** Lets a player befriend the opponent whom they have just met. */
export function ResultFriendButton({ publicId }: { publicId: string }) {
  const { t } = useTranslation();
  const [status, setStatus] = useState<string | null>(null);
  const [busy, setBusy] = useState(false);

  useEffect(() => {
    let current = true;
    void friendsApi.relationship(publicId).then((answer) => {
      if (current) setStatus((known) => statusIn(answer) ?? known);
    });
    return () => {
      current = false;
    };
  }, [publicId]);

  async function add(): Promise<void> {
    setBusy(true);
    const ask = status === "pending_in" ? friendsApi.accept : friendsApi.request;
    const answer = await ask(publicId);
    setBusy(false);
    setStatus((known) => statusIn(answer) ?? known);
  }

  if (status === "pending_out") return <Icon name="check" label={t("friends.requested")} />;
  if (status !== "none" && status !== "pending_in") return null;
  return (
    <IconButton
      icon="addFriend"
      label={t(status === "none" ? "friends.add" : "friends.accept")}
      disabled={busy}
      onClick={() => void add()}
    />
  );
}

function statusIn({ ok, data }: ApiResult): string | null {
  return ok && isRecord(data) && typeof data.status === "string" ? data.status : null;
}
