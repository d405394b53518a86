/*
 * A range input with its value shown beside it. While the thumb moves, `preview` follows it and
 * `onPreview` is told; on release, a native listener passes the final value to `onChange`. The
 * parent can therefore save once per drag and still react to each step.
 */
import "./slider.css";
import { type CSSProperties, useEffect, useEffectEvent, useRef, useState } from "react";
import { useNumberFormat } from "@/i18n/useFormats";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { type Tone, toneClasses } from "@/ui/foundations/tones";

interface SliderProps {
  value: number;
  /** Called once, when the thumb is released. */
  onChange: (value: number) => void;
  /** Called for every value while dragging. */
  onPreview?: (value: number) => void;
  min?: number;
  max?: number;
  step?: number;
  label: string;
  tone?: Tone;
  disabled?: boolean;
  className?: string;
  "aria-describedby"?: string;
}

export function Slider({
  value,
  onChange,
  onPreview,
  min = 0,
  max = 100,
  step = 5,
  label,
  tone = "primary",
  disabled = false,
  className,
  "aria-describedby": describedBy,
}: SliderProps) {
  const format = useNumberFormat();
  const input = useRef<HTMLInputElement>(null);
  const [preview, setPreview] = useState(value);
  // The last `value` received, kept only to notice when the parent passes another one.
  const [given, setGiven] = useState(value);
  // Adjusts the state during rendering, so the old position isn't painted first. Setting `given`
  // as well ends the repetition, as the two are equal in the next pass.
  if (given !== value) {
    setGiven(value);
    setPreview(value);
  }

  // React's `onChange` is the native `input` event. The native `change` event fires on release.
  const commit = useEffectEvent(onChange);
  // The listener is attached once per mount. `commit` calls the `onChange` of the latest render,
  // so the empty dependency list doesn't leave an outdated handler behind.
  useEffect(() => {
    const element = input.current;
    const letGo = () => element && commit(element.valueAsNumber);
    element?.addEventListener("change", letGo);
    return () => element?.removeEventListener("change", letGo);
  }, []);

  // Filled part of the track, from 0 to 1, for the stylesheet. With min 0, max 200 and preview 50
  // it is 0.25. Equal bounds give 0 instead of a division by zero.
  const share = max > min ? (preview - min) / (max - min) : 0;
  return (
    <span className={joinClasses("flex items-center gap-3", toneClasses[tone], className)}>
      <input
        ref={input}
        type="range"
        className="ds-slider"
        style={{ "--ds-slider-share": share } as CSSProperties}
        aria-label={label}
        aria-describedby={describedBy}
        min={min}
        max={max}
        step={step}
        value={preview}
        disabled={disabled}
        onChange={(event) => {
          const next = event.target.valueAsNumber;
          setPreview(next);
          onPreview?.(next);
        }}
      />
      <span className="ds-slider-value" aria-hidden="true">
        {format.format(preview)}
      </span>
    </span>
  );
}
