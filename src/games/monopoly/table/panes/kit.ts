import { foldDigits } from "@/core/numbers";
import { buildElement, type ElementOptions } from "@/runtime/markup";
import type { PlayerId } from "@/runtime/rules/state";
import { boardSpaces, HOTEL_LEVEL } from "../../board";
import type { PropertyState } from "../../state";
import { spaceColor } from "../colors";
import { choiceAttributes } from "../dock";
import type { PaneContext } from "../paneContext";
import { districtName, spaceGroup, spaceName } from "../words";

/**
 * Parts for building panes. The functions take the context first, and return elements for the
 * table's sheet. `data-mp` determines what a click on a button does.
 */

type Child = Node | string | null | undefined | false;

/** Creates an element. Empty children are left out. */
export function box<Tag extends keyof HTMLElementTagNameMap>(
  { doc }: PaneContext,
  tag: Tag,
  className: string,
  children: readonly Child[] = [],
  options: ElementOptions = {},
): HTMLElementTagNameMap[Tag] {
  const present = children.filter((child) => child || child === "") as (Node | string)[];
  return buildElement(doc, tag, { ...(className && { className }), ...options, children: present });
}

interface ButtonOptions {
  isPrimary?: boolean;
  className?: string;
  attrs?: Record<string, string>;
  /** A second line below the label. */
  small?: string | undefined;
  isDisabled?: boolean;
}

export function paneButton(
  context: PaneContext,
  does: string,
  label: string,
  { isPrimary = false, className = "", attrs = {}, small, isDisabled = false }: ButtonOptions = {},
): HTMLButtonElement {
  const look = isPrimary ? "qeb-btn--primary" : "qeb-btn--ghost";
  const { "data-identity": identity, "data-pos": pos, "data-value": value } = attrs;
  const key = [does, identity, pos, value, attrs["data-filter"]].filter(Boolean).join("|");
  const button = box(
    context,
    "button",
    `qeb-btn ${look} ${className}`.trim(),
    [box(context, "span", "", [label]), small && box(context, "small", "", [small])],
    { attrs: { type: "button", "data-mp": does, "data-key": key, ...attrs } },
  );
  // While a move is pending, `aria-disabled` lets its button keep the focus.
  if (isDisabled) button.setAttribute(context.enabled ? "disabled" : "aria-disabled", "true");
  return button;
}

/** A button for a legal choice. `index` is its position in `choices`. */
export function intentButton(
  context: PaneContext,
  index: number,
  label?: string,
  { attrs, ...options }: ButtonOptions = {},
): HTMLButtonElement {
  const { type } = context.state.choices[index]!;
  return paneButton(context, "intent", label ?? context.t(`ui.action.${type}`), {
    ...options,
    attrs: { ...choiceAttributes(context, index), ...attrs },
    isDisabled: !context.enabled,
  });
}

export function choicesWith(
  { state }: PaneContext,
  test: (choice: PropertyState["choices"][number]) => boolean,
): number[] {
  return state.choices.flatMap((choice, index) => (test(choice) ? [index] : []));
}

/** Details that the player can open. They stay open or closed when the pane is redrawn. */
export function disclosure(
  context: PaneContext,
  section: string,
  summary: string,
  children: readonly Child[],
  isOpen = false,
): HTMLElement {
  const attrs = { "data-section": section, "data-key": section, ...(isOpen && { open: "" }) };
  const head = box(context, "summary", "monopoly-more", [summary]);
  return box(context, "details", "monopoly-disclosure", [head, ...children], { attrs });
}

export function caption(context: PaneContext, text: string): HTMLElement {
  return box(context, "p", "monopoly-caption", [text]);
}

export function note(context: PaneContext, text: string): HTMLElement {
  return box(context, "p", "monopoly-note", [text]);
}

export function lead(context: PaneContext, text: string): HTMLElement {
  return box(context, "p", "monopoly-lead", [text]);
}

