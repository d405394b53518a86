import { type ReactNode, Suspense } from "react";
import { lazyWithPreload } from "@/core/defer/lazyLoad";
import { useTranslation } from "@/i18n/useTranslation";
import { Sheet } from "@/ui/overlays/Sheet";
import { Skeleton } from "@/ui/surfaces/Skeleton";

export const SpectatorCompanion = lazyWithPreload(async () => ({
  default: (await import("../companion/SpectatorCompanion")).SpectatorCompanion,
}));

interface CompanionDrawerProps {
  open: boolean;
  onClose: () => void;
  onClosed: () => void;
  children: ReactNode;
}

export function CompanionDrawer({ open, onClose, onClosed, children }: CompanionDrawerProps) {
  const { t } = useTranslation();
  return (
    <Sheet open={open} title={t("watch.companion.title")} onClose={onClose} onClosed={onClosed}>
      <Suspense fallback={<Skeleton className="h-60 w-full" />}>{children}</Suspense>
    </Sheet>
  );
}
