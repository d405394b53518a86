const IMAGE_PATIENCE_MS = 4000;
const FONT_STEP_PX = 4;

/** The colours that the page's style variables stand for now, for painting them on a canvas. */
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

/** The loaded picture, or null when it fails or takes too long. */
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
    // A canvas with a picture of another site on it gives nothing back, unless that site agrees.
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
