/** A picture's name, and the path at which the site serves it. */
type Entry = readonly [name: string, address: string];

/**
 * Packs many addresses into a short text, because every player has to load it. Each line is a pattern for
 * name and address, followed by the pictures that share it: `*` stands for a word of the name, `#` for
 * the hash.
 *
 * `nav/* /assets/*-#.webp home-x7Kq2 chat-Pb31z`
 */
export function foldAddresses(entries: readonly Entry[]): string {
  const [byFirstWord, byLastWord] = [foldBy(entries, 0), foldBy(entries, -1)];
  return byFirstWord.length < byLastWord.length ? byFirstWord : byLastWord;
}

export function unfoldAddresses(book: string): Record<string, string> {
  const addresses: Record<string, string> = {};
  for (const line of book.split("\n")) {
    const [name = "", address = "", ...pictures] = line.split(" ");
    for (const picture of pictures) {
      const end = picture.lastIndexOf("-");
      const word = picture.slice(0, end);
      addresses[name.replace("*", word)] = address
        .replace("*", word)
        .replace("#", picture.slice(end + 1));
    }
  }
  return addresses;
}

function foldBy(entries: readonly Entry[], part: number): string {
  const lines = new Map<string, string[]>();
  for (const [name, address] of entries) {
    const word = name.split("/").at(part)!;
    const file = address.slice(address.lastIndexOf("/") + 1);
    const [, hash = ""] = /-([^-]*)\.\w+$/.exec(file) ?? [];
    const pattern = file.replace(word, "*").replace(`-${hash}.`, "-#.");
    const shared = `${name.replace(word, "*")} ${address.slice(0, -file.length)}${pattern}`;
    lines.set(shared, [...(lines.get(shared) ?? []), `${word}-${hash}`]);
  }
  return [...lines].map(([shared, pictures]) => [shared, ...pictures].join(" ")).join("\n");
}
