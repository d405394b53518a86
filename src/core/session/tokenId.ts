/**
 * The digits of a token of the form `<digits>|<secret>`, which aren't secret. Null for other forms.
 */
export function tokenId(token: string | null): string | null {
  return token?.match(/^(\d+)\|/)?.[1] ?? null;
}
