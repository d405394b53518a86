/** The looks a player wears. Ids come as the server sends them; an unknown one shows as none. */
export interface Appearance {
  frame?: string | null;
  /** When the rented frame ends, in epoch seconds; null for one that is owned. */
  expiresAt?: number | null;
  banner?: string | null;
  bannerExpiresAt?: number | null;
  nameColor?: string | null;
  nameColorExpiresAt?: number | null;
}
