/** Where a tapped notification leads. */
export interface PushTapTarget {
  kind: "inbox" | "friends" | "party" | "alliance" | "direct" | "game";
  /** False once there is nothing left to do about it. */
  available: boolean;
  /** Whom a direct message is from. */
  publicId?: string | undefined;
  gameId?: string | undefined;
  allianceId?: string | undefined;
  announcementId?: number | undefined;
}
