/**
 * Types the default import of any `.webm` path as a number, not a URL string.
 */
declare module "*.webm" {
  const source: number;
  export default source;
}
