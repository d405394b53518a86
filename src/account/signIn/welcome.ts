import { isText } from "@/core/checks";
import { fieldsOf, or } from "@/core/reading";

/** The server's answer to a successful sign-in. */
export interface Welcome {
  token: string;
  publicId: string;
  /** The account has no name yet, so this is its first sign-in. */
  isNew: boolean;
}

export function readWelcome(data: unknown): Welcome | null {
  const { token, user } = fieldsOf(data);
  const { publicId, nameChosen } = fieldsOf(user);
  if (!isText(token) || token === "") return null;
  return { token, publicId: or(isText, "")(publicId), isNew: nameChosen !== true };
}
