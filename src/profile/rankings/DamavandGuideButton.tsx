/*
 * Opens the guide in a sheet and loads its code separately from the page. Moving the pointer onto
 * the button starts the download early, and a click opens the sheet whether or not it has
 * finished.
 */
import { Suspense, useId, useState } from "react";
import { lazyWithPreload } from "@/core/defer/lazyLoad";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { IconButton } from "@/ui/buttons/IconButton";
import { Sheet } from "@/ui/overlays/Sheet";
import { Illustration } from "@/ui/surfaces/Illustration";
import { ListSkeleton } from "@/ui/surfaces/ListSkeleton";

/**
 * Relies on the default export of the guide module, which must stay in place for the lazy import.
 */
const DamavandGuide = lazyWithPreload(() => import("./DamavandGuide"));

export function DamavandGuideButton() {
  const { t } = useTranslation();
  const [open, setOpen] = useState(false);
  const titleId = useId();
  const title = t("damavand.guide.title");
  const close = () => setOpen(false);
  // The Suspense boundary lies inside the sheet, below the header. While the guide loads, a
  // skeleton takes its place, and the title and close button remain usable.
  return (
    <>
      <Button
        variant="ghost"
        size="sm"
        aria-label={title}
        icon={<Illustration name="gameGuide" icon="info" size="badge" />}
        onPointerEnter={DamavandGuide.preload}
        onClick={() => setOpen(true)}
      >
        {t("leaderboard.guide")}
      </Button>
      <Sheet open={open} onClose={close} labelledBy={titleId} dismissLabel={null}>
        <header className="damavand-guide__head">
          <Illustration name="gameGuide" icon="info" size="sm" />
          <h2 id={titleId}>{title}</h2>
          <IconButton icon="close" label={t("common.close")} onClick={close} />
        </header>
        <Suspense fallback={<ListSkeleton rows={3} media="hidden" />}>
          <DamavandGuide />
        </Suspense>
      </Sheet>
    </>
  );
}
