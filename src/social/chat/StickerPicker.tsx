/*
 * Shows the sheet in which a player chooses a sticker. `StickerPicker` gets the catalog, drops
 * empty packs and hands the current pack to a row of tabs and to a grid. Choosing a tab stores the
 * pack's slug in the picker, which renders both again; pressing a sticker only reports its key to
 * the parent. Tabs and panel refer to each other through ids that both derive from `tabOf`.
 */
import "./stickers.css";
import { useEffect, useId, useRef, useState } from "react";
import { useLanguage } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { IconButton } from "@/ui/buttons/IconButton";
import { Pressable } from "@/ui/buttons/Pressable";
import { Icon } from "@/ui/icons/Icon";
import { Tabs } from "@/ui/navigation/Tabs";
import { tabId, tabPanelId } from "@/ui/navigation/tabIds";
import { Sheet } from "@/ui/overlays/Sheet";
import { ChatSkeleton } from "@/ui/surfaces/ChatSkeleton";
import { RetryState } from "@/ui/surfaces/RetryState";
import { StickerImage } from "./StickerImage";
import { inLanguage, type StickerPack } from "./stickers";
import { useStickerCatalog } from "./useStickerCatalog";

interface StickerPickerProps {
  open: boolean;
  onClose: () => void;
  /** The parent must close the picker. */
  onPick: (stickerKey: string) => void;
}

export function StickerPicker({ open, onClose, onPick }: StickerPickerProps) {
  const { t } = useTranslation();
  const id = useId();
  const { catalog, failed, retry } = useStickerCatalog(open);
  const [picked, setPicked] = useState<string | null>(null);
  // Empty packs must be removed here, because `StickerCover` reads the first sticker of its pack
  // without a check.
  const packs = (catalog?.packs ?? []).filter(({ stickers }) => stickers.length > 0);
  // Storing the slug instead of the pack keeps the choice when the catalog is replaced by a new
  // object. Before any choice, or if the chosen pack has disappeared, the first pack is shown;
  // without packs this is undefined.
  const pack = packs.find(({ slug }) => slug === picked) ?? packs[0];

  // A catalog that has loaded but has no stickers counts as a failure and offers a retry. The
  // skeleton appears only while there is neither a catalog nor an error.
  return (
    <Sheet open={open} onClose={onClose} labelledBy={id} dismissLabel={null}>
      <header className="ds-sticker-heading">
        <Icon name="emoji" size="lg" />
        <h2 id={id} className="ds-sheet__title">
          {t("chat.stickers.title")}
        </h2>
        <IconButton icon="close" label={t("common.close")} onClick={onClose} />
      </header>
      {pack ? (
        <>
          <StickerPackNav id={id} packs={packs} chosen={pack} onChoose={setPicked} />
          <StickerGrid id={id} packs={packs} pack={pack} onPick={onPick} />
        </>
      ) : failed || catalog ? (
        <RetryState message={t("chat.stickers.loadFailed")} onRetry={retry} />
      ) : (
        <ChatSkeleton rows={2} />
      )}
    </Sheet>
  );
}

interface PackNavProps {
  id: string;
  packs: readonly StickerPack[];
  chosen: StickerPack;
  onChoose: (slug: string) => void;
}

/**
 * The choice itself belongs to the parent; only the expanded state is kept here. The button for
 * expanding is left out if there is just one pack.
 */
function StickerPackNav({ id, packs, chosen, onChoose }: PackNavProps) {
  const { t } = useTranslation();
  const language = useLanguage();
  const nav = useRef<HTMLDivElement>(null);
  const [expanded, setExpanded] = useState(false);
  const value = tabOf(id, chosen);
  // Brings the chosen tab into view when the choice changes. Because `expanded` is a dependency,
  // this also happens when the list collapses; while it is expanded, nothing scrolls.
  useEffect(() => {
    if (expanded) return;
    // The id contains a slug and a generated prefix, whose characters may have a meaning in
    // selectors, so it must be escaped.
    const tab = nav.current?.querySelector(`#${CSS.escape(tabId(value))}`);
    tab?.scrollIntoView({ block: "nearest", inline: "center" });
  }, [expanded, value]);

  return (
    <div ref={nav} className="ds-sticker-nav" data-expanded={expanded}>
      <Tabs
        value={value}
        label={t("chat.stickers.packs")}
        tone="primary"
        className="ds-sticker-packs"
        tabs={packs.map((pack) => ({
          value: tabOf(id, pack),
          label: inLanguage(pack.name, language),
          icon: <StickerCover pack={pack} />,
        }))}
        onChange={(tab) => {
          // `Tabs` reports the value built by `tabOf`, so the pack is found by building the values
          // again. There is always a match as long as the tabs come from the same `packs`.
          onChoose(packs.find((pack) => tabOf(id, pack) === tab)!.slug);
          setExpanded(false);
        }}
      />
      {packs.length > 1 && (
        <IconButton
          icon={expanded ? "chevronUp" : "grid"}
          label={t(expanded ? "chat.stickers.collapse" : "chat.stickers.showAll")}
          expanded={expanded}
          onClick={() => setExpanded(!expanded)}
        />
      )}
    </div>
  );
}

/**
 * Uses the pack's first sticker as its icon. The alternative text is empty because the tab already
 * has the pack's name as its label.
 */
function StickerCover({ pack }: { pack: StickerPack }) {
  const [gone, setGone] = useState(false);
  if (gone) return <Icon name="emoji" />;
  return (
    <StickerImage
      stickerKey={pack.stickers[0]!.key}
      alt=""
      className="size-full object-contain"
      onGone={() => setGone(true)}
    />
  );
}

interface GridProps {
  id: string;
  packs: readonly StickerPack[];
  pack: StickerPack;
  onPick: (stickerKey: string) => void;
}

/**
 * Needs all packs only to show the position. `indexOf` compares objects, so `pack` must come from
 * this same array: for the second of five packs it returns 1, shown as position 2 of 5.
 */
function StickerGrid({ id, packs, pack, onPick }: GridProps) {
  const { t } = useTranslation();
  const language = useLanguage();
  const tab = tabOf(id, pack);
  return (
    <div role="tabpanel" id={tabPanelId(tab)} aria-labelledby={tabId(tab)}>
      <div className="ds-sticker-pack-name">
        <span>{inLanguage(pack.name, language)}</span>
        {packs.length > 1 && (
          <span className="text-ds-muted text-ds-xs">
            {t("chat.stickers.packPosition", {
              position: packs.indexOf(pack) + 1,
              total: packs.length,
            })}
          </span>
        )}
      </div>
      <div className="ds-sticker-grid">
        {pack.stickers.map(({ key, label }) => (
          <Pressable
            key={key}
            scale="control"
            label={inLanguage(label, language)}
            className="ds-sticker-tile"
            onClick={() => onPick(key)}
          >
            <StickerImage stickerKey={key} alt="" className="size-full object-contain" />
          </Pressable>
        ))}
      </div>
    </div>
  );
}

/**
 * The picker's id as a prefix keeps tab ids distinct between pickers on one page: id `x` and slug
 * `cats` give `x-cats`.
 */
const tabOf = (id: string, { slug }: StickerPack) => `${id}-${slug}`;
