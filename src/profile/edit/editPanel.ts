import type { IconName } from "@/ui/icons/iconRegistry";
import type { OwnProfile } from "../own/ownProfile";

/** The part that is being saved; only one at a time. */
export type EditWrite = "profile" | "username" | "photo";

/** Props that all panels of the editor share. */
export interface EditPanelProps {
  busy: EditWrite | null;
  setBusy: (write: EditWrite | null) => void;
  onSaved: (news: Partial<OwnProfile> | null) => void;
  say: (icon: IconName, messageKey: string, tone: "success" | "danger") => void;
}
