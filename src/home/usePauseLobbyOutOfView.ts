import { useEffect } from "react";

/** Pauses animations at the top of the screen while they are out of the viewport, to save power. */
export function usePauseLobbyOutOfView(): void {
  useEffect(() => {
    const stage = document.querySelector(".ds-game-lobby");
    if (!stage || !("IntersectionObserver" in window)) return;
    const observer = new IntersectionObserver((entries) => {
      const isSeen = entries.at(-1)?.isIntersecting;
      for (const motion of stage.getAnimations({ subtree: true })) {
        if (!isSeen) motion.pause();
        // Finished animations would restart.
        else if (motion.playState === "paused") motion.play();
      }
    });
    observer.observe(stage);
    return () => observer.disconnect();
  }, []);
}
