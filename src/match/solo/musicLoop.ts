import { sounds } from "@/account/settings/sounds";

/** Background music of a board. Plays only while the run isn't paused and the page is visible. */
export interface MusicLoop {
  /** The URL of the music, or null for none. */
  choose(src: string | null): void;
  setRunning(running: boolean): void;
  setVisible(visible: boolean): void;
  stop(): void;
}

export function createMusicLoop(player: Pick<typeof sounds, "playMusic" | "stopMusic"> = sounds) {
  let src: string | null = null;
  let running = false;
  let visible = globalThis.document?.hidden !== true;
  let heard: string | null = null;

  function settle(): void {
    const next = running && visible ? src : null;
    if (next === heard) return;
    heard = next;
    if (next === null) player.stopMusic();
    else player.playMusic(next);
  }

  const loop: MusicLoop = {
    choose(next) {
      src = next;
      settle();
    },
    setRunning(next) {
      running = next;
      settle();
    },
    setVisible(next) {
      visible = next;
      settle();
    },
    stop() {
      src = null;
      settle();
    },
  };
  return loop;
}
