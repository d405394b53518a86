declare const reportFlaw: (flaw: string) => void;

/**
 * Runs in every page and reports visible text keys, missing or stretched pictures, and violations
 * of the content security policy, even if they are only visible briefly. Must not use anything from
 * outside the function.
 */
export function watchForFlaws(): void {
  const textKey = /(?<![\w@./:-])(?!e\.g\.)[a-z]\w*(\.[a-z]\w*)+(?![\w@/-])/;
  const labels = ["aria-label", "alt", "placeholder", "title"];
  const mute = "script, style, template, noscript";
  const mostStretched = 1.03;

  function read(text: string | null): void {
    const key = text?.match(textKey)?.[0];
    if (key) reportFlaw(`text key on screen: ${key}`);
  }

  function visit(node: Node): void {
    if (node instanceof Text && !node.parentElement?.closest(mute)) read(node.data);
    if (node instanceof Element) for (const label of labels) read(node.getAttribute(label));
    for (const child of node.childNodes) visit(child);
  }

  new MutationObserver((changes) => {
    for (const { type, target, addedNodes } of changes) {
      if (type === "childList") addedNodes.forEach(visit);
      else visit(target);
    }
  }).observe(document, {
    subtree: true,
    childList: true,
    characterData: true,
    attributeFilter: labels,
  });

  document.addEventListener("securitypolicyviolation", (violation) => {
    const { effectiveDirective, blockedURI, sourceFile, lineNumber } = violation;
    reportFlaw(`refused by ${effectiveDirective}: ${blockedURI} (${sourceFile}:${lineNumber})`);
  });

  const listen = (event: string, look: (picture: HTMLImageElement) => void) =>
    document.addEventListener(
      event,
      ({ target }) => {
        if (target instanceof HTMLImageElement) look(target);
      },
      true,
    );
  listen("error", ({ src }) => {
    // The gallery of components shows a deliberately broken picture with a data URL.
    if (navigator.onLine && !src.startsWith("data:")) reportFlaw(`no picture: ${src}`);
  });
  listen("load", (picture) =>
    requestAnimationFrame(() => {
      const { naturalWidth, naturalHeight, offsetWidth, offsetHeight, src } = picture;
      if (getComputedStyle(picture).objectFit !== "fill" || !offsetWidth || !naturalWidth) return;
      const stretch = (naturalWidth * offsetHeight) / (naturalHeight * offsetWidth);
      if (Math.max(stretch, 1 / stretch) > mostStretched) reportFlaw(`stretched picture: ${src}`);
    }),
  );
}
