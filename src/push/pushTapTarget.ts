/** The screen that a tapped notification opens. */
export interface PushTapTarget {
  kind: "inbox" | "friends" | "party" | "alliance" | "direct" | "game";
  /** False if the notification is outdated, for example an invitation that has expired. */
  available: boolean;
  /** The sender of a direct message. */
  publicId?: string | undefined;
  gameId?: string | undefined;
  allianceId?: string | undefined;
  announcementId?: number | undefined;
}
