import pictures from "virtual:pictures/cards";
import { setHtml } from "@/runtime/markup";
import { GAME_COLORS, GAME_FONT_FAMILY } from "@/runtime/tokens";
import {
  type CardCode,
  isCardCode,
  isRedSuit,
  JACK,
  KING,
  QUEEN,
  rankLabel,
  rankOf,
  SUIT_SYMBOLS,
  type Suit,
  suitOf,
} from "./identity";

/** The drawing is hidden from screen readers: the caller names the element. */
export function renderCardFace(element: HTMLElement, code: CardCode): void {
  element.classList.add("qeb-playing-card");
  element.dataset.cardFace = code;
  element.replaceChildren();
  delete element.dataset.red;
  if (!isCardCode(code)) return;
  element.dataset.red = `${isRedSuit(suitOf(code))}`;
  setHtml(element, faceDrawing(code));
  const head = element.querySelector("image");
  head?.addEventListener("error", () => head.replaceWith(emblemElement(element, suitOf(code))), {
    once: true,
  });
}

/** The same face as HTML. Hidden from screen readers: the element around it needs a name. */
export function cardFaceHtml(code: CardCode, className: string): string {
  const red = isRedSuit(suitOf(code));
  return `<div class="qeb-playing-card ${className}" data-red="${red}">${faceDrawing(code)}</div>`;
}

export function renderCardBack(element: HTMLElement): void {
  element.classList.add("qeb-playing-card", "qeb-playing-card--back");
  element.setAttribute("aria-hidden", "true");
  // When a card is turned over, remove what reveals its face.
  delete element.dataset.cardFace;
  delete element.dataset.red;
  setHtml(element, BACK);
}

/** An SVG path in a 24 × 24 box, filled with the current colour. */
export function suitShape(suit: Suit): string {
  return `<path d="${SHAPES[suit]}"/>`;
}

const WIDTH = 112;
const HEIGHT = 158;

const SHAPES: Record<Suit, string> = {
  S: "M12 1C14.4 4.6 22 8.6 22 14.1C22 17.4 19.7 19.3 17 19.3C15.2 19.3 13.8 18.5 13 17.3C13.2 20 14.2 21.8 16 23H8C9.8 21.8 10.8 20 11 17.3C10.2 18.5 8.8 19.3 7 19.3C4.3 19.3 2 17.4 2 14.1C2 8.6 9.6 4.6 12 1Z",
  H: "M12 22C9.6 18.6 2 14.4 2 8.4C2 4.9 4.4 2.7 7.2 2.7C9.4 2.7 11.2 3.7 12 5C12.8 3.7 14.6 2.7 16.8 2.7C19.6 2.7 22 4.9 22 8.4C22 14.4 14.4 18.6 12 22Z",
  D: "M12 1L22 12L12 23L2 12Z",
  C: "M8.5 9.4A4.9 4.9 0 1 1 15.5 9.4A4.9 4.9 0 1 1 13.4 17.1C13.5 19.8 14.4 21.8 16 23H8C9.6 21.8 10.5 19.8 10.6 17.1A4.9 4.9 0 1 1 8.5 9.4Z",
};

const HEADS: Record<number, string | undefined> = {
  [JACK]: pictures["jack-head"],
  [QUEEN]: pictures["queen-head"],
  [KING]: pictures["king-head"],
};

function drawing(content: string): string {
  return (
    `<svg class="qeb-playing-card__face" viewBox="0 0 ${WIDTH} ${HEIGHT}" ` +
    `aria-hidden="true" focusable="false">${content}</svg>`
  );
}

function faceDrawing(code: CardCode): string {
  const [suit, rank] = [suitOf(code), rankOf(code)];
  // Squeezes "10" to the width of one letter.
  const squeezed = rank === 10 ? ' textLength="50" lengthAdjust="spacingAndGlyphs"' : "";
  const head = HEADS[rank];
  return drawing(
    '<rect x="4" y="4" width="104" height="150" rx="6" fill="none" stroke="currentColor" ' +
      'stroke-opacity=".12" stroke-width=".65"/>' +
      // Otherwise the browser creates a font for each size at which a card is drawn.
      `<text text-rendering="geometricPrecision" data-rank="true" x="31" y="51" text-anchor="middle" font-size="52" font-weight="800" ` +
      `font-family="${GAME_FONT_FAMILY}"${squeezed}>${rankLabel(rank)}</text>` +
      `<g data-suit="true" transform="translate(60 10) scale(2)"><title>${SUIT_SYMBOLS[suit]}</title>` +
      `${suitShape(suit)}</g>` +
      (head
        ? `<image class="qeb-playing-card__head" href="${head}" x="13" y="60" width="86" height="86"/>`
        : emblem(suit)),
  );
}

