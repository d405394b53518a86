import { useEffect } from "react";

/** Pauses the motions of the stage while it is out of sight: each of their frames costs power. */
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
