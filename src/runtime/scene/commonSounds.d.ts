/** File of a sound that all games have in common → where a built product keeps it for them. */
declare module "virtual:common-sounds" {
  const addresses: Readonly<Record<string, string>>;
  export default addresses;
}
