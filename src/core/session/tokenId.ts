/** The public half of a bearer token `<digits>|<secret>`, or null when it has none. */
export function tokenId(token: string | null): string | null {
  return token?.match(/^(\d+)\|/)?.[1] ?? null;
}
