/*
 * Renders a tab list whose selected value is owned by the parent. A click or a navigation key
 * reports the new value through `onChange`, and the parent then passes it back as `value`. Keys
 * select a tab and move the focus in one step, while only the selected tab can be reached with
 * Tab. The panels are rendered elsewhere and must use `tabPanelId` with the same values, because
 * each tab refers to its panel by that id.
 */
import "./tabs.css";
import { type KeyboardEvent, type ReactNode, useRef } from "react";
import { useNumberFormat } from "@/i18n/useFormats";
import { sidewaysStep, wrapIndex } from "@/ui/controls/radioKeys";
import { haptics } from "@/ui/foundations/haptics";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { type Tone, toneClasses } from "@/ui/foundations/tones";
import { useCountText } from "@/ui/foundations/useCountText";
import { useLanguageAttributes } from "@/ui/overlays/useLanguageAttributes";
import { tabId, tabPanelId } from "./tabIds";

export interface TabItem<Value extends string = string> {
  /**
   * Becomes part of the tab and panel ids, so it must be unique among the tabs on the page.
   */
  value: Value;
  label: string;
  icon?: ReactNode;
  /** Count on the corner; hidden if 0. */
  badge?: number;
  /**
   * Limit passed to the count formatter; 99 if left out.
   */
  badgeMax?: number;
  /** The count as text for screen readers. */
  badgeLabel?: string;
}

interface TabsProps<Value extends string> {
  value: Value;
  tabs: readonly TabItem<Value>[];
  onChange: (value: Value) => void;
  label: string;
  tone?: Tone;
  className?: string;
}

export function Tabs<Value extends string>({
  value,
  tabs,
  onChange,
  label,
  tone = "special",
  className,
}: TabsProps<Value>) {
  const { dir } = useLanguageAttributes();
  const { format } = useNumberFormat();
  const countText = useCountText();
  const list = useRef<HTMLDivElement>(null);

  // Handles a key pressed on the tab at `index`. Keys that lead nowhere return before
  // `preventDefault`, so Tab, Enter and Space keep their normal behaviour.
  const onKeyDown = (event: KeyboardEvent, index: number) => {
    const target = tabForKey(event.key, index, tabs.length, dir);
    const tab = target === null ? undefined : tabs[target];
    if (target === null || !tab) return;
    // Home, End and the arrow keys would otherwise scroll the page or the list.
    event.preventDefault();
    onChange(tab.value);
    // The buttons are in the same order as `tabs`, so the index finds the right one. The target
    // may still have tabIndex -1 here, which keeps it out of the Tab order but doesn't prevent
    // focus from code.
    list.current?.querySelectorAll<HTMLElement>('[role="tab"]')[target]?.focus();
  };

  return (
    <div
      ref={list}
      role="tablist"
      aria-label={label}
      className={joinClasses("ds-tabs", toneClasses[tone], className)}
    >
      {tabs.map((tab, index) => (
        <button
          key={tab.value}
          type="button"
          role="tab"
          id={tabId(tab.value)}
          aria-selected={tab.value === value}
          aria-controls={tabPanelId(tab.value)}
          tabIndex={tab.value === value ? 0 : -1}
          className="ds-tab"
          onClick={() => {
            haptics.tap();
            onChange(tab.value);
          }}
          onKeyDown={(event) => onKeyDown(event, index)}
        >
          {tab.icon && <span className="ds-tab__icon">{tab.icon}</span>}
          <span className="ds-tab__label">{tab.label}</span>
          {Boolean(tab.badge) && (
            <>
              <span className="ds-tab__badge" aria-hidden="true">
                {countText(tab.badge!, tab.badgeMax ?? 99)}
              </span>
              <span className="sr-only">{tab.badgeLabel ?? format(tab.badge!)}</span>
            </>
          )}
        </button>
      ))}
    </div>
  );
}

/** Returns the tab that a key leads to, or null for other keys. */
function tabForKey(key: string, from: number, count: number, dir: "rtl" | "ltr"): number | null {
  if (key === "Home") return 0;
  if (key === "End") return count - 1;
  // The direction is passed along because the same arrow key means the next tab in one writing
  // direction and the previous one in the other. The step is 0 for keys that don't move. With
  // three tabs, a step of 1 from index 2 gives 3, which is outside the list, so the sum goes
  // through `wrapIndex`.
  const step = sidewaysStep(key, dir);
  return step === 0 ? null : wrapIndex(from + step, count);
}
