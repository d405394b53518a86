/** Addresses of a family of pictures, by name. Generated from `art/drawings/<family>`. */
declare module "virtual:pictures/*" {
  const addresses: Readonly<Record<string, string>>;
  export default addresses;
}
