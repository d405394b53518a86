/** The addresses of a family of pictures, by name; made from `art/drawings/<family>`. */
declare module "virtual:pictures/*" {
  const addresses: Readonly<Record<string, string>>;
  export default addresses;
}
