/*
 * Displays the design foundations: tones as fills and as text colours, the type scale, and the
 * icons at each size. Tones and icons are read from their own registries, so additions there
 * appear here unasked, while the two size lists are written out by hand. The tone list is exported
 * and also drives the button and control shelves.
 */
import { useNumberFormat } from "@/i18n/useFormats";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { type Tone, toneClasses, toneTextClasses } from "@/ui/foundations/tones";
import { Icon, type IconSize } from "@/ui/icons/Icon";
import { ICON_NAMES } from "@/ui/icons/iconRegistry";
import { PageSection } from "@/ui/surfaces/PageSection";
import { useSay } from "./useSay";

/**
 * Object.keys is typed as string[], so the cast restores the tone names. The order is that of
 * toneClasses.
 */
export const TONES = Object.keys(toneClasses) as Tone[];

/**
 * From largest to smallest. The class names are written whole because Tailwind finds classes by
 * scanning source text and would not see a name joined at run time.
 */
const TEXT_SIZES = [
  "text-ds-3xl",
  "text-ds-2xl",
  "text-ds-xl",
  "text-ds-lg",
  "text-ds-md",
  "text-ds-sm",
  "text-ds-xs",
  "text-ds-2xs",
];

/**
 * A separate row with the full icon set is drawn for each of these.
 */
const ICON_SIZES: IconSize[] = ["sm", "md", "lg", "xl"];

export function LooksShelf() {
  const say = useSay();
  // Grouping is off so that the sample number 1405 reads as a year would, without a thousands
  // separator.
  const { format } = useNumberFormat({ useGrouping: false });
  return (
    <>
      <PageSection title={say("رنگ‌ها", "Tones")}>
        <div className="grid grid-cols-2 gap-2">
          {TONES.map((tone) => (
            <div
              key={tone}
              lang="en"
              className={joinClasses(
                toneClasses[tone],
                "rounded-ds-chip bg-ds-face p-2 text-ds-sm font-bold text-ds-on",
              )}
            >
              {tone}
            </div>
          ))}
        </div>
        <p className="flex flex-wrap gap-2 text-ds-sm font-bold" lang="en">
          {TONES.map((tone) => (
            <span key={tone} className={toneTextClasses[tone]}>
              {tone}
            </span>
          ))}
        </p>
      </PageSection>
      <PageSection title={say("نوشته", "Type")}>
        {TEXT_SIZES.map((size) => (
          <p key={size} className={size}>
            {say("هر شب یک دست بازی", "One good game a night")} {format(1405)}
          </p>
        ))}
        <p className="text-ds-sm text-ds-muted">{say("نوشته کم‌رنگ", "Muted text")}</p>
        <p className="text-ds-sm text-ds-faint">{say("نوشته کم‌رنگ‌تر", "Faint text")}</p>
      </PageSection>
      <PageSection title={say("آیکون‌ها", "Icons")}>
        {ICON_SIZES.map((size) => (
          <div key={size} className="flex flex-wrap gap-3">
            {ICON_NAMES.map((name) => (
              <Icon key={name} name={name} size={size} />
            ))}
          </div>
        ))}
      </PageSection>
    </>
  );
}