/** Buttons that stay visible below the scrolled content. */
export function decisions(context: PaneContext, children: readonly Child[]): HTMLElement | null {
  const present = children.filter(Boolean);
  return present.length > 0 ? box(context, "div", "monopoly-decisions", present) : null;
}

/** Each row is a term and its value. */
export function dataList(
  context: PaneContext,
  rows: readonly (readonly [string, string])[],
): HTMLElement {
  const parts = rows.flatMap(([term, value]) => [
    box(context, "dt", "", [term]),
    box(context, "dd", "", [value]),
  ]);
  return box(context, "dl", "monopoly-data", parts);
}

export function inDistrictColor<Item extends HTMLElement>(element: Item, position: number): Item {
  element.style.setProperty("--district", spaceColor(position));
  return element;
}

export function inspectButton(
  context: PaneContext,
  position: number,
  small?: string,
  attrs: Record<string, string> = {},
): HTMLButtonElement {
  const button = paneButton(context, "inspect", spaceName(context, position), {
    className: "monopoly-space",
    small,
    attrs: { "data-pos": `${position}`, ...attrs },
  });
  return inDistrictColor(button, position);
}

export function groupHeading(context: PaneContext, position: number): string {
  const { kind } = boardSpaces[position]!;
  if (spaceGroup(position).length === 0) return context.t("ui.kind.special");
  return districtName(context, position) || context.t(`ui.kind.${kind}`);
}

/** The player's name, or the bank if `player` is null. */
export function holderName({ t, name }: PaneContext, player: PlayerId | null): string {
  return player === null ? t("ui.bank") : name(player);
}

export function ownerName({ t, name }: PaneContext, player: PlayerId | null): string {
  return player === null ? t("ui.deed.unowned") : name(player);
}

/** Empty if the deed has no buildings. */
export function buildingsText(
  { t, counted }: PaneContext,
  state: PropertyState,
  position: number,
): string {
  if (boardSpaces[position]!.kind !== "street") return "";
  const level = state.buildings[position] ?? 0;
  if (level === HOTEL_LEVEL) return t("ui.hotel");
  return level > 0 ? counted("ui.houses", level) : t("ui.deed.noBuildings");
}

export function listed({ t }: PaneContext, names: readonly string[]): string {
  return names.join(t("ui.separator"));
}

/**
 * Parses an integer with any digits and with thousands separators. Returns null for anything else.
 */
export function parseAmount(text: string): number | null {
  const digits = foldDigits(text.trim())
    .replace(/[\u066c,\s]/g, "")
    .replace(/^\u2212/, "-");
  const amount = /^-?\d+$/.test(digits) ? Number(digits) : Number.NaN;
  return Number.isSafeInteger(amount) ? amount : null;
}

/** The amount in the field, or null if it is out of range. */
export function amountIn(field: HTMLInputElement): number | null {
  const amount = parseAmount(field.value);
  const { min, max } = field.dataset;
  return amount !== null && amount >= Number(min) && amount <= Number(max) ? amount : null;
}

interface AmountFieldOptions {
  label: string;
  /** Identifies the field. When the key changes, the typed amount isn't kept. */
  key: string;
  value: number;
  min: number;
  max: number;
}

export function amountField(
  context: PaneContext,
  kind: "bid" | "tradeCash",
  { label, key, value, min, max }: AmountFieldOptions,
): HTMLElement {
  const attrs = {
    type: "text",
    inputmode: "numeric",
    autocomplete: "off",
    dir: "ltr",
    value: context.num(value),
    "data-amount": kind,
    "data-key": key,
    "data-min": min,
    "data-max": max,
    ...(!context.enabled && { readonly: "" }),
  };
  const field = buildElement(context.doc, "input", { className: "monopoly-field", attrs });
  return box(context, "label", "monopoly-step", [
    box(context, "span", "monopoly-step-label", [label]),
    field,
  ]);
}
