/*
 * Shows a sticker inside a message, with a label for screen readers. The label comes from the
 * message if it carries one, otherwise from the catalog, whose arrival triggers another render. If
 * the picture can't be loaded, an icon with the same size and label takes its place.
 */
import { useEffect, useState } from "react";
import { useLanguage } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { Icon } from "@/ui/icons/Icon";
import { StickerImage } from "./StickerImage";
import { inLanguage, loadStickerCatalog, type StickerText, stickerLabel } from "./stickers";

interface StickerMessageProps {
  stickerKey: string;
  className?: string;
  /** The sticker's text, for guests, who can't load the list of stickers. */
  publicLabel?: StickerText | null;
}

export function StickerMessage({ stickerKey, className, publicLabel }: StickerMessageProps) {
  const { t } = useTranslation();
  const language = useLanguage();
  const [gone, setGone] = useState<string | null>(null);
  // Only the setter matters: `stickerLabel` reads the catalog outside React's state, so without
  // this render the label would stay as it was before loading.
  const [, setNamed] = useState(false);
  // Null doesn't ask the catalog; it leads to the general text below.
  const asksCatalog = publicLabel === undefined;
  useEffect(() => {
    if (!asksCatalog) return;
    let left = false;
    void loadStickerCatalog().then(() => {
      if (!left) setNamed(true);
    });
    return () => {
      left = true;
    };
  }, [asksCatalog]);

  const label = asksCatalog
    ? stickerLabel(stickerKey, language)
    : (publicLabel && inLanguage(publicLabel, language)) || t("match.stickerMessage");
  const size = joinClasses("size-28", className);
  // Comparing keys, instead of keeping a boolean, gives another sticker in this component its own
  // attempt.
  if (gone === stickerKey) {
    return (
      <span role="img" aria-label={label} className={joinClasses("grid place-items-center", size)}>
        <Icon name="emoji" size="xl" />
      </span>
    );
  }
  return (
    <StickerImage
      stickerKey={stickerKey}
      alt={label}
      className={size}
      onGone={() => setGone(stickerKey)}
    />
  );
}
