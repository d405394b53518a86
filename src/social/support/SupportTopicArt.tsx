/*
 * Draws the picture and fallback icon registered for a support subject, using those of `other`
 * when the subject has no entry in `SUPPORT_ART`.
 */
import { Illustration } from "@/ui/surfaces/Illustration";
import { SUPPORT_ART, type SupportSubject } from "./support";

interface SupportTopicArtProps {
  /** Unknown topics get a general picture. */
  subject: SupportSubject;
  size?: "sm" | "fill";
}

export function SupportTopicArt({ subject, size = "sm" }: SupportTopicArtProps) {
  const [name, icon] = SUPPORT_ART[subject] ?? SUPPORT_ART.other;
  return <Illustration name={name} icon={icon} size={size} />;
}
