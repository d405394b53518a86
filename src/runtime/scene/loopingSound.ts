import type { Engine } from "@/runtime/engine/engine";

/** A sound that follows something in motion, such as a rolling ball, wind or an engine. */
export interface LoopingSound {
  /** Call this in every frame. Volume and rate approach the given values smoothly. */
  update(active: boolean, volume: number, rate: number, elapsedMs: number): void;
  stop(): void;
  destroy(): void;
}

const SMOOTHING_MS = 70;
/** Keeps the sound from jumping after a stalled frame. */
const MAX_ELAPSED_MS = 100;
const MAX_VOLUME = 0.6;
const MIN_RATE = 0.5;
const MAX_RATE = 2;
const AUDIBLE = 0.002;
/** Abrupt changes of a sound cause clicks. */
const FADE_SECONDS = 0.02;
const SEAM_SAMPLES = 32;
/** Smaller changes are inaudible. */
const VOLUME_STEP = 0.002;
const RATE_STEP = 0.004;

interface Voice {
  context: BaseAudioContext;
  source: AudioBufferSourceNode;
  gain: GainNode;
  /** The values that were last set. */
  volume: number;
  rate: number;
}

/** Silent until the first `update`, and as long as the sound hasn't loaded. */
export function createLoopingSound(scene: Engine.Scene, key: string): LoopingSound {
  let voice: Voice | null = null;
  let volume = 0;
  let rate = 1;
  let destroyed = false;

  function stop(): void {
    volume = 0;
    if (voice) silence(voice);
    voice = null;
  }

  return {
    stop,
    update(active, wantedVolume, wantedRate, elapsedMs) {
      if (destroyed) return;
      if (!active) return stop();
      const pull = 1 - Math.exp(-clamp(elapsedMs, 0, MAX_ELAPSED_MS) / SMOOTHING_MS);
      volume += (clamp(wantedVolume, 0, MAX_VOLUME) - volume) * pull;
      rate += (clamp(wantedRate, MIN_RATE, MAX_RATE) - rate) * pull;
      if (volume <= AUDIBLE) {
        if (voice) silence(voice);
        voice = null;
        return;
      }
      voice ??= startVoice(scene, key);
      if (voice) steer(voice, volume, rate);
    },
    destroy() {
      stop();
      destroyed = true;
    },
  };
}

/**
 * Null until the file has loaded. The engine's own loops restart whenever their rate changes, which
 * clicks and takes longer than everything else in a frame.
 */
function startVoice(scene: Engine.Scene, key: string): Voice | null {
  const { context, destination } = scene.sound as Partial<Engine.Sound.WebAudioSoundManager>;
  const buffer = context && scene.cache.audio.get(key);
  if (!context || !destination || !buffer) return null;
  closeSeam(buffer);
  const source = context.createBufferSource();
  const gain = context.createGain();
  source.buffer = buffer;
  source.loop = true;
  gain.gain.value = 0;
  source.connect(gain).connect(destination);
  source.start();
  return { context, source, gain, volume: 0, rate: 1 };
}

/**
 * After resampling to the device's rate, the end of a file no longer meets its beginning, which
 * would click in every loop.
 */
function closeSeam(buffer: AudioBuffer): void {
  const samples = buffer.getChannelData(0);
  const last = samples.length - 1;
  const step = samples[0]! - samples[last]!;
  for (let back = 0; back < SEAM_SAMPLES; back++) {
    samples[last - back]! += step * (1 - back / SEAM_SAMPLES);
  }
}

function steer(voice: Voice, volume: number, rate: number): void {
  const { context, gain, source } = voice;
  if (Math.abs(volume - voice.volume) > VOLUME_STEP) {
    gain.gain.setTargetAtTime(volume, context.currentTime, FADE_SECONDS);
    voice.volume = volume;
  }
  if (Math.abs(rate - voice.rate) > RATE_STEP) {
    source.playbackRate.setTargetAtTime(rate, context.currentTime, FADE_SECONDS);
    voice.rate = rate;
  }
}

function silence({ context, source, gain }: Voice): void {
  gain.gain.setTargetAtTime(0, context.currentTime, FADE_SECONDS / 2);
  source.stop(context.currentTime + 4 * FADE_SECONDS);
  source.onended = () => gain.disconnect();
}

function clamp(value: number, low: number, high: number): number {
  return Math.min(Math.max(value, low), high);
}