/** The large suit symbol of cards without a picture. */
function emblem(suit: Suit): string {
  const edge = (color: string, width: number) =>
    `<path d="${SHAPES[suit]}" stroke="${color}" stroke-width="${width}"/>`;
  return (
    `<g data-emblem="${suit}" transform="translate(20 67) scale(3)" stroke-linejoin="round">` +
    edge(GAME_COLORS.frameOuter, 2.6) +
    edge(GAME_COLORS.brass, 1.4) +
    `<path d="M10 7L11 10L14 11L11 12L10 15L9 12L6 11L9 10Z" fill="${GAME_COLORS.tileIvory}" ` +
    'opacity=".85"/></g>'
  );
}

function emblemElement(element: HTMLElement, suit: Suit): Element {
  const parsed = element.ownerDocument.createElement("div");
  setHtml(parsed, drawing(emblem(suit)));
  return parsed.querySelector("[data-emblem]")!;
}

const [MIDDLE_X, MIDDLE_Y] = [WIDTH / 2, HEIGHT / 2];

/** SVG transforms that repeat the corner ornament, and the two halves of the back. */
const CORNERS = [
  "",
  `translate(${WIDTH} 0) scale(-1 1)`,
  `rotate(180 ${MIDDLE_X} ${MIDDLE_Y})`,
  `translate(0 ${HEIGHT}) scale(1 -1)`,
];
const HALVES = ["", `rotate(180 ${MIDDLE_X} ${MIDDLE_Y})`];

const CORNER =
  "M17 47V25Q17 17 25 17H47M21 41V27Q21 21 27 21H41M25 27C30 26 35 29 36 34C31 35 26 32 25 27ZM25 27L36 34M17 36H13M36 17V13";

const TULIP =
  "M56 77V70M56 70C50 70 47 65 49 58C52 59 54 61 56 64C58 61 60 59 63 58C65 65 62 70 56 70ZM56 64V58" +
  "M56 76C51 76 45 74 42 68C48 67 54 70 56 76C58 70 64 67 70 68C67 74 61 76 56 76";

const lines = (path: string, width: number, opacity = 1, transform = "") =>
  `<path d="${path}" stroke-width="${width}"` +
  (opacity < 1 ? ` opacity="${opacity}"` : "") +
  (transform ? ` transform="${transform}"` : "") +
  "/>";

const BACK = drawing(
  '<g fill="none" stroke="currentColor" stroke-linecap="round" stroke-linejoin="round">' +
    '<rect x="5" y="5" width="102" height="148" rx="8" stroke-width="1.2"/>' +
    '<rect x="9" y="9" width="94" height="140" rx="5" stroke-width=".6" opacity=".55"/>' +
    CORNERS.map((place) => lines(CORNER, 0.85, 0.6, place)).join("") +
    lines(star(33, 25), 0.9) +
    lines(star(29, 22), 0.9, 0.45) +
    [30, 128].map((y) => lines(`M56 ${y - 6}L62 ${y}L56 ${y + 6}L50 ${y}Z`, 0.8, 0.65)).join("") +
    HALVES.map((place) => lines(TULIP, 1.25, 1, place)).join("") +
    "</g>",
);

/** An eight-pointed star in the middle of the card. */
function star(outer: number, inner: number): string {
  const points = Array.from({ length: 16 }, (_, index) => {
    const radius = index % 2 === 0 ? outer : inner;
    const angle = (index * Math.PI) / 8;
    const [x, y] = [MIDDLE_X + radius * Math.sin(angle), MIDDLE_Y - radius * Math.cos(angle)];
    return `${x.toFixed(2)} ${y.toFixed(2)}`;
  });
  return `M${points.join("L")}Z`;
}
