import { createListeners } from "@/core/store";
import type { AudioSettings } from "@/domain/settingsTypes";
import { DEFAULT_SETTINGS, LARGEST_VOLUME } from "./settingsValues";

/** The used part of an audio element. */
export interface SoundElement {
  volume: number;
  loop: boolean;
  currentTime: number;
  play(): Promise<void> | void;
  pause(): void;
}

/**
 * Plays short interface sounds and one looping piece of music. Games play their own sounds, with
 * the volume from here.
 */
export const sounds = createSounds((src) => new Audio(src));

function createSounds(open: (src: string) => SoundElement) {
  let settings: AudioSettings = DEFAULT_SETTINGS.audio;
  let music: SoundElement | null = null;
  /** Kept while music is off, to start it later. */
  let wantedMusic: string | null = null;
  const listeners = createListeners();

  const musicEnabled = () => settings.music && settings.musicVolume > 0;

  function start(element: SoundElement): void {
    // Browsers refuse sound before the first user gesture.
    Promise.resolve(element.play()).catch(() => {});
  }

  function silence(): void {
    music?.pause();
    if (music) music.currentTime = 0;
    music = null;
  }

  function startMusic(): void {
    if (wantedMusic === null || !musicEnabled()) {
      silence();
      return;
    }
    if (music) {
      music.volume = levelOf(settings.musicVolume);
      return;
    }
    music = open(wantedMusic);
    music.loop = true;
    music.volume = levelOf(settings.musicVolume);
    start(music);
  }

  return {
    configure(audio: AudioSettings): void {
      settings = audio;
      startMusic();
      listeners.notify();
    },
    /** Calls back on every change of the sound settings. */
    subscribe: listeners.add,
    get soundEnabled(): boolean {
      return settings.sound && settings.soundVolume > 0;
    },
    /** 0 to 1. */
    get soundLevel(): number {
      return levelOf(settings.soundVolume);
    },
    get musicEnabled(): boolean {
      return musicEnabled();
    },
    play(src: string): void {
      if (!this.soundEnabled) return;
      const element = open(src);
      element.volume = levelOf(settings.soundVolume);
      start(element);
    },
    playMusic(src: string): void {
      if (src !== wantedMusic) silence();
      wantedMusic = src;
      startMusic();
    },
    /** Stops all sound; the music resumes with the next change of settings. */
    stop: silence,
    stopMusic(): void {
      silence();
      wantedMusic = null;
    },
  };
}

function levelOf(volume: number): number {
  return Math.min(LARGEST_VOLUME, Math.max(0, volume)) / LARGEST_VOLUME;
}
