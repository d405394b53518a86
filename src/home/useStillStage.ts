import { useEffect } from "react";

/** What breathes on the stage above rests while nobody sees it: each of its frames costs a phone. */
export function useStillStage(): void {
  useEffect(() => {
    const stage = document.querySelector(".ds-game-lobby");
    if (!stage || !("IntersectionObserver" in window)) return;
    const observer = new IntersectionObserver((entries) => {
      const isSeen = entries.at(-1)?.isIntersecting;
      for (const motion of stage.getAnimations({ subtree: true })) {
        if (!isSeen) motion.pause();
        // What has ended would begin anew.
        else if (motion.playState === "paused") motion.play();
      }
    });
    observer.observe(stage);
    return () => observer.disconnect();
  }, []);
}
