/*
 * Shows a button that opens a sheet for inviting one friend, disabled with a hint while offline.
 * The sheet's frame is rendered here, but the form inside it is a lazily loaded module, and a
 * skeleton fills the space until it has arrived.
 */
import { Suspense, useState } from "react";
import { useOffline } from "@/core/connection/connectivityContext";
import { lazyWithPreload } from "@/core/defer/lazyLoad";
import { isolateText } from "@/core/format";
import { withTexts } from "@/i18n/texts";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { Sheet } from "@/ui/overlays/Sheet";
import { Skeleton } from "@/ui/surfaces/Skeleton";

/**
 * Names the "party" and "play" texts along with the import, because the form uses keys from them.
 * It must stay at module level: a lazy component created during render would be a new type each
 * time and lose its state.
 */
const InviteToPlaySheet = lazyWithPreload(
  withTexts(() => import("./InviteToPlaySheet"), "party", "play"),
);

interface InviteToPlayProps {
  publicId: string;
  name: string;
  /** Full width. */
  block?: boolean;
}

/** Button that invites a friend to play. */
export function InviteToPlay({ publicId, name, block = false }: InviteToPlayProps) {
  const { t } = useTranslation();
  const offline = useOffline();
  // Going offline disables the button but doesn't close an open sheet, whose content then shows
  // its own offline message.
  const [open, setOpen] = useState(false);
  const close = () => setOpen(false);
  return (
    <>
      <Button
        variant="special"
        size={block ? "md" : "sm"}
        block={block}
        icon={<Icon name="party" size="sm" />}
        disabled={offline}
        onClick={() => setOpen(true)}
      >
        {t("invitePlay.action")}
      </Button>
      {offline && <p className="text-ds-muted text-ds-xs">{t("invitePlay.offline")}</p>}
      <Sheet open={open} title={t("invitePlay.title", { name: isolateText(name) })} onClose={close}>
        <Suspense fallback={<Skeleton className="h-56 rounded-ds-card" />}>
          <InviteToPlaySheet key={publicId} publicId={publicId} name={name} onClose={close} />
        </Suspense>
      </Sheet>
    </>
  );
}
