/** What could close the style element, load something or run a script. */
const UNSAFE = [
  /<(?=\s*[/!a-z])/gi,
  /-->/g,
  /@import\b/gi,
  /expression\s*\(/gi,
  /javascript:/gi,
  /beha?vior\s*:/gi,
  /-moz-binding/gi,
];

/** Goes on until nothing is left to remove: one removal can join the halves of the next match. */
export function sanitizeStorefrontCss(css: string | null | undefined): string | null {
  if (css === null || css === undefined) return null;
  let text = css;
  let before: string;
  do {
    before = text;
    text = UNSAFE.reduce((rest, pattern) => rest.replace(pattern, ''), before);
  } while (text !== before);
  return text;
}
