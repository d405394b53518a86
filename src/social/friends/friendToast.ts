import type { IconName } from "@/ui/icons/iconRegistry";
import type { ToastItem } from "@/ui/toasts/toastQueue";
import type { FriendAction } from "./friends";

/** What stands for each thing that one can do about a player. */
export const actionIcons: Record<FriendAction, IconName> = {
  request: "addFriend",
  accept: "acceptFriend",
  drop: "removeFriend",
  block: "block",
  unblock: "unlock",
};

/** Says that it is done, or why it was refused. */
export function friendToast(action: FriendAction, errorKey: string | null): ToastItem {
  return {
    icon: actionIcons[action],
    messageKey: errorKey ?? `friends.done.${action}`,
    tone: errorKey ? "danger" : "success",
  };
}
