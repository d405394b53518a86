import { isRecord } from "@/core/isRecord";

/** The server's answer to whoever has shown who they are. */
export interface Welcome {
  token: string;
  publicId: string;
  /** Has no name yet, so this is the account's first sign-in. */
  isNew: boolean;
}

export function readWelcome(data: unknown): Welcome | null {
  if (!isRecord(data) || typeof data.token !== "string" || !data.token) return null;
  const user = isRecord(data.user) ? data.user : {};
  const publicId = typeof user.publicId === "string" ? user.publicId : "";
  return { token: data.token, publicId, isNew: user.nameChosen !== true };
}
