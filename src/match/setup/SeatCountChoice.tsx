/*
 * Lets the player pick how many seats a match gets, as a row of segments under a visible caption.
 * The segmented control works with strings, so each number is turned into text for it and back
 * into a number before `onChange` receives it.
 */
import { hasText } from "@/i18n/translation";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { SegmentedControl } from "@/ui/controls/SegmentedControl";
import { Icon } from "@/ui/icons/Icon";

interface SeatCountChoiceProps {
  /** Numbers of seats, including the player's own. */
  seatCounts: readonly number[];
  value: number;
  onChange: (seats: number) => void;
  labelKey?: string;
  /** Labels the choice with the number of bots instead of people. */
  bots?: boolean;
  disabled?: boolean;
}

/** Renders nothing if there is only one possible number. */
export function SeatCountChoice({
  seatCounts,
  value,
  onChange,
  labelKey = "local.howMany",
  bots = false,
  disabled = false,
}: SeatCountChoiceProps) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  if (seatCounts.length <= 1) return null;

  function nameOf(seats: number): string {
    // The player's own seat is subtracted, so 4 seats read as 3 bots, while the value passed on
    // stays 4.
    if (bots) return t("botLevel.botCount", { count: seats - 1, number: format(seats - 1) });
    // A number can have a text of its own, such as `local.p2`; without one, the formatted number
    // is the label.
    const key = `local.p${seats}`;
    return hasText(key) ? t(key) : format(seats);
  }

  const label = t(bots ? "botLevel.howMany" : labelKey);
  return (
    <div className="flex flex-col gap-2">
      <p className="flex items-center gap-2 font-bold text-ds-sm" aria-hidden="true">
        <Icon name={bots ? "bot" : "friends"} size="sm" />
        {label}
      </p>
      <SegmentedControl
        label={label}
        value={`${value}`}
        options={seatCounts.map((seats) => ({ value: `${seats}`, label: nameOf(seats) }))}
        onChange={(seats) => onChange(Number(seats))}
        disabled={disabled}
      />
    </div>
  );
}
