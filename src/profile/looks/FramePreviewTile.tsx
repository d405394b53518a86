/*
 * Shows a small sample of a cosmetic item and opens a sheet that previews it on the player's look.
 * The sheet isn't mounted before the first press; afterwards closing only sets open to false, so
 * it stays mounted. Frames also report being seen, and a press reports a preview. The tile is
 * memoized, so a caller that passes a new action function each time makes it render again.
 */
import "./looks.css";
import { memo, type ReactNode, useState } from "react";
import { sendFrameEvent } from "@/account/economy/useLookChange";
import { useKnownMe } from "@/account/useMe";
import { useOffline } from "@/core/connection/connectivityContext";
import { useTranslation } from "@/i18n/useTranslation";
import { Avatar } from "@/ui/avatars/Avatar";
import { applyEquipped, cosmeticKind } from "@/ui/avatars/cosmetics";
import { PlayerName } from "@/ui/avatars/PlayerName";
import { ProfileBanner } from "@/ui/avatars/ProfileBanner";
import { Button } from "@/ui/buttons/Button";
import { Pressable } from "@/ui/buttons/Pressable";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { useSeenOnce } from "@/ui/foundations/useSeenOnce";
import { Icon } from "@/ui/icons/Icon";
import { Sheet } from "@/ui/overlays/Sheet";
import { LookPreview } from "./LookPreview";

interface FramePreviewTileProps {
  slug: string;
  name: string;
  /** Larger, for a gallery. */
  gallery?: boolean;
  /** Buttons in the preview; `close` closes it. */
  action?: (close: () => void) => ReactNode;
}

/**
 * Ends of translation keys by kind of item: a banner uses economy.store.bannerHint. A new kind
 * needs an entry here and a case in Sample.
 */
const HINTS = { frame: "framePreviewHint", banner: "bannerHint", name_color: "colorHint" } as const;

/** A sample of an item, which opens a preview on the player's portrait. */
export const FramePreviewTile = memo(function FramePreviewTile({
  slug,
  name,
  gallery = false,
  action,
}: FramePreviewTileProps) {
  const { t } = useTranslation();
  const kind = cosmeticKind(slug);
  const isFrame = kind === "frame";
  const offline = useOffline();
  // The key is null for other kinds and while offline, so an exposure is only reported for a frame
  // with a connection.
  const seen = useSeenOnce(isFrame && !offline ? slug : null, () =>
    sendFrameEvent(slug, "exposure"),
  );
  /** Null until the first opening, because a shop full of mounted sheets would be slow. */
  const [open, setOpen] = useState<boolean | null>(null);
  // Items that aren't cosmetic have no sample. The check comes after the hooks to keep their order
  // the same.
  if (!kind) return null;
  return (
    <>
      <Pressable
        ref={seen}
        scale="control"
        label={t("economy.store.previewFrame", { name })}
        className={joinClasses("ds-look-sample", gallery && "ds-look-sample--gallery")}
        onClick={() => {
          // Sent on each press, not just on the one that mounts the sheet.
          sendFrameEvent(slug, "preview");
          setOpen(true);
        }}
      >
        <Sample slug={slug} name={name} gallery={gallery} />
        <span className="ds-look-sample__caption">
          {gallery && <Icon name="eye" size="sm" />}
          {t(isFrame ? "economy.store.preview" : "economy.store.try")}
        </span>
      </Pressable>
      {open !== null && (
        <Sheet
          open={open}
          title={name}
          onClose={() => setOpen(false)}
          footer={
            action && (
              <>
                <Button variant="neutral" onClick={() => setOpen(false)}>
                  {t("common.close")}
                </Button>
                {action(() => setOpen(false))}
              </>
            )
          }
        >
          <LookPreview slugs={[slug]} />
          <p className="text-center text-ds-muted text-ds-sm">
            {t(`economy.store.${HINTS[kind]}`)}
          </p>
        </Sheet>
      )}
    </>
  );
});

/**
 * Draws the item by kind, with the player's own portrait or name where the kind needs one. The
 * player may not be known yet, hence the optional reads.
 */
function Sample({ slug, name, gallery }: Required<Omit<FramePreviewTileProps, "action">>) {
  const me = useKnownMe();
  // Holds this item alone, so the sample isn't mixed with other things the player wears.
  const appearance = applyEquipped([slug]);
  switch (cosmeticKind(slug)) {
    case "frame":
      return (
        <Avatar
          url={me?.avatarUrl}
          avatar={me?.avatar}
          appearance={appearance}
          className={gallery ? "size-24" : "size-12"}
        />
      );
    case "banner":
      return (
        <span className="ds-banner-swatch">
          <ProfileBanner appearance={appearance} />
        </span>
      );
    // Reached by name colours, since the tile has already returned for slugs without a kind. Until
    // the player's name is known, the item's name shows the colour.
    default:
      return (
        <PlayerName appearance={appearance} className="ds-look-sample__name">
          {me?.name ?? name}
        </PlayerName>
      );
  }
}
