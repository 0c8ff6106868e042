/** Where a row has to stand for the chip to be in its middle, as far as the row's ends allow. */
export function filterChipOffset(x: number, width: number, viewport: number, content: number) {
  const centred = x + width / 2 - viewport / 2;
  return Math.min(Math.max(0, centred), Math.max(0, content - viewport));
}
