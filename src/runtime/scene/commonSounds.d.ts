/** Maps the files of sounds that all games share to their URLs in a build. */
declare module "virtual:common-sounds" {
  const addresses: Readonly<Record<string, string>>;
  export default addresses;
}
