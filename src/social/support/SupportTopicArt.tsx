import { Illustration } from "@/ui/surfaces/Illustration";
import { SUPPORT_ART, type SupportSubject } from "./support";

interface SupportTopicArtProps {
  /** A topic that this version does not know shows the desk. */
  subject: SupportSubject;
  size?: "sm" | "fill";
}

/** The picture of a topic, or of something that the support centre offers. */
export function SupportTopicArt({ subject, size = "sm" }: SupportTopicArtProps) {
  const [name, icon] = SUPPORT_ART[subject] ?? SUPPORT_ART.other;
  return <Illustration name={name} icon={icon} size={size} />;
}
