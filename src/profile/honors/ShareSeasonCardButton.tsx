/*
 * Turns a season result into a PNG when pressed and passes it on to be shared or saved. The texts
 * are translated and formatted here, because the drawing module has no access to hooks. A toast
 * then reports a saved or failed picture.
 */
import { useState } from "react";
import { useMe } from "@/account/useMe";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { seasonName } from "@/season/seasonName";
import { useCurrentSeason } from "@/season/seasonReads";
import type { SeasonResult } from "@/season/seasonRecords";
import { Button } from "@/ui/buttons/Button";
import { canShareImages, shareOrSaveImage } from "@/ui/buttons/shareImage";
import { Icon } from "@/ui/icons/Icon";
import { toMetres } from "@/ui/ladder/altitude";
import { useStageName } from "@/ui/ladder/CampBadge";
import { useToast } from "@/ui/toasts/useToast";
import type { SeasonCardTexts } from "./seasonCardImage";

/** Creates a picture of a season's result and shares it. */
export function ShareSeasonCardButton({ result }: { result: SeasonResult }) {
  const { t, dir } = useTranslation();
  const pushToast = useToast();
  const textsOf = useCardTexts();
  // Null while no current season is loaded; the card then spaces the camps evenly.
  const mountain = useCurrentSeason().data?.mountain ?? null;
  const [busy, setBusy] = useState(false);
  // This return has to stay below the hooks, which must run in the same order on each render.
  if (!canShareImages()) return null;

  async function send() {
    const texts = textsOf(result);
    // The drawing code is loaded on the first press. The import at the top is type-only and
    // vanishes at build time, so it doesn't pull the module in.
    const { seasonCardImage } = await import("./seasonCardImage");
    const image = await seasonCardImage(texts, result, mountain, dir);
    const name = `tarnivo-damavand-${result.season.key}.png`;
    return image ? shareOrSaveImage(image, name, texts.season) : "failed";
  }

  // A rejection anywhere in send, be it the import, the drawing or the sharing, becomes "failed",
  // so the busy state is cleared in that case too. Outcomes other than "saved" and "failed" show
  // no toast.
  async function press(): Promise<void> {
    setBusy(true);
    const outcome = await send().catch(() => "failed");
    setBusy(false);
    if (outcome === "saved") {
      pushToast({ messageKey: "damavand.card.saved", icon: "download", tone: "success" });
    } else if (outcome === "failed") {
      pushToast({ messageKey: "damavand.card.failed", icon: "share", tone: "danger" });
    }
  }

  return (
    <Button
      variant="neutral"
      size="sm"
      className="self-start"
      busy={busy}
      busyLabel={t("damavand.card.preparing")}
      icon={<Icon name="share" size="sm" />}
      onClick={() => void press()}
    >
      {t("damavand.card.share")}
    </Button>
  );
}

/**
 * Calls the hooks during rendering and returns a plain function that may run later in a click
 * handler. The headline prefers the honor to the stage name, and an empty player name becomes
 * null, so that line is left out of the picture.
 */
function useCardTexts(): (result: SeasonResult) => SeasonCardTexts {
  const { t, language } = useTranslation();
  const { format } = useNumberFormat();
  const stageName = useStageName();
  const { me } = useMe();
  const metres = (cm: number) => format(toMetres(cm));
  return (result) => ({
    brand: t("app.name"),
    season: t("damavand.card.season", { season: seasonName(result.season, language) }),
    headline: result.honor ? t(`damavand.honor.${result.honor}`) : stageName(result),
    altitude: t("damavand.altitude", { n: metres(result.altitudeCm) }),
    arrow: result.summit ? t("damavand.arrow", { n: metres(result.arrowCm) }) : null,
    place: t("damavand.hall.finalPlace", { n: format(result.place) }),
    record: t("damavand.hall.record", {
      results: format(result.results),
      wins: format(result.wins),
      peak: metres(result.peakCm),
    }),
    name: me?.name || null,
  });
}
