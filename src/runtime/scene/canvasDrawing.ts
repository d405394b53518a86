const IMAGE_PATIENCE_MS = 4000;
const FONT_STEP_PX = 4;

/** The current colours of CSS variables, for painting on a canvas. */
export function resolveCssColors<Name extends string>(
  variables: Readonly<Record<Name, string>>,
): Record<Name, string> {
  const probe = document.createElement("span");
  probe.hidden = true;
  document.body.append(probe);
  const colors = {} as Record<Name, string>;
  for (const name of Object.keys(variables) as Name[]) {
    probe.style.color = `var(${variables[name]})`;
    colors[name] = getComputedStyle(probe).color;
  }
  probe.remove();
  return colors;
}

/** Resolves to null if the picture fails or takes too long. */
export function loadImage(
  address: string,
  timeLimitMs = IMAGE_PATIENCE_MS,
): Promise<HTMLImageElement | null> {
  return new Promise((resolve) => {
    const image = new Image();
    const settle = (result: HTMLImageElement | null) => {
      clearTimeout(timer);
      image.onload = null;
      image.onerror = null;
      resolve(result);
    };
    const timer = setTimeout(() => settle(null), timeLimitMs);
    image.onload = () => settle(image);
    image.onerror = () => settle(null);
    // Without CORS, a picture from another site would make the canvas unreadable.
    image.crossOrigin = "anonymous";
    image.src = address;
  });
}

/** Sets the largest font size, from `size` down to `minimum`, at which the text fits the width. */
export function fitCanvasText(
  context: CanvasRenderingContext2D,
  text: string,
  weight: number | string,
  size: number,
  family: string,
  maxWidth: number,
  minimum = 28,
): void {
  const setSize = (px: number) => {
    context.font = `${weight} ${px}px ${family}`;
  };
  let fitted = size;
  setSize(fitted);
  while (fitted > minimum && context.measureText(text).width > maxWidth) {
    fitted = Math.max(minimum, fitted - FONT_STEP_PX);
    setSize(fitted);
  }
}
