/*
 * Creates one transcript per mounted component and renders again when its lines change. The
 * `onTrim` of the first render stays in use.
 */
import { useState } from "react";
import { useStore } from "@/core/useStore";
import { createTranscript, type Transcript, type TranscriptLine } from "./transcript";

export function useTranscript<Line extends TranscriptLine>(
  onTrim?: () => void,
): Transcript<Line> & { lines: readonly Line[] } {
  const [transcript] = useState(() => createTranscript<Line>(onTrim));
  const lines = useStore(transcript);
  return { ...transcript, lines };
}
