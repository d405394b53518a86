/** Where Back leads if the history is empty. The first matching rule applies. */
const PARENT_RULES: readonly [screens: RegExp, parent: string][] = [
  [/^\/settings\/[^/]+$/, "/settings"],
  [/^\/(settings|activity|seasons|events)(\/|$)/, "/profile"],
  [/^\/alliance\/./, "/alliance"],
  [/^\/(friends|players|party|notifications|dm)(\/|$)/, "/profile"],
  [/^\/g\/./, "/games"],
];

export function parentPathOf(pathname: string): string {
  return PARENT_RULES.find(([screens]) => screens.test(pathname))?.[1] ?? "/";
}
