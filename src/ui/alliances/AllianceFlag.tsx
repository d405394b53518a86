/*
 * Draws an alliance's flag as an SVG from its design. Shape, pattern and symbol select the path
 * data, while the colours are passed to the stylesheet as CSS variables on the root element. The
 * same outline is painted several times with small shifts and scales to give depth, and the symbol
 * is layered in a similar way. Later elements cover earlier ones, so their order matters.
 */
import "./flags.css";
import { type CSSProperties, useId } from "react";
import type { AllianceFlagDesign, FlagSymbol } from "@/domain/alliances";
import { joinClasses } from "@/ui/foundations/joinClasses";
import {
  FLAG_BOX,
  FLAG_FIELDS,
  FLAG_OUTLINES,
  FLAG_SYMBOL_DETAILS,
  FLAG_SYMBOL_PLACES,
  FLAG_SYMBOL_SHAPES,
} from "./flagShapes";

interface AllianceFlagProps {
  design: AllianceFlagDesign;
  className?: string;
}

/** Drawn from back to front: shadow, metal border, field with pattern, symbol. */
export function AllianceFlag({ design, className }: AllianceFlagProps) {
  // Ids apply to the whole page, so each flag needs its own prefix; otherwise a flag could use the
  // gradients or clip paths of another one.
  const id = useId();
  // Serves as shadow, border, field and clip path, so that these fit each other for every shape.
  const outline = FLAG_OUTLINES[design.shape];
  const symbol = FLAG_SYMBOL_SHAPES[design.symbol];
  // The field is the outline at 85 percent around the point (60, 60), because 60 × 0.85 + 9 = 60,
  // and the border shows around it. The clip path is applied inside that group, so it shrinks
  // along with the field.
  return (
    <svg
      viewBox={FLAG_BOX}
      aria-hidden="true"
      focusable="false"
      className={joinClasses("ds-alliance-flag", className)}
      style={colorsOf(design)}
    >
      <defs>
        <linearGradient id={`${id}-rim`} x2="0.85" y2="1">
          <stop className="ds-flag-metal-light" />
          <stop className="ds-flag-rim" offset="0.17" />
          <stop className="ds-flag-metal-dark" offset="0.43" />
          <stop className="ds-flag-rim" offset="0.54" />
          <stop className="ds-flag-metal-light" offset="0.8" />
          <stop className="ds-flag-metal-dark" offset="1" />
        </linearGradient>
        <linearGradient id={`${id}-sheen`} x2="0.65" y2="1">
          <stop className="ds-flag-highlight" stopOpacity="0.24" />
          <stop className="ds-flag-highlight" offset="0.38" stopOpacity="0" />
          <stop className="ds-flag-shadow" offset="1" stopOpacity="0.48" />
        </linearGradient>
        <linearGradient id={`${id}-relief`} x1="0.1" x2="0.75" y2="1">
          <stop className="ds-flag-symbol-light" />
          <stop className="ds-flag-ink" offset="0.48" />
          <stop className="ds-flag-symbol-mid" offset="0.51" />
          <stop className="ds-flag-ink" offset="1" />
        </linearGradient>
        <clipPath id={`${id}-field`}>
          <path d={outline} />
        </clipPath>
      </defs>
      <path d={outline} className="ds-flag__cast" transform="translate(0 5)" />
      <path d={outline} className="ds-flag__border" fill={`url(#${id}-rim)`} />
      <path d={outline} className="ds-flag__bevel" transform={BEVEL} />
      <g transform="translate(9 9) scale(0.85)">
        <path d={outline} className="ds-flag__field" />
        <g clipPath={`url(#${id}-field)`}>
          <path d={FLAG_FIELDS[design.pattern]} className="ds-flag__pattern" />
          <path d={outline} fill={`url(#${id}-sheen)`} />
          <path d="M0 0H120L0 82Z" className="ds-flag__glint" />
        </g>
        <path d={outline} className="ds-flag__edge" transform={BEVEL} />
      </g>
      <g fillRule="evenodd" transform={FLAG_SYMBOL_PLACES[design.shape]}>
        <path d={symbol} className="ds-flag__symbol-cast" transform="translate(0 5)" />
        <path d={symbol} className="ds-flag__symbol-side" transform="translate(0 2.7)" />
        <path d={symbol} className="ds-flag__symbol" fill={`url(#${id}-relief)`} />
        <SymbolDetails symbol={design.symbol} clipId={`${id}-symbol`} />
      </g>
    </svg>
  );
}

/** Light comes from the upper left. */
const BEVEL = "translate(2.4 2.4) scale(0.96)";

/**
 * Adds shading to a symbol. It has to be rendered inside the symbol's group, whose transform
 * places it, and `clipId` must be unique on the page.
 */
function SymbolDetails({ symbol, clipId }: { symbol: FlagSymbol; clipId: string }) {
  const details = FLAG_SYMBOL_DETAILS[symbol];
  // Without details, no clip path is needed either.
  if (!details) return null;
  const { dark, darkShare, light, lightShare, glint, edges, pips = [] } = details;
  // Clips the shading to the symbol. `clipRule` repeats the group's even-odd rule, because
  // `fillRule` has no effect in clip paths, and holes in the symbol would otherwise be shaded.
  return (
    <>
      <clipPath id={clipId}>
        <path d={FLAG_SYMBOL_SHAPES[symbol]} clipRule="evenodd" />
      </clipPath>
      <g clipPath={`url(#${clipId})`}>
        {dark && <path d={dark} className="ds-flag__shade" opacity={darkShare} />}
        {light && <path d={light} className="ds-flag__light" opacity={lightShare} />}
        {glint && <path d={glint} className="ds-flag__curve" />}
        {edges && <path d={edges} className="ds-flag__seam" />}
        {pips.map(([x, y, rx, ry]) => (
          <ellipse key={`${x} ${y}`} cx={x} cy={y} rx={rx} ry={ry} className="ds-flag__shade" />
        ))}
      </g>
    </>
  );
}

function colorsOf({ primary, secondary, ink, rim }: AllianceFlagDesign): CSSProperties {
  // The design holds names of colours, not values: "red" would refer to `--ds-flag-color-red`. The
  // cast is needed because `CSSProperties` doesn't know custom properties.
  return {
    "--ds-flag-primary": `var(--ds-flag-color-${primary})`,
    "--ds-flag-secondary": `var(--ds-flag-color-${secondary})`,
    "--ds-flag-ink": `var(--ds-flag-color-${ink})`,
    "--ds-flag-rim": `var(--ds-flag-color-${rim})`,
  } as CSSProperties;
}
